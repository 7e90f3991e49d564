"""The pictures for small screens: all that textures/mobile has, at half its size. assets.py asks for them.

Descriptions keep fractions of pixels, so that every sprite and letter measures the same in points in both sets.
"""
import xml.etree.ElementTree as xml

from PIL import Image

from art.atlas import packed

LENGTHS = {
    "SubTexture": "width height frameX frameY frameWidth frameHeight pivotX pivotY",
    "info": "size outline",
    "common": "lineHeight base",
    "char": "width height xoffset yoffset xadvance",
    "kerning": "amount",
}


def halved(picture):
    width, height = picture.size
    even = Image.new(picture.mode, (width + width % 2, height + height % 2))
    for place in (1, 1), (0, 1), (1, 0), (0, 0):  # An odd last row or column counts twice.
        even.paste(picture, place)
    return even.resize((even.width // 2, even.height // 2), Image.LANCZOS)


def repacked(page, root):
    """Each piece by itself, so that neighbours do not run into each other. Changes the description to match."""
    pieces = {}
    for element in (*root.iter("SubTexture"), *root.iter("char")):
        pieces.setdefault(tuple(int(element.get(key)) for key in ("x", "y", "width", "height")), []).append(element)
    for element in root.iter():
        for key, value in element.items():
            if key in LENGTHS.get(element.tag, "").split():
                element.set(key, f"{float(value) / 2:g}")

    areas = [area for area in pieces if area[2] and area[3]]
    images = [halved(page.crop((left, top, left + wide, top + high))) for left, top, wide, high in areas]
    size, places = packed([image.size for image in images])
    small = Image.new("RGBA", size)
    for area, image, (x, y) in zip(areas, images, places):
        small.paste(image, (x, y))
        for element in pieces[area]:
            element.attrib.update(x=str(x), y=str(y))
    for element in root.iter("common"):
        element.attrib.update(scaleW=str(small.width), scaleH=str(small.height))
    return small


def make(source, target):
    picture = Image.open(source).convert("RGB" if source.suffix == ".jpg" else "RGBA")
    if source.with_suffix(".xml").is_file():
        description = xml.parse(source.with_suffix(".xml"))
        repacked(picture, description.getroot()).save(target)
        description.write(target.with_suffix(".xml"), "utf-8")
    else:
        halved(picture).save(target, quality=88)
