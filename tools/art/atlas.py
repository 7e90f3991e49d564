"""Packs pictures into one PNG with a TextureAtlas XML beside it, and takes them out again."""
import xml.etree.ElementTree as xml
from pathlib import Path
from PIL import Image


def atlas(items, name, width=1024, folder='.', outlined=False):
    """Writes NAME.png and NAME.xml, and returns the size of the page. Pictures stand in rows, the tallest first.
    items: {name: (image, its box in the full picture, the full size[, more attributes])}
    outlined: the game draws and touches each picture only where it shows something"""
    x, y, row, places, firsts = 1, 1, 0, {}, {}
    for key, (image, *_) in sorted(items.items(), key=lambda item: (-item[1][0].height, item[0])):
        first = firsts.setdefault((image.size, image.tobytes()), key)
        if first != key:   # One picture with two names takes one place.
            places[key] = places[first]
            continue
        if x + image.width + 2 > width:
            x, y, row = 1, y + row + 2, 0
        places[key] = x, y
        x, row = x + image.width + 2, max(row, image.height)

    page = Image.new('RGBA', (width, y + row + 1))
    lines = [f'<TextureAtlas imagePath="{name}.png"' + ' outlined="true"' * outlined + '>']
    for key, (image, box, full, *more) in sorted(items.items()):
        page.paste(image, places[key])
        attributes = dict(name=key, x=places[key][0], y=places[key][1], width=image.width, height=image.height,
                          frameX=-box[0], frameY=-box[1], frameWidth=full[0], frameHeight=full[1], **dict(*more))
        lines.append('  <SubTexture ' + ' '.join(f'{word}="{value}"' for word, value in attributes.items()) + '/>')
    page.save(f'{folder}/{name}.png')
    Path(folder, f'{name}.xml').write_text('\n'.join(lines) + '\n</TextureAtlas>\n')
    return page.size


def trimmed(path, size=0):
    """The picture as an item for atlas(): without its empty edges, and no larger than `size`."""
    image = Image.open(path).convert('RGBA')
    if size and max(image.size) > size:
        image = image.resize([round(side * size / max(image.size)) for side in image.size], Image.LANCZOS)
    box = image.getchannel('A').getbbox() or (0, 0, 1, 1)
    return image.crop(box), box, image.size


def unpacked(description):
    """The items of the atlas that this XML file describes."""
    page, items = Image.open(Path(description).with_suffix('.png')).convert('RGBA'), {}
    for part in xml.parse(description).getroot():
        x, y, width, height, left, top, *full = (
            int(part.get(key)) for key in ('x', 'y', 'width', 'height', 'frameX', 'frameY', 'frameWidth', 'frameHeight'))
        items[part.get('name')] = page.crop((x, y, x + width, y + height)), (-left, -top), tuple(full)
    return items
