"""The sign on the map with the farm's name and population. It faces the camera, so that the game can write on it."""
from iso import *

def town_sign():
    def facing(x, y, z, *size_and_color):
        part = box(x, y, z, *size_and_color)
        part.rotation_euler = (0, 0, math.radians(45))
        part.location = (1, 1, 0)
    for x in -1.1, .92:
        facing(x, .02, 0, .18, .16, 2.45, 'darkwood', .04)
    facing(-1.48, -.1, .5, 2.96, .14, 1.85, 'wood', .06)
    facing(-1.36, -.14, 1.2, 2.72, .08, 1.04, 'cream', .04)
    for x, y, size, color in (.22, .2, .24, 'leaf'), (.5, .2, .15, 'green'), (1.8, 1.62, .24, 'green'), (1.68, 1.32, .14, 'leaf'):
        ball(x, y, size * .7, size, color, lump=.05)

map_sprite('scenery', 'townSign', town_sign, columns=2, rows=2, height=2.4)
