"""What the HUD and the level-up show, written as SVG."""
from PIL import ImageOps
from svg import *

piece = Atlas("hud")


def out(name, size, body):
    """The origin is the middle of the picture."""
    piece(name, size, size, moved(f"translate({size / 2} {size / 2})", body))


def corners(outer, inner, y=0):
    return " ".join(
        f"{r*math.sin(i*math.pi/5):.1f},{y-r*math.cos(i*math.pi/5):.1f}"
        for i in range(10)
        for r in [(outer, inner)[i % 2]]
    )


# Leaves in a ring, each paler than the one before. White, to be tinted.
out(
    "waitingCirlce",
    128,
    "".join(
        f'<path d="M0 -26Q-15 -44 0 -62Q15 -44 0 -26Z" fill="#fff" opacity="{.15+.85*i/9:.2f}" transform="rotate({36*i})"/>'
        for i in range(10)
    ),
)

out(
    "levelStar",
    260,
    '<linearGradient id="g" x2="0" y2="1"><stop stop-color="#FFE27A"/><stop offset="1" stop-color="#FFB030"/></linearGradient><g stroke-linejoin="round">'
    f'<polygon points="{corners(104, 60, 12)}" fill="#{INK}" stroke="#{INK}" stroke-width="44"/>'
    f'<polygon points="{corners(104, 60, 12)}" fill="#D9822B" stroke="#D9822B" stroke-width="34"/>'
    f'<polygon points="{corners(100, 57, 7)}" fill="#FFC843" stroke="url(#g)" stroke-width="32"/>'
    f'<polygon points="{corners(100, 57, 7)}" fill="#FFC843"/></g>'
    '<path d="M-24 -58L-6 -88M-88 -27L-52 -36" stroke="#fff" stroke-width="11" stroke-linecap="round" opacity=".6"/>',
)

# White, to be tinted: the outline stays dark.
piece("hud_pill", 60, 40, rect(2, 2, 56, 36, 18, down("FFF", "E4E0E4"), 4))

# Pictures for the tiles
for name, source in dict(medal="medal", map="map", seed="mystery_seed", crate=":package").items():
    piece.sticker("hud_" + name, source)
piece.sticker(
    "hud_pipe", rasterise(256, 256, stand("copper_pipe", 116, 250, 210) + stand("RewardPremiumBucks", 176, 130, 126))
)


def emerald(name):
    """The same picture in green."""
    image = load(name)
    green = ImageOps.colorize(ImageOps.autocontrast(image.convert("L")), "#0F5A4C", "#C8FFE9", mid="#25B58C").convert(
        "RGBA"
    )
    green.putalpha(image.getchannel("A"))
    return green


piece.sticker("hud_emerald_pot", emerald("PotIcon"))

# The move bar
TICK = "M30 52L46 67L75 35"
piece(
    "hud_flip",
    112,
    112,
    path("M46 24V88H12Z", "FFE27A", 6) + path("M66 24V88H100Z", "FFF", 6) + line("M56 14V98", INK, 5, dash="6 10"),
)
piece("hud_cancel", 104, 108, button(104, 108, "red", mark=sign("M36 34L68 66M68 34L36 66", 12)))
piece("hud_confirm", 104, 108, button(104, 108, "green", mark=sign(TICK, 12)))


# The visiting panel
def person(x):
    return path(f"M{x - 17} 60Q{x - 17} 42 {x} 42Q{x + 17} 42 {x + 17} 60Z", "FFF", 4) + disc(x, 29, 11, "FFF", 4)


piece("hud_follow", 88, 88, button(88, 88, "blue", mark=person(33) + sign("M64 28V48M54 38H74", 6)))
piece("hud_following", 88, 88, button(88, 88, "green", mark=person(33) + sign("M55 39L62 46L74 31", 6)))
piece(
    "hud_follower",
    88,
    88,
    button(
        88,
        88,
        "blue",
        mark=person(33) + path("M64 52C47 41 47 25 57 25Q63 25 64 32Q65 25 71 25C81 25 81 41 64 52Z", "FF8FB1", 4),
    ),
)
piece("hud_message", 88, 88, button(88, 88, "blue", mark=stand("mark_mail", 44, 64, 60)))
