"""The pictures that the app carries, for what is shown before anything is downloaded, packed into content/embedded.
Some are copies of sprites and fonts: run it after those have changed. Those that title.py has not rendered anew stay as they are."""
from atlas import atlas, trimmed, unpacked
from finish import finish
from sprites import CONTENT, PROJECT

textures, target = CONTENT / "assets/textures/mobile", CONTENT / "embedded"

# The prefix keeps them apart from the downloaded ones.
pictures = unpacked(target / "start.xml")
for name in "panel btn_green btn_green_down btn_grey bar_back bar_fill".split():
    pictures[f"start_{name}"] = trimmed(CONTENT / f"sprites/ui/{name}.png")
for name in "logo", "island", "cloud":
    if (render := PROJECT / f"build/render/{name}.png").is_file():
        pictures[f"start_{name}"] = finish(render)
atlas(pictures, "start", target)
for font in ("font", "plain"):
    description = (textures / f"ui/{font}.xml").read_text()
    description = description.replace(f'face="{font}"', f'face="start_{font}"').replace(
        f'file="{font}"', f'file="start_{font}.png"'
    )
    (target / f"start_{font}.xml").write_text(description)
    (target / f"start_{font}.png").write_bytes((textures / f"ui/{font}.png").read_bytes())
(target / "leaves.png").write_bytes((textures / "tiles/tile_leaves.png").read_bytes())
