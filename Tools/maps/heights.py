"""Shores of water, mud and grass. A shape is a height over the plane: above 0 inside, below 0 outside, about 1 more for
every cell further in. Tiles know the heights at their four corners only, and neighbours share two corners: therefore
every tile fits its neighbours."""
import math

KINDS = {'w': (.25, 0), 'm': (.25, .5), 'g': (.25, .5)}  # water, mud, grass: step and offset of the heights that tiles know
LETTERS = 'abcdefghi'  # those heights, from low to high; the shore runs between d and f, or through e


def letter_of(height, kind):
    step, offset = KINDS[kind]
    return LETTERS[max(0, min(8, round(height / step - offset) + 4))]


def heights_of(letters, kind):
    step, offset = KINDS[kind]
    return [(LETTERS.index(letter) - 4 + offset) * step for letter in letters]


# ---- shapes

def blob(cx, cy, rx, ry, rough, phase):
    """An ellipse with a wavy edge."""
    def height(x, y):
        dx, dy = x - cx, y - cy
        angle = math.atan2(dy / ry, dx / rx)
        edge = 1 + rough * (math.sin(2 * angle + phase) + .8 * math.sin(3 * angle + 2 * phase))
        distance = math.hypot(dx / rx, dy / ry)
        return (edge - distance) * (math.hypot(dx, dy) / distance if distance > .05 else min(rx, ry))
    return height


def river(half_width, points):
    """A band along a line that is drawn smooth."""
    for _ in range(3):
        cut = [tuple(p + (q - p) * t for p, q in zip(a, b)) for a, b in zip(points, points[1:]) for t in (.25, .75)]
        points = [points[0], *cut, points[-1]]

    def height(x, y):
        return half_width - min(distance_to(x, y, a, b) for a, b in zip(points, points[1:]))
    return height


def distance_to(x, y, a, b):
    dx, dy = b[0] - a[0], b[1] - a[1]
    t = max(0, min(1, ((x - a[0]) * dx + (y - a[1]) * dy) / (dx * dx + dy * dy)))
    return math.hypot(x - a[0] - t * dx, y - a[1] - t * dy)


def union(values):
    """The highest, with soft corners where shapes meet."""
    height = -9
    for value in values:
        soft = max(0, 1 - abs(height - value) / 2.5)
        height = max(height, value) + soft * soft * .62
    return height


def without_specks(field, lowest, fewest):
    """What walls leave of a meadow may be a mere thread or speck: both sink. Of areas above `lowest`, those stay that hold
    at least `fewest` corners."""
    def high(x, y):
        return field.get((x, y), 9) > lowest

    def thin(x, y):
        return not (high(x - 1, y) or high(x + 1, y)) or not (high(x, y - 1) or high(x, y + 1))
    field = {point: min(height, lowest - .1) if thin(*point) else height for point, height in field.items()}
    left = {point for point, height in field.items() if height > lowest}
    while left:
        area, edge = set(), {left.pop()}
        while edge:
            x, y = point = edge.pop()
            area.add(point)
            near = left & {(x + 1, y), (x - 1, y), (x, y + 1), (x, y - 1)}
            left -= near
            edge |= near
        if len(area) < fewest:
            field.update(dict.fromkeys(area, -1))
    return field


# ---- rounding

def rounded(field, kind):
    """Heights that tiles know, chosen so that the error changes slowly: else shores would have corners."""
    step, offset = KINDS[kind]
    near = [point for point, height in field.items() if abs(height) < 1.6]
    error = {p: (round(field[p] / step - offset) + offset) * step - field[p] for p in near}

    def bend(point, value):
        x, y = point
        return sum((error.get((x + dx, y + dy), 0) + error.get((x - dx, y - dy), 0) - 2 * value) ** 2
                   for dx, dy in ((1, 0), (0, 1), (1, 1), (1, -1)))

    def cost(point, value):
        before, error[point] = error[point], value
        x, y = point
        around = (p for p in ((x + 1, y), (x - 1, y), (x, y + 1), (x, y - 1)) if p in error)
        total = 2 * value * value + bend(point, value) + .5 * sum(bend(p, error[p]) for p in around)
        error[point] = before
        return total

    for _ in range(6):
        for point in near:
            old = error[point]
            error[point] = min((old, old + step, old - step), key=lambda value: cost(point, value))
    return {point: height + error.get(point, 0) for point, height in field.items()}
