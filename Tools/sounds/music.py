"""The music of the menu and of the match."""
from song import *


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
