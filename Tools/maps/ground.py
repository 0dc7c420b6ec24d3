"""The ground below all maps: sand with faint changes of tone, so that it never repeats, and one light from the upper left."""
import random

from tiles import SIZE as CELL, fill

SIZE = 64 * CELL
LIGHT = '''<radialGradient id="lamp" cx=".34" cy=".28" r=".98">
<stop stop-color="#FFE9B8" stop-opacity=".34"/><stop offset=".45" stop-color="#FFE9B8" stop-opacity="0"/>
<stop offset=".6" stop-color="#6E5A48" stop-opacity="0"/><stop offset="1" stop-color="#6E5A48" stop-opacity=".26"/></radialGradient>
<filter id="worn" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="26"/></filter>'''
PEBBLES = [
    fill('M-8-5h5v3h-5ZM6 7h4v3h-4Z', '#CDBB92'),
    fill('M-5-1c4-3 10-1 10 3s-9 5-11 2 0-4 1-5Z', '#C1AE84') + fill('M-5-2c4-3 9-1 9 2s-8 4-10 2 0-3 1-4Z', '#EADFC1'),
    fill('M-13 1c6-3 18-4 26-1-8 0-18 2-26 1Z', '#E8DCBC'),
    fill('M-6 0c3-2 8-2 12 0-4 1-8 1-12 0Z', '#C6B78A')]


def svg():
    luck = random.Random(7)
    at = lambda: f'translate({luck.uniform(0, SIZE):.0f} {luck.uniform(0, SIZE):.0f})'

    def patch(colours, smallest, largest, more):
        return (f'<use href="#ground-patch" {more} color="{luck.choice(colours)}" transform="{at()} rotate({luck.randrange(360)}) '
                f'scale({luck.uniform(smallest, largest):.2f}) translate(-128 -128)"/>')

    out = [f'<defs>{LIGHT}</defs>', fill(f'M0 0H{SIZE}V{SIZE}H0Z', '#D9C9A3')]
    out += [patch(['#EADFC2', '#C9B78C', '#C8C294', '#E2D2A8'], 1.2, 3, 'filter="url(#worn)" opacity=".5"') for _ in range(26)]
    out += [patch(['#E6D9B8', '#CBB98F', '#E2D2A8'], .5, 2, 'opacity=".34"') for _ in range(52)]
    out += [f'<g transform="{at()} scale({luck.uniform(.7, 1.3):.2f})">{luck.choice(PEBBLES)}</g>' for _ in range(460)]
    return ''.join(out) + f'<rect width="{SIZE}" height="{SIZE}" fill="url(#lamp)"/>'
