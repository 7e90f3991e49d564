"""The music: tunes of eight bars, which the instruments hand to each other. After the last one they rest, and the birds have their turn."""
from sound import *

BEATS_PER_MINUTE = 104
CHORDS = {
    "C": "C3 G3 C4 E4",
    "Am": "A2 A3 C4 E4",
    "F": "F2 A3 C4 F4",
    "G": "G2 G3 B3 D4",
    "Dm": "D3 A3 D4 F4",
    "Em": "E2 G3 B3 E4",
    "D": "D3 A3 D4 F#4",
    "A7": "A2 G3 C#4 E4",
    "D7": "D3 A3 C4 F#4",
    "G7": "G2 G3 B3 F4",
    "C7": "C3 G3 A#3 E4",
}
TUNES = {
    "intro": ("C Am F G", ""),
    "stroll": (
        "C Am F G C Am G C",
        """E5 . G5 E5 C5 . D5 . | C5 . E5 C5 A4 . B4 . | A4 C5 . F5 E5 . C5 . | D5 . B4 D5 G5 - . . |
                                       E5 . G5 E5 C5 . D5 E5 | A5 . G5 E5 C5 . A4 . | B4 D5 . G5 F5 . D5 . | C5 - - - . . . .""",
    ),
    "breeze": (
        "F G Em Am Dm G D G",
        """A5 - - G5 F5 - C5 - | D5 - - E5 D5 - . . | G5 - - E5 B4 - D5 - | C5 - - - . . A4 C5 |
                                        F5 - - E5 D5 - A4 - | B4 - D5 - G5 - . . | F#5 - - E5 D5 - A5 - | G5 - - - - - . .""",
    ),
    "siesta": (
        "Am Em F C Dm Am F G",
        """E5 - - - C5 - A4 - | B4 - - - - - . . | A4 - C5 - F5 - E5 D5 | E5 - - - - - . . |
                                         F5 - - - D5 - A4 - | C5 - - - E5 - . . | A4 - - C5 F5 - E5 - | D5 - - - . . . .""",
    ),
    "waddle": (
        "C A7 D7 G7 C D7 G7 C",
        """E5 . . E5 D#5 E5 G5 . | E5 . . E5 D#5 E5 C#5 . | F#5 . . F#5 F5 F#5 A5 . | F5 . D5 . B4 . . . |
                                          E5 . . E5 D#5 E5 G5 . | F#5 . A5 . F#5 . D5 . | F5 . D5 . B4 . G4 . | C5 . G4 . C5 . . .""",
    ),
    "joke": ("C C", "C5 . G4 G4 A4 . G4 . | . . B4 . C5 . . ."),
}
# Tune, its key above C, who plays it how much higher (in semitones), and who goes along. In F, where it ends, the notes of the other
# sounds fit as well as in C.
FORM = [
    ("intro", 0, {}, "picked"),
    ("stroll", 0, {MARIMBA: 0}, "strummed shaker"),
    ("breeze", 0, {FLUTE: 0}, "strummed shaker"),
    ("waddle", 0, {BASSOON: -12, PIZZICATO: 0}, "hopping drums"),
    ("siesta", 0, {VIBES: 0}, "picked strings"),
    ("siesta", 0, {HARMONICA: 0}, "picked shaker"),
    ("breeze", 0, {KALIMBA: 0}, "swaying shaker strings leading"),
    ("stroll", 5, {OCARINA: 0}, "strummed shaker drums answers"),
    ("waddle", 5, {CLARINET: 0, BASSOON: -12}, "hopping shaker drums"),
    ("joke", 5, {MARIMBA: 0, CLARINET: 0, BASSOON: -12, WOODBLOCK: 12}, "struck"),
]
SECONDS_OF_REST = 20
# How loud they play, and where they sit from left (0) to right (127). A tune is always 1 to 3 dB above its band.
SEATS = {
    BASS: (70, 64),
    NYLON: (90, 30),
    DRUMS: (100, 96),
    STRINGS: (74, 96),
    CELESTA: (84, 100),
    VIBES: (127, 58),
    HARMONICA: (104, 70),
    CLARINET: (84, 58),
    MARIMBA: (116, 70),
    FLUTE: (84, 58),
    OCARINA: (80, 70),
    KALIMBA: (127, 64),
    BASSOON: (98, 50),
    PIZZICATO: (96, 76),
    WOODBLOCK: (90, 96),
}


def strum(at, keys, velocity=78):
    """A hand meets one string after the other."""
    return [(at + 0.02 * i, 0.3, NYLON, k, velocity) for i, k in enumerate(keys)]


def accompany(bar, root, upper, band):
    """One bar, from beat 0 on."""
    notes, fifth = [], root + 7 if root + 7 <= key("D3") else root - 5
    steps = {
        "picked": (0, 2),
        "hopping": (0, 2),
        "swaying": (0, 1.5, 2.5),
        "strummed": range(4),
        "struck": (0,) if bar == 0 else (1, 2),
    }[band[0]]
    notes += [(at, 3.4 / len(steps), BASS, (root, fifth)[i % 2], 78) for i, at in enumerate(steps)]
    if "picked" in band:
        notes += [
            (i / 2, 1, NYLON, upper[n], 90 - 8 * (i % 2))
            for i, n in enumerate(((0, 1, 2, 1, 0, 2, 1, 2), (2, 1, 0, 1, 2, 0, 1, 0))[bar % 2])
        ]
    if "strummed" in band:
        notes += [note for beat in range(4) for note in strum(beat + 0.5, upper)]
    if "hopping" in band:
        notes += [note for beat in (1, 3) for note in strum(beat, upper, 84)]
    if "swaying" in band:
        notes += [
            note
            for at, keys in (
                (0, upper),
                (1, upper),
                (1.5, upper[::-1]),
                (2.5, upper[::-1]),
                (3, upper),
                (3.5, upper[:0:-1]),
            )
            for note in strum(at, keys, 70)
        ]
    if "struck" in band:
        notes += [note for at in steps for note in strum(at, upper, 90)] + [(at, 0.1, DRUMS, KICK, 76) for at in steps]
    if "strings" in band:
        notes += [(0, 3.9, STRINGS, k, 38) for k in upper]
    if "answers" in band and bar % 4 == 3:
        notes += [(2.5 + i / 2, 0.8, CELESTA, k + 24, 56) for i, k in enumerate(upper)]
    if "shaker" in band:
        notes += [(i / 2, 0.1, DRUMS, SHAKER, 74 - 14 * (i % 2)) for i in range(8)]
    if "drums" in band:
        notes += [(beat, 0.1, DRUMS, (KICK, RIM)[beat % 2], 56) for beat in range(4)]
    return notes


def music():
    notes, start = [], 0
    for tune, shift, singers, band in FORM:
        chords, melody = TUNES[tune]
        chords, band = chords.split(), band.split()
        if "leading" in band:  # Into the key of F.
            chords[-1] = "C7"
        for singer, higher in singers.items():
            notes += [
                (at, length, who, k + shift + higher, loud)
                for at, length, who, k, loud in line(melody, singer, 0.5, 90, start)
            ]
        for bar, chord in enumerate(chords):
            root, *upper = [key(name) + shift for name in CHORDS[chord].split()]
            upper = sorted(key("C4") + k % 12 for k in upper)
            notes += [
                (start + at, *note)
                for at, *note in accompany(bar, root if root <= key("D3") else root - 12, upper, band)
            ]
            start += 4
    notes += line("F3 C4 F4 A4 C5", NYLON, 0.06, 86, start - 2, ring=5)  # The last chord rings out.
    swung = lambda beat: beat + 0.07 * (0.5 <= beat % 1 < 0.6)
    return play(
        [(swung(beat), length, who, k, loud + int(chance.integers(-4, 5))) for beat, length, who, k, loud in notes],
        BEATS_PER_MINUTE,
        SEATS,
    )


if __name__ == "__main__":
    bar = 4 * 60 / BEATS_PER_MINUTE
    bars = sum(len(TUNES[tune][0].split()) for tune, *_ in FORM) + SECONDS_OF_REST // bar + 1
    sound("game_music", -17, bars * bar, music, endsInSilence=True)
