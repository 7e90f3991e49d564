"""The karma screen: each tier's trophy and bag, and the light that falls on them."""
from svg import *

piece = Atlas('karma')
# Light, dark and lip
TIERS = dict(emerald=('7FE3B0', '22B283', '177A5C'), gold=COLORS['gold'], silver=('F4F7FB', 'B4BDD0', '7F89A3'), bronze=('F5B27A', 'CF7A45', '96502C'))
HEART = 'M0 14C-22 0 -16 -14 -7 -14Q-2 -14 0 -8Q2 -14 7 -14C16 -14 22 0 0 14Z'


def trophy(light, dark, lip):
    """In a square of 128."""
    handles = 'M34 24H15Q11 60 44 63M94 24H113Q117 60 84 63'
    cup = 'M30 14H98V42Q98 78 64 81Q30 78 30 42Z'
    return (line(handles, INK, 12) + line(handles, dark, 7) + path('M57 76H71Q70 92 82 100H46Q58 92 57 76Z', across(dark, lip), 2.5)
            + rect(34, 99, 60, 25, 5, down('A56A43', '7B4B32'), 2.5) + rect(49, 106, 30, 11, 3, light, 1.5)
            + path(cup, across(light, light + '@.25', dark), 2.5) + line('M39 27V44Q39 56 44 62', 'FFF', 4.5, o=.65)
            + rect(25, 7, 78, 12, 6, down(light, dark), 2.5) + moved('translate(66 47)', path(HEART, 'FFF', 2, lip)))


def bag(light, dark, lip):
    """The bag of the leaderboard's lines, with finer outlines. 112 by 96."""
    handle = 'M36 34Q36 8 56 8T76 34'
    return (line(handle, INK, 9) + line(handle, 'B97A47', 5) + rect(4, 28, 104, 63, 28, lip, 2.2) + rect(5.2, 29.2, 101.6, 52, 26, down(light, dark))
            + ''.join(rect(x, 28, 11, 63, 2, 'B97A47', 1.8) + rect(x - 1, 52, 13, 11, 2.5, 'FFE27A', 1.6) for x in (30, 71))
            + path(star(56, 59, 11, 5.5), 'FFF', 2, 'FFF') + line('M13 52Q15 40 24 37', 'FFF', 3.5, o=.6))


for tier, colors in TIERS.items():
    piece(tier + 'Trophy', 384, 384, moved('scale(3)', trophy(*colors)))
    piece(tier + 'TrophySmall', 224, 224, moved('scale(1.75)', trophy(*colors)))
    piece(tier + 'DuffleBag', 336, 288, moved('scale(3)', bag(*colors)))
piece.sticker('karmaHeart', ':red-heart', 320, 6)
piece('trophySpotlight', 320, 288, path('M120 8H200L296 264H24Z', down('FFF8D0/.2', 'FFF8D0/.7'), blur=6) + oval(160, 264, 136, 12, 'FFF8D0', blur=3))
piece('trophyGleam', 224, 176, ''.join(path(star(x, y, r, r / 5, 4), 'FFF') + disc(x, y, r / 3, 'FFF', blur=3)
                                       for x, y, r in ((66, 46, 42), (166, 92, 30), (92, 142, 20))))
