"""From a plan to the name of the tile in every cell. tiles.py tells what the names mean."""
import math
import random

from heights import heights_of, letter_of, rounded, without_specks

WALLS = ('brick', 'block', 'steel')
LEAVES = 3  # the leaves of bushes repeat after so many cells


def tile_names(plan):
    """Row by row; '' is bare ground."""
    return Cells(plan).names()


class Cells:
    def __init__(self, plan):
        self.plan = plan
        self.random = random.Random(5)
        self.marked = {(x + i, y + j): (f'{kind}{team}', i, j)
                       for kind, team, x, y in plan.marks for i in range(4) for j in range(4)}
        corners = [(x, y) for x in range(plan.width + 1) for y in range(plan.height + 1)]
        self.heights = {kind: {c: plan.height_at(kind, *c) for c in corners} for kind in 'wmg'}
        self.shadows = self.shadows_on_water()
        self.heights['m'] = self.mud()
        self.heights['g'] = self.grass()
        self.heights = {kind: rounded(field, kind) for kind, field in self.heights.items()}

    def names(self):
        return [self.name(x, y) for y in range(self.plan.height) for x in range(self.plan.width)]

    # ---- the ground
    def shadows_on_water(self):
        """Banks towards the light throw a shadow: 0, 1 or 2 at each corner near a shore."""
        shadows = {}
        for (x, y), height in self.heights['w'].items():
            if abs(height) < 2:
                at = lambda dx, dy: self.plan.height_at('w', x + dx, y + dy)
                dx, dy = at(.5, 0) - at(-.5, 0), at(0, .5) - at(0, -.5)
                shadows[x, y] = round(2 * max(0, min(1, (dx * .62 + dy * .78) / (math.hypot(dx, dy) or 1) * 1.3 + .1)))
        return shadows

    def worn(self, boxes):
        """How far each corner lies from the nearest of these x, y, width, height, reach; 9 where none is near."""
        far = {}
        for left, top, w, h, reach in boxes:
            for x in range(max(0, left - 2), min(self.plan.width, left + w + 2) + 1):
                for y in range(max(0, top - 2), min(self.plan.height, top + h + 2) + 1):
                    distance = math.hypot(max(0, left - x, x - left - w), max(0, top - y, y - top - h)) - reach
                    far[x, y] = min(far.get((x, y), 9), distance)
        return {corner: far.get(corner, 9) for corner in self.heights['w']}

    def mud(self):
        """Mud keeps off walls: one that falls leaves sand. At the water it stays, or a ford would be closed."""
        far = self.worn((x, y, 1, 1, .6) for (x, y), cell in self.plan.cells.items() if cell in WALLS)
        return {corner: height if self.heights['w'][corner] > -.6 else min(height, far[corner])
                for corner, height in self.heights['m'].items()}

    def grass(self):
        """Grass keeps off water, marks and walls."""
        far = self.worn([(x + 1, y + 1, 2, 2, 1.8) for _, _, x, y in self.plan.marks] +
                        [(x, y, 1, 1, .4) for (x, y), cell in self.plan.cells.items() if cell in WALLS])
        grass = {}
        for corner, height in self.heights['g'].items():
            water = self.heights['w'][corner]
            grass[corner] = min(height, far[corner], -water - 1.1 if water > -1.8 else 9)
        return without_specks({corner: min(self.softened(grass, corner), far[corner]) for corner in grass}, -.2, 20)

    @staticmethod
    def softened(field, corner):
        total = weights = 0
        for dx in (-1, 0, 1):
            for dy in (-1, 0, 1):
                height = field.get((corner[0] + dx, corner[1] + dy))
                if height is not None:
                    weight = 4 >> (abs(dx) + abs(dy))
                    total, weights = total + weight * max(-1, min(1, height)), weights + weight
        return total / weights

    # ---- tiles
    def built(self, x, y):
        """What stands in a cell; beyond the edge the map goes on as it ends."""
        return self.plan.cells.get((min(max(x, 0), self.plan.width - 1), min(max(y, 0), self.plan.height - 1)), '')

    def name(self, x, y):
        luck = self.random.random()
        ground, cell = self.ground(x, y), self.plan.cells.get((x, y), '')
        if (x, y) in self.marked:
            mark, i, j = self.marked[x, y]
            bare = mark.startswith('spawn') and (i in (1, 2)) != (j in (1, 2))  # nothing is painted there
            mud = {'m': ground['m']} if 'm' in ground else {}
            parts = mud if bare else mud | {'mark': mark, 'at': f'{i}{j}'}
        elif cell in WALLS:
            walls = ''.join(str(int(self.built(x + dx, y + dy) in WALLS)) for dx, dy in ((0, -1), (1, 0), (0, 1), (-1, 0)))
            parts = {'wall': cell, 'n': walls}
            if cell != 'steel':
                parts['v'] = '1' if luck < .16 else '2' if luck < .34 else '3' if luck < .38 and cell == 'brick' else '0'
        elif cell.startswith('bridge'):
            parts = dict(part.split('=') for part in cell.split())
            if len(parts) == 1 and luck < .2:
                parts['v'] = '1'
        else:
            parts = self.bush(x, y, ground) if cell == 'bush' else {}
            parts = parts or ground | self.detail(ground, luck)
        return ' '.join(f'{key}={value}' for key, value in parts.items())

    def ground(self, x, y):
        corners = ((x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1))
        parts = {}
        for kind, lowest, full in (('g', -.2, 0), ('w', -.34, .55), ('m', -.2, 0)):
            letters = ''.join(letter_of(self.heights[kind][c], kind) for c in corners)
            known = heights_of(letters, kind)
            if max(known) > lowest:
                parts[kind] = 'iiii' if min(known) >= full else letters
        if parts.get('w', 'iiii') != 'iiii' and any(self.shadows.get(c) for c in corners):
            parts['s'] = ''.join(str(self.shadows.get(c, 0)) for c in corners)
        if parts.get('m') == 'iiii' and 'w' in parts:  # a ford: the bank lies under mud
            water = heights_of(parts['w'], 'w')
            parts.pop('s', None)
            if max(water) <= 0:
                del parts['w']
            elif min(water) >= 0:
                parts['w'] = 'iiii'
        return parts

    @staticmethod
    def detail(ground, luck):
        """Small differences, so that large areas don't look alike."""
        full = [kind for kind, letters in ground.items() if letters == 'iiii']
        chance, kinds = {('g',): (.3, 10), ('w',): (.22, 9 / .22), ('m',): (.4, 5)}.get(tuple(full), (0, 0))
        if len(ground) == 1 and luck < chance:
            return {'v': str(1 + int(luck * kinds))}
        return {'v': '3'} if full == ['w', 'm'] and luck < .25 else {}

    def bush(self, x, y, ground):
        leaves = ''.join(str(int(self.leaf(*corner))) for corner in ((x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1)))
        if leaves == '0000':
            return {}
        below = {'g': ground['g']} if leaves != '1111' and 'g' in ground else {}
        return below | {'bush': leaves, 'at': f'{x % LEAVES}{y % LEAVES}'}

    def leaf(self, x, y):
        """Does this corner carry leaves? All its four cells must be bush, on dry land."""
        around = [(i, j) for i in (x - 1, x) for j in (y - 1, y)]
        dry = all(self.heights[kind].get((x + dx, y + dy), -9) <= -.2
                  for kind in 'wm' for dx in (-1, 0, 1) for dy in (-1, 0, 1))
        return dry and all(cell not in self.marked and self.built(*cell) == 'bush' for cell in around)
