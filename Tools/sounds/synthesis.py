"""What all sounds are made of: filters, drive, a room, and layers such as a drumhead or a struck body."""
import zlib

import numpy as np

SR = 48000  # as the game plays them: loops that are resampled click
PI2 = 2 * np.pi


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
