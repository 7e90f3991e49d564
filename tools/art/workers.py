"""The tile behind each digit of the population, the marks of the workers' cards, and their sounds."""
from svg import *
import sound as s

piece = Atlas("workers")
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
