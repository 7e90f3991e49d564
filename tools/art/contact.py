"""All pictures of some atlases on one sheet, with their names, to see whether they look like one hand's work.
contact.py SHEET.png SIZE ATLAS…: each in a square of that size"""
import sys
from PIL import Image, ImageDraw, ImageFont
from sprites import CONTENT

COLUMNS, GAP, LINE = 12, 10, 14


def sheet(entries, size):
    rows = -(-len(entries) // COLUMNS)
    whole = Image.new("RGBA", (COLUMNS * (size + GAP) + GAP, rows * (size + GAP + LINE) + GAP), "#FFF1D6")
    draw, font = ImageDraw.Draw(whole), ImageFont.load_default()
    for n, (name, picture) in enumerate(entries):
        x, y = GAP + n % COLUMNS * (size + GAP), GAP + n // COLUMNS * (size + GAP + LINE)
        picture.thumbnail((size, size), Image.LANCZOS)
        whole.alpha_composite(picture, (x + (size - picture.width) // 2, y + (size - picture.height) // 2))
        draw.text((x, y + size), name[: size // 6], font=font, fill="#4A2C3F")
    return whole


if __name__ == "__main__":
    out, size, *atlases = sys.argv[1:]
    files = [file for atlas in atlases for file in sorted(CONTENT.glob(f"sprites/{atlas}/*.png"))]
    sheet([(file.stem, Image.open(file).convert("RGBA")) for file in files], int(size)).convert("RGB").save(out)
