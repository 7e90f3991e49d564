"""The sounds of the map, and those that many screens share."""
from sound import *


def chirp(length, *pitches):
    """A bird's note: it trembles, and has some breath in it."""
    t, higher = seconds(length), [2 * pitch for pitch in pitches]
    return (
        glide(length, *pitches) + 0.2 * glide(length, *higher) + 0.25 * hiss(length, *pitches) * (1 - t / length)
    ) * (1 + 0.4 * np.sin(2 * np.pi * 6 * t))


def meadow(length=47):
    """A breeze, and three kinds of birds that take their time."""
    songs = [
        lambda p: [(i * 0.17, chirp(0.12, p, p * 1.3, p * 1.1)) for i in range(chance.integers(2, 5))],
        lambda p: [(0, chirp(0.3, p * 1.15, p * 1.1)), (0.32, chirp(0.4, p * 0.9, p * 0.86))],
        lambda p: [
            (i * 0.07, chirp(0.06, p * (1.35 - i * 0.03), p * (1.05 - i * 0.03))) for i in range(chance.integers(6, 11))
        ],
    ]
    gusts = curve(length, 0, *chance.uniform(0.3, 1, 14), 0)
    parts, at = [(0, 1, hiss(length, 620, 900, 560, 1100, 700) * gusts, side) for side in (-0.7, 0.7)], 1.5
    while at < length - 3:
        level, side = chance.uniform(0.13, 0.36), chance.uniform(-0.7, 0.7)
        parts += [
            (at + later, level, call, side) for later, call in songs[chance.integers(3)](chance.uniform(2000, 2800))
        ]
        at += chance.uniform(1.8, 5.5)
    return mix(*parts)


def moo():
    mouth = (1, 90, 300, 620, 620, 300), (1.5, 120, 750, 1050, 1050, 750), (1.5, 200, 2300)
    return voice(1.1, 150, 185, 190, 180, 150, 120, mouth=mouth) * curve(1.1, 0, 1, 1, 0.9, 0.5, 0)


def cluck():
    """Three hens' words, and the news that there is an egg."""

    def word(length, *pitches):
        return voice(length, *pitches, mouth=((1, 200, 900, 1300, 900), (1, 250, 1900), (0.5, 400, 3000))) * curve(
            length, 0, 1, 0.8, 0
        )

    return mix(
        (0, 0.6, word(0.07, 330, 400, 320)),
        (0.13, 0.5, word(0.07, 340, 410, 330)),
        (0.24, 0.7, word(0.08, 350, 430, 340)),
        (0.38, 1, word(0.22, 380, 560, 700, 480)),
    )


def churn():
    """A paddle that goes through cream, to and fro."""
    return mix(
        *[
            (at, level, hiss(0.17, *pitches) * curve(0.17, 0, 1, 0.4, 0))
            for at, level, pitches in (
                (0, 0.7, (700, 1500)),
                (0.2, 0.6, (1500, 800)),
                (0.4, 0.8, (700, 1500)),
                (0.6, 0.5, (1500, 800)),
            )
        ],
        *[
            (at + 0.1, 0.8, glide(0.07, pitch, pitch * 1.8))
            for at, pitch in ((0, 520), (0.2, 460), (0.4, 580), (0.6, 500))
        ],
    )


def oven():
    """Its door, and the bread that slides in."""
    return mix(
        (0, 0.6, run("E4", WOODBLOCK, 0.06)),
        (0.03, 0.3, glide(0.3, 1240, 1230) + 0.6 * glide(0.3, 2010, 2000)),
        (0.1, 0.7, hiss(0.3, 900, 2400) * curve(0.3, 0, 1, 0.3, 0)),
        (0.42, 1, run("C5", WOODBLOCK, 0.06)),
    )


def clink(pitch):
    return mix((0, 1, glide(0.35, pitch)), (0, 0.5, glide(0.2, pitch * 2.76)))


def coins(text, step, ring):
    """A tune with the clink of metal, up where the music has little."""
    chinks = [(i * step, 0.4, glide(0.07, 3520) + 0.6 * glide(0.07, 5080)) for i in range(len(text.split()))]
    return mix((0, 1, run(text, CELESTA, step, ring)), *chinks)


def munch():
    return mix(
        *[
            (at, level, hiss(0.08, 2600, 1100) * curve(0.08, 0, 1, 0.2, 0))
            for at, level in ((0, 1), (0.14, 0.8), (0.28, 0.9))
        ],
        *[(at + 0.03, 0.7, glide(0.06, 620, 420)) for at in (0, 0.14, 0.28)],
    )


def harvest(text):
    return mix((0, 0.5, glide(0.06, 400, 900)), (0.02, 1, run(text, MARIMBA, 0.05)))


# Name: how loud, most seconds, and how it is made. What answers a tap knocks .05 s later, since the button clicks as well.
SOUNDS = {
    "button_click": (OFTEN, 0.15, lambda: mix((0, 1, run("E5", WOODBLOCK, 0.05)), (0, 0.6, glide(0.06, 520, 780)))),
    "button_sub_click": (QUIET, 0.1, lambda: mix((0, 1, run("B5", WOODBLOCK, 0.04)), (0, 0.4, glide(0.04, 900, 1100)))),
    "button_back": (
        OFTEN,
        0.2,
        lambda: mix(
            (0, 0.6, hiss(0.1, 3200, 1000) * curve(0.1, 0, 1, 0.4, 0)),
            (0.04, 1, run("A4", WOODBLOCK, 0.05)),
            (0.04, 0.5, glide(0.1, 620, 380)),
        ),
    ),
    "collect": (SOMETIMES, 0.7, lambda: coins("A5 E6", 0.075, 0.2)),
    "collect_goods": (
        OFTEN,
        0.35,
        lambda: mix((0, 0.5, glide(0.09, 620, 880)), (0.03, 1, run("E5 A5", KALIMBA, 0.07, 0.1))),
    ),
    "refusal": (OFTEN, 0.35, lambda: mix((0.05, 1, run("E5 C5", WOODBLOCK, 0.09)))),
    "dialog_open": (
        OFTEN,
        0.12,
        lambda: mix((0, 0.8, hiss(0.1, 800, 2600) * curve(0.1, 0, 1, 0.3, 0)), (0, 1, glide(0.09, 640, 1280))),
    ),
    "quest_done": (SOMETIMES, 0.8, lambda: run("G5 G5 C6 - -", OCARINA, 0.09)),
    "coins_spent": (SOMETIMES, 0.25, lambda: coins("E6 C6 A5", 0.06, 0.05)),
    "level_up": (
        FEAST,
        2.2,
        lambda: play(
            line("C5 E5 G5 C6 E6 G6 C7", BELLS, 0.085, ring=0.3)
            + line("C4+E4+G4 . C4+E4+G4+C5 - - - - -", BRASS, 0.11, 84, 0.4)
        ),
    ),
    "transition": (OFTEN, 0.7, lambda: mix((0, 1, hiss(0.6, 350, 1700, 700) * curve(0.6, 0, 0.5, 1, 0.4, 0.1, 0)))),
    "upgrade": (
        FEAST,
        1.3,
        lambda: play(line("C4 C4 G4", WOODBLOCK, 0.14, 110) + line("D5 G5 D6", PIZZICATO, 0.08, 100, 0.44, ring=0.3)),
    ),
    "plant_seed": (
        SOMETIMES,
        0.4,
        lambda: mix(
            (0, 0.5, hiss(0.14, 1500, 500) * curve(0.14, 0, 1, 0.3, 0)),
            (0.06, 1, glide(0.14, 700, 350)),
            (0.14, 0.5, run("G5", PIZZICATO, 0.1)),
        ),
    ),
    "plant_water": (
        OFTEN,
        0.9,
        lambda: mix(
            (0, 0.45, hiss(0.85, 2600, 3400) * curve(0.85, 0, 1, 0.8, 0.5, 0)),
            *(
                (i * 0.055, chance.uniform(0.3, 0.8), glide(0.06, p, p * 1.7))
                for i, p in enumerate(chance.uniform(500, 1100, 12))
            ),
        ),
    ),
    "plant_guano": (
        SOMETIMES,
        0.9,
        lambda: mix(
            (0, 1, glide(0.16, 760, 220)),
            (0, 0.3, hiss(0.12, 900, 300) * curve(0.12, 0, 1, 0.3, 0)),
            (0.14, 0.5, run("A5 D6", KALIMBA, 0.08)),
        ),
    ),
    "spider_mite_squish": (
        SOMETIMES,
        0.25,
        lambda: mix(
            (0, 1, hiss(0.18, 2200, 400) * curve(0.18, 0, 1, 0.5, 0.2, 0)), (0.01, 0.8, glide(0.16, 700, 260, 140))
        ),
    ),
    "spider_mite_spawn": (
        SOMETIMES,
        0.35,
        lambda: mix((0, 1, glide(0.09, 400, 1100)), (0.08, 0.5, run("E6 F6 E6", PIZZICATO, 0.05, 0))),
    ),
    "light": (
        OFTEN,
        0.6,
        lambda: mix(
            (0, 0.8, run("E6 . A5", WOODBLOCK, 0.025, 0)),
            (0.2, 0.5, glide(0.35, 880, 890) + 0.6 * glide(0.35, 1760, 1780) + 0.3 * glide(0.35, 2640, 2670)),
        ),
    ),
    "production": (
        SOMETIMES,
        0.9,
        lambda: mix(
            (0.05, 1, run("C5 . G4", WOODBLOCK, 0.07)),
            (0.15, 0.5, motor(0.7, (70, 110, 120, 110), (0, 1, 0.7, 0))),
            (0.35, 0.35, run("G5 C6", MARIMBA, 0.08)),
        ),
    ),
    "munch": (OFTEN, 0.4, munch),
    # Each building has its own, as work begins and when its goods are ready.
    "mill": (
        OFTEN,
        0.5,
        lambda: mix(
            (0.05, 1, run("G4 C5 G4 C5", WOODBLOCK, 0.1)),
            (0, 0.5, hiss(0.5, 700, 1300, 700, 1300, 700) * curve(0.5, 0, 1, 1, 0.7, 0)),
        ),
    ),
    "mill_ready": (
        SOMETIMES,
        0.5,
        lambda: mix(
            (0, 1, glide(0.14, 480, 260)),
            (0, 0.5, hiss(0.3, 1300, 700) * curve(0.3, 0, 1, 0.3, 0.1, 0)),
            (0.16, 0.5, run("G5", MARIMBA, 0.1)),
        ),
    ),
    "bakery": (OFTEN, 0.6, oven),
    "bakery_ready": (SOMETIMES, 0.7, lambda: run("E6", VIBES, 0.1, 0.5)),
    "dairy": (OFTEN, 0.9, churn),
    "dairy_ready": (SOMETIMES, 0.5, lambda: mix((0, 1, clink(1568)), (0.09, 0.7, clink(1760)))),
    "pasture": (SOMETIMES, 1.1, moo),
    "pasture_ready": (SOMETIMES, 0.65, cluck),
    "goods_ready": (SOMETIMES, 0.5, lambda: run("C6 G6", KALIMBA, 0.08, 0.2)),
    "van_leave": (OFTEN, 1.6, lambda: motor(1.6, (55, 95, 80, 120, 150), (0, 1, 1, 0.8, 0.5, 0.2, 0))),
    "van_arrive": (
        OFTEN,
        1.6,
        lambda: mix(
            (0, 1, motor(1.6, (140, 125, 95, 65, 50), (0, 0.3, 0.6, 1, 1, 0.6, 0))), (1.35, 1, glide(0.12, 1500, 1250))
        ),
    ),
    "van_ready": (SOMETIMES, 0.6, lambda: run("C5+E5 . C5+E5 -", MUTED_TRUMPET, 0.09, 0)),
    "select_order": (
        SOMETIMES,
        0.35,
        lambda: mix((0, 0.8, hiss(0.09, 1800, 3600) * curve(0.09, 0, 1, 0.3, 0)), (0.07, 1, run("G5", KALIMBA, 0.08))),
    ),
    "trash_order": (
        SOMETIMES,
        0.55,
        lambda: mix(
            *(
                (i * 0.04, chance.uniform(0.4, 1), hiss(0.05, p, p) * curve(0.05, 0, 1, 0.3, 0))
                for i, p in enumerate(chance.uniform(1400, 3600, 7))
            ),
            (0.33, 0.9, glide(0.15, 440, 220)),
        ),
    ),
    "harvest1": (SOMETIMES, 0.45, lambda: harvest("C5 G5")),
    "harvest2": (SOMETIMES, 0.45, lambda: harvest("D5 A5")),
    "harvest3": (SOMETIMES, 0.45, lambda: harvest("E5 C6")),
    "harvest4": (SOMETIMES, 0.45, lambda: harvest("G5 D6")),
    "main_screen": (-36, 47, meadow),
}

# Coins that land one after the other climb this ladder.
for number, note in enumerate("E6 G6 A6 C7 D7 E7".split(), 1):
    SOUNDS[f"coin{number}"] = OFTEN, 0.12, lambda note=note: coins(note, 0.05, 0.05)

for name, recipe in SOUNDS.items():
    sound(name, *recipe)
