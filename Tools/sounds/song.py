"""A song as a score: chords, lines and drums on a grid of beats, mixed to a loop."""
from instruments import *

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
