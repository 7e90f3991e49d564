"""All pictures of some atlases on one sheet, with their names, to see whether they look like one hand's work.
contact.py SHEET.png SIZE ATLAS.xml…: each in a square of that size"""
import os, re, sys
from PIL import Image, ImageDraw, ImageFont

COLUMNS, GAP, LINE = 12, 10, 14


def pictures(atlas):
    """Name and picture, each in its full frame."""
    page = Image.open(atlas[:-4] + '.png').convert('RGBA')
    for attributes in re.findall(r'<SubTexture ([^>]*)/>', open(atlas).read()):
        name, x, y, width, height, left, top, *frame = re.findall(r'"([^"]*)"', attributes)[:9]
        x, y, width, height, left, top = map(int, (x, y, width, height, left, top))
        whole = Image.new('RGBA', tuple(map(int, frame)))
        whole.paste(page.crop((x, y, x + width, y + height)), (-left, -top))
        yield name, whole


def sheet(entries, size):
    rows = -(-len(entries) // COLUMNS)
    whole = Image.new('RGBA', (COLUMNS * (size + GAP) + GAP, rows * (size + GAP + LINE) + GAP), '#FFF1D6')
    draw, font = ImageDraw.Draw(whole), ImageFont.load_default()
    for n, (name, picture) in enumerate(entries):
        x, y = GAP + n % COLUMNS * (size + GAP), GAP + n // COLUMNS * (size + GAP + LINE)
        picture.thumbnail((size, size), Image.LANCZOS)
        whole.alpha_composite(picture, (x + (size - picture.width) // 2, y + (size - picture.height) // 2))
        draw.text((x, y + size), name[:size // 6], font=font, fill='#4A2C3F')
    return whole


if __name__ == '__main__':
    out, size, *atlases = sys.argv[1:]
    sheet([entry for atlas in atlases for entry in pictures(atlas)], int(size)).convert('RGB').save(out)
