"""The four-leaved clover that marks coins, stars, cases and vans. svg.py and iso.py draw it from these points."""
import math


def heart(t):
    """A leaf's edge, from its tip (0, 0) around to it again while t goes from 0 to 1."""
    turn = math.tau * t + math.pi
    up = 13 * math.cos(turn) - 5 * math.cos(2 * turn) - 2 * math.cos(3 * turn) - math.cos(4 * turn)
    return 16 * math.sin(turn) ** 3 / 31, (up + 17) / 29


def turned(x, up, degrees):
    turn = math.radians(degrees)
    return x * math.cos(turn) + up * math.sin(turn), up * math.cos(turn) - x * math.sin(turn)


# Around its middle; x goes to the right. It reaches to 1 on each side.
LEAVES = [[turned(x, up + 0.06, 45 + 90 * n) for x, up in (heart(i / 28) for i in range(28))] for n in range(4)]
STEM = [(0, 0), (0.05, -0.45), (0.02, -0.8), (0.16, -1.12)]
