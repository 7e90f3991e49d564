"""The job board on the map, without its notes: orders.py draws those."""
from iso import *
from buildings import bush, pad


def posts(height):
    pad(2, 2, 'grass')
    for x in (.1, 1.78):
        box(x, .9, .07, .13, .13, height, 'darkwood', .03)


def board():
    posts(1.8)
    box(.06, .86, .36, 1.88, .14, 1.32, 'wood', .03)
    box(.14, .82, .43, 1.72, .06, 1.18, 'C98F55', .02)
    gable(.02, .8, 1.82, 1.96, .32, .18, 'leaf', strips=2, over=.06)
    bush(.3, .3, .14)


def site():
    posts(.7)
    for layer in range(3):
        box(.4 + .06 * layer, .45, .08 + .07 * layer, 1.15, .28, .06, 'wood', .015)


map_sprite('map', 'jobBoardEmpty', board, columns=2, rows=2, height=2.1)
map_sprite('map', 'jobBoardSite', site, columns=2, rows=2, height=.9)
