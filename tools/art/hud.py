"""What the HUD and the level-up show, written as SVG."""
import math
from svg import Atlas, moved

INK = '#4A2C3F'

def out(name, size, body):
    """The origin is the middle of the picture."""
    Atlas('hud')(name, size, size, moved(f'translate({size / 2} {size / 2})', body))

def star(outer, inner, y=0):
    return ' '.join(f'{r*math.sin(i*math.pi/5):.1f},{y-r*math.cos(i*math.pi/5):.1f}' for i in range(10) for r in [(outer, inner)[i % 2]])

# Leaves in a ring, each paler than the one before. White, to be tinted.
out('waitingCirlce', 128, ''.join(
    f'<path d="M0 -26Q-15 -44 0 -62Q15 -44 0 -26Z" fill="#fff" opacity="{.15+.85*i/9:.2f}" transform="rotate({36*i})"/>' for i in range(10)))

out('levelStar', 260,
    '<linearGradient id="g" x2="0" y2="1"><stop stop-color="#FFE27A"/><stop offset="1" stop-color="#FFB030"/></linearGradient><g stroke-linejoin="round">'
    f'<polygon points="{star(104, 60, 12)}" fill="{INK}" stroke="{INK}" stroke-width="44"/>'
    f'<polygon points="{star(104, 60, 12)}" fill="#D9822B" stroke="#D9822B" stroke-width="34"/>'
    f'<polygon points="{star(100, 57, 7)}" fill="#FFC843" stroke="url(#g)" stroke-width="32"/>'
    f'<polygon points="{star(100, 57, 7)}" fill="#FFC843"/></g>'
    '<path d="M-24 -58L-6 -88M-88 -27L-52 -36" stroke="#fff" stroke-width="11" stroke-linecap="round" opacity=".6"/>')
