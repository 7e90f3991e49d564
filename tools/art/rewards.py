"""Chests, and the heaps of coins and gems that the store sells. What is modelled is in prizes.py."""
from marks import COIN, GEM
from svg import *

piece = Atlas("rewards")

# Chests
GOLD = down("FFE88F", "F7A92E")


def box(light, dark):
    return (
        oval(200, 352, 180, 20, "24143A", o=0.4, blur=6)
        + path("M36 196H364L350 332Q348 348 332 348H68Q52 348 50 332Z", down(light, dark), 6)
        + line("M44 248H356M49 296H351", INK, 4, o=0.45)
        + "".join(path(d, GOLD, 5) for d in ("M72 196H116L120 348H82Z", "M284 196H328L318 348H280Z"))
        + rect(24, 182, 352, 36, 14, GOLD, 6)
        + line("M42 192H358", "FFF", 5, o=0.6)
        + "".join(disc(x, y, 5, "B9691E") for x in (98, 302) for y in (246, 284, 322))
        + path("M166 190H234V244Q234 276 200 286Q166 276 166 244Z", GOLD, 6)
        + disc(200, 230, 10, INK)
        + line("M200 234V254", INK, 9)
    )


for name, (light, dark) in dict(wood=("E5A05A", "9A5A30"), blue=("7CC8F5", "2A61A3"), red=("FF8C7A", "A6342E")).items():
    piece(
        "chest_" + name,
        200,
        190,
        moved(
            "scale(.5)",
            path("M34 190V150Q34 66 120 66H280Q366 66 366 150V190Z", down(light, dark), 6)
            + line("M40 136H360M66 94H334", INK, 4, o=0.45)
            + "".join(
                path(d, GOLD, 5)
                for d in (
                    "M72 190V146Q72 84 108 66H140Q116 90 116 146V190Z",
                    "M328 190V146Q328 84 292 66H260Q284 90 284 146V190Z",
                )
            )
            + box(light, dark),
        ),
    )
piece(
    "chest_open",
    400,
    380,
    path("M56 176L30 56Q26 14 70 14H330Q374 14 370 56L344 176Z", GOLD, 6)
    + path("M78 170L56 60Q54 38 76 38H324Q346 38 344 60L322 170Z", down("7A2440", "D8553F"), 5)
    + path("M58 160H342L366 196H34Z", "FFF3B0", 6)
    + oval(200, 150, 170, 110, radial("FFFFFF", "FFE27A/.8@.45", "FFE27A/0"))
    + "".join(
        stand(COIN, x, y, 62, x)
        for x, y in ((150, 184), (250, 184), (200, 176), (90, 208), (310, 206), (170, 212), (270, 214))
    )
    + stand(GEM, 126, 200, 64, -14)
    + stand(GEM, 226, 194, 70, 12)
    + box("C9803F", "8E5030"),
)


# What the store sells
def heap(name, places, size):
    return "".join(stand(name, x, y, size, (x * 7) % 40 - 20) for x, y in places)


GROUND = oval(100, 164, 80, 10, "332152", o=0.25, blur=3)
piece("pack_gems1", 200, 180, GROUND + heap(GEM, ((102, 112), (60, 160), (138, 164)), 88))
piece(
    "pack_gems2",
    200,
    180,
    GROUND
    + heap(GEM, ((100, 56), (66, 82), (134, 82), (100, 92)), 62)
    + path("M42 84H158L146 158Q100 172 54 158Z", across("E5A05A", "A5612F"))
    + line("M80 86L84 164M120 86L116 164", "8E5030", 3)
    + line("M42 86Q100 98 158 86M52 142Q100 156 148 142", "FFCB45", 11)
    + heap(GEM, ((162, 174),), 56),
)
piece(
    "pack_gems3",
    200,
    180,
    GROUND
    + heap(GEM, ((100, 56), (66, 76), (134, 76), (38, 106), (162, 106), (80, 108), (122, 108)), 58)
    + line("M48 150l-6 14M152 150l6 14", "F7A92E", 12)
    + path("M16 100H184Q182 156 140 156H60Q18 156 16 100Z", down("FFFFFF", "B9C4DC"))
    + rect(6, 92, 188, 18, 9, down("FFFFFF", "D5DCEC"))
    + heap(GEM, ((104, 178),), 48),
)
piece("pack_coins1", 200, 180, GROUND + heap(COIN, ((100, 112), (62, 162), (136, 166)), 82))
piece(
    "pack_coins2",
    200,
    180,
    GROUND
    + stand(":money-bag", 100, 164, 156)
    + stand(COIN, 100, 148, 86)
    + heap(COIN, ((36, 170), (166, 168), (140, 178)), 52),
)
piece(
    "pack_coins3",
    200,
    180,  # A wheelbarrow
    oval(104, 166, 84, 9, "332152", o=0.25, blur=3)
    + line("M150 118L194 78", "7B4B32", 9)
    + line("M156 116L196 84", "B97A47", 4)
    + heap(COIN, ((100, 62), (62, 82), (138, 84), (100, 88), (38, 98), (164, 98), (82, 104), (124, 104)), 58)
    + line("M142 128L158 160M96 132L128 160", "7B4B32", 9)
    + path("M18 84H178L154 134Q151 140 144 140H62Q55 140 51 134Z", down("7CC8F5", "2A61A3"))
    + rect(12, 78, 172, 14, 7, down("A9DDF5", "4A9BE0"))
    + line("M48 112H152", "FFF", 4, o=0.3)
    + disc(54, 146, 24, "3A3344")
    + disc(54, 146, 13, "FFCB45")
    + disc(54, 146, 5, "7B4B32")
    + heap(COIN, ((112, 178), (174, 176)), 44),
)
piece(
    "pack_coins_jar",
    200,
    180,
    GROUND
    + inside(
        path("M52 50H148Q158 58 158 74V146Q158 164 140 164H60Q42 164 42 146V74Q42 58 52 50Z", "FFF"),
        heap(
            COIN,
            (
                (66, 112),
                (134, 110),
                (100, 106),
                (80, 134),
                (124, 136),
                (56, 146),
                (148, 150),
                (100, 156),
                (72, 172),
                (128, 174),
            ),
            54,
        ),
    )
    + path(
        "M52 50H148Q158 58 158 74V146Q158 164 140 164H60Q42 164 42 146V74Q42 58 52 50Z",
        down("D6F0FF/.16", "8CC8EA/.2"),
        5,
        "FFFFFF",
    )
    + line("M58 74V138", "FFF", 8, o=0.7)
    + line("M144 78V104", "FFF", 5, o=0.5)
    + rect(44, 26, 112, 28, 9, down("FF8C7A", "B8403A"))
    + line("M54 34H146", "FFF", 4, o=0.45)
    + heap(COIN, ((168, 176),), 50),
)
piece(
    "pack_coins_barrel",
    200,
    180,
    GROUND
    + heap(COIN, ((100, 62), (66, 76), (134, 76), (100, 86)), 58)
    + path("M46 68Q100 84 154 68Q174 114 150 158Q100 172 50 158Q26 114 46 68Z", across("E5A05A", "A5612F"))
    + line("M79 76Q68 118 81 165M121 76Q132 118 119 165", "8E5030", 3)
    + line("M39 92Q100 110 161 92M38 138Q100 156 162 138", "77748C", 12)
    + line("M41 89Q100 107 159 89", "DDE3EC", 3, o=0.7)
    + heap(COIN, ((36, 178), (172, 176)), 48),
)
piece(
    "pack_coins4",
    200,
    180,  # A safe
    oval(100, 166, 92, 10, "332152", o=0.25, blur=3)
    + rect(34, 150, 24, 16, 4, "5A5768")
    + rect(112, 150, 24, 16, 4, "5A5768")
    + rect(20, 8, 130, 148, 14, down("B9B6C4", "77748C"))
    + rect(32, 20, 106, 124, 8, down("3A3344", "5A4A5C"))
    + inside(
        rect(32, 20, 106, 124, 8, "FFF"),
        heap(
            COIN,
            (
                (84, 78),
                (56, 98),
                (112, 100),
                (84, 104),
                (46, 126),
                (124, 128),
                (74, 128),
                (100, 130),
                (58, 152),
                (88, 154),
                (118, 154),
            ),
            52,
        ),
    )
    + path("M138 20L184 6Q192 4 192 12V152Q192 160 184 158L138 144Z", down("DDE3EC", "9A97AA"))
    + path("M146 32L182 22V142L146 132Z", down("B9B6C4", "8B889C"))
    + oval(164, 84, 11, 17, "FFCB45")
    + oval(164, 84, 5, 8, "B9691E")
    + line("M164 62V106M151 80L177 88", "FFCB45", 5)
    + heap(COIN, ((28, 178), (70, 180)), 44),
)

# The shade around a show that fills the screen
piece("show_shade", 160, 240, rect(0, 0, 160, 240, 0, radial("1C0C3C/0", "1C0C3C/.15@.55", "1C0C3C/.6")))
