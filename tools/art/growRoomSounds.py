"""The harvest: a pop for each bud, rising as the plant gets bare, and a flourish after the last."""
from sound import *

for number, note in enumerate('C5 D5 E5 G5 A5 C6 D6 E6'.split(), 1):
    pitch = 440 * 2 ** ((key(note) - 69) / 12)
    sound(f'bud_pop{number}', OFTEN, .16, lambda: mix((0, .35, hiss(.02, 5000, 3000)), (0, 1, glide(.12, pitch / 2, pitch, pitch))))
sound('harvest_done', FEAST, 1.1, lambda: mix((.08, 1, run('C6 E6 G6 C7', CELESTA, .07, .5)), (.08, .7, run('C5 E5 G5 C5+G5+C6', MARIMBA, .07, .3))))
