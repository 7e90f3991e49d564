"""The job board on the map, without its notes: orders.py draws those."""
from iso import *
from buildings import bush, pad


def posts(height):
    pad(2, 2, "grass")
    for x in (0.1, 1.78):
        box(x, 0.9, 0, 0.13, 0.13, height, "darkwood", 0.03)


def board():
    posts(1.87)
    box(0.06, 0.86, 0.36, 1.88, 0.14, 1.32, "wood", 0.03)
    box(0.14, 0.82, 0.43, 1.72, 0.06, 1.18, "C98F55", 0.02)
    gable(0.02, 0.8, 1.82, 1.96, 0.32, 0.18, "leaf", strips=2, over=0.06)
    bush(0.25, 0.65, 0.5)


def site():
    posts(0.77)
    for layer in range(3):
        box(0.4 + 0.06 * layer, 0.45, 0.08 + 0.07 * layer, 1.15, 0.28, 0.06, "wood", 0.015)


map_sprite("map", "jobBoardEmpty", board, columns=2, rows=2, height=2.1)
map_sprite("map", "jobBoardSite", site, columns=2, rows=2, height=0.9)
