"""What dialogs are made of. The app carries it, since a failure has to be told before anything is downloaded, too.
Draws the frame's parts and packs them as content/embedded/dialogs.png. Hosts that hosts.py has not rendered anew stay as they are."""
import io, math, subprocess
from PIL import Image
from atlas import atlas, trimmed, unpacked
from sprites import CONTENT, PROJECT

INK, HOST_SIZE = "#4A2C3F", 260
OUTLINE = f'stroke="{INK}" stroke-width="4" stroke-linejoin="round" stroke-linecap="round"'
COLORS = dict(
    green=("9BE05B", "4FAE45", "2F7F3C"),
    red=("FF8C7A", "E5533D", "A6342E"),
    blue=("7CC8F5", "3F8FDB", "2A61A3"),
    grey=("DAD6DF", "AFA9BA", "7D7690"),
)
sprites = unpacked(CONTENT / "embedded/dialogs.xml")


def draw(name, width, height, body, gradient=("FFFFFF", "FFFFFF")):
    """`body` may fill with url(#g), from top to bottom."""
    stops = "".join(f'<stop offset="{n}" stop-color="#{color}"/>' for n, color in enumerate(gradient))
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"><linearGradient id="g" x2="0" y2="1">{stops}</linearGradient>{body}</svg>'
    png = subprocess.run(["rsvg-convert"], input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout
    sprites["dialog_" + name] = Image.open(io.BytesIO(png)).convert("RGBA"), (0, 0), (width, height)


def button(name, width, color, sign=""):
    light, dark, lip = COLORS[color]
    for suffix, sunk in ("", 0), ("_down", 6):
        draw(
            name + suffix,
            width,
            88,
            f'<rect x="2" y="{2 + sunk}" width="{width - 4}" height="{84 - sunk}" rx="24" fill="#{lip}" {OUTLINE}/>'
            f'<g transform="translate(0 {sunk})"><rect x="5" y="5" width="{width - 10}" height="69" rx="21" fill="url(#g)"/>'
            f'<rect x="14" y="10" width="{width - 28}" height="20" rx="10" fill="#fff" opacity=".35"/>{sign}</g>',
            (light, dark),
        )


def stroke(path, color, width):
    """A line with an outline."""
    return "".join(
        f'<path d="{path}" fill="none" stroke="{c}" stroke-width="{w}" stroke-linecap="round" stroke-linejoin="round"/>'
        for c, w in ((INK, width + 8), (color, width))
    )


def leaf(x, y, turn, length, color):
    w = length * 0.36
    return (
        f'<g transform="translate({x} {y}) rotate({turn})"><path d="M0 0C{-w} {-length * .3} {-w} {-length * .7} 0 {-length}C{w} {-length * .7} {w} {-length * .3} 0 0Z" fill="{color}" {OUTLINE}/>'
        f'<path d="M0 -8V{-length * .7}" stroke="#fff" opacity=".4" stroke-width="3" stroke-linecap="round"/></g>'
    )


def blossom(x, y, size, color):
    petals = "".join(
        f'<circle cx="{x + size * math.sin(n * math.tau / 5):.1f}" cy="{y - size * math.cos(n * math.tau / 5):.1f}" r="{size * .7}"/>'
        for n in range(5)
    )
    return f'<g stroke="{INK}" stroke-width="7">{petals}</g><g fill="{color}">{petals}</g><circle cx="{x}" cy="{y}" r="{size * .6}" fill="#FFCB45"/>'


for color in COLORS:
    button(color, 140, color)
button("close", 88, "red", stroke("M30 26L58 54M58 26L30 54", "#fff", 9))
draw(
    "panel",
    160,
    160,
    f'<rect x="3" y="3" width="154" height="154" rx="38" fill="#A5683C" stroke="{INK}" stroke-width="5"/>'
    '<rect x="6" y="6" width="148" height="137" rx="35" fill="#EDBE85"/><rect x="6" y="11" width="148" height="132" rx="35" fill="#D9A066"/>',
)
draw(
    "paper",
    120,
    120,
    '<rect width="120" height="120" rx="26" fill="#A5683C"/><rect x="3" y="7" width="114" height="110" rx="23" fill="url(#g)"/>',
    ("FFF8E6", "FDEDCB"),
)
draw(
    "field",
    80,
    80,
    f'<rect x="2" y="2" width="76" height="76" rx="18" fill="#DCD3EA" {OUTLINE}/><rect x="4" y="10" width="72" height="66" rx="16" fill="#fff"/>',
)
tail = f'<path d="M78 30H4L28 66L4 102H78Z" fill="#2A857C" {OUTLINE}/><path d="M44 86L78 102V80Z" fill="#1F5F5E" {OUTLINE}/>'
draw(
    "banner",
    620,
    106,
    f'{tail}<g transform="translate(620 0) scale(-1 1)">{tail}</g><rect x="44" y="2" width="532" height="86" rx="16" fill="#2A857C" {OUTLINE}/>'
    '<rect x="47" y="5" width="526" height="73" rx="13" fill="url(#g)"/><rect x="58" y="10" width="504" height="14" rx="7" fill="#fff" opacity=".3"/>',
    ("5CCDBB", "36A79A"),
)
draw(
    "leaves",
    120,
    130,
    leaf(36, 98, -6, 92, "#3E9B4F")
    + leaf(36, 98, 98, 78, "#3E9B4F")
    + leaf(36, 98, 16, 66, "#A4D65E")
    + leaf(36, 98, 62, 60, "#5DB84A")
    + blossom(34, 98, 13, "#fff")
    + blossom(66, 112, 8, "#F48FB1"),
)
draw(
    "garland",
    220,
    60,
    leaf(84, 30, -90, 76, "#A4D65E")
    + leaf(136, 30, 90, 76, "#A4D65E")
    + blossom(74, 30, 9, "#F48FB1")
    + blossom(146, 30, 9, "#F48FB1")
    + blossom(110, 30, 14, "#fff"),
)
draw(
    "rays",
    520,
    270,
    '<radialGradient id="r" gradientUnits="userSpaceOnUse" cx="260" cy="260" r="260"><stop offset=".3" stop-color="#FFE9A8" stop-opacity=".7"/><stop offset="1" stop-color="#FFE9A8" stop-opacity="0"/></radialGradient>'
    '<circle cx="260" cy="260" r="260" fill="url(#r)" opacity=".45"/>'
    + "".join(
        f'<path d="M260 260L230 0H290Z" transform="rotate({n * 26} 260 260)" fill="url(#r)"/>' for n in range(-3, 4)
    ),
)
draw(
    "spinner",
    120,
    120,
    "".join(
        f'<g transform="rotate({n * 45} 60 60)">{leaf(60, 50, 0, 46, ("#FFCB45", "#F79A3B")[n % 2])}</g>'
        for n in range(8)
    )
    + f'<circle cx="60" cy="60" r="17" fill="#8A5A3C" {OUTLINE}/>',
)
draw("check", 60, 52, stroke("M10 27L24 41L50 11", "#5DB84A", 10))
half = (
    "".join(
        stroke(f"M166 44Q182 44 192 {44 + n * 15}", color, 3)
        for n, color in ((-1, "#E5533D"), (0, "#FFCB45"), (1, "#4A9BE0"))
    )
    + stroke("M52 44C90 44 84 70 116 68S140 44 166 44", "#F79A3B", 11)
    + stroke("M8 35H26M8 53H26", "#CDD5E0", 4)
    + f'<path d="M24 22H44Q64 24 64 44T44 66H24Z" fill="#77748C" {OUTLINE}/>'
)
draw(
    "cable",
    440,
    88,
    f'{half}<g transform="rotate(180 220 44)">{half}</g><path d="M226 8L204 48H219L213 80L237 38H222Z" fill="#FFCB45" {OUTLINE}/>',
)

for host in PROJECT.glob("build/render/hosts/*.png"):
    sprites["dialog_" + host.stem] = trimmed(host, HOST_SIZE)
del sprites["dialog_grey_down"]  # Grey ones cannot be pressed.
atlas(sprites, "dialogs", CONTENT / "embedded")
