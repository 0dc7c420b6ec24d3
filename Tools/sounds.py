#!/usr/bin/python3
"""Synthesises the sounds and the music of the game into Resources/Sounds, whose files are part of the project.

sounds.py              all of them
sounds.py shot win     only these
sounds.py --check      measures the files and looks for wrong notes

Needs python3-numpy and vorbis-tools. The same script always gives the same files. Effects are chunky toy mechanics, the
interface is a pressed plate, and all that has a pitch stands in F or D minor, so that it fits the music."""
import subprocess
import sys
import zlib
from multiprocessing import Pool
from pathlib import Path

import numpy as np

SR = 48000  # as the game plays them: loops that are resampled click
FOLDER = Path(__file__).resolve().parent.parent / 'Resources/Sounds'
PI2 = 2 * np.pi

# Loudness in LUFS, which balances the files: all are played at the same volume. Effects by their loudest 400 ms, loops
# and music by their average.
LEVEL = {
    'click': -36, 'bomb-tick': -32, 'timer-tick': -30, 'flag_capture_in_progress': -30,
    'shot': -24.5, 'hit-metal': -25.5, 'explosion-tank': -18.5, 'take-bonus': -25,
    'flag_spawned': -25, 'flag_captured': -23, 'flag_delivered': -21.5, 'win': -19, 'lose': -21,
    'engine-idle': -35, 'engine-move': -32, 'menu-music': -23, 'match-music': -24,
}
LOOPS = ('engine-idle', 'engine-move', 'menu-music', 'match-music')


# ---------------------------------------------------------------- tools
def rng(*key):
    return np.random.default_rng(zlib.crc32(repr(key).encode()))


def time(seconds):
    return np.arange(int(seconds * SR)) / SR


def db(x):
    return 10 ** (x / 20)


def ended(x, seconds=.015):
    """The last moment faded out, so that no layer ends with a click."""
    n = min(int(seconds * SR), len(x))
    return np.concatenate([x[:-n], x[-n:] * (.5 + .5 * np.cos(np.pi * (np.arange(n) + 1) / n))])


def mix(*layers):
    """Adds layers of different length; a layer may be (sound, start in seconds, gain)."""
    layers = [(ended(l[0]), *l[1:]) if isinstance(l, tuple) else (ended(l), 0, 1) for l in layers]
    out = np.zeros(max(int(at * SR) + len(x) for x, at, _ in layers))
    for x, at, gain in layers:
        i = int(at * SR)
        out[i:i + len(x)] += gain * x
    return out


def response(n, kind, f, q=.707, gain=0):
    """Frequency response of a second-order filter at the bins of an n-point rfft."""
    z = np.exp(-1j * PI2 * np.arange(n // 2 + 1) / n)
    c, s, a = np.cos(PI2 * f / SR), np.sin(PI2 * f / SR) / 2 / q, 10 ** (gain / 40)
    num, den = {
        'low': ((1 - c) / 2 * np.array([1, 2, 1]), (1 + s, -2 * c, 1 - s)),
        'high': ((1 + c) / 2 * np.array([1, -2, 1]), (1 + s, -2 * c, 1 - s)),
        'band': ((s, 0, -s), (1 + s, -2 * c, 1 - s)),
        'bell': ((1 + s * a, -2 * c, 1 - s * a), (1 + s / a, -2 * c, 1 - s / a)),
        'shelf': ((a * (a + 1 + (a - 1) * c + 2 * a ** .5 * s), -2 * a * (a - 1 + (a + 1) * c),
                   a * (a + 1 + (a - 1) * c - 2 * a ** .5 * s)),
                  (a + 1 - (a - 1) * c + 2 * a ** .5 * s, 2 * (a - 1 - (a + 1) * c),
                   a + 1 - (a - 1) * c - 2 * a ** .5 * s)),
    }[kind]
    return (num[0] + num[1] * z + num[2] * z * z) / (den[0] + den[1] * z + den[2] * z * z)


def spectral(x, make, loop=False, tail=.3):
    """Multiplies the spectrum by make(n). A loop is filtered as a circle, so its seam stays whole."""
    n = x.shape[-1]
    size = n if loop else 1 << int(np.ceil(np.log2(n + tail * SR)))
    return np.fft.irfft(np.fft.rfft(x, size) * make(size), size)[..., :n]


def eq(x, *stages, loop=False):
    return spectral(x, lambda n: np.prod([response(n, *s) for s in stages], axis=0), loop)


def sweep(x, cutoff):
    """Low-pass whose cutoff (Hz) moves: blends fixed filters half an octave apart."""
    grid = 60 * 2 ** (np.arange(17) / 2)
    pos = np.clip(np.log2(np.broadcast_to(cutoff, x.shape) / 60) * 2, 0, len(grid) - 1.001)
    out = np.zeros(len(x))
    for i, f in enumerate(grid):
        w = np.clip(1 - abs(pos - i), 0, 1)
        if w.any():
            out += w * eq(x, ('low', f, .6))
    return out


def oversample(x, times=4):
    n = x.shape[-1]
    return np.fft.irfft(np.fft.rfft(x), n * times) * times


def shape(x, curve, loop=False):
    """Applies a waveshaping curve at four times the rate, so that it doesn't alias."""
    n = x.shape[-1]
    pad = x if loop else np.concatenate([x, np.zeros(1 << 10)])
    y = curve(oversample(pad))
    return np.fft.irfft(np.fft.rfft(y)[:pad.shape[-1] // 2 + 1], pad.shape[-1])[:n] / 4


def drive(x, amount, loop=False):
    return shape(x, lambda y: np.tanh(amount * y) / np.tanh(amount), loop)


def room(x, seconds=.3, wet=.2, dark=2500, loop=False, seed='room'):
    """A small room: a few early reflections and a tail whose treble dies first."""
    r, t = rng(seed, x.ndim), time(seconds * 1.3)
    ir = np.zeros((x.ndim, len(t)))
    for channel in ir:
        noise = r.standard_normal(len(t))
        for low, high, life in ((150, 600, 1), (600, dark, .7), (dark, 2 * dark, .4)):
            channel += eq(noise, ('high', low), ('low', high)) * np.exp(-6.9 * t / seconds / life)
        channel *= np.minimum(1, t / .012)
        for i in range(6):
            channel[int(SR * r.uniform(.004, .03))] += r.choice((-1, 1)) * 3 * .75 ** i
    ir /= np.sqrt((ir ** 2).sum(-1, keepdims=True))
    ir = ir if x.ndim > 1 else ir[0]
    if not loop:
        x = np.concatenate([x, np.zeros(x.shape[:-1] + (len(t),))], -1)
    return x + wet * spectral(x, lambda n: np.fft.rfft(ir, n), loop, tail=seconds)


# ---------------------------------------------------------------- layers
def thump(high, low, fall, life, seconds=None, amount=1.5):
    """A drumhead: a sine dropping from high to low Hz."""
    t = time(seconds or life * 7)
    f = low + (high - low) * np.exp(-t / fall)
    return drive(np.sin(PI2 * np.cumsum(f) / SR) * np.exp(-t / life) * np.minimum(1, t / .0008), amount)


def ring(partials, seconds=None):
    """A struck body: partials of (Hz, life in seconds, level)."""
    t = time(seconds or max(p[1] for p in partials) * 7)
    x = sum(a * np.sin(PI2 * f * t) * np.exp(-t / life) for f, life, a in partials)
    return x * np.minimum(1, t / .0006)


def hiss(r, seconds, low, high, life, attack=.001):
    """Air or sand: a band of noise that swells for `attack` and dies with `life`."""
    t = time(seconds)
    x = eq(r.standard_normal(len(t)), ('high', low), ('low', high), ('low', high))
    return x / x.std() * .3 * np.minimum(1, t / attack) * np.exp(-np.maximum(0, t - attack) / life)


def note(name):
    """'F#4' to a MIDI number."""
    return 'C D EF G A B'.index(name[0]) + ('#' in name) - ('b' in name[1:]) + 12 * int(name[-1]) + 12


def hertz(midi):
    return 440 * 2 ** ((midi - 69) / 12)


# ---------------------------------------------------------------- instruments: (Hz, seconds, force 0 to 1)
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


# ---------------------------------------------------------------- effects
def click():
    """A small armour plate pressed down and let go."""
    press = mix(ring([(385, .011, 1), (790, .007, .6), (1480, .004, .4), (2350, .002, .3)]), (thump(260, 170, .008, .010), 0, .6))
    return room(mix(press, (press, .052, .28)), .12, .08)


def shot():
    """Snap, pitch-dropping barrel, cork, and a puff of smoke."""
    r = rng('shot', 0)
    p = r.uniform(.95, 1.06)
    t = time(.3)
    puff = sweep(r.standard_normal(len(t)), 420 + 2700 * np.exp(-t / .045)) * np.exp(-t / .052)
    body = drive(mix(
        (hiss(r, .05, 800, 3000, .008), 0, .75),
        (thump(330 * p, 104 * p, .020, .040 * r.uniform(.9, 1.12), amount=2.4), 0, .72),
        (ring([(438 * p, .024, 1), (716 * p, .017, .7), (1130 * p, .008, .25)]), .001, .5),
        (puff / abs(puff).max() * np.minimum(1, t / .003), .002, .8)), 1.3)
    return room(body, .26, .2)


def hit_metal():
    """A shell knocking on a toy tank's tin."""
    r = rng('metal', 0)
    modes = [(f * r.uniform(.985, 1.015), life, a * r.uniform(.7, 1.2)) for f, life, a in (
        (283, .085, 1), (447, .11, .8), (691, .075, .55), (1043, .05, .33), (1490, .03, .26), (2110, .018, .2), (2870, .009, .12))]
    return room(mix((ring(modes), 0, .6), (thump(210, 105, .014, .05, amount=2), 0, .8),
                    (hiss(r, .04, 700, 4000, .007), 0, .8)), .22, .16)


def blast(r, length, deep, bright):
    """Body of an explosion: low drop, rolling fire, rumble."""
    t = time(length)
    fire = sweep(r.standard_normal(len(t)), 240 + bright * np.exp(-t / (.16 * length)))
    fire = eq(fire, ('high', 110 * deep)) * np.minimum(1, t / .004)
    fire *= np.exp(-t / (.13 * length)) + .22 * np.exp(-t / (.28 * length))
    roll = eq(r.standard_normal(len(t)), ('low', 11))
    fire = drive(fire / abs(fire).max() * np.clip(1 + .4 * roll / roll.std(), .35, 1.8), 2.6)
    return mix((thump(190 * deep, 52 * deep, .05, .10 * length, length, 2.6), 0, .8), (fire, 0, 1),
               (thump(420 * deep, 135 * deep, .02, .06, amount=2.4), 0, .6))


def explosion_tank():
    """The toy bursts: thump, fire, and tin parts coming down."""
    r = rng('tank')
    parts = [(blast(r, 1.2, 1.15, 2600), 0, 1), (hiss(r, .06, 600, 3000, .012), 0, .5)]
    for at, f in ((.34, 520), (.47, 690), (.56, 455), (.70, 610), (.775, 800)):
        tin = ring([(f, .05, 1), (f * 1.58, .04, .6), (f * 2.41, .02, .3)])
        parts.append((tin, at + r.uniform(-.01, .01), .13 * np.exp(-at)))
    return room(mix(*parts), .6, .25, 1800)


def bomb_tick():
    """Clockwork: tick and, fainter, tock."""
    tick = ring([(610, .018, 1), (1240, .010, .45), (1930, .006, .25), (2700, .003, .2)])
    tock = ring([(455, .02, 1), (930, .009, .4), (1700, .004, .2)])
    return room(mix(tick, (thump(230, 150, .008, .016), 0, .6), (tock, .085, .4)), .16, .12)


def timer_tick():
    """The battle clock: one round wooden note with a plate behind it."""
    f = hertz(note('D5'))
    return room(ring([(f, .055, 1), (f / 2, .045, .6), (3.93 * f, .012, .1), (1.5 * f, .012, .2)]), .25, .16)


def tune(voice, text, beat, force=.7):
    """Plays 'F4:1 r:.5 A4:2' with beats of the given seconds."""
    at, parts = 0, []
    for token in text.split():
        name, length = token.split(':')
        if name != 'r':
            parts.append((voice(hertz(note(name)), float(length) * beat * .96, force), at * beat, 1))
        at += float(length)
    return mix(*parts)


def settle(x, at, life):
    """Lets a last chord die away from a moment on."""
    return x * np.exp(-np.maximum(0, np.arange(len(x)) / SR - at) / life)


def latch():
    return mix(ring([(410, .014, 1), (870, .008, .4)]), (thump(220, 120, .01, .03), 0, .9))


def take_bonus():
    """A latch and three rising notes."""
    return room(mix((latch(), 0, .5), (tune(vibes, 'A4:1 D5:1 A5:2', .07, .6), .03, .7),
                    (tune(marimba, 'A4:1 D5:1 A5:3', .07, .6), .03, .5)), .4, .2)


def pole():
    """A wooden pole set into the ground."""
    return mix((thump(170, 82, .014, .06, amount=2), 0, 1), (ring([(310, .03, 1), (545, .018, .5)]), 0, .4))


def cloth(r, seconds=.45):
    t = time(seconds)
    flap = np.abs(np.sin(PI2 * np.cumsum(7 + 5 * t) / SR)) ** 3
    return hiss(r, seconds, 250, 1300, .2, .03) * flap


def flag_spawned():
    return room(mix((pole(), 0, .8), (cloth(rng('cloth')), .06, .6), (tune(horn, 'D4:1 A4:3', .13, .6), .12, .55)), .45, .22)


def flag_captured():
    horns = mix((tune(horn, 'A4:1 A4:1 D5:6', .11, .7), 0, .6), (tune(horn, 'D4:1 D4:1 F4:6', .11, .6), 0, .4))
    snare = drums(rng('march'))['snare']
    return room(mix((pole(), 0, .5), (settle(horns, .36, .2), .02, 1), (snare, .02, .3), (snare, .13, .2), (snare, .24, .4),
                    (cloth(rng('cloth')), .2, .4)), .45, .22)


def flag_delivered():
    kit = drums(rng('march'))
    beats = mix(*[(kit['tom'], at, a) for at, a in ((0, .6), (.12, .4), (.24, .6), (.48, 1))],
                *[(kit['snare'], at, a) for at, a in ((0, .4), (.24, .4), (.36, .25), (.42, .3), (.48, .6))])
    chord = mix((tune(horn, 'F4:1 A4:1 C5:2 F5:8', .12, .7), 0, .6), (tune(horn, 'C4:1 F4:1 A4:2 C5:8', .12, .6), 0, .4),
                (tune(horn, 'r:4 A4:8', .12, .5), 0, .35), (tune(bass, 'F2:4 F2:8', .12, .8), 0, .45))
    return room(mix((settle(chord, .65, .32), 0, 1), (tune(vibes, 'r:4 F5:1 A5:1 C6:4', .12, .5), 0, .3), (beats, 0, .5)), .5, .22)


def flag_capture_in_progress():
    """One pull on the hoisting rope; it is heard every half second."""
    pawl = mix(*[(ring([(540, .009, 1), (1080, .005, .3)]), i * .045, .5 + .2 * i) for i in range(3)])
    f = hertz(note('A3'))
    return room(mix((pawl, 0, .4), (ring([(f, .05, 1), (2 * f, .04, .7), (3.9 * f, .015, .15)]), .09, .8)), .2, .12)


def win():
    b, kit = .24, drums(rng('march'))
    beats = mix(*[(kit['tom'], at * b, a) for at, a in ((0, .7), (1, .6), (2, .8), (3, .6), (4, 1.1))],
                *[(kit['snare'], at * b, a) for at, a in ((0, .5), (1, .5), (1.5, .25), (2, .5), (3, .4), (3.25, .25), (3.5, .35),
                                                          (3.75, .45), (4, .8))])
    chord = mix((tune(horn, 'A4:.5 C5:.5 D5:1.5 C5:.5 E5:1 F5:8', b, .7), 0, .55),
                (tune(horn, 'F4:1 Bb4:2 G4:1 A4:8', b, .6), 0, .36), (tune(horn, 'C4:1 F4:2 C4:1 C4:8', b, .6), 0, .36),
                (tune(bass, 'F2:1 Bb2:2 C3:1 F2:8', b, .8), 0, .5))
    return room(mix((settle(chord, 1.35, .55), 0, 1), (beats, 0, .5),
                    (tune(vibes, 'r:4 F5:.5 A5:.5 C6:.5 A5:.5 F5:.5 A5:.5 C6:4', b, .5), 0, .3)), .8, .25)


def lose():
    """Also heard after a draw: it bows, it doesn't mock."""
    b = .34
    song = mix((tune(reed, 'D5:1.5 C5:.5 Bb4:1 A4:1.5 G4:.5 F4:1 D4:6', b, .7), 0, .55),
               (tune(pad, 'Bb3:3 F3:3 A3:6', b, .7), 0, .3), (tune(pad, 'D4:3 D4:3 F3:6', b, .7), 0, .3),
               (tune(bass, 'G2:3 Bb2:3 D2:6', b, .7), 0, .5))
    return room(mix((settle(song, 2.5, .6), 0, 1), (tune(vibes, 'r:6 D4:.5 A4:.5 D5:3', b, .5), 0, .35)), .8, .25)


# ---------------------------------------------------------------- engine
def engine(gap, strokes, push, rattle, name):
    """One little two-cylinder diesel: `gap` samples between strokes decide its speed.
    Both loops share the exhaust's resonances, so they are the same engine."""
    r, n = rng('engine', name), gap * strokes
    pulses, air = np.zeros(n), np.zeros(n)
    width = 163
    for i in range(strokes):
        wander = .0016 * strokes * np.sin(2 * PI2 * i / strokes)  # the speed breathes a little
        at = int((i + .3 + wander + r.uniform(-.02, .02)) * gap)
        level = (1, .72)[i % 2] * r.uniform(.9, 1.08)
        pulses[np.arange(at, at + width) % n] += level * np.hanning(width)
        air[np.arange(at, at + 980) % n] += level * np.hanning(1960)[980:]
    pulses -= pulses.mean()
    noise = eq(r.standard_normal(n), ('band', 330, .8), loop=True) * air
    muffler = ring([(94, .026, .7), (151, .022, .8), (246, .018, 1), (402, .013, .9), (633, .009, .55)], .25)
    x = spectral(pulses / 60 + .10 * push * noise, lambda m: np.fft.rfft(muffler, m), True)
    x = drive(x / abs(x).max(), push, True)
    x = eq(x / abs(x).max(), ('high', 45), ('low', 1500), loop=True)
    for i in range(2 * strokes):  # valves
        tap = ring([(1180, .005, 1), (2150, .003, .7), (3300, .002, .4)])
        at = int((i / 2 + .12 + r.uniform(-.04, .04)) * gap)
        x[(at + np.arange(len(tap))) % n] += .05 * r.uniform(.5, 1) * tap
    links = strokes // 3
    for i in range(links if rattle else 0):  # tracks
        link = ring([(205, .018, 1), (348, .013, .7), (620, .006, .4), (1350, .004, .25)])
        x[(int((i + r.uniform(-.1, .1)) * n / links) + np.arange(len(link))) % n] += rattle * r.uniform(.6, 1) * link
    return x


def engine_idle():
    return engine(4000, 72, 1.2, 0, 'idle')


def engine_move():
    return engine(1867, 156, 1.6, .2, 'move')


# ---------------------------------------------------------------- music
QUALITY = {'': (0, 4, 7), 'm': (0, 3, 7), 'maj7': (0, 4, 7, 11), 'm7': (0, 3, 7, 10), '7': (0, 4, 7, 10), '6': (0, 4, 7, 9),
           'm6': (0, 3, 7, 9), 'sus': (0, 5, 7), 'maj9': (2, 4, 7, 11), '9sus': (0, 2, 5, 10)}


def chord(name):
    """'Bbmaj7' to (root, pitch classes)."""
    cut = 2 if name[1:2] in ('b', '#') else 1
    root = note(name[:cut] + '0') % 12
    return root, [(root + i) % 12 for i in QUALITY[name[cut:]]]


class Song:
    """Notes are placed on a circle of exactly `bars` bars, so that every tail runs over the seam."""

    def __init__(self, bpm, bars, swing, sway, chords, voices):
        self.beat = 60 * SR // bpm
        assert self.beat * bpm == 60 * SR, 'the tempo must give whole samples for a beat'
        self.bars, self.n = bars, self.beat * 4 * bars
        self.swing, self.sway, self.voices = swing, sway, voices
        self.stems = {v: np.zeros((2, self.n)) for v in voices}
        self.score, self.cache, self.random = [], {}, rng('song', bpm)
        self.chords = []  # (first beat, root, pitch classes, name)
        for bar, text in enumerate(chords.replace('|', ' ').split()):
            names = text.split('/')
            for i, name in enumerate(names):
                self.chords.append((4 * bar + 4 * i / len(names), *chord(name), name))
        assert bar + 1 == bars, (bar + 1, bars)

    def at(self, beat):
        return [c for c in self.chords if c[0] <= beat + 1e-6][-1]

    def put(self, voice, beat, sound, level=1., shift=0):
        """Adds a sound at a beat: swing moves the off-beats, and players are never exactly on time."""
        swing = self.swing if abs(beat % 1 - .5) < .01 else 0
        start = int((beat + swing) * self.beat + (self.random.normal() * self.sway + shift) * SR)
        pan = self.voices[voice][2]
        where = (start + np.arange(len(sound))) % self.n
        level *= 1 + .07 * self.random.normal()
        for side, gain in enumerate((np.cos((pan + 1) * np.pi / 4), np.sin((pan + 1) * np.pi / 4))):
            self.stems[voice][side, where] += gain * level * sound

    def play(self, voice, beat, length, midi, force=.7):
        if voice in ('guitar', 'bass'):  # a string is stopped when the chord changes
            length = min([length] + [c[0] - beat for c in self.chords if c[0] > beat + .01] + [4 * self.bars - beat])
        force = round(force, 2)
        key = voice, midi, round(length, 3), force
        if key not in self.cache:
            self.cache[key] = ended(self.voices[voice][0](hertz(midi), length * self.beat / SR, force))
        self.score.append((beat, length, midi, voice))
        self.put(voice, beat, self.cache[key])

    def line(self, voice, bar, text, force=.7, legato=.95):
        """Writes a melody: 'E5:1 r:.5 ...', bars separated by |, counted from 1."""
        for i, part in enumerate(text.split('|')):
            beat = 4 * (bar + i - 1)
            for token in part.split():
                name, length = token.split(':')
                if name != 'r':
                    self.play(voice, beat, float(length) * legato, note(name),
                              force + .06 * (beat % 2 == 0) + .008 * (note(name) - 70))  # higher is a little louder
                beat += float(length)
            assert abs(beat - 4 * (bar + i)) < 1e-6, f'bar {bar + i} has {beat - 4 * (bar + i - 1)} beats'

    def second(self, voice, source, first, last, force):
        """A second voice below a melody: the nearest chord tone at least a third lower."""
        for beat, length, midi, v in list(self.score):
            if v == source and 4 * (first - 1) <= beat < 4 * last:
                tones = self.at(beat)[2]
                self.play(voice, beat, length, next(m for m in range(midi - 3, 0, -1) if m % 12 in tones), force)

    def voicings(self, low, high):
        """For each chord the close position that moves least and has no semitone inside."""
        found, last = [], None
        for start, root, tones, _ in self.chords:
            options = []
            for bottom in range(low, high):
                for use in (tones, [p for p in tones if p != root]):  # the bass may keep the root for itself
                    v = [m for m in range(bottom, bottom + 12) if m % 12 in use]
                    if len(v) > 2 and bottom == v[0] and v[-1] <= high and all(b - a > 1 for a, b in zip(v, v[1:])):
                        options.append(v)
            middle = (low + high) / 2
            cost = lambda v: .25 * abs(np.mean(v) - middle) + (sum(min(abs(a - b) for b in last) for a in v) if last else 0)
            last = min(options, key=cost)
            found.append((start, last))
        return lambda beat: [v for s, v in found if s <= beat + 1e-6][-1]

    def sustain(self, voice, beat, voicing, force):
        """Holds the chords of the bar that begins at a beat."""
        starts = [c[0] for c in self.chords if beat <= c[0] < beat + 4]
        for start, end in zip(starts, starts[1:] + [beat + 4]):
            for midi in voicing(start):
                self.play(voice, start, .97 * (end - start), midi, force)

    def root(self, beat):
        """The chord's root in the bass, from A1 up."""
        return 33 + (self.at(beat)[1] - 33) % 12

    def towards(self, beat):
        """The chord tone at the end of a bar that leads best into the next bar's root."""
        aim, tones = self.root((beat + 4) % (4 * self.bars)), self.at(beat + 3.5)[2]
        return min((m for m in range(33, 50) if m % 12 in tones and m != aim), key=lambda m: abs(m - aim))

    def mix(self, seconds, dark):
        dry, wet = np.zeros((2, self.n)), np.zeros((2, self.n))
        for voice, (_, level, _, send, *stages) in self.voices.items():
            x = self.stems[voice] = db(level) * eq(self.stems[voice], ('high', 35), *stages, loop=True)
            dry, wet = dry + x, wet + send * x
        return dry + room(wet, seconds, 1, dark, True) - wet

    def clashes(self):
        """On strong beats: voices a semitone or a minor ninth apart, and notes a semitone above a chord tone."""
        found = set()
        for beat in range(0, 4 * self.bars, 2):
            now = [(m, v) for s, l, m, v in self.score if s <= beat + .01 < s + l - .05]
            _, root, tones, name = self.at(beat)
            where, tones = f'{beat // 4 + 1}.{beat % 4 + 1}', tones + [root]
            for a, va in now:
                found |= {f'{where} {va} {a} {vb} {b}' for b, vb in now if a - b in (1, 13)}
                if a % 12 not in tones and (a - 1) % 12 in tones:
                    found.add(f'{where} {va} {a} on {name}')
        return sorted(found)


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


def menu_song():
    """Workshop in F, 90 beats a minute, 32 bars: tune, tune again, a softer middle part, tune with everybody."""
    s = Song(90, 32, .09, .005, '''
        Fmaj9  Dm7    Bbmaj7 C9sus | Am7 Dm7 Gm7    C9sus/C7
        Fmaj9  Dm7    Bbmaj7 C9sus | Am7 Dm7 Gm7/C7 F6
        Bbmaj7 Bbm6   Am7    D7    | Gm7 Ebmaj7 C9sus C7
        Fmaj9  Dm7    Bbmaj7 C9sus | Am7 Dm7 Gm7    C9sus/C7''', {
        # instrument, level in dB, place from -1 left to 1 right, share of room, filters
        'vibes': (vibes, -9, .12, .35, ('high', 250)),
        'reed': (reed, -14, -.1, .4, ('high', 200), ('low', 2600)),
        'guitar': (pluck, -13, -.38, .22, ('high', 140), ('bell', 1700, .7, 3)),
        'pad': (pad, -21, .3, .5, ('high', 180), ('low', 1100)),
        'bass': (bass, -9.5, 0, .05, ('bell', 130, 1, 1.5)),
        'kick': (None, -15, 0, .08),
        'brush': (None, -13, .1, .2),
        'bench': (None, -18, .45, .4),
    })
    tune_a = 'r:1 E5:.5 C5:1 A4:.5 G4:1 | r:.5 A4:.5 C5:.5 F5:1.5 E5:1 | r:1 D5:.5 C5:1 A4:.5 F4:1 | r:.5 G4:.5 Bb4:.5 D5:2.5 |'
    tune_b = 'r:1 E5:.5 G5:1 E5:.5 C5:1 | r:.5 D5:.5 E5:.5 F5:1.5 A5:1 | r:1 G5:.5 F5:1 D5:.5 Bb4:1 | r:.5 A4:.5 Bb4:.5 G4:2.5'
    tune_c = 'r:1 E5:.5 G5:1 E5:.5 D5:1 | r:.5 C5:.5 D5:.5 F5:1.5 D5:1 | r:1 Bb4:.5 D5:1 C5:.5 E5:1 | r:.5 G4:.5 A4:.5 C5:2.5'
    s.line('vibes', 1, tune_a + tune_b, .66)
    s.line('vibes', 9, tune_a + tune_c, .72)
    s.line('reed', 17, '''D5:3 F5:1 | F5:1 Db5:2 C5:1 | C5:3 E5:1 | C5:1.5 A4:.5 F#4:2
        | G4:1 Bb4:1 D5:1 F5:1 | G5:2 F5:1 D5:1 | C5:1.5 D5:.5 F5:2 | E5:3 r:1''', .7)
    s.line('vibes', 25, tune_a + tune_b, .76)
    s.line('reed', 25, 'E4:4 | F4:4 | D4:2 F4:2 | F4:4 | G4:3 E4:1 | F4:2 A4:2 | D4:2 F4:2 | F4:2 E4:2', .6)
    v, high = s.voicings(50, 66), s.voicings(55, 69)
    for bar in range(32):
        part, b = bar // 8, 4 * bar
        figure = ((0, 2, 3, 1, 2, 3, 2, 1), (1, 2, 3, 0, 2, 3, 1, 2), (0, 2, 3, 1, 2, 3, 2, 1), (0, 1, 2, 3, 2, 1, 2, 3))[bar % 4]
        for i, step in enumerate(figure):  # strings in groups of 3, 3 and 2
            if part == 2 and i % 2 or part == 0 and i == 7:
                continue
            tones = v(b + i / 2)
            force = (.78, .5, .56, .72, .5, .56, .68, .48)[i]
            s.play('guitar', b + i / 2, 1.4 if part != 2 else 2, tones[step % len(tones)], force)
        if part:
            s.sustain('pad', b, high, .7 if part != 2 else .85)
        for step, length, force in ((0, 1.4, .8), (1.5, .45, .55), (2, 1.8, .72)) if part != 2 else ((0, 3.6, .75),):
            root = s.root(b + step)
            s.play('bass', b + step, length, root + (7 if bar % 2 and step == 1.5 and root < 38 else 0), force)
        if bar % 4 == 3 and part != 2:
            s.play('bass', b + 3.5, .45, s.towards(b), .6)
    kit = drums(rng('workshop'))
    for bar in range(32):
        part, b = bar // 8, 4 * bar
        if bar >= 4 and part != 2:
            for step, level in ((0, 1), (2.5, .55)):
                s.put('kick', b + step, kit['kick'], level)
            for step in (1, 3):
                s.put('brush', b + step, kit['brush'], 1 if part else .75)
        if part in (1, 3):
            for step in range(8):
                s.put('brush', b + step / 2, kit['shaker'], (.25, .5)[step % 2])
        if part == 2:
            s.put('brush', b + 3, kit['brush'], .6)
        if bar in (7, 15, 23):  # a sweep of the brush into the next part
            s.put('brush', b + 4, kit['swell'], .5, -.7)
        s.put('bench', b + (3.5, 1.5)[bar % 2], kit['wood'], .9)  # somebody is at work
        if bar % 4 == 3:
            for i in range(3):
                s.put('bench', b + 3 + i / 3, kit['tin'], .5 - .1 * i)
    return s


def match_song():
    """March in D, 125 beats a minute, 40 bars: start, theme, theme with answers, bright part, breath, everybody."""
    s = Song(125, 40, 0, .004, '''
        Dm7 G Dm7 C | Dm7 G Dm7 C | Bbmaj7 F G Asus/A | Dm7 G Dm7 C | Bb F Gm7 C
        F C Dm7 Bb | F C Gm7 Asus/A | Dm7 Bb C Asus/A | Dm7 G Dm7 C | Bb F G Asus/A''', {
        'horn': (horn, -13, -.12, .3, ('high', 220), ('bell', 2600, .8, -3)),
        'second': (horn, -18, .25, .35, ('high', 220), ('low', 2200)),
        'reed': (reed, -12, .1, .3, ('high', 220), ('low', 2800)),
        'marimba': (marimba, -9, .42, .25, ('high', 250)),
        'string': (muted, -11, -.45, .14, ('high', 160), ('shelf', 2500, .7, -3)),
        'pad': (pad, -23, .3, .5, ('high', 200), ('low', 1000)),
        'bass': (bass, -11, 0, .03, ('bell', 130, 1, 2)),
        'kick': (None, -13, 0, .08),
        'snare': (None, -14, .12, .2),
        'shaker': (None, -16, -.25, .1),
    })
    theme = 'A4:1 r:.5 F4:.5 G4:.5 A4:1.5 | B4:1.5 A4:.5 G4:1 r:1 | A4:1 r:.5 F4:.5 G4:.5 D4:1.5 | E4:2 r:2'
    close = '| D5:1 r:.5 Bb4:.5 C5:.5 D5:1.5 | C5:1.5 A4:.5 F4:1 r:1 | G4:.5 A4:.5 B4:1 D5:2 | D5:2 C#5:1 r:1'
    s.line('horn', 5, theme + close, .66)
    s.line('horn', 13, theme + '''| D5:1 r:.5 Bb4:.5 C5:.5 D5:1 F5:.5 | C5:1.5 A4:.5 C5:1 r:1
        | Bb4:.5 C5:.5 D5:1 F5:1 D5:1 | E5:3 r:1''', .7)
    s.line('reed', 21, '''C5:1.5 F5:1.5 E5:1 | E5:1.5 D5:.5 C5:2 | A4:1.5 D5:1.5 C5:1 | Bb4:1.5 C5:.5 D5:2
        | C5:1.5 F5:1.5 G5:1 | E5:1.5 D5:.5 C5:1 G4:1 | Bb4:1 D5:1 F5:1 D5:1 | E5:2 C#5:1 r:1''', .7)
    s.line('horn', 33, theme + close, .76)
    s.second('second', 'horn', 17, 20, .6)
    s.second('second', 'horn', 33, 40, .66)
    answer = 'r:4 | r:3 D5:.5 G5:.5 | r:4 | r:2 G4:.5 C5:.5 E5:.5 G5:.5 | r:4 | r:3 A4:.5 C5:.5 | r:4 |'
    s.line('marimba', 13, answer + 'r:3 G5:.5 E5:.5', .7)
    s.line('marimba', 29, '''A4:.5 r:1 F4:.5 G4:.5 r:1.5 | Bb4:.5 r:1 F4:.5 D5:.5 r:1.5 | C5:.5 r:1 G4:.5 E5:.5 r:.5 G5:.5 r:.5
        | D5:.5 E5:.5 A4:.5 D5:.5 C#5:.5 E5:.5 A5:.5 r:.5''', .7)
    s.line('marimba', 33, answer + 'r:3 E5:.5 C#5:.5', .72)
    v, high = s.voicings(50, 65), s.voicings(55, 69)
    for bar in range(40):
        b, part = 4 * bar, (0, 1, 1, 2, 2, 3, 3, 4, 5, 5)[bar // 4]
        if part != 4:
            for i in (0, 3, 6) if part in (0, 1) else (0, 1, 3, 4, 6, 7):  # again 3, 3 and 2
                tones = v(b + i / 2)
                s.play('string', b + i / 2, .4, tones[-1 - (i // 3 + bar) % 2], .75 if i % 3 == 0 else .5)
                s.play('string', b + i / 2, .4, tones[0], .62 if i % 3 == 0 else .42)
        if part >= 2:
            s.sustain('pad', b, high, .75)
        steps = ((0, 0), (1, 0), (1.5, 12), (2, 0), (3, 7), (3.5, 0)) if part != 4 else ((0, 0), (1.5, 0), (3, 0))
        for step, up in steps if bar < 39 else steps[:-1]:  # a little air before the loop begins again
            root = s.root(b + step)
            midi = s.towards(b) if step == 3.5 and bar % 4 == 3 else root + (-5 if up == 7 and root > 40 else up)
            s.play('bass', b + step, .45 if part != 4 else 1.2, midi, .8 if step in (0, 1.5, 3) else .6)
    kit = drums(rng('march'))
    for bar in range(40):
        b, part = 4 * bar, (0, 1, 1, 2, 2, 3, 3, 4, 5, 5)[bar // 4]
        for step, level in ((0, 1), (1.5, .7), (2, .55), (3, .75)) if part != 4 else ((0, .9),):
            s.put('kick', b + step, kit['kick'], level)
        if part != 4:
            for step in range(16 if part in (3, 5) else 8):
                where = step / (4 if part in (3, 5) else 2)
                s.put('shaker', b + where, kit['shaker'], {0: .6, .5: 1}.get(where % 1, .35))
            beats = (((1, 1), (3, 1), (1.75, .25), (2.5, .3), (3.75, .3)), ((1, 1), (3, 1), (2.25, .25), (2.5, .35)),
                     ((1, 1), (3, 1), (1.75, .25), (2.5, .3), (3.75, .3)),
                     ((1, 1), (2.5, .5), (3, .9), (3.25, .3), (3.5, .5), (3.75, .6)))
            for step, level in beats[bar % 4]:
                s.put('snare', b + step, kit['snare'], level * (.7 if part == 0 else 1))
        elif bar % 4 > 1:
            for i in range(16):  # the roll that leads back
                s.put('snare', b + i / 4, kit['snare'], (.14 + .022 * (i + 16 * (bar % 4 - 2))) * (1, .6, .8, .6)[i % 4])
        if bar in (4, 12, 20, 32):
            s.put('shaker', b, kit['splash'], .8)
            s.put('shaker', b, kit['swell'], .6, -.7)
        if bar in (3, 11, 19, 27, 39):
            for step, level in ((2.5, .5), (3, .7), (3.25, .5), (3.5, .8)):
                s.put('kick', b + step, kit['tom'], level)
    return s


def menu_music():
    return menu_song().mix(1.3, 2600)


def match_music():
    return match_song().mix(.8, 2400)


# ---------------------------------------------------------------- loudness and files
def power(x):
    """K-weighted mean square of 400 ms windows, 100 ms apart (ITU-R BS.1770)."""
    x = np.atleast_2d(x)
    x = np.concatenate([x, np.zeros((len(x), SR // 2))], -1)
    y = eq(x, ('shelf', 1682, .7072, 4), ('high', 38.1, .5003))
    total = np.concatenate([[0], np.cumsum((y ** 2).sum(0))])
    at = np.arange(0, len(total) - int(.4 * SR), SR // 10)
    return (total[at + int(.4 * SR)] - total[at]) / (.4 * SR)


def loudness(x, loop=False):
    p = power(x)
    if not loop:
        return -.691 + 10 * np.log10(p.max())
    p = p[:-5]
    p = p[p > 10 ** (-7 + .0691)]
    return -.691 + 10 * np.log10(p[p > p.mean() / 10].mean())


def true_peak(x):
    return 20 * np.log10(abs(oversample(x)).max())


def quiet_start(x, reach):
    """Turns a loop to its quietest sample shortly before the first beat, so that it also starts without a click."""
    e = np.atleast_2d(x ** 2).sum(0)[-reach:]
    around = np.convolve(e, np.ones(65) / 65, 'same')
    return np.roll(x, reach - np.argmin((e + .1 * around)[33:-33]) - 33, -1)


def finish(name, x):
    """Level, ceiling, clean start and end."""
    loop = name in LOOPS
    if loop:
        x = quiet_start(x, 600 if 'engine' in name else 2000)
    else:
        x = eq(x, ('high', 32))
        last = np.nonzero(abs(x) > abs(x).max() * db(-62))[0][-1]
        x = x[:last + 1]
        t = np.arange(len(x)) / SR
        x = x * np.minimum(1, t / .0004) * np.minimum(1, (t[-1] - t) / .03) ** 2
    ceiling, knee = db(-2), db(-6)
    for _ in range(4):  # the ceiling costs a little loudness; make up for it
        x = x * db(LEVEL[name] - loudness(x, loop))
        if true_peak(x) < -2:
            break
        over = lambda y: knee + (ceiling - knee) * np.tanh((abs(y) - knee) / (ceiling - knee))
        bend = lambda y: np.where(abs(y) < knee, y, np.sign(y) * over(y))
        x = shape(x, bend, loop) if x.ndim == 1 else np.stack([shape(c, bend, loop) for c in x])
    return x


def write(name):
    x = finish(name, globals()[name.replace('-', '_')]())
    file = FOLDER / f'{name}.ogg'
    dither = rng('dither').triangular(-1, 0, 1, x.shape)
    raw = np.clip(np.round(x * 32767 + dither * (x != 0)), -32768, 32767).astype('<i2').T.tobytes()
    quality = '8' if 'engine' in name else '5'
    subprocess.run(['oggenc', '-Q', '-r', '-R', str(SR), '-B', '16', '-C', str(x.ndim), '-q', quality, '--serial', '1',
                    '-o', str(file), '-'], input=raw, check=True)
    return file.name


def seam(x):
    """Treble (where a click shows) within 3 ms of the seam, in dB over the loudest such moment nearby."""
    near = np.concatenate([x[..., -SR // 5:], x[..., :SR // 5]], -1)
    e = (eq(near, ('high', 4000), ('high', 4000)) ** 2).reshape(-1, near.shape[-1]).sum(0)
    e = np.convolve(e, np.ones(132), 'same')[SR // 50:-SR // 50]
    middle = len(e) // 2
    return 10 * np.log10(e[middle - 66:middle + 66].max() / np.delete(e, np.s_[middle - 200:middle + 200]).max())


def check():
    print(f'{"file":30}{"s":>7}{"kB":>6}{"LUFS":>7}{"want":>7}{"dBTP":>7}{"DC":>9}'
          f'{"2-5 kHz":>9}{"centre":>8}{"start":>8}{"end":>8}{"seam":>7}')
    for file in sorted(FOLDER.glob('*.ogg')):
        name = file.stem
        raw = subprocess.run(['oggdec', '-Q', '-R', '-o', '-', str(file)], capture_output=True, check=True).stdout
        x = np.frombuffer(raw, '<i2') / 32768
        x = x.reshape(-1, 2).T if 'music' in name else x
        p = (abs(np.fft.rfft(np.atleast_2d(x))) ** 2).sum(0)
        f = np.arange(len(p)) * SR / x.shape[-1]
        share = 10 * np.log10(p[(f > 2000) & (f < 5000)].sum() / p.sum())
        print(f'{file.stem:30}{x.shape[-1] / SR:7.2f}{file.stat().st_size / 1000:6.0f}{loudness(x, name in LOOPS):7.1f}'
              f'{LEVEL[name]:7.1f}{true_peak(x):7.1f}{x.mean():9.5f}{share:9.1f}{(f * p).sum() / p.sum():8.0f}'
              f'{abs(x[..., 0]).max():8.4f}{abs(x[..., -1]).max():8.4f}' + (f'{seam(x):7.1f}' if name in LOOPS else ''))
    for song in menu_song, match_song:
        print(song.__name__, 'clashes on strong beats:', song().clashes() or 'none')


if __name__ == '__main__':
    wanted = sys.argv[1:]
    if '--check' in wanted:
        check()
    else:
        names = sorted((name for name in LEVEL if not wanted or name in wanted), key=lambda name: 'music' not in name)
        with Pool(3) as pool:
            for done in pool.imap_unordered(write, names):
                print(done)
