"""The pictures that the app carries, for what is shown before anything is downloaded: copies of a few sprites of the
finished atlases, packed into content/embedded. Run it from the project's folder after those have changed."""
import sys
import xml.etree.ElementTree as xml
from pathlib import Path
from PIL import Image

sys.path.insert(0, str(Path(__file__).parent))
from atlas import atlas

textures, target = Path("content/assets/textures/mobile"), Path("content/embedded")
sprites = {
    "ui": "panel btn_green btn_green_down btn_grey bar_back bar_fill",
    "map": "growop van apple pine flowers tree rock",
    "growroom": "worker raccoon plant5",
}


def read(sheet, name):
    part = next(p for p in xml.parse(textures / f"{sheet}.xml").getroot() if p.get("name") == name)
    x, y, width, height, left, top, full, tall = (
        int(part.get(k)) for k in ("x", "y", "width", "height", "frameX", "frameY", "frameWidth", "frameHeight"))
    return Image.open(textures / f"{sheet}.png").convert("RGBA").crop((x, y, x + width, y + height)), (-left, -top), (full, tall)


# The prefix keeps them apart from the downloaded ones.
atlas({f"start_{name}": read(sheet, name) for sheet, names in sprites.items() for name in names.split()},
      "start", 1024, str(target))
for font in ("font", "plain"):
    description = (textures / f"ui/{font}.xml").read_text()
    description = description.replace(f'face="{font}"', f'face="start_{font}"').replace(f'file="{font}"', f'file="start_{font}.png"')
    (target / f"start_{font}.xml").write_text(description)
    (target / f"start_{font}.png").write_bytes((textures / f"ui/{font}.png").read_bytes())
