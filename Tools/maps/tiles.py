"""Tiles by their names: how they look, and what they mean to a match.

A cell has ONE tile, partly transparent over the ground picture, so all that one sees in the cell is drawn together. The
name says all that is needed for it, in parts:
  w= m= g=    water, mud, grass: the heights at the corners nw, ne, sw, se (heights.py); s= the shadow of the bank there
  wall= n=    brick, block or steel, and which neighbours (n, e, s, w) are walls; when one falls, the wall shows the
              tile that has an edge there. Shadows stay inside the cell: they vanish with the wall
  bush= at=   which corners carry leaves; leaves repeat every 3 cells
  bridge= side= end=    planks, rails and where they meet the land
  mark= at=   one of the 4 x 4 cells of a mark on the ground
  v=          small differences"""
import os
import random
import re

from heights import heights_of

SIZE = 32  # pixels of a tile
ART = os.path.join(os.path.dirname(__file__), 'art')
TEAMS = ['#FFF6DF', '#3B8EEA', '#F0642F', '#57C06A']
GRASS = '#3F9709'  # a thin glaze: the ground shines through
INK = ('<filter id="ink"><feColorMatrix values="0 0 0 0 .16 0 0 0 0 .17 0 0 0 0 .08 0 0 0 1 0"/></filter>')


def parts_of(name):
    return dict(part.split('=') for part in name.split())


def draw(name):
    """SVG of 32 x 32."""
    p = parts_of(name)
    if 'wall' in p:
        return wall(p)
    if 'mark' in p:
        x, y = (int(digit) * SIZE for digit in p['at'])
        return floor(p) + f'<svg width="32" height="32" viewBox="{x} {y} 32 32"><use href="#{p["mark"]}"/></svg>'
    if 'bridge' in p:
        return bridge(p)
    return floor(p) + (bush(p) if 'bush' in p else '')


def properties(name):
    p = parts_of(name)
    above = lambda kind: kind in p and sum(heights_of(p[kind], kind)) > 0  # in most of the cell
    if 'wall' in p:
        falls = 'bonusdestructible' if p['wall'] == 'steel' else 'destructible'
        return {'canmove': False, 'canbulletmove': False, 'indestructible': falls} | (
            {'distraction': 4} if p['wall'] == 'brick' else {})
    if 'mark' in p:
        mark = mark_properties(p['mark'][:-1], int(p['mark'][-1])) if p['at'] == '21' else {}
        return mark | ({'down_speed': .5} if above('m') else {})
    if 'bush' in p:
        return {'sortlayer': 10}
    if 'bridge' in p:
        return {}
    if above('m'):
        return {'down_speed': .5}
    waves = {'animation': 'waves', 'rect': p['v'] + '/9'} if 'w' in p and 'v' in p else {}  # one of 3 x 3 cells
    return waves | ({'canmove': False, 'canbulletmove': True} if above('w') else {})


def beside_gaps(name):
    """How a wall is called once a neighbour has fallen, by the side where it stood."""
    p = parts_of(name)
    sides = [(i, side) for i, side in enumerate('nesw') if 'wall' in p and p['n'][i] == '1']
    return {side: ' '.join(f'{key}={value}' for key, value in (p | {'n': p['n'][:i] + '0' + p['n'][i + 1:]}).items())
            for i, side in sides}


def mark_properties(kind, team):
    """Of the cell in column 2, row 1: what appears there stands one cell below and covers the mark."""
    return {'pivot': True} | {
        'spawn': {'respawn': True} | ({'Respcomand': team} if team else {}),
        'base': {'Base': team},
        'flagbase': {'FlagBase': team},
        'flagplace': {'Flag': True}}[kind]


# ---- drawing

def fill(path, colour, alpha=1, more=''):
    opacity = f' fill-opacity="{alpha:g}"' if alpha < 1 else ''
    return f'<path d="{path}" fill="{colour}"{opacity}{more}/>' if path else ''


def between(path, hole, colour, alpha):
    return fill(path + hole, colour, alpha, ' fill-rule="evenodd"')


def stroke(path, colour, width=2.6, more=''):
    return f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"{more}/>'


def above(corners, level=0):
    """The part of the cell where the ground, straight between its corners, is higher than a level."""
    nw, ne, sw, se = (height - level for height in corners)
    if min(nw, ne, sw, se) >= 0:
        return 'M0 0H32V32H0Z'
    columns = {k / 8 for k in range(9)}
    columns |= {a / (a - b) for a, b in ((nw, ne), (sw, se)) if a * b < 0}
    runs, run = [], []
    for x in sorted(columns):
        top, bottom = nw + (ne - nw) * x, sw + (se - sw) * x
        if top > 1e-9 or bottom > 1e-9:
            run.append((x, 0 if top >= 0 else top / (top - bottom), 1 if bottom >= 0 else top / (top - bottom)))
            continue
        ends = [y for y, height in ((0, top), (1, bottom)) if height > -1e-9]  # it ends in a point or a line
        if ends:
            run.append((x, ends[0], ends[-1]))
        runs.append(run)
        run = run[-1:] if ends else []
    outlines = ([(x, top) for x, top, _ in r] + [(x, bottom) for x, _, bottom in reversed(r)] for r in [*runs, run] if len(r) > 1)
    return ''.join('M' + 'L'.join(f'{x * SIZE:.2f} {y * SIZE:.2f}' for x, y in line) + 'Z' for line in outlines)


def floor(p):
    return (grass(p) if 'g' in p else '') + (water(p) if 'w' in p and p.get('m') != 'iiii' else '') + (
        mud(p) if 'm' in p else '')


def grass(p):
    corners = heights_of(p['g'], 'g')
    tufts = {'1': 'M8 20 6 14M12 20 14 13', '2': 'M21 13 20 7M25 13 27 8M9 27 8 23', '3': 'M17 22 15 16M20 22 22 15'}
    tuft = tufts.get(p.get('v'))
    return fill(above(corners, -.2), GRASS, .12) + fill(above(corners), GRASS, .18) + (stroke(tuft, '#8FA257') if tuft else '')


def water(p):
    corners = heights_of(p['w'], 'w')
    out = fill(above(corners, -.34), '#EADCB8', .55) + fill(above(corners, -.24), '#EADCB8')  # wet sand
    for depth, colour in ((0, '#7FC3D6'), (.1, '#62AECA'), (.3, '#4F9EBF'), (.55, '#3F8FB0')):
        out += fill(above(corners, depth), colour)
    if 's' in p:
        shade = [int(digit) / 2 for digit in p['s']]
        for width, alpha in ((.34, .38), (.5, .3)):
            out += between(above(corners), above([c - width * s for c, s in zip(corners, shade)]), '#1F5A75', alpha)
    out += between(above(corners, -.035), above(corners, .045), '#B5E0E8', .9)  # foam
    waves = ('M4 14c4-4 7-4 11 0s7 4 11 0', 'M8 20c3 3 5 3 8 0s6-3 10 0')  # as the editor shows them
    return out + (stroke(waves[int(p['v']) % 2], '#7CC0D6') if 'v' in p else '')


def mud(p):
    corners = heights_of(p['m'], 'm')
    out = fill(above(corners, -.2), '#A88D6B') + fill(above(corners), '#8A6C50')
    if p.get('v') == '1':
        out += fill('M6 15c3-5 14-7 19-3s1 9-5 10-16-1-14-7Z', '#785B42') + stroke('M9 20c5 2 9 2 13-1', '#A3866A', 2.2)
    if p.get('v') == '2':
        out += fill('M14 9c3-3 9-3 11 0s-1 5-5 5-8-2-6-5ZM5 22c2-2 6-2 7 0s-1 4-4 4-5-2-3-4Z', '#785B42')
    if 'w' in p:  # a ford
        clip = 'c' + p['w'] + p['m']
        out += f'<clipPath id="{clip}"><path d="{above(heights_of(p["w"], "w"))}"/></clipPath>'
        out += fill(above(corners), '#46A6CC', .54, f' clip-path="url(#{clip})"')
        if p.get('v') == '3':
            out += stroke('M7 17c4-3 6-3 9 0s6 3 9 0', '#A9CDD0', 2.4, ' stroke-opacity=".7"')
    return out


def wall(p):
    n, e, s, w = (digit == '1' for digit in p['n'])  # is the neighbour a wall?
    left, top, right, bottom = (0 if w else 1), (0 if n else 1), (32 if e else 27.5), (32 if s else 26)
    out = ''
    if not (e and s):  # the shadow stays in the cell: it must vanish with the wall
        for reach, alpha in ((3, .26), (5.5, .24)):
            x, y = 0 if w else left + reach, 0 if n else top + reach
            out += fill(f'M{x} {y}H{32 if e else right + reach - 1}V{32 if s else bottom + reach}H{x}Z', '#4A3420', alpha)
    clip = f'b{p["n"]}'
    out += f'<clipPath id="{clip}"><path d="M{left} {top}H{right}V{bottom}H{left}Z"/></clipPath>'
    out += f'<g clip-path="url(#{clip})">' + (steel() if p['wall'] == 'steel' else bricks(p['wall'] == 'block', p.get('v')))
    if not w:
        out += fill('M0 0H4V32H0Z', '#FFE9CC', .3)
    if not e:
        out += fill(f'M{right - 4} 0H{right}V32H{right - 4}Z', '#1E2A30', .3)
    if not n:
        out += fill('M0 0H32V5H0Z', '#FFE9CC', .55)
    if not s:
        out += fill(f'M0 {bottom - 10}H32V{bottom}H0Z', '#1E2A30', .48)
        out += fill(f'M0 {bottom - 2.5}H32V{bottom}H0Z', '#1E2A30', .4)
    edges = (('' if n else f'M{left} {top}H{right}') + ('' if s else f'M{left} {bottom}H{right}') +
             ('' if w else f'M{left} {top}V{bottom}') + ('' if e else f'M{right} {top}V{bottom}'))
    return out + '</g>' + (f'<path d="{edges}" fill="none" stroke="#4B2F26" stroke-width="1.6" stroke-linecap="square"/>' if edges else '')


def steel():
    return (fill('M0 0H32V32H0Z', '#93A3AD') + fill('M18 0H32L0 32V18ZM32 18V32H18Z', '#A9B7BF') +
            '<circle fill="#66777F" cx="16.5" cy="15" r="4.5"/><circle fill="#DCE5E9" cx="15.5" cy="13.5" r="3.8"/>' +
            fill('M0 31H32V32H0ZM31 0H32V32H31Z', '#66777F', .5))


def bricks(large, variant):
    """Of large old stones every row takes a shot of its own; two rows of bricks fall together."""
    usual, light, dark, joint = (('#A5523A', '#C07252', '#8A412E', '#6E3325') if large else
                                 ('#BF6341', '#D4805C', '#A9533A', '#8F452F'))
    rows = [(1, 30, [(1, 31)])] if large else [(1, 15, [(1, 31)]), (17, 31, [(-1, 15), (17, 33)])]
    faces = {('1', 0, 0): '#AE5C42'} if large else {('1', 0, 0): '#CB7150', ('2', 1, 0): '#B3583A', ('2', 1, 1): '#C56B49'}
    out = fill('M0 0H32V32H0Z', joint)
    for r, (top, bottom, row) in enumerate(rows):
        for b, (left, right) in enumerate(row):
            if (variant, r, b) != ('3', 1, 1):
                out += fill(f'M{left} {top}H{right}V{bottom}H{left}Z', faces.get((variant, r, b), usual))
                out += fill(f'M{left} {top}H{right}V{top + 2.5}H{left}Z', light)
                out += fill(f'M{left} {bottom - 2.5}H{right}V{bottom}H{left}Z', dark)
    if variant == '3':  # one brick has broken out
        out += fill('M15.5 15.5 22 17 32 15V31H24L17 30 19 24Z', '#4E261C') + fill('M21 24 32 22V31H24Z', '#8C4630')
        out += fill('M13 0h3l-3 5 4 5-2 5h-3l1-4-4-5Z', '#5A2C20')
    return out


def lumps():
    """Where and how the leaves of a corner are drawn: x, y, size, turn, and which highlight lies on them."""
    luck = random.Random(11)
    highlights = [2, 0, 3, 2, 0, 2, 3, 2, 0]
    return {(x, y): (luck.uniform(-3, 1), luck.uniform(-3, 0), luck.uniform(.84, .93), luck.choice((0, 90, 180, 270)),
                     highlights[(x * 4 + y * 3) % 9]) for x in range(3) for y in range(3)}


LUMPS = lumps()


def bush(p):
    """Round leaves on every corner that carries some; all tiles around a corner draw their part of them."""
    x, y = (int(digit) for digit in p['at'])
    corners = [(i, j) for (i, j), leaf in zip(((0, 0), (1, 0), (0, 1), (1, 1)), p['bush']) if leaf == '1']
    here = [(LUMPS[(x + i) % 3, (y + j) % 3], i * SIZE, j * SIZE) for i, j in corners]

    def put(picture, lump, left, top, dx=0, dy=0, scale=1.0, turn=0):
        shift_x, shift_y, size = lump[:3]
        return (f'<use href="#{picture}" transform="translate({left + shift_x + dx:.1f} {top + shift_y + dy:.1f}) '
                f'rotate({turn}) scale({size * scale:.2f}) translate(-32 -32)"/>')

    out = ''.join(f'<g opacity=".2" style="filter:url(#ink)">{put("bush-base", *l, 5, 6, .98, l[0][3])}</g>' for l in here)
    out += ''.join(put('bush-base', *l, 0, 0, 1.02, l[0][3]) for l in here)
    if len(here) == 4:
        out += fill('M2 2H30V30H2Z', '#4F8A45')
    out += ''.join(put('bush-1', *l, 0, 0, 1.08, l[0][3]) for l in here)
    for highlight in (3, 2):
        out += ''.join(put(f'bush-{highlight}', *l, 0, 0, 1.1) for l in here if l[0][4] == highlight)
    return out


def bridge(p):
    out = fill('M0 0H32V32H0Z', '#8A6744') + fill('M0 1H32V15H0Z', '#BF9767') + fill('M0 17H32V31H0Z', '#B48C5D')
    out += fill('M0 1H32V4H0ZM0 17H32V19.5H0Z', '#D3AE7E')
    if p.get('v') == '1':
        out += fill('M18 1H19.5V15H18Z', '#8A6744') + fill('M5 25h5v2h-5Z', '#9C7650')
    if p['bridge'] == 'h':
        out = f'<g transform="matrix(0 1 1 0 0 0)">{out}</g>'
    ends = {'n': ('M0 0H32V5H0Z', 'M0 0H32V3H0Z'), 's': ('M0 25H32V32H0Z', 'M0 25H32V28H0Z'),
            'w': ('M0 0H5V32H0Z', 'M0 0H3V32H0Z'), 'e': ('M26 0H32V32H26Z', 'M26 0H29V32H26Z')}
    rails = {'w': ('M0 0H11V32H0Z', 'M0 0H8V32H0Z', 'M0 0H3V32H0Z'), 'e': ('M20 0H32V32H20Z', 'M20 0H28V32H20Z', 'M20 0H23V32H20Z'),
             'n': ('M0 0H32V12H0Z', 'M0 0H32V8H0Z', 'M0 0H32V3H0Z'), 's': ('M0 18H32V32H0Z', 'M0 18H32V25H0Z', 'M0 18H32V21H0Z')}
    for side in p.get('end', ''):
        out += ''.join(map(fill, ends[side], ('#6B4B30', '#C9A274')))
    for side in p.get('side', ''):
        out += ''.join(map(fill, rails[side], ('#5A3E28', '#A67C50', '#D3AE7E')))
    return out


# ---- what tiles use: pictures by their names, and the marks

def definitions():
    return INK + ''.join(art().values()) + ''.join(marks())


def art():
    pictures = {}
    for file in sorted(os.listdir(ART)):
        name = file[:-4]
        text = re.sub(r'<!--.*?-->', '', open(os.path.join(ART, file), encoding='utf-8').read(), flags=re.S)
        head, body = re.match(r'\s*<svg([^>]*)>(.*)</svg>', text, re.S).groups()
        kept = re.sub(r'\s(xmlns|width|height|viewBox|color)="[^"]*"', '', head)
        pictures[name] = f'<g id="{name}"{kept}>{body.strip()}</g>'
    return pictures


def marks():
    """Paint on the ground, 4 x 4 cells; the chevrons count the team."""
    corners = 'M8 27V18A10 10 0 0 1 18 8H27M101 8h9a10 10 0 0 1 10 10V27M120 101v9a10 10 0 0 1-10 10H101M27 120H18A10 10 0 0 1 8 110V101'
    for team, colour in enumerate(TEAMS):
        paint = f'stroke="{colour}" stroke-opacity="{.75 if team else .7}" stroke-width="9" stroke-linecap="round" stroke-linejoin="round" fill="none"'
        rows = [17 * row - 8.5 * (team - 1) for row in range(team)]
        sign = ''.join(f'<path {paint} d="M42 {70 + y:.1f}L64 {52 + y:.1f}L86 {70 + y:.1f}"/>' for y in rows)
        yield (f'<g id="spawn{team}"><circle fill="#FFF6DF" fill-opacity=".36" cx="64" cy="64" r="32"/><path {paint} d="{corners}"/>'
               + (sign or f'<circle {paint} cx="64" cy="64" r="13"/>') + '</g>')
        yield (f'<g id="base{team}">{fill("M22 8H106L122 24V110L106 126H22L6 110V24Z", "#8C8674")}'
               f'{fill("M22 4H106L122 20V102L106 118H22L6 102V20Z", "#DAD4C2")}'
               f'<path fill="none" stroke="{colour}" stroke-width="7" stroke-linejoin="round" d="M28 16H100L110 26V96L100 106H28L18 96V26Z"/>'
               f'{fill("M64 30l10 20 22 3-16 15 4 22-20-11-20 11 4-22-16-15 22-3Z", colour)}</g>')
        yield f'<g id="flagbase{team}" color="{colour}"><use href="#flag-base"/></g>'
    yield ('<g id="flagplace0"><circle fill="#FFF6DF" fill-opacity=".4" cx="64" cy="64" r="54"/>'
           '<circle fill="none" stroke="#FFF6DF" stroke-width="7" stroke-dasharray="26 15" stroke-linecap="round" cx="64" cy="64" r="50"/>'
           # a socket: what stands in it is drawn over it
           '<circle fill="#8C8674" cx="64" cy="66" r="17"/><circle fill="#DAD4C2" cx="64" cy="63" r="17"/>'
           '<circle fill="#6E5A48" cx="64" cy="63" r="7"/></g>')
