"""A ripe plant giggles. The harvest: a pop for each bud, rising as the plant gets bare, and a flourish after the last."""
from sound import *


def giggle(*pitches):
    return mix(
        *[
            (
                i * 0.11,
                1 - 0.15 * i,
                sum(
                    level * glide(0.08, n * p, n * p * 1.15, n * p * 0.9) for n, level in ((1, 1), (2, 0.5), (3, 0.25))
                ),
            )
            for i, p in enumerate(pitches)
        ]
    )


sound("giggle", SOMETIMES, 0.45, lambda: giggle(620, 700, 660, 780))
for number, note in enumerate("G5 A5 C6 D6 E6 G6 A6 C7".split(), 1):
    pitch = 440 * 2 ** ((key(note) - 69) / 12)
    sound(
        f"bud_pop{number}",
        SOMETIMES,
        0.16,
        lambda: mix((0, 0.35, hiss(0.02, 5000, 3000)), (0, 1, glide(0.12, pitch * 0.8, pitch, pitch))),
    )
sound(
    "harvest_done",
    FEAST,
    1.1,
    lambda: mix((0, 1, run("C6 E6 G6 C7", CELESTA, 0.07, 0.5)), (0, 0.7, run("C5 E5 G5 C5+G5+C6", MARIMBA, 0.07, 0.3))),
)
