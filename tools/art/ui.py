"""Buttons, panels and the like, written as SVG and rasterised with rsvg-convert"""
import math
from svg import Atlas, COLORS

INK = "#4A2C3F"


def out(n, w, h, body, defs=""):
    Atlas("ui")(n, w, h, f"<defs>{defs}</defs>{body}")


def lg(i, a, b):
    return f'<linearGradient id="{i}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#{a}"/><stop offset="1" stop-color="#{b}"/></linearGradient>'


def button(n, w, h, c, r=20, down=False):
    a, b, d = COLORS[c]
    t = 6 if down else 0
    lip = 3 if down else 9
    out(
        n,
        w,
        h,
        f'<rect x="2" y="{2+t}" width="{w-4}" height="{h-4-t}" rx="{r}" fill="#{d}" stroke="{INK}" stroke-width="4"/>'
        f'<rect x="5" y="{5+t}" width="{w-10}" height="{h-10-t-lip}" rx="{r-3}" fill="url(#g)"/>'
        f'<rect x="12" y="{9+t}" width="{w-24}" height="{(h-20)*.32:.0f}" rx="{(h-20)*.16:.0f}" fill="#fff" opacity=".35"/>',
        lg("g", a, b),
    )


def panel(n, w, h):
    out(
        n,
        w,
        h,
        f'<rect x="3" y="3" width="{w-6}" height="{h-6}" rx="28" fill="#B97A47" stroke="{INK}" stroke-width="5"/><rect x="8" y="8" width="{w-16}" height="{h-22}" rx="24" fill="#D9A066"/>'
        f'<rect x="18" y="18" width="{w-36}" height="{h-40}" rx="17" fill="#8A5A3C" opacity=".45"/><rect x="18" y="21" width="{w-36}" height="{h-43}" rx="17" fill="url(#g)"/>',
        lg("g", "FFF8E6", "FBE7C0"),
    )


def bubble(n, w, h):
    d = f"M30 4H{w-30}Q{w-4} 4 {w-4} 30V{h-52}Q{w-4} {h-26} {w-30} {h-26}H78L48 {h-5}L50 {h-26}H30Q4 {h-26} 4 {h-52}V30Q4 4 30 4Z"
    out(
        n,
        w,
        h,
        f'<path d="{d}" fill="#fff" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/><path d="M30 {h-34}H{w-32}Q{w-13} {h-34} {w-12} {h-54}" fill="none" stroke="#DCD3EA" stroke-width="7" stroke-linecap="round"/>',
    )


def bar(n, w, h, c=None, f=1):
    if c is None:
        out(
            n,
            w,
            h,
            f'<rect x="2.5" y="2.5" width="{w-5}" height="{h-5}" rx="{h/2-2.5}" fill="#6A4A5E" stroke="{INK}" stroke-width="5"/><rect x="6" y="5" width="{w-12}" height="{h*.3:.0f}" rx="{h*.15:.0f}" fill="#000" opacity=".25"/>',
        )
    else:
        a, b, d = COLORS[c]
        out(
            n,
            w,
            h,
            f'<rect width="{w}" height="{h}" rx="{h/2}" fill="url(#g)"/><rect x="{h*.4}" y="{h*.16}" width="{w-h*.8}" height="{h*.24}" rx="{h*.12}" fill="#fff" opacity=".5"/>',
            lg("g", a, b),
        )


def card(n, w, h, c, mark=""):
    a, b, d = COLORS[c]
    out(
        n,
        w,
        h,
        f'<rect x="2.5" y="2.5" width="{w-5}" height="{h-5}" rx="16" fill="#fff" stroke="{INK}" stroke-width="5"/><rect x="10" y="10" width="{w-20}" height="{h-20}" rx="10" fill="url(#g)"/><circle cx="{w/2}" cy="{h*.42}" r="{w*.33}" fill="#fff" opacity=".3"/><rect x="10" y="{h*.74}" width="{w-20}" height="{h*.26-10}" rx="10" fill="#fff" opacity=".85"/>'
        + mark,
        lg("g", a, b),
    )


def polygon(x, y, n, r, r2, turn=0):
    """2 n corners, in turn as far out as r and r2"""
    return " ".join(
        f"{x+q*math.sin(t):.1f},{y-q*math.cos(t):.1f}"
        for i in range(2 * n)
        for q, t in [((r, r2)[i % 2], i * math.pi / n + turn)]
    )


def rarity(n, c, stars):
    """the card of a gizmo, with as many stars as it is rare"""
    w, h, d = 96, 128, "#" + COLORS[c][2]
    gear = "".join(
        f'<rect x="{w/2-5}" y="{h*.42-25}" width="10" height="50" rx="3" transform="rotate({t} {w/2} {h*.42})"/>'
        for t in (0, 45, 90, 135)
    )
    card(
        n,
        w,
        h,
        c,
        f'<g fill="#fff" stroke="{d}" stroke-width="6" stroke-linejoin="round" paint-order="stroke">{gear}</g><circle cx="{w/2}" cy="{h*.42}" r="18" fill="#fff"/><circle cx="{w/2}" cy="{h*.42}" r="8" fill="{d}"/>'
        + "".join(
            f'<polygon points="{polygon(w/2+(i-(stars-1)/2)*14.5,106,5,7.5,3.8)}" fill="#FFB92E" stroke="#C9771E" stroke-width="1.5" stroke-linejoin="round"/>'
            for i in range(stars)
        ),
    )


button("btn_green", 190, 76, "green")
button("btn_green_down", 190, 76, "green", down=True)
button("btn_orange", 190, 76, "orange")
button("btn_red", 76, 76, "red")
button("btn_blue", 76, 76, "blue")
button("btn_grey", 190, 76, "grey")
panel("panel", 300, 200)
bubble("bubble", 220, 120)
bar("bar_back", 260, 36)
bar("bar_fill", 170, 24, "green")
bar("bar_fill2", 170, 24, "orange")
card("card", 120, 160, "purple")
card("card_gold", 120, 160, "orange")
for i, (n, c) in enumerate(
    (("Common", "grey"), ("Uncommon", "green"), ("Rare", "blue"), ("Epic", "purple"), ("Legendary", "orange"))
):
    rarity("Card" + n, c, i + 1)
