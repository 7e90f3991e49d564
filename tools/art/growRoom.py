"""The grow room's tools, stairs and light, and what shows on the greenhouse. Its machines and seedlings are puppets."""
from svg import *

piece = Atlas("tending")
tile = Atlas(TILES)
SHADOW = "24143A"

# Tools. They are dragged, so they are larger than marks.
CAN = (
    sign("M122 78C168 62 170 138 126 140", 10, "FFCB45")
    + path("M66 142L22 78L34 68L72 104Z", "36A79A", 5)
    + path("M10 78L38 52L26 40Q4 48 2 68Z", down("FFE27A", "FFB92E"), 5)
    + path("M62 66H128L136 148Q96 164 54 148Z", across("7FE0CE", "36A79A@.6", "2A857C"), 5)
    + oval(95, 66, 33, 9, "8CC8F5", 5)
    + line("M70 86L67 134", "FFF", 7, o=0.45)
)
piece(
    "tool_can",
    176,
    176,
    moved("translate(4 -8)", CAN + path("M98 96Q116 120 110 130A14 14 0 0 1 86 130Q80 120 98 96Z", "FFF", o=0.9)),
)
piece("tool_help", 176, 176, moved("translate(4 -8)", CAN + stand("mark_karma", 97, 144, 56)))
piece(
    "tool_guano",
    176,
    176,
    path("M62 44L48 16Q70 24 88 12Q106 24 128 16L114 44Z", down("F3D9A4", "D9B27C"), 5)
    + path("M62 44Q18 90 26 140Q30 166 88 166Q146 166 150 140Q158 90 114 44Z", across("F7DDB0", "D9B27C"), 5)
    + rect(56, 38, 64, 14, 7, "E5533D", 4)
    + stand("mark_guano", 88, 152, 84),
)
piece(
    "tool_swatter",
    176,
    176,
    moved(
        "rotate(-32 88 88)",
        sign("M88 84V176", 11, "FFCB45")
        + rect(46, 6, 84, 90, 22, down("FF8C7A", "E5533D"), 5)
        + "".join(rect(58 + 22 * x, 20 + 22 * y, 15, 15, 4, "A6342E") for x in range(3) for y in range(3)),
    ),
)
# One half of the shears, which turns about 45, 112.
piece(
    "tool_blade",
    90,
    216,
    line("M45 112L54 146", INK, 24)
    + oval(59, 176, 20, 28, "none", 21)
    + oval(59, 176, 20, 28, "none", 12, "F0475B")
    + line("M45 112L54 146", "F0475B", 15)
    + path("M48 4Q18 50 28 116Q42 132 54 116Z", across("FFFFFF", "CDD5E0@.55", "9AA3B8"), 5)
    + disc(45, 112, 8, "FFCB45", 4),
)

piece(
    "bud_flash",
    128,
    128,
    disc(64, 64, 60, radial("FFF3B0/.9", "FFE27A/.35@.5", "FFE27A/0"))
    + disc(64, 64, 46, "none", 4, "FFF", o=0.7)
    + path(star(64, 64, 62, 12, 4), "FFF"),
)
# White: each lamp tints it.
piece(
    "lamp_light",
    400,
    660,
    path(
        "M152 10H248L380 620H20Z",
        down("FFFFFF/0", "FFFFFF/.38@.07", "FFFFFF/.53@.16", "FFFFFF/.26@.5", "FFFFFF/0"),
        blur=6,
    )
    + path("M178 10H222L290 620H110Z", down("FFFFFF/0", "FFFFFF/.2@.07", "FFFFFF/.29@.16", "FFFFFF/0"), blur=12)
    + oval(200, 604, 190, 46, radial("FFFFFF/.8", "FFFFFF/0")),
)
piece(
    "plot_ghost",
    190,
    160,
    path("M12 14H178V52H166L146 146Q95 158 44 146L24 52H12Z", "FFF1D6", o=0.22)
    + path("M12 14H178V52H166L146 146Q95 158 44 146L24 52H12Z", "none", 5, "FFF1D6", dash="14 12"),
)

# The two ends of the room. Both reach from the ceiling to the floor, which begins at 1130.
piece = Atlas("roomEnds")


def stairs():
    steps = [(-40 + 72 * n, 1040 - 74 * n) for n in range(8)]
    edge = "M-40 1140" + "".join(f"L{x} {y}H{x + 72}" for x, y in steps[:-1]) + f"L{steps[-1][0]} 522H600V1140Z"
    boards = "".join(
        rect(x, 480, 60, 660, 0, ("C2854F", "B07343")[x // 60 % 2]) + rect(x, 480, 3, 660, 0, "7B4B32")
        for x in range(0, 600, 60)
    )
    porch = (
        "".join(
            rect(x, 148, 52, 380, 0, ("B97A47", "A96C40")[x // 52 % 2]) + rect(x, 148, 3, 380, 0, "7B4B32")
            for x in range(428, 688, 52)
        )
        + rect(428, 148, 260, 380, 0, down(SHADOW + "/.55", SHADOW + "/.05"))
        + line("M590 640L676 536", "96592F", 18)
        + rect(484, 280, 150, 246, 10, "F7DDB0")
        + rect(496, 292, 126, 234, 6, down("5DB84A", "2F7F3C"))
        + rect(518, 314, 82, 74, 12, down("6FC3F5", "D9F3FF"), 6, "F7DDB0")
        + disc(514, 428, 8, "FFCB45")
    )
    rail = (
        "".join(rect(x + 28, y - 128, 12, 130, 4, across("F7DDB0", "C9A070")) for x, y in steps[:-1])
        + line("M-24 932L434 462", "7B4B32", 20)
        + line("M-24 928L434 458", "CF925A", 12)
        + disc(434, 456, 17, radial("EDBE85", "B97A47"))
    )
    treads = "".join(rect(x - 8, y - 8, 240 if y < 530 else 88, 20, 6, down("F7D9A8", "C58A52")) for x, y in steps)
    return (
        oval(310, 1142, 320, 16, SHADOW, o=0.5, blur=6)
        + rect(596, 540, 22, 600, 0, across(SHADOW + "/.4", SHADOW + "/0"))
        + porch
        + rail
        + inside(
            path(edge, "FFF"),
            boards
            + rect(0, 480, 600, 660, 0, down(SHADOW + "/.05", SHADOW + "/.35"))
            + line("M-40 1100L520 524", SHADOW, 50, o=0.22, blur=6)
            + rect(0, 1112, 600, 28, 0, down("96592F", "6E3F2A")),
        )
        + rect(574, 522, 28, 620, 4, across("CF925A", "7B4B32"))
        + treads
        + stand("mark_broom", 150, 1146, 150, -18)
    )


piece("room_stairs", 700, 1012, moved("translate(0 -148)", stairs()))
piece(
    "room_corner",
    240,
    1280,
    rect(0, 0, 50, 1130, 0, across(SHADOW + "/0", SHADOW + "/.4"))
    + inside(
        path("M50 0H240V1280H200L50 1130Z", "FFF"),
        rect(50, 0, 190, 1280, 0, across("5E3040", "7A4148"))
        + path("M50 700L240 730V1330L50 1140Z", "25646B")
        + line("M50 704L240 734", "C9A070", 26),
    )
    + rect(40, 0, 34, 1146, 4, across("A5683C", "6E3F2A")),
)
tile(
    "room_boards",
    720,
    152,
    "".join(
        rect(0, 76 * row, 720, 76, 0, down(*tones))
        + rect(0, 76 * row, 720, 3, 0, "7B4B32")
        + "".join(rect(x + 170 * row, 76 * row, 3, 76, 0, "7B4B32") for x in (110, 470))
        for row, tones in enumerate((("B97A47", "A96C40"), ("C2854F", "B07343")))
    ),
)

# On the map, over the greenhouse's picture
piece = Atlas("map")
piece(
    "greenhouse_light",
    386,
    330,
    "".join(
        path(f"M{222 + 23.4 * n} {208 - 11.7 * n}l18 -9v46l-18 9Z", down("FFF3B0", "FFCB45"), o=0.85) for n in range(4)
    )
    + "".join(
        path(f"M{71 + 25 * n} {142 + 12.5 * n}l19 9.5v{high}l-19 -9.5Z", down("FFF3B0", "FFCB45/.2"), o=0.8)
        for n, high in ((0, 34), (1, 40), (4, 30), (5, 38))
    ),
)
piece("greenhouse_vent", 48, 48, disc(24, 24, 21, "3B5A8C", 4, "FFF"))
piece(
    "greenhouse_fan",
    40,
    40,
    "".join(leaf(20, 20, turn, 19, "FFF1D6") for turn in (0, 90, 180, 270)) + disc(20, 20, 4, "E5533D"),
)
