"""The music, the sounds of the map, and those that many screens share."""
from sound import *


def meadow(length=47):
    """A breeze, and three kinds of birds that take their time."""
    songs = [lambda p: [(i * .17, glide(.12, p, p * 1.3, p * 1.1)) for i in range(chance.integers(2, 5))],
             lambda p: [(0, glide(.3, p * 1.15, p * 1.1)), (.32, glide(.4, p * .9, p * .86))],
             lambda p: [(i * .07, glide(.06, p * (1.35 - i * .03), p * (1.05 - i * .03))) for i in range(chance.integers(6, 11))]]
    gusts = curve(length, 0, *chance.uniform(.3, 1, 14), 0)
    parts, at = [(0, .22, hiss(length, 420, 600, 380, 700, 450) * gusts, side) for side in (-.7, .7)], 1.5
    while at < length - 3:
        level, side = chance.uniform(.35, 1), chance.uniform(-.7, .7)
        parts += [(at + later, level, call, side) for later, call in songs[chance.integers(3)](chance.uniform(2300, 3100))]
        at += chance.uniform(1.8, 5.5)
    return mix(*parts)


# The music: three tunes of eight bars, which the instruments hand to each other.

CHORDS = {"C": "C3 G3 C4 E4", "Am": "A2 A3 C4 E4", "F": "F2 A3 C4 F4", "G": "G2 G3 B3 D4", "Dm": "D3 A3 D4 F4",
          "Em": "E2 G3 B3 E4", "D": "D3 A3 D4 F#4"}
TUNES = {
    "stroll": ("C Am F G C Am G C", """E5 . G5 E5 C5 . D5 . | C5 . E5 C5 A4 . B4 . | A4 C5 . F5 E5 . C5 . | D5 . B4 D5 G5 - . . |
                                       E5 . G5 E5 C5 . D5 E5 | A5 . G5 E5 C5 . A4 . | B4 D5 . G5 F5 . D5 . | C5 - - - . . . ."""),
    "breeze": ("F G Em Am Dm G D G", """A5 - - G5 F5 - C5 - | D5 - - E5 D5 - . . | G5 - - E5 B4 - D5 - | C5 - - - . . A4 C5 |
                                        F5 - - E5 D5 - A4 - | B4 - D5 - G5 - . . | F#5 - - E5 D5 - A5 - | G5 - - - - - . ."""),
    "siesta": ("Am Em F C Dm Am F G", """E5 - - - C5 - A4 - | B4 - - - - - . . | A4 - C5 - F5 - E5 D5 | E5 - - - - - . . |
                                         F5 - - - D5 - A4 - | C5 - - - E5 - . . | A4 - - C5 F5 - E5 - | D5 - - - . . . ."""),
}
# Tune, who plays it, and who goes along.
FORM = [("stroll", None, "picked"), ("stroll", MARIMBA, "strummed shaker"), ("breeze", FLUTE, "strummed shaker"),
        ("stroll", CLARINET, "strummed shaker drums answers"), ("siesta", VIBES, "picked strings"),
        ("siesta", HARMONICA, "picked shaker"), ("breeze", MARIMBA, "strummed shaker drums strings"),
        ("stroll", OCARINA, "strummed shaker drums answers"), ("stroll", KALIMBA, "picked")]
# How loud they play, and where they sit from left (0) to right (127). A tune is always 1 to 3 dB above its band.
SEATS = {BASS: (70, 64), NYLON: (76, 30), DRUMS: (100, 96), STRINGS: (74, 96), CELESTA: (84, 100), VIBES: (120, 58), HARMONICA: (104, 70),
         CLARINET: (98, 58), MARIMBA: (116, 70), FLUTE: (84, 58), OCARINA: (80, 70), KALIMBA: (120, 64)}


def music():
    notes = []
    for section, (tune, singer, band) in enumerate(FORM):
        chords, melody = TUNES[tune]
        if singer:
            notes += line(melody, singer, .5, 90, section * 32)
        for bar, chord in enumerate(chords.split()):
            at, (root, *upper) = section * 32 + bar * 4, map(key, CHORDS[chord].split())
            steps = (0, 2) if "picked" in band else range(4)
            fifth = root + 7 if root + 7 <= key("D3") else root - 5
            notes += [(at + beat, 3.4 / len(steps), BASS, (root, fifth)[i % 2], 78) for i, beat in enumerate(steps)]
            if "picked" in band:
                notes += [(at + i / 2, 1, NYLON, upper[n], 90 - 8 * (i % 2)) for i, n in enumerate((0, 1, 2, 1, 0, 2, 1, 2))]
            if "strummed" in band:
                notes += [(at + beat + .5 + .02 * i, .3, NYLON, k, 78) for beat in range(4) for i, k in enumerate(upper)]
            if "strings" in band:
                notes += [(at, 3.9, STRINGS, k, 38) for k in upper]
            if "answers" in band and bar % 4 == 3:
                notes += [(at + 2.5 + i / 2, .8, CELESTA, k + 24, 56) for i, k in enumerate(upper)]
            if "shaker" in band:
                notes += [(at + i / 2, .1, DRUMS, SHAKER, 74 - 14 * (i % 2)) for i in range(8)]
            if "drums" in band:
                notes += [(at + beat, .1, DRUMS, (KICK, RIM)[beat % 2], 56) for beat in range(4)]
    # It ends, and begins again after this bar: so no seam can be heard.
    notes += line("C3 G3 C4 E4 G4", NYLON, .06, 86, len(FORM) * 32, ring=4)
    swung = lambda beat: beat + .07 * (.5 <= beat % 1 < .6)
    return play([(swung(beat), length, who, k, velocity + int(chance.integers(-4, 5))) for beat, length, who, k, velocity in notes], 104, SEATS)


def moo():
    mouth = (1, 90, 300, 620, 620, 300), (1.5, 120, 750, 1050, 1050, 750), (1.5, 200, 2300)
    return voice(1.1, 150, 185, 190, 180, 150, 120, mouth=mouth) * curve(1.1, 0, 1, 1, .9, .5, 0)


def harvest(text):
    return mix((0, .5, glide(.06, 400, 900)), (.02, 1, run(text, MARIMBA, .05)))


# Name: how loud, most seconds, and how it is made.
SOUNDS = {
    "button_click": (OFTEN, .15, lambda: mix((0, 1, run("E5", WOODBLOCK, .05)), (0, .6, glide(.06, 520, 780)))),
    "button_sub_click": (QUIET, .1, lambda: mix((0, 1, run("B5", WOODBLOCK, .04)), (0, .4, glide(.04, 900, 1100)))),
    "button_back": (OFTEN, .18, lambda: mix((0, 1, run("A4", WOODBLOCK, .05)), (0, .7, glide(.1, 620, 360)))),
    "collect": (SOMETIMES, .7, lambda: run("B5 E6", CELESTA, .075, .2)),
    "coins_spent": (QUIET, .25, lambda: run("E6 C6 A5", CELESTA, .06, .05)),
    "level_up": (FEAST, 2.2, lambda: play(line("C5 E5 G5 C6 E6 G6 C7", BELLS, .085, ring=.3) + line("C4+E4+G4 . C4+E4+G4+C5 - - - - -", BRASS, .11, 84, .4))),
    "transition": (QUIET, .7, lambda: mix((0, 1, hiss(.6, 350, 1700, 700) * curve(.6, 0, .5, 1, .4, .1, 0)), (.08, .3, run("G4 C5 E5 G5", HARP, .05)))),
    "upgrade": (FEAST, 1.3, lambda: play(line("C4 C4 G4", WOODBLOCK, .14, 110) + line("G5 C6 E6", CELESTA, .08, 100, .44, ring=.3))),
    "plant_seed": (SOMETIMES, .4, lambda: mix((0, .5, hiss(.14, 1500, 500) * curve(.14, 0, 1, .3, 0)), (.06, 1, glide(.14, 700, 350)), (.14, .5, run("G5", PIZZICATO, .1)))),
    "plant_water": (OFTEN, .9, lambda: mix((0, .45, hiss(.85, 2600, 3400) * curve(.85, 0, 1, .8, .5, 0)),
                                         *((i * .055, chance.uniform(.3, .8), glide(.06, p, p * 1.7)) for i, p in enumerate(chance.uniform(500, 1100, 12))))),
    "plant_guano": (SOMETIMES, .9, lambda: mix((0, 1, glide(.16, 760, 220)), (0, .3, hiss(.12, 900, 300) * curve(.12, 0, 1, .3, 0)), (.14, .5, run("C6 E6 G6 C7", CELESTA, .06)))),
    "spider_mite_squish": (SOMETIMES, .25, lambda: mix((0, 1, hiss(.18, 2200, 400) * curve(.18, 0, 1, .5, .2, 0)), (.01, .8, glide(.16, 700, 260, 140)))),
    "spider_mite_spawn": (SOMETIMES, .35, lambda: mix((0, 1, glide(.09, 400, 1100)), (.08, .5, run("E6 F6 E6", PIZZICATO, .05, 0)))),
    "light": (OFTEN, .5, lambda: mix((0, 1, run("E6 . A5", WOODBLOCK, .025, 0)), (.06, .25, glide(.4, 220, 220) + glide(.4, 440, 440)))),
    "production": (SOMETIMES, .9, lambda: mix((0, 1, run("C5 . G4", WOODBLOCK, .07)), (.1, .5, motor(.7, (70, 110, 120, 110), (0, 1, .7, 0))), (.3, .35, run("G5 C6", MARIMBA, .08)))),
    "mill": (SOMETIMES, .5, lambda: run("C5 G4 C5 G4", WOODBLOCK, .1)),
    "pasture": (SOMETIMES, 1.1, moo),
    "goods_ready": (OFTEN, .7, lambda: run("E6", VIBES, .1, .5)),
    "van_leave": (OFTEN, 1.6, lambda: motor(1.6, (55, 95, 80, 120, 150), (0, 1, 1, .8, .5, .2, 0))),
    "van_arrive": (OFTEN, 1.6, lambda: mix((0, 1, motor(1.6, (140, 125, 95, 65, 50), (0, .3, .6, 1, 1, .6, 0))), (1.35, 1, glide(.12, 1500, 1250)))),
    "van_ready": (SOMETIMES, .6, lambda: run("F4+A4 . F4+A4 -", MUTED_TRUMPET, .09, 0)),
    "select_order": (OFTEN, .3, lambda: mix((0, .8, hiss(.09, 1800, 3600) * curve(.09, 0, 1, .3, 0)), (.03, 1, run("G5", KALIMBA, .08)))),
    "trash_order": (SOMETIMES, .55, lambda: mix(*((i * .04, chance.uniform(.4, 1), hiss(.05, p, p) * curve(.05, 0, 1, .3, 0)) for i, p in enumerate(chance.uniform(1400, 3600, 7))),
                                          (.33, .9, glide(.15, 240, 120)))),
    "harvest1": (SOMETIMES, .45, lambda: harvest("C5 G5")),
    "harvest2": (SOMETIMES, .45, lambda: harvest("D5 A5")),
    "harvest3": (SOMETIMES, .45, lambda: harvest("E5 C6")),
    "harvest4": (SOMETIMES, .45, lambda: harvest("G5 D6")),
    "main_screen": (-36, 47, meadow),
    "game_music": (-19.4, (len(FORM) * 32 + 4) * 60 / 104, music),
}

# Coins that land one after the other climb this ladder.
for number, note in enumerate("G5 A5 C6 D6 E6 G6".split(), 1):
    SOUNDS[f"coin{number}"] = QUIET, .12, lambda note=note: run(note, CELESTA, .05, .05)

for name, recipe in SOUNDS.items():
    sound(name, *recipe)
