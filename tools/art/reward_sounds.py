"""Chests, crates, cards and the suitcase. The bursts are timed to their puppets."""
from sound import *


def burst(after):
    """Wood that rattles faster and faster, a pop, and glitter."""
    knocks = [(after * share, .35 + .5 * share, run(note, WOODBLOCK, .05)) for share, note in
              ((0, "C5"), (.2, "G4"), (.38, "D5"), (.53, "A4"), (.65, "E5"), (.75, "B4"))]
    return mix(*knocks, (after, 1, glide(.14, 180, 620)), (after, .4, hiss(.2, 2400, 900) * curve(.2, 1, 0)),
               (after + .04, .9, run("C5 E5 G5 C6 E6 G6", HARP, .045, .5)), (after + .3, .6, run("G6+C7+E7", CELESTA, .5, .4)))


def knock():
    return mix((0, .5, glide(.14, 380, 160)), (0, 1, run("C5", WOODBLOCK, .06)), (0, .5, hiss(.06, 1800, 900) * curve(.06, 1, 0)))


sound("chest_open", FEAST, 2.4, lambda: burst(.9))
sound("crate_open", FEAST, 2.2, lambda: burst(.72))
sound("card_flip", SOMETIMES, 1.5, lambda: mix((.3, .7, hiss(.22, 900, 3600) * curve(.22, 0, 1, 0)), (.5, 1, run("G6 D7", CELESTA, .07, .3))))
sound("case_drop", OFTEN, 1.2, lambda: mix(*[(at, level, knock()) for at, level in ((.36, 1), (.73, .55), (.91, .3))]))
sound("reward_sparkle", SOMETIMES, 1.2, lambda: run("E6 G6 C7 E7 G7", CELESTA, .055, .4))
