"""Chests, crates, cards and the suitcase. The bursts are timed to their puppets."""
from sound import *


def burst(after):
    """Wood that rattles faster and faster, a pop, and glitter."""
    knocks = [
        (after * share, 0.35 + 0.5 * share, run(note, WOODBLOCK, 0.05))
        for share, note in ((0, "C5"), (0.2, "G4"), (0.38, "D5"), (0.53, "A4"), (0.65, "E5"), (0.75, "B4"))
    ]
    return mix(
        *knocks,
        (after, 1, glide(0.14, 180, 620)),
        (after, 0.4, hiss(0.2, 2400, 900) * curve(0.2, 1, 0)),
        (after + 0.04, 0.9, run("C5 E5 G5 C6 E6 G6", HARP, 0.045, 0.5)),
        (after + 0.3, 0.6, run("G6+C7+E7", CELESTA, 0.5, 0.4)),
    )


def knock():
    return mix(
        (0, 0.5, glide(0.14, 380, 160)),
        (0, 1, run("C5", WOODBLOCK, 0.06)),
        (0, 0.5, hiss(0.06, 1800, 900) * curve(0.06, 1, 0)),
    )


sound("chest_open", FEAST, 2.4, lambda: burst(0.9))
sound("crate_open", FEAST, 2.2, lambda: burst(0.72))
sound(
    "card_flip",
    SOMETIMES,
    1.5,
    lambda: mix((0.3, 0.7, hiss(0.22, 900, 3600) * curve(0.22, 0, 1, 0)), (0.5, 1, run("G6 D7", CELESTA, 0.07, 0.3))),
)
sound(
    "case_drop",
    OFTEN,
    1.2,
    lambda: mix(*[(at, level, knock()) for at, level in ((0.36, 1), (0.73, 0.55), (0.91, 0.3))]),
)
sound("reward_sparkle", SOMETIMES, 1.2, lambda: run("E6 G6 C7 E7 G7", CELESTA, 0.055, 0.4))
