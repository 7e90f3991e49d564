"""Puts a small picture into the lower right corner of a large one: a building with what it makes.
badges.py OUTDIR NAME=LARGE+SMALL…"""
import os, sys
from PIL import Image


def badge(large, small):
    picture, made = (Image.open(path).convert('RGBA') for path in (large, small))
    size = picture.width
    whole = Image.new('RGBA', (size, size))
    whole.alpha_composite(picture.resize((size * 7 // 8,) * 2, Image.LANCZOS))
    whole.alpha_composite(made.resize((size // 2,) * 2, Image.LANCZOS), (size // 2, size // 2))
    return whole


if __name__ == '__main__':
    out, *wanted = sys.argv[1:]
    for entry in wanted:
        name, pictures = entry.split('=')
        badge(*pictures.split('+')).save(os.path.join(out, name + '.png'))
