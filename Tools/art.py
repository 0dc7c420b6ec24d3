#!/usr/bin/env python3
"""Draws what one sees in a battle, from the SVG files in Resources/Art. README.md there tells how they are written.

art.py build SCALE...      in the build folder: tanks go to Resources/images, all else to the atlases of Pictures
art.py list                the names of all pictures, with their frames and sizes
art.py contact OUT.png     everything on one sheet
art.py fight OUT.png       a staged fight on the first map"""
import base64
import hashlib
import json
import math
import os
import random
import re
import shutil
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor

TOOLS = os.path.dirname(os.path.abspath(__file__))
ART = os.path.join(TOOLS, '../Resources/Art')
UNIT = 40  # dots of a drawing in one cell of the map
PIXELS = 1080 / 64  # of a cell on a screen of 1920 x 1080
TEAMS = ['#EAF1F3', '#3B8EEA', '#F0642F', '#57C06A']  # nobody's, then teams 1, 2, 3
TANK_SIZES = {'full': 640, 'large': 400, 'half': 160, 'small': 80}
FLAG_WIDTH, AVATAR_SIDE = 96, 640  # a profile shows one 536 wide


# ---- what {expressions} in the drawings may use. Angles are in turns, clockwise from the right.
def number(value):
    return f'{value:.2f}'.rstrip('0').rstrip('.') if isinstance(value, float) else str(value)


def at(x, y, turn, radius):
    angle = turn * 2 * math.pi
    return f'{number(x + radius * math.cos(angle))} {number(y + radius * math.sin(angle))}'


def span(t, start, end):
    """0 before `start`, 1 after `end`, and an even course between."""
    return min(1., max(0., (t - start) / (end - start)))


def soft(t, start=0, end=1):
    """The same, but it begins fast and slows down."""
    return 1 - (1 - span(t, start, end)) ** 2.2


def star(x, y, points, outer, inner, turn=0., wobble=0., seed=1):
    chance = random.Random(seed)
    corners = []
    for i in range(points):
        length = outer * (1 + wobble * chance.uniform(-1, 1))
        corners += [at(x, y, turn + i / points, length), at(x, y, turn + (i + .5) / points, inner)]
    return 'M' + 'L'.join(corners) + 'Z'


def cloud(x, y, bumps, radius, turn=0., wobble=.12, seed=1):
    """A round shape with a scalloped edge."""
    if radius < 2:
        return ''
    chance = random.Random(seed)
    places = [(turn + (i + chance.uniform(-.18, .18)) / bumps, radius * (1 + wobble * chance.uniform(-1, 1)))
              for i in range(bumps)]
    path = 'M' + at(x, y, *places[-1])
    for (a, r), (b, q) in zip(places[-1:] + places[:-1], places):
        chord = math.dist((r * math.cos(a * 2 * math.pi), r * math.sin(a * 2 * math.pi)),
                          (q * math.cos(b * 2 * math.pi), q * math.sin(b * 2 * math.pi)))
        path += f'A{number(chord * .58)} {number(chord * .58)} 0 0 1 {at(x, y, b, q)}'
    return path + 'Z'


def puffs(x, y, count, distance, size, turn=0., seed=1):
    """Balls in a loose ring."""
    chance, path = random.Random(seed), ''
    for i in range(count):
        angle = (turn + (i + chance.uniform(-.3, .3)) / count) * 2 * math.pi
        away, r = distance * chance.uniform(.8, 1.15), size * chance.uniform(.6, 1.2)
        half = f'a{number(r)} {number(r)} 0 1 1 {{}} 0'
        path += (f'M{number(x + away * math.cos(angle) - r)} {number(y + away * math.sin(angle))}'
                 + half.format(number(2 * r)) + half.format(number(-2 * r)) + 'Z')
    return path


def rays(x, y, count, start, end, width, turn=0., wobble=.3, seed=1, arc=1.):
    """Streaks that fly apart, thick in front. An `arc` below 1 keeps them around `turn`."""
    chance, path = random.Random(seed), ''
    for i in range(count):
        angle = turn + arc * ((i + .5) / count - .5 + chance.uniform(-.25, .25) / count)
        far = end * (1 + wobble * chance.uniform(-1, 1))
        near = min(start, far)
        aside = width / 2 / max(far, 1) / 2 / math.pi
        corners = (angle, near), (angle - aside, far), (angle, far + width), (angle + aside, far)
        path += 'M' + 'L'.join(at(x, y, *corner) for corner in corners) + 'Z'
    return path


SHAPES = {f.__name__: f for f in (at, span, soft, star, cloud, puffs, rays, math.sin, math.cos)} | {'pi': math.pi}


# ---- from files to pictures
class Picture:
    def __init__(self, name, text, family):
        self.name, self.text, self.family = name, text, family
        self.width, self.height = map(float, re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', text).groups())


def evaluated(text, i=0, t=0.):
    return re.sub(r'\{([^}]*)\}', lambda m: number(eval(m[1], SHAPES | {'i': i, 't': t})), text)


def pictures_of(path):
    """A file makes one picture, or one for each frame or team."""
    name, text = os.path.basename(path)[:-4], open(path).read()
    head = re.match(r'<svg[^>]*>', text)[0]
    option = dict(re.findall(r'\s(frames|loop|teams)="([^"]*)"', head))
    text = re.sub(r'\s(frames|loop|teams)="[^"]*"', '', head) + re.sub('<!--.*?-->', '', text[len(head):], flags=re.S)
    count = int(option.get('frames', 0) or option.get('loop', 0))
    for i in range(count):
        yield Picture(f'{name}-{i + 1}', evaluated(text, i, i / (count if 'loop' in option else count - 1)), name)
    for team in map(int, option.get('teams', '').split()):
        drawing = evaluated(text, team)
        yield Picture(f'{name}-{team}', drawing.replace('<svg', f'<svg color="{TEAMS[team]}"', 1), name)
    if not option:
        yield Picture(name, evaluated(text), name)


def sources():
    return sorted(os.path.join(ART, file) for file in os.listdir(ART) if file.endswith('.svg'))


def load():
    return [picture for path in sources() for picture in pictures_of(path)]


def tanks():
    for rarity in 'common', 'rare', 'legendary':
        for file in sorted(os.listdir(os.path.join(ART, 'tanks', rarity)), key=lambda f: int(f[:-4])):
            yield f'{rarity}/{file[:-4]}', os.path.join(ART, 'tanks', rarity, file)


def flags():
    return sorted(os.listdir(os.path.join(ART, 'flags')))


def avatars():
    """People's pictures, which a backend sends: those of the interface."""
    folder = os.path.join(ART, '../Pictures/interface')
    return sorted(os.path.join(folder, file) for file in os.listdir(folder) if file.startswith('avatar-'))


def draw(out, svg, *options):
    subprocess.run(['rsvg-convert', '--unlimited', *options, '-o', out], input=svg.encode(), check=True)


# ---- the build: small pictures go through atlas.py, into the same atlases as those of the interface
BONUS = 29  # dots in a cell for the bonuses, which are drawn large enough for slots of the interface
SIZES = f'''art/bonus-*.svg sprite {BONUS} 46.7
*.svg sprite {UNIT} {PIXELS}
'''


def draw_all(out, scales):
    shutil.rmtree(out, ignore_errors=True)
    os.makedirs(f'{out}/drawings/art')
    for picture in load():
        with open(f'{out}/drawings/art/{picture.name}.svg', 'w') as file:
            file.write(picture.text)
    with open(f'{out}/drawings/pictures.txt', 'w') as file:
        file.write(SIZES)
    subprocess.run([f'{TOOLS}/atlas.py', f'{out}/drawings', f'{out}/atlases', *scales], check=True)
    os.makedirs(f'{out}/Flags')
    for flag in flags():
        draw(f'{out}/Flags/{flag[:-4]}.png', open(os.path.join(ART, 'flags', flag)).read(), '-w', str(FLAG_WIDTH))
    os.makedirs(f'{out}/images/avatars')
    for i, path in enumerate(avatars()):
        whole = open(path).read().replace('clip-path=', 'data-cut=')  # as photos are
        draw(f'{out}/images/avatars/{i + 1}.png', whole, '-w', str(AVATAR_SIDE))
    with ThreadPoolExecutor(3) as pool:
        jobs = []
        for address, path in tanks():
            folder, svg = f'{out}/images/tanks/generated/{address}', open(path).read()
            os.makedirs(folder)
            for name, side in TANK_SIZES.items():
                jobs.append(pool.submit(draw, f'{folder}/{name}.png', svg, '-w', str(side), '-h', str(side)))
            whole = svg.replace('>', '><g id="tank">', 1).replace('</svg>', '</g></svg>')  # and no clear edge around it
            jobs.append(pool.submit(draw, f'{folder}/trimmed.png', whole, '-i', 'tank', '-z', '4'))
        for job in jobs:
            job.result()


def build(*scales):
    """Draws only when a source has changed, and then puts everything in its place."""
    digest = hashlib.sha1(repr(scales).encode())
    drawings = [path for _, path in tanks()] + [os.path.join(ART, 'flags', flag) for flag in flags()]
    drawings += avatars() + sources()
    for file in drawings + [__file__, f'{TOOLS}/atlas.py']:
        digest.update(os.path.relpath(file, TOOLS).encode() + open(file, 'rb').read())
    stamp = 'Art/' + digest.hexdigest()
    if not os.path.exists(stamp):
        draw_all('Art', scales)
        open(stamp, 'w').close()
    for folder in 'images', 'Flags':
        shutil.copytree(f'Art/{folder}', f'Resources/{folder}', dirs_exist_ok=True)
    for index in os.listdir('Art/atlases'):
        if index.endswith('.txt'):
            ours = open(f'Art/atlases/{index}').read()
            names = {line.split()[0] for line in ours.splitlines()}
            others = [line for line in open(f'Pictures/{index}')
                      if line.split()[0] not in names and ' art@' not in line]  # without ours from the last time
            with open(f'Pictures/{index}', 'w') as file:
                file.writelines(others + [ours])
        else:
            shutil.copy(f'Art/atlases/{index}', 'Pictures')


def show():
    """One line for each: its name, how many frames, and its size in cells of the map."""
    families = {}
    for picture in load():
        families.setdefault(picture.family, []).append(picture)
    for family, frames in families.items():
        unit = BONUS if family.startswith('bonus-') else UNIT
        names = f'{family}' if len(frames) == 1 else f'{frames[0].name} to {frames[-1].name}'
        print(f'{names:36}{frames[0].width / unit:5.1f} x {frames[0].height / unit:.1f}')


# ---- to look at
class Sheet:
    """Pictures on a ground, in one SVG document."""

    def __init__(self, width, height=0):
        self.width, self.height, self.parts, self.count = width, height, [], 0

    def put(self, picture, x, y, scale=1., turn=0, more=''):
        """Its middle at x, y."""
        self.count += 1
        text = re.sub(r'\bid="|url\(#|href="#', lambda m: m[0] + f'n{self.count}', picture.text)
        w, h = picture.width, picture.height
        self.parts.append(f'<g transform="translate({x:.1f} {y:.1f}) rotate({turn}) scale({scale:.4f}) '
                          f'translate({-w / 2} {-h / 2})" {more}>'
                          + text.replace('<svg', f'<svg width="{w}" height="{h}"', 1) + '</g>')

    def write(self, x, y, text, colour='#1E2A30'):
        self.parts.append(f'<text x="{x:.0f}" y="{y:.0f}" font-family="Play" font-size="15" fill="{colour}">'
                          f'{text}</text>')

    def save(self, out, definitions=''):
        draw(out, f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height:.0f}">'
                  f'{definitions}{"".join(self.parts)}</svg>')


SHADOW = ('<filter id="drop" x="-60%" y="-60%" width="220%" height="220%">'
          '<feGaussianBlur in="SourceAlpha" stdDeviation="5"/><feOffset dx="{}" dy="{}"/>'
          '<feColorMatrix values="0 0 0 0 .12 0 0 0 0 .16 0 0 0 0 .19 0 0 0 .45 0"/>'
          '<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>')
SAND = '#D9C9A3'
DROP = 'filter="url(#drop)"'


def contact(out):
    """Everything as drawn; tanks also as large as in a battle, and bonuses in their crates."""
    sheet, seen, y = Sheet(1920), PIXELS / UNIT, 0
    for rarity, colour in ('common', '#8DA6B4'), ('rare', '#A77BFF'), ('legendary', '#FFB629'):
        sheet.parts.append(f'<path fill="{colour}" d="M0 {y}H10V{y + 200}H0Z"/>')
        for i, (address, path) in enumerate(t for t in tanks() if t[0].startswith(rarity)):
            tank, x = Picture('', open(path).read(), ''), 110 + i * 312
            sheet.put(tank, x, y + 96, 1, 0, DROP)
            for k in range(4):
                sheet.put(tank, x + 118 + k % 2 * 72, y + 58 + k // 2 * 74, seen, 90 * k, DROP)
            sheet.write(x - 78, y + 192, address)
        y += 200
    drawn = load()
    sheet.parts.append(f'<path fill="#1A262D" d="M0 {y + 10}H1920V{y + 120}H0Z"/>')
    crate = next(p for p in drawn if p.name == 'container')
    bonuses = [p for p in drawn if p.name.startswith('bonus-')]
    for i, bonus in enumerate(bonuses):
        x = 90 + i * min(172, 1890 / len(bonuses))
        sheet.put(bonus, x - 30, y + 54, 1)
        sheet.put(crate, x + 44, y + 54, seen * 1.3)
        sheet.put(bonus, x + 44, y + 54, seen * 1.3 * UNIT / BONUS)
        sheet.write(x - 70, y + 110, bonus.name, '#9DB2BC')
    families = {}
    for picture in drawn:
        if not picture.name.startswith('bonus-'):
            families.setdefault(picture.family, []).append(picture)
    left = sorted(families.items(), key=lambda f: (-f[1][0].height, f[0]))
    x, y, row = 20, y + 140, 0
    while left:  # the next that fits into this row
        for family, frames in left:
            scale = .8 if len(frames) == 1 else min(.6, 1880 / len(frames) / (frames[0].width + 8))
            step, height = (frames[0].width + 8) * scale, frames[0].height * scale
            width = max(step * len(frames), 8 * len(family) + 30)
            if x + width <= 1905:
                break
        else:
            x, y, row = 20, y + row + 30, 0
            continue
        left.remove((family, frames))
        for i, frame in enumerate(frames):
            sheet.put(frame, x + step * (i + .5), y + height / 2, scale)
        last = frames[-1].name[len(family):].replace('-', ' to ')
        sheet.write(x, y + height + 16, frames[0].name + (last if len(frames) > 1 else ''))
        x, row = x + width + 20, max(row, height)
    sheet.height = y + row + 30
    sheet.parts.insert(0, f'<path fill="{SAND}" d="M0 0H1920V{sheet.height}H0Z"/>')
    sheet.save(out, SHADOW.format(6, 8))


# ---- a staged fight on a map
TURNS = {'left': 0, 'up': 90, 'right': 180, 'down': 270}
STEPS = {'left': (-1, 0), 'up': (0, -1), 'right': (1, 0), 'down': (0, 1)}
FIGHTERS = [  # tank, its middle in cells, where it looks, and how far it has come
    ('legendary/200000', 31, 33, 'left', 8), ('common/21111', 22, 33, 'right', 9), ('rare/105533', 32, 25, 'up', 6),
    ('legendary/200614', 47, 33, 'left', 7), ('rare/104207', 11, 21, 'right', 9), ('common/2220', 13, 37, 'down', 0),
    ('rare/103418', 42, 11, 'down', 6), ('common/25301', 57, 19, 'up', 7), ('common/1251', 43, 57, 'right', 7),
    ('common/21047', 22, 49, 'up', 5)]
ON_GROUND = [
    ('own-mark', 31, 33), ('bomb-2', 25, 57), ('container', 32, 9), ('bonus-shield', 32, 9), ('container', 5, 58),
    ('bonus-air-strike', 5, 58), ('container', 59, 36), ('bonus-jump', 59, 36)]
SHOTS = [('bullet', 27, 33), ('bullet-stun', 41, 33), ('bullet-damage', 32, 20, 'up'), ('bullet-slow', 42, 17, 'down')]
EFFECTS = [
    ('aura-2', 31, 33), ('muzzle', 27.6, 33), ('shield-3', 22, 33), ('ricochet-3', 24.6, 33), ('muzzle', 43.6, 33),
    ('muzzle', 32, 21.6, 'up'), ('hit-2', 32, 17.2), ('freeze-5', 57, 19), ('muzzle', 42, 14.4, 'down'),
    ('air-strike-7', 13, 37), ('explosion-4', 22, 49), ('bomb-explosion-4', 56, 54), ('blast-wave-2', 50.8, 54),
    ('blast-wave-2', 61.2, 54, 'right'), ('blast-wave-2', 56, 48.8, 'up'), ('blast-wave-2', 56, 59.2, 'down')]


def image(file, attributes):
    return f'<image {attributes} href="data:image/png;base64,{base64.b64encode(open(file, "rb").read()).decode()}"/>'


def fight(out, name='Map_01'):
    """A map, 32 pixels a cell, with ten tanks and much of what can happen to them."""
    maps = f'{TOOLS}/../Resources/Maps'
    drawn, designs = {picture.name: picture for picture in load()}, dict(tanks())
    chart, tiles = json.load(open(f'{maps}/{name}.json')), json.load(open(f'{maps}/tileset.json'))
    width, height, side, columns = chart['width'], chart['height'], tiles['tilewidth'], tiles['columns']
    covers = {tile['id'] + 1 for tile in tiles['tiles']
              if any(p['name'] == 'sortlayer' and p['value'] > 5 for p in tile.get('properties', []))}
    sheet = Sheet(width * side, height * side)

    def lay(above):
        for i, tile in enumerate(chart['layers'][0]['data']):
            if tile and (tile in covers) == above:
                part = f'{(tile - 1) % columns * side} {(tile - 1) // columns * side} {side} {side}'
                sheet.parts.append(f'<svg x="{i % width * side}" y="{i // width * side}" width="{side}" height="{side}"'
                                   f' viewBox="{part}"><use href="#tiles"/></svg>')

    def put(picture, x, y, face='left', turn=0, more=''):
        scale = side / (BONUS if picture.name.startswith('bonus-') else UNIT)
        sheet.put(picture, x * side, y * side, scale, TURNS[face] + turn, more)

    sheet.parts.append(f'<path fill="{SAND}" d="M0 0H{sheet.width}V{sheet.height}H0Z"/>')
    if os.path.exists(f'{maps}/ground.png'):
        sheet.parts.append(image(f'{maps}/ground.png', f'width="{sheet.width}" height="{sheet.height}"'))
    lay(above=False)
    for _, x, y, face, way in FIGHTERS:
        dx, dy = STEPS[face]
        for step in range(2, way):
            for aside in -1.35, 1.35:
                put(drawn['track'], x - dx * step + dy * aside, y - dy * step + dx * aside, face, 270,
                    f'opacity="{.6 * (1 - step / way):.2f}"')
    for thing, x, y in ON_GROUND:
        put(drawn[thing], x, y, more=DROP if thing in ('container', 'bomb-2') else '')
    for address, x, y, face, _ in FIGHTERS:
        sheet.parts.append(f'<g {DROP}>')  # the shadow falls to the lower right, wherever the tank looks
        put(Picture('', open(designs[address]).read(), ''), x, y, face)
        sheet.parts.append('</g>')
    for shot, *where in SHOTS:
        put(drawn[shot], *where)
    lay(above=True)
    for effect, *where in EFFECTS:
        put(drawn[effect], *where)
    tileset = image(f'{maps}/tileset.png', f'id="tiles" width="{tiles["imagewidth"]}" height="{tiles["imageheight"]}"')
    sheet.save(out, f'<defs>{tileset}</defs>' + SHADOW.format(9, 11))


COMMANDS = {'build': build, 'list': show, 'contact': contact, 'fight': fight}
if __name__ == '__main__':
    if len(sys.argv) < 2 or sys.argv[1] not in COMMANDS:
        sys.exit(__doc__)
    COMMANDS[sys.argv[1]](*sys.argv[2:])
