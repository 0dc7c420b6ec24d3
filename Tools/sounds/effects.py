"""The sounds of the battle and of the interface: one function each, named as its file."""
from instruments import *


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
