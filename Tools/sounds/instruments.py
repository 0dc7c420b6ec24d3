"""Instruments take Hz, seconds and a force from 0 to 1. The drums are a kit of sounds."""
from synthesis import *


def held(t, seconds, release):
    return np.where(t < seconds, 1, np.exp(-np.maximum(0, t - seconds) / release))


def pluck(f, seconds, force=.7, life=1., top=6500, release=.06, place=.21):
    """A plucked string: high partials are weaker and die sooner."""
    t = time(min(seconds + 5 * release, 5 * life + .1))
    x = np.zeros(len(t))
    for n in range(1, max(2, min(30, int(top / f)))):
        fn = n * f * np.sqrt(1 + 8e-5 * n * n)
        level = abs(np.sin(np.pi * n * place)) / n ** (1.75 - .6 * force)
        x += level * np.sin(PI2 * fn * t) * np.exp(-t / life * (.8 + .28 * n) * (f / 220) ** .4)
    return x * force * np.minimum(1, t / .002) * held(t, seconds, release)


def bass(f, seconds, force=.7):
    return pluck(f, seconds, force, life=1.1, top=1300, release=.05, place=.31)


def muted(f, seconds, force=.7):
    return pluck(f, min(seconds, .16), force, life=.24, top=4500, release=.03, place=.28)


def vibes(f, seconds, force=.7):
    """Soft mallet on a metal bar, with a slow tremolo."""
    t = time(min(seconds + .9, 3.5))
    life = 1.1 * (440 / f) ** .5
    x = (np.sin(PI2 * f * t) * np.exp(-t / life) * (1 + .12 * np.sin(PI2 * 4.6 * t))
         + .3 * force * np.sin(PI2 * 3.98 * f * t) * np.exp(-t / .2)
         + .10 * np.sin(PI2 * 2 * f * t) * np.exp(-t / .5)
         + .09 * force * (f < 500) * np.sin(PI2 * 9.2 * f * t) * np.exp(-t / .02))
    return x * force * np.minimum(1, t / .003) * held(t, seconds, .22)


def marimba(f, seconds, force=.7):
    """Wooden bar: short and round."""
    life = .16 * (440 / f) ** .6
    t = time(life * 7)
    x = (np.sin(PI2 * f * t) * np.exp(-t / life) + .25 * force * np.sin(PI2 * 3.93 * f * t) * np.exp(-t / .03)
         + .1 * np.sin(PI2 * 1.5 * f * t) * np.exp(-t / .012))
    return x * force * np.minimum(1, t / .0015)


def wind(f, seconds, force, weights, attack, release, top):
    """A blown tube: it gets brighter as it gets louder, and vibrato comes late."""
    t = time(seconds + 5 * release)
    rise = 1 - np.exp(-t / attack)
    env = rise * held(t, seconds, release) * (.78 + .3 * np.exp(-t / .1) - .15 * np.minimum(1, t / 1.2))
    bend = 1 - .012 * np.exp(-t / .02) + .0035 * np.clip((t - .25) / .4, 0, 1) * np.sin(PI2 * 5.1 * t)
    phase = PI2 * np.cumsum(f * bend) / SR
    x = np.zeros(len(t))
    for n in range(1, min(len(weights), int(top / f)) + 1):
        x += weights[n - 1] * np.sin(n * phase) * env ** (1 + .35 * (n - 1))
    return x * force


def horn(f, seconds, force=.7):
    return wind(f, seconds, force, [n ** -1.25 for n in range(1, 15)], .022, .05, 4800)


def reed(f, seconds, force=.7):
    return wind(f, seconds, force, [1, .09, .4, .07, .2, .05, .1, .03, .05], .035, .06, 4200)


def pad(f, seconds, force=.7):
    """Three slightly detuned soft voices."""
    t = time(seconds + 1.2)
    x = np.zeros(len(t))
    for i, cents in enumerate((-5, 0, 6)):
        for n in range(1, max(2, min(8, int(1500 / f)))):
            x += n ** -1.7 * np.sin(PI2 * n * f * 2 ** (cents / 1200) * t + i * 2.1 * n)
    return x / 3 * force * np.minimum(1, t / .35) ** 2 * held(t, seconds, .25)


def drums(r):
    """Soft kit: felt kick, brush, toy snare, shaker, wood, tin nut, tom."""
    return {
        'kick': mix((thump(130, 52, .02, .09, amount=1.6), 0, 1), (ring([(240, .012, 1), (900, .004, .3)]), 0, .2)),
        'brush': hiss(r, .3, 1300, 7000, .06, .016),
        'snare': mix((hiss(r, .22, 1100, 6500, .05), 0, 1), (ring([(196, .045, 1), (318, .03, .7), (470, .02, .3)]), 0, .5)),
        'shaker': hiss(r, .1, 4500, 10000, .02, .012),
        'swell': hiss(r, .8, 1800, 8000, .025, .7),
        'splash': hiss(r, 1.1, 2600, 9000, .2, .004),
        'wood': ring([(640, .022, 1), (1010, .015, .5), (1730, .006, .2)]),
        'tin': ring([(1174, .07, 1), (1870, .04, .4), (740, .05, .4), (2900, .015, .15)]),
        'tom': thump(165, hertz(note('F2')), .025, .12, amount=1.4),
    }
