"""Pictures that repeat: the headers and backdrops of full screens, and awnings."""
from svg import *

piece = Atlas(TILES)
dice = random.Random(4)

for color in "teal", "blue", "purple", "orange", "green", "red":
    light, dark, lip = COLORS[color]
    edge = "M-40 -9V116" + "a20 15 0 0 0 40 0" * 4 + "V-9Z"
    piece(
        "tile_header_" + color,
        80,
        144,
        moved("translate(0 9)", path(edge, "24143A", o=0.3))
        + path(edge, "FFF1D6", 5)
        + rect(0, 0, 80, 114, 0, lip)
        + rect(0, 0, 80, 107, 0, down(light, dark + "@.85", dark))
        + path("M40 0H80L40 107H0Z", "FFF", o=0.09)
        + rect(0, 114, 80, 4, 0, "E6C48F"),
    )
piece(
    "tile_leaves",
    160,
    160,
    rect(0, 0, 160, 160, 0, "E9E9E9")
    + "".join(
        leaf(x, y, turn + n, 40 - abs(n) * 0.2, "FFF")
        for x, y, turn in ((36, 58, 20), (124, 138, -20))
        for n in (-55, 0, 55)
    )
    + disc(120, 40, 6, "FFF")
    + disc(40, 120, 6, "FFF"),
)
piece(
    "tile_boards",
    200,
    64,
    "".join(
        rect(x, 0, 100, 64, 0, tone) + rect(x, 0, 4, 64, 0, "BDBDBD") + rect(x + 4, 0, 3, 64, 0, "FFF")
        for x, tone in ((0, "F6F6F6"), (100, "EAEAEA"))
    ),
)
for color in "red", "green":
    light, dark, lip = COLORS[color]
    piece(
        "tile_awning_" + color,
        160,
        112,
        "".join(disc(x, 68, 40, "24143A", o=0.3) for x in (40, 120))
        + "".join(
            path(f"M{x} -4V56A40 38 0 0 0 {x + 80} 56V-4Z", face, 4)
            for x, face in ((0, down(lip, dark + "@.45", light)), (80, down("D9C3B0", "FFF1D6@.45", "FFFFFF")))
        )
        + rect(0, 0, 160, 20, 0, INK)
        + rect(0, 4, 160, 12, 0, down("EDBE85", "B97A47")),
    )
piece(
    "tile_cork",
    160,
    160,
    rect(0, 0, 160, 160, 0, "C9955E")
    + "".join(
        oval(
            dice.uniform(5, 155),
            dice.uniform(5, 155),
            dice.uniform(2, 5),
            dice.uniform(1.5, 3),
            dice.choice(("B9834F", "D6A56E")),
        )
        for n in range(70)
    ),
)
