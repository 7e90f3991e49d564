"""What gizmo cards, crates and portraits show besides their puppets."""
from svg import *

control, mark, portrait = Atlas("controls"), Atlas("marks"), Atlas("portraits")

# White, to be tinted.
control("card_bar", 48, 24, rect(0, 0, 48, 24, 12, down("FFFFFF", "CFCFCF")) + rect(8, 3, 32, 6, 3, "FFF", o=0.8))
# Over the film, which is translucent.
control("card_edge", 176, 240, rect(7, 7, 162, 226, 16, "none", 6, "FFF") + rect(2.5, 2.5, 171, 235, 20, "none", 5))
control(
    "card_back",
    128,
    128,
    path(star(64, 64, 60, 49, 12), down(*COLORS["gold"][:2]), 4)
    + disc(64, 64, 40, down("8F6AC8", "5F4197"), 4)
    + line("M50 54Q50 39 65 39Q79 39 79 52Q79 60 70 64Q64 67 64 74", "FFE27A", 10)
    + disc(64, 89, 6, "FFE27A"),
)

QUESTION = "M36 42Q36 18 57 18Q78 18 78 38Q78 50 65 56Q56 60 56 70"
mark("crate_icon", 112, 112, sign(QUESTION, 16, "FFB92E") + disc(56, 94, 11, "FFB92E", 4))

# How a gizmo or slacker runs: by itself, or when it is fed.
CLOUD = "M30 92Q6 92 6 68Q6 50 22 46Q22 18 50 16Q70 14 78 34Q106 34 106 64Q106 92 82 92Z"
mark(
    "iconRepeaterCloud",
    112,
    112,
    path(CLOUD, down("E4F4FF", "7CC8F5"), 5)
    + sign("M73 62A18 18 0 1 1 62 42", 8)
    + path("M56 29L78 43L56 55Z", "FFF", 4),
)
mark(
    "iconContraptionStarburst",
    112,
    112,
    path(star(56, 56, 52, 40, 10), down("FFC25A", "F28A2E"), 5) + path("M63 24L36 62H53L48 88L77 48H59Z", "FFF", 4),
)


def picture_of(name, light, dark, figure):
    portrait(
        name,
        176,
        176,
        inside(
            rect(0, 0, 176, 176, 34, "FFF"),
            rect(0, 0, 176, 176, 0, down(light, dark)) + rays(88, 96, 160, 10, "FFF", o=0.16) + figure,
        ),
    )


portrait(
    "portrait_blocked",
    88,
    88,
    rect(0, 0, 88, 88, 16, "3A1F35", o=0.6) + sign("M20 44A24 24 0 1 1 20 44.1ZM27 27L61 61", 7, "FF8C7A"),
)
portrait(
    "portrait_crown",
    56,
    44,
    path("M9 40L4 12L18 22L28 4L38 22L52 12L47 40Z", down(*COLORS["teal"][:2]), 4) + disc(28, 29, 5, "FFE27A", 2),
)
picture_of(
    "profilePic",
    "C9ECFB",
    "7CC8F5",
    oval(88, 186, 62, 56, "FFF")
    + disc(88, 90, 38, "FFF")
    + oval(88, 62, 62, 13, "F0C75E")
    + path("M56 60Q56 22 88 22Q120 22 120 60Z", "F0C75E")
    + path("M57 47H119L120 58H56Z", "E5533D"),
)
picture_of("ZodavProfilePic", "FFE9A8", "FFB92E", stand("character_zodav", 88, 226, 220))

# The pictures of players who bring none of their own. Portrait.h knows how many there are.
ANIMALS = "fox cow-face pig-face frog chicken dog-face cat-face rabbit-face bear panda hamster horse-face".split()
BACKS = ("C9ECFB", "7CC8F5"), ("D9F5B8", "9BE05B"), ("FFE9A8", "FFC25A"), ("F9D9E8", "F48FB1"), ("E6D6FA", "C6A3F0")
for number, animal in enumerate(ANIMALS, 1):
    if wanted(f"avatar{number}"):
        picture_of(f"avatar{number}", *BACKS[(number - 1) % 5], stand(":" + animal, 88, 158, 140))
