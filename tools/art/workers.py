"""The population board, the marks of the workers' cards, and their sounds."""
from svg import *
import sound as s

piece = Atlas("workers")


def post(x):
    return rect(x, 60, 44, 420, 10, across("A06A3E", "7B4B32"), 5)


def nail(x, y):
    return disc(x, y, 7, "CDD5E0", 3)


def flower(x, y, color):
    return "".join(
        disc(x + 11 * math.sin(n * 1.257), y - 11 * math.cos(n * 1.257), 9, color, 3) for n in range(5)
    ) + disc(x, y, 7, "FFCB45", 3)


def shrub(x, y):
    return "".join(
        leaf(x, y, turn, size, color, line=4)
        for turn, size, color in (
            (-58, 78, "3E9B4F"),
            (58, 78, "3E9B4F"),
            (-28, 96, "5DB84A"),
            (28, 96, "5DB84A"),
            (0, 84, "A4D65E"),
        )
    )


board = (
    post(110)
    + post(526)
    + rect(24, 36, 632, 372, 40, "8A5636", 5)
    + rect(29, 41, 622, 350, 36, down("E2AC70", "CF925A"))
    + rect(54, 64, 572, 140, 26, down("FFF8E8", "FFF1D6"), 4, "A06A3E")
    + "".join(nail(x, y) for x in (52, 628) for y in (232, 364))
    + path(
        "M8 520Q20 452 132 456Q340 430 548 456Q660 452 672 520Q672 548 640 548H40Q8 548 8 520Z",
        down("A4D65E", "5DB84A"),
        5,
    )
    + shrub(96, 496)
    + shrub(584, 496)
    + flower(70, 494, "FFF")
    + flower(128, 508, "F48FB1")
    + flower(606, 498, "FFF")
    + flower(552, 510, "F79A3B")
)
piece("population_board", 680, 552, board)
piece(
    "population_digit",
    96,
    124,
    rect(2, 2, 92, 120, 18, "2A857C", 4)
    + rect(5, 5, 86, 106, 15, down("5CCDBB", "36A79A"))
    + rect(14, 11, 68, 20, 10, "FFF", o=0.3),
)

piece("bonus_equal", 56, 60, sign("M14 20H42", 9, "FFCB45") + sign("M14 41H42", 9, "FFCB45"))
piece("bonus_lower", 56, 60, path("M18 4H38V28H52L28 56L4 28H18Z", down("FF8C7A", "E5533D"), 4))
piece.sticker("mark_slacking", ":beach-with-umbrella")
piece.sticker("mark_bed", ":bed")

Atlas("map")(
    "worker_has_job", 84, 84, rect(31, 4, 22, 50, 11, down("FFC25A", "F28A2E"), 5) + disc(42, 70, 10, "F28A2E", 5)
)


def bus():
    horn = s.run("C5 - A4 - F4+A4 - - -", s.BRASS, 0.07)
    return s.mix(
        (0, 0.5, s.motor(0.7, (70, 42), (0.8, 0.5))),
        (0.55, 0.35, s.hiss(0.4, 5000, 3000) * s.curve(0.4, 0, 1, 0.4, 0)),
        (1.15, 0.9, horn),
        (1.5, 0.7, s.motor(2.2, (42, 78, 62, 96), (0.5, 1, 0.6, 0))),
    )


s.sound("bus_leaving", s.OFTEN, 3.8, bus)
s.sound(
    "population_up",
    s.FEAST,
    1.3,
    lambda: s.mix(
        (0, 0.7, s.run("G5 C6", s.WOODBLOCK, 0.07)), (0.12, 1, s.run("F5 A5 F5 A5+D6 -", s.MARIMBA, 0.08, 0.3))
    ),
)
