"""The sounds of the map, and those that many screens share."""
from sound import *


def chirp(length, *pitches):
    """A bird's note: it trembles, and has some breath in it."""
    t, higher = seconds(length), [2 * pitch for pitch in pitches]
    return (glide(length, *pitches) + .2 * glide(length, *higher) + .25 * hiss(length, *pitches) * (1 - t / length)) * (1 + .4 * np.sin(2 * np.pi * 6 * t))


def meadow(length=47):
    """A breeze, and three kinds of birds that take their time."""
    songs = [lambda p: [(i * .17, chirp(.12, p, p * 1.3, p * 1.1)) for i in range(chance.integers(2, 5))],
             lambda p: [(0, chirp(.3, p * 1.15, p * 1.1)), (.32, chirp(.4, p * .9, p * .86))],
             lambda p: [(i * .07, chirp(.06, p * (1.35 - i * .03), p * (1.05 - i * .03))) for i in range(chance.integers(6, 11))]]
    gusts = curve(length, 0, *chance.uniform(.3, 1, 14), 0)
    parts, at = [(0, 1, hiss(length, 620, 900, 560, 1100, 700) * gusts, side) for side in (-.7, .7)], 1.5
    while at < length - 3:
        level, side = chance.uniform(.13, .36), chance.uniform(-.7, .7)
        parts += [(at + later, level, call, side) for later, call in songs[chance.integers(3)](chance.uniform(2000, 2800))]
        at += chance.uniform(1.8, 5.5)
    return mix(*parts)


def moo():
    mouth = (1, 90, 300, 620, 620, 300), (1.5, 120, 750, 1050, 1050, 750), (1.5, 200, 2300)
    return voice(1.1, 150, 185, 190, 180, 150, 120, mouth=mouth) * curve(1.1, 0, 1, 1, .9, .5, 0)


def cluck():
    """Three hens' words, and the news that there is an egg."""
    def word(length, *pitches):
        return voice(length, *pitches, mouth=((1, 200, 900, 1300, 900), (1, 250, 1900), (.5, 400, 3000))) * curve(length, 0, 1, .8, 0)
    return mix((0, .6, word(.07, 330, 400, 320)), (.13, .5, word(.07, 340, 410, 330)), (.24, .7, word(.08, 350, 430, 340)), (.38, 1, word(.22, 380, 560, 700, 480)))


def churn():
    """A paddle that goes through cream, to and fro."""
    return mix(*[(at, level, hiss(.17, *pitches) * curve(.17, 0, 1, .4, 0)) for at, level, pitches in
                 ((0, .7, (700, 1500)), (.2, .6, (1500, 800)), (.4, .8, (700, 1500)), (.6, .5, (1500, 800)))],
               *[(at + .1, .8, glide(.07, pitch, pitch * 1.8)) for at, pitch in ((0, 520), (.2, 460), (.4, 580), (.6, 500))])


def oven():
    """Its door, and the bread that slides in."""
    return mix((0, .6, run("E4", WOODBLOCK, .06)), (.03, .3, glide(.3, 1240, 1230) + .6 * glide(.3, 2010, 2000)), (.1, .7, hiss(.3, 900, 2400) * curve(.3, 0, 1, .3, 0)),
               (.42, 1, run("C5", WOODBLOCK, .06)))


def clink(pitch):
    return mix((0, 1, glide(.35, pitch)), (0, .5, glide(.2, pitch * 2.76)))


def coins(text, step, ring):
    """A tune with the clink of metal, up where the music has little."""
    chinks = [(i * step, .4, glide(.07, 3520) + .6 * glide(.07, 5080)) for i in range(len(text.split()))]
    return mix((0, 1, run(text, CELESTA, step, ring)), *chinks)


def munch():
    return mix(*[(at, level, hiss(.08, 2600, 1100) * curve(.08, 0, 1, .2, 0)) for at, level in ((0, 1), (.14, .8), (.28, .9))],
               *[(at + .03, .7, glide(.06, 620, 420)) for at in (0, .14, .28)])


def harvest(text):
    return mix((0, .5, glide(.06, 400, 900)), (.02, 1, run(text, MARIMBA, .05)))


# Name: how loud, most seconds, and how it is made. What answers a tap knocks .05 s later, since the button clicks as well.
SOUNDS = {
    "button_click": (OFTEN, .15, lambda: mix((0, 1, run("E5", WOODBLOCK, .05)), (0, .6, glide(.06, 520, 780)))),
    "button_sub_click": (QUIET, .1, lambda: mix((0, 1, run("B5", WOODBLOCK, .04)), (0, .4, glide(.04, 900, 1100)))),
    "button_back": (OFTEN, .2, lambda: mix((0, .6, hiss(.1, 3200, 1000) * curve(.1, 0, 1, .4, 0)), (.04, 1, run("A4", WOODBLOCK, .05)), (.04, .5, glide(.1, 620, 380)))),
    "collect": (SOMETIMES, .7, lambda: coins("A5 E6", .075, .2)),
    "collect_goods": (OFTEN, .35, lambda: mix((0, .5, glide(.09, 620, 880)), (.03, 1, run("E5 A5", KALIMBA, .07, .1)))),
    "refusal": (OFTEN, .35, lambda: mix((.05, 1, run("E5 C5", WOODBLOCK, .09)))),
    "dialog_open": (OFTEN, .12, lambda: mix((0, .8, hiss(.1, 800, 2600) * curve(.1, 0, 1, .3, 0)), (0, 1, glide(.09, 640, 1280)))),
    "quest_done": (SOMETIMES, .8, lambda: run("G5 G5 C6 - -", OCARINA, .09)),
    "coins_spent": (SOMETIMES, .25, lambda: coins("E6 C6 A5", .06, .05)),
    "level_up": (FEAST, 2.2, lambda: play(line("C5 E5 G5 C6 E6 G6 C7", BELLS, .085, ring=.3) + line("C4+E4+G4 . C4+E4+G4+C5 - - - - -", BRASS, .11, 84, .4))),
    "transition": (OFTEN, .7, lambda: mix((0, 1, hiss(.6, 350, 1700, 700) * curve(.6, 0, .5, 1, .4, .1, 0)))),
    "upgrade": (FEAST, 1.3, lambda: play(line("C4 C4 G4", WOODBLOCK, .14, 110) + line("D5 G5 D6", PIZZICATO, .08, 100, .44, ring=.3))),
    "plant_seed": (SOMETIMES, .4, lambda: mix((0, .5, hiss(.14, 1500, 500) * curve(.14, 0, 1, .3, 0)), (.06, 1, glide(.14, 700, 350)), (.14, .5, run("G5", PIZZICATO, .1)))),
    "plant_water": (OFTEN, .9, lambda: mix((0, .45, hiss(.85, 2600, 3400) * curve(.85, 0, 1, .8, .5, 0)),
                                         *((i * .055, chance.uniform(.3, .8), glide(.06, p, p * 1.7)) for i, p in enumerate(chance.uniform(500, 1100, 12))))),
    "plant_guano": (SOMETIMES, .9, lambda: mix((0, 1, glide(.16, 760, 220)), (0, .3, hiss(.12, 900, 300) * curve(.12, 0, 1, .3, 0)), (.14, .5, run("A5 D6", KALIMBA, .08)))),
    "spider_mite_squish": (SOMETIMES, .25, lambda: mix((0, 1, hiss(.18, 2200, 400) * curve(.18, 0, 1, .5, .2, 0)), (.01, .8, glide(.16, 700, 260, 140)))),
    "spider_mite_spawn": (SOMETIMES, .35, lambda: mix((0, 1, glide(.09, 400, 1100)), (.08, .5, run("E6 F6 E6", PIZZICATO, .05, 0)))),
    "light": (OFTEN, .6, lambda: mix((0, .8, run("E6 . A5", WOODBLOCK, .025, 0)), (.2, .5, glide(.35, 880, 890) + .6 * glide(.35, 1760, 1780) + .3 * glide(.35, 2640, 2670)))),
    "production": (SOMETIMES, .9, lambda: mix((.05, 1, run("C5 . G4", WOODBLOCK, .07)), (.15, .5, motor(.7, (70, 110, 120, 110), (0, 1, .7, 0))), (.35, .35, run("G5 C6", MARIMBA, .08)))),
    "munch": (OFTEN, .4, munch),
    # Each building has its own, as work begins and when its goods are ready.
    "mill": (OFTEN, .5, lambda: mix((.05, 1, run("G4 C5 G4 C5", WOODBLOCK, .1)), (0, .5, hiss(.5, 700, 1300, 700, 1300, 700) * curve(.5, 0, 1, 1, .7, 0)))),
    "mill_ready": (SOMETIMES, .5, lambda: mix((0, 1, glide(.14, 480, 260)), (0, .5, hiss(.3, 1300, 700) * curve(.3, 0, 1, .3, .1, 0)), (.16, .5, run("G5", MARIMBA, .1)))),
    "bakery": (OFTEN, .6, oven),
    "bakery_ready": (SOMETIMES, .7, lambda: run("E6", VIBES, .1, .5)),
    "dairy": (OFTEN, .9, churn),
    "dairy_ready": (SOMETIMES, .5, lambda: mix((0, 1, clink(1568)), (.09, .7, clink(1760)))),
    "pasture": (SOMETIMES, 1.1, moo),
    "pasture_ready": (SOMETIMES, .65, cluck),
    "goods_ready": (SOMETIMES, .5, lambda: run("C6 G6", KALIMBA, .08, .2)),
    "van_leave": (OFTEN, 1.6, lambda: motor(1.6, (55, 95, 80, 120, 150), (0, 1, 1, .8, .5, .2, 0))),
    "van_arrive": (OFTEN, 1.6, lambda: mix((0, 1, motor(1.6, (140, 125, 95, 65, 50), (0, .3, .6, 1, 1, .6, 0))), (1.35, 1, glide(.12, 1500, 1250)))),
    "van_ready": (SOMETIMES, .6, lambda: run("C5+E5 . C5+E5 -", MUTED_TRUMPET, .09, 0)),
    "select_order": (SOMETIMES, .35, lambda: mix((0, .8, hiss(.09, 1800, 3600) * curve(.09, 0, 1, .3, 0)), (.07, 1, run("G5", KALIMBA, .08)))),
    "trash_order": (SOMETIMES, .55, lambda: mix(*((i * .04, chance.uniform(.4, 1), hiss(.05, p, p) * curve(.05, 0, 1, .3, 0)) for i, p in enumerate(chance.uniform(1400, 3600, 7))),
                                          (.33, .9, glide(.15, 440, 220)))),
    "harvest1": (SOMETIMES, .45, lambda: harvest("C5 G5")),
    "harvest2": (SOMETIMES, .45, lambda: harvest("D5 A5")),
    "harvest3": (SOMETIMES, .45, lambda: harvest("E5 C6")),
    "harvest4": (SOMETIMES, .45, lambda: harvest("G5 D6")),
    "main_screen": (-36, 47, meadow),
}

# Coins that land one after the other climb this ladder.
for number, note in enumerate("E6 G6 A6 C7 D7 E7".split(), 1):
    SOUNDS[f"coin{number}"] = OFTEN, .12, lambda note=note: coins(note, .05, .05)

for name, recipe in SOUNDS.items():
    sound(name, *recipe)
