"""The karma screen: each tier's bag, and the light that falls on its trophy, which prizes.py models."""
from svg import *

piece = Atlas("karma")
# Light, dark and lip
TIERS = dict(
    emerald=("7FE3B0", "22B283", "177A5C"),
    gold=COLORS["gold"],
    silver=("F4F7FB", "B4BDD0", "7F89A3"),
    bronze=("F5B27A", "CF7A45", "96502C"),
)


def bag(light, dark, lip):
    """The bag of the leaderboard's lines, with finer outlines. 112 by 96."""
    handle = "M36 34Q36 8 56 8T76 34"
    return (
        line(handle, INK, 9)
        + line(handle, "B97A47", 5)
        + rect(4, 28, 104, 63, 28, lip, 2.2)
        + rect(5.2, 29.2, 101.6, 52, 26, down(light, dark))
        + "".join(rect(x, 28, 11, 63, 2, "B97A47", 1.8) + rect(x - 1, 52, 13, 11, 2.5, "FFE27A", 1.6) for x in (30, 71))
        + path(star(56, 59, 11, 5.5), "FFF", 2, "FFF")
        + line("M13 52Q15 40 24 37", "FFF", 3.5, o=0.6)
    )


for tier, colors in TIERS.items():
    piece(tier + "DuffleBag", 336, 288, moved("scale(3)", bag(*colors)))
piece(
    "trophySpotlight",
    320,
    288,
    path("M120 8H200L296 264H24Z", down("FFF8D0/.2", "FFF8D0/.7"), blur=6) + oval(160, 264, 136, 12, "FFF8D0", blur=3),
)
piece(
    "trophyGleam",
    224,
    176,
    "".join(
        path(star(x, y, r, r / 5, 4), "FFF") + disc(x, y, r / 3, "FFF", blur=3)
        for x, y, r in ((66, 46, 42), (166, 92, 30), (92, 142, 20))
    ),
)
