"""Packs pictures into one PNG with a TextureAtlas XML beside it, and takes them out again."""
import xml.etree.ElementTree as xml
from pathlib import Path
from PIL import Image

MAX_SIDE = 2048
GAP = 2


def atlas(items, name, folder=".", outlined=False):
    """Writes NAME.png and NAME.xml, and returns the size of the page.
    items: {name: (image, its box in the full picture, the full size[, more attributes])}
    outlined: the game draws and touches each picture only where it shows something"""
    images = {
        (image.size, image.tobytes()): image for _, (image, *_) in sorted(items.items())
    }  # Equal ones share a place.
    size, found = packed([image.size for image in images.values()])
    placeOf = dict(zip(images, found))
    places = {key: placeOf[image.size, image.tobytes()] for key, (image, *_) in items.items()}

    page = Image.new("RGBA", size)
    lines = [f'<TextureAtlas imagePath="{name}.png"' + ' outlined="true"' * outlined + ">"]
    for key, (image, box, full, *more) in sorted(items.items()):
        page.paste(image, places[key])
        attributes = dict(
            name=key,
            x=places[key][0],
            y=places[key][1],
            width=image.width,
            height=image.height,
            frameX=-box[0],
            frameY=-box[1],
            frameWidth=full[0],
            frameHeight=full[1],
            **dict(*more),
        )
        lines.append("  <SubTexture " + " ".join(f'{word}="{value}"' for word, value in attributes.items()) + "/>")
    page.save(f"{folder}/{name}.png")
    Path(folder, f"{name}.xml").write_text("\n".join(lines) + "\n</TextureAtlas>\n")
    return page.size


def trimmed(path, size=0):
    """The picture as an item for atlas(): without its empty edges, and no larger than `size`."""
    image = Image.open(path).convert("RGBA")
    if size and max(image.size) > size:
        image = image.resize([round(side * size / max(image.size)) for side in image.size], Image.LANCZOS)
    box = image.getchannel("A").getbbox() or (0, 0, 1, 1)
    return image.crop(box), box, image.size


def unpacked(description):
    """The items of the atlas that this XML file describes."""
    page, items = Image.open(Path(description).with_suffix(".png")).convert("RGBA"), {}
    for part in xml.parse(description).getroot():
        x, y, width, height, left, top, *full = (
            int(part.get(key)) for key in ("x", "y", "width", "height", "frameX", "frameY", "frameWidth", "frameHeight")
        )
        items[part.get("name")] = page.crop((x, y, x + width, y + height)), (-left, -top), tuple(full)
    return items


def packed(sizes):
    """The size of the smallest page found, and the place of each picture on it. Only what cannot fit is over MAX_SIDE."""
    sizes = [(width + GAP, height + GAP) for width, height in sizes]
    least = max(width for width, _ in sizes)
    area = sum(width * height for width, height in sizes)
    pages = []
    for width in range(least, max(least, MAX_SIDE) + 1, 32):
        if width * MAX_SIDE >= area or width + 32 > MAX_SIDE:
            for order in (lambda size: (-size[1], -size[0]), lambda size: (-max(size), -min(size))):
                pages.append(pageOf(sizes, width, order))
    width, height, places = min(pages, key=lambda page: (page[1] > MAX_SIDE, page[0] * page[1]))
    return (width, height), [(x + GAP // 2, y + GAP // 2) for x, y in places]


def pageOf(sizes, width, order):
    """Each picture goes where its lower edge is highest, below the line that the earlier ones have reached."""
    line, places = [(0, 0, width)], [None] * len(sizes)  # Pieces of that line from left to right: x, y, width.
    for index in sorted(range(len(sizes)), key=lambda index: (order(sizes[index]), index)):
        wide, high = sizes[index]
        best = None
        for start, (x, _, _) in enumerate(line):
            if x + wide > width:
                break
            y, covered, end = 0, 0, start
            while covered < wide:
                y, covered, end = max(y, line[end][1]), covered + line[end][2], end + 1
            lost = sum((y - top) * min(piece, x + wide - left) for left, top, piece in line[start:end])
            if best is None or (y + high, lost) < best[0]:
                best = (y + high, lost), start, end, x, y
        _, start, end, x, y = best
        places[index] = x, y
        lastX, lastY, lastWidth = line[end - 1]
        rest = lastX + lastWidth - (x + wide)
        line[start:end] = [(x, y + high, wide)] + ([(x + wide, lastY, rest)] if rest else [])
    return width, max(y + high for (_, y), (_, high) in zip(places, sizes)), places
