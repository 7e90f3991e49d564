"""embedded.py [RENDERS]: the pictures that the app carries, for what is shown before anything is downloaded, packed into
content/embedded. Some are copies of sprites of the finished atlases: run it from the project's folder after those have
changed. The others are what title.py has rendered into RENDERS; without that folder they stay as they are."""
import sys
import xml.etree.ElementTree as xml
from pathlib import Path
from PIL import Image

sys.path.insert(0, str(Path(__file__).parent))
from atlas import atlas
from finish import finish

textures, target = Path("content/assets/textures/mobile"), Path("content/embedded")
copies = "panel btn_green btn_green_down btn_grey bar_back bar_fill".split()
titles = "logo island cloud".split()


def read(sheet, name):
    part = next(p for p in xml.parse(f"{sheet}.xml").getroot() if p.get("name") == name)
    x, y, width, height, left, top, full, tall = (
        int(part.get(k)) for k in ("x", "y", "width", "height", "frameX", "frameY", "frameWidth", "frameHeight"))
    return Image.open(f"{sheet}.png").convert("RGBA").crop((x, y, x + width, y + height)), (-left, -top), (full, tall)


pictures = {name: read(textures / "ui", name) for name in copies}
for name in titles:
    pictures[name] = finish(f"{sys.argv[1]}/{name}.png") if sys.argv[1:] else read(target / "start", f"start_{name}")
# The prefix keeps them apart from the downloaded ones.
atlas({f"start_{name}": picture for name, picture in pictures.items()}, "start", 1024, str(target))
for font in ("font", "plain"):
    description = (textures / f"ui/{font}.xml").read_text()
    description = description.replace(f'face="{font}"', f'face="start_{font}"').replace(f'file="{font}"', f'file="start_{font}.png"')
    (target / f"start_{font}.xml").write_text(description)
    (target / f"start_{font}.png").write_bytes((textures / f"ui/{font}.png").read_bytes())
