"""All that is heard: SOUNDS has the effects, MUSIC the themes; each row is how loud its loudest moment is, and how it is made.

Wood answers a finger, bronze tells an event, strings and flutes belong to a place. Touches are short and quieter than speech.
"""
from functools import partial

import numpy as np

from instruments import (RATE, band, bell, chance, crackle, drum, faded, flute, for_phones, gong, gust, horn, knock, level, mixed, monochord, noise,
                         rim, roomy, seconds, steel, struck, swell, trumpet_of_elephant, zither)

# ---------------------------------------------------------------- the interface


def coins(count=3, seed=1):
    dice = chance(seed)
    ring = ((1, 1, 0.1), (1.83, 0.6, 0.08), (2.71, 0.5, 0.05), (3.9, 0.3, 0.03))
    parts = [(i * 0.062 + dice.uniform(0, 0.015), dice.uniform(0.5, 1), struck(dice.uniform(1900, 2700), ring, 0.32, i + 1)) for i in range(count)]
    return mixed(0.4 + count * 0.07, *parts)


def paper(length=0.22, seed=3):
    return noise(length, 1400, 6500, seed) * swell(length, length * 0.3, length * 0.6) * (0.6 + 0.4 * np.sin(seconds(length) * 190) ** 2)


def run(notes, step=0.07, instrument=zither, length=1.5, **more):
    return mixed(step * len(notes) + length, *((i * step, 0.7 + 0.3 * i / len(notes), instrument(tone(note), length, **more))
                                               for i, note in enumerate(notes)))


# ---------------------------------------------------------------- animals and work


def hoofs(beats=8, step=0.17, seed=1):
    """A gallop: three quick beats and a breath."""
    dice, parts, at = chance(seed), [], 0.02
    for i in range(beats):
        thud = mixed(0.16, (0, 1, drum(96 + 16 * (i % 3), 0.16, 0.8, i + 2)), (0.004, 0.35, knock(300 + 40 * (i % 2), 0.09)))
        parts.append((at, dice.uniform(0.6, 1), thud))
        at += step * (0.62, 0.62, 1.5)[i % 3]
    return mixed(at + 0.2, *parts)


def march(steps=6, step=0.42, seed=1, heavy=1.0):
    """Many feet at nearly the same time, and some gear."""
    dice, parts = chance(seed), []
    for i in range(steps):
        for _ in range(9):
            parts.append((0.03 + i * step + abs(dice.normal(0, 0.022)), dice.uniform(0.25, 0.6),
                          faded(noise(0.11, 90, 900 * heavy, int(dice.integers(99))) * np.exp(-seconds(0.11) / 0.022))))
        parts.append((0.06 + i * step + dice.uniform(0, 0.1), 0.06, steel(dice.uniform(1500, 2200), 0.2, i)))
    return mixed(steps * step + 0.25, *parts)


def elephants(steps=4, step=0.75):
    return mixed(steps * step + 0.6, *((i * step, 1 - 0.25 * (i % 2), drum(44, 0.6, 0.25, i)) for i in range(steps)),
                 *((i * step + 0.1, 0.2, crackle(0.4, 60, 200, 1800, i)) for i in range(steps)))


def strokes(stroke, places, length):
    return mixed(length, *((at, strength, stroke) for at, strength in places))


def hammer(pitch=980):
    return mixed(0.9, (0, 1, steel(pitch, 0.8)), (0, 0.5, knock(240)))


def saw():
    pull = lambda seed: noise(0.42, 700, 3600, seed) * swell(0.42, 0.12, 0.16) * (0.5 + 0.5 * np.sin(2 * np.pi * 62 * seconds(0.42)))
    return mixed(1.7, *((i * 0.52, 1 - 0.2 * (i % 2), pull(i + 1)) for i in range(3)))


def chirp(pitch=2600, notes=4, seed=1):
    """A small bird."""
    dice, parts = chance(seed), []
    for i in range(notes):
        t = seconds(0.09)
        phase = 2 * np.pi * np.cumsum(pitch * (1 + dice.uniform(-0.15, 0.2) + 0.25 * np.sin(np.pi * t / 0.09))) / RATE
        parts.append((i * 0.13 + dice.uniform(0, 0.04), dice.uniform(0.5, 1), np.sin(phase) * swell(0.09, 0.02, 0.05)))
    return roomy(mixed(notes * 0.14 + 0.1, *parts), 0.35, 0.8, 800, 6000)


def cock():
    parts, at = [], 0.0
    for pitch, length in ((520, 0.14), (700, 0.12), (880, 0.5), (640, 0.42)):
        t = seconds(length)
        phase = 2 * np.pi * np.cumsum(pitch * (1 + 0.16 * np.sin(np.pi * t / length) + 0.01 * np.sin(2 * np.pi * 31 * t))) / RATE
        parts.append((at, 0.8, sum(np.sin(phase * n) / n for n in range(1, 7)) * swell(length, 0.03, 0.07)))
        at += length * 0.92
    return roomy(mixed(at + 0.1, *parts), 0.4, 1.2, 400, 3500)


def water(length=2.4, seed=1, low=300, high=1600):
    """A stream: many small bubbles."""
    dice, parts = chance(seed), []
    for _ in range(int(length * 26)):
        size, pitch = dice.uniform(0.03, 0.08), dice.uniform(low, high)
        t = seconds(size)
        parts.append((dice.uniform(0, length - 0.1), dice.uniform(0.1, 0.6),
                      np.sin(2 * np.pi * np.cumsum(pitch * (1 + 1.2 * t / size)) / RATE) * swell(size, size * 0.2, size * 0.7)))
    return mixed(length, *parts, (0, 0.12, noise(length, 300, 2200, seed))) * swell(length, 0.3, 0.5)


def market(length=3.0, seed=4):
    """Far voices: nobody is understood, all are friendly."""
    dice, parts = chance(seed), []
    for _ in range(int(length * 9)):
        size, pitch = dice.uniform(0.12, 0.3), dice.choice((150, 175, 210, 245, 290)) * dice.uniform(0.95, 1.05)
        t = seconds(size)
        phase = 2 * np.pi * np.cumsum(pitch * (1 + dice.uniform(-0.2, 0.25) * t / size)) / RATE
        voice = band(sum(np.sin(phase * n) / n for n in range(1, 14)), dice.uniform(300, 500), dice.uniform(700, 1500))
        parts.append((dice.uniform(0, length - 0.35), dice.uniform(0.2, 0.7), voice * swell(size, 0.04, 0.08)))
    return roomy(mixed(length, *parts) * swell(length, 0.5, 0.8), 0.5, 1.2)


# ---------------------------------------------------------------- the battle


def clash(seed):
    dice = chance(seed)
    parts = [(abs(dice.normal(0.1 * i, 0.05)), dice.uniform(0.5, 1), steel(dice.uniform(850, 1700), 0.5, seed * 7 + i)) for i in range(4)]
    return mixed(0.9, *parts, (0, 0.5, knock(210, 0.1)), (0.18, 0.5, drum(110, 0.25, 0.9, seed)))


def arrows(count=14, seed=1):
    dice = chance(seed)
    flights = [(dice.uniform(0, 0.5), dice.uniform(0.3, 0.8), gust(0.5, 1200, 5200, i + 1, 0.5)) for i in range(count)]
    hits = [(0.6 + dice.uniform(0, 0.5), dice.uniform(0.2, 0.5), knock(dice.uniform(260, 480))) for _ in range(count // 2)]
    return mixed(1.5, *flights, *hits)


def fire(length=1.9, seed=1):
    t = seconds(length)
    roar = noise(length, 60, 620, seed) * (0.7 + 0.3 * np.sin(2 * np.pi * 7 * t + np.sin(t * 9)))
    return mixed(length, (0, 0.8, roar * swell(length, 0.25, 0.9)), (0, 0.7, crackle(length, 55, 900, 5200, seed) * swell(length, 0.1, 0.6)))


def rocks(seed=1, count=7):
    dice = chance(seed)
    return mixed(1.8, *((0.05 + i * 0.15 + dice.uniform(0, 0.1), dice.uniform(0.5, 1), drum(dice.uniform(46, 90), 0.5, 1.2, i)) for i in range(count)),
                 (0.1, 0.8, crackle(1.5, 90, 150, 1600, seed)))


def flood():
    return mixed(2.2, (0, 1, noise(2.2, 70, 1300, 5) * swell(2.2, 0.7, 1.1)), (0.3, 0.35, water(1.8, 3, 250, 900)))


def shout(seed=1, length=1.1):
    """Many men at once."""
    dice, parts = chance(seed), []
    for _ in range(22):
        pitch, size = dice.uniform(130, 260), dice.uniform(0.6, 0.9) * length
        t = seconds(size)
        phase = 2 * np.pi * np.cumsum(pitch * (1 + 0.18 * np.sin(np.pi * t / size)) * (1 + 0.01 * np.sin(2 * np.pi * dice.uniform(5, 9) * t))) / RATE
        parts.append((dice.uniform(0, 0.12), 0.4, band(sum(np.sin(phase * n) / n ** 0.8 for n in range(1, 12)), 450, 1250) * swell(size, 0.1, 0.3)))
    return roomy(mixed(length + 0.2, *parts), 0.4, 1.0)


def thunder():
    return mixed(2.4, (0, 0.8, noise(0.25, 300, 3600, 2) * np.exp(-seconds(0.25) / 0.05)), (0.04, 1, noise(2.3, 30, 210, 3) * swell(2.3, 0.06, 2.0)))


def drums_of_war(strokes_=((0, 1), (0.3, 0.6), (0.45, 0.6), (0.6, 1), (0.9, 0.7), (1.05, 0.7), (1.2, 1))):
    return roomy(mixed(2.2, *((at, strength, drum(64, 0.9, 0.5, i)) for i, (at, strength) in enumerate(strokes_))), 0.25, 1.4)


def call(*notes, length=0.55):
    return roomy(mixed(sum(l for _, l in notes) + length, *((sum(l for _, l in notes[:i]), 1, horn(tone(note), l + 0.25))
                                                            for i, (note, l) in enumerate(notes))), 0.3, 1.5)


def blade(pitch=1300):
    return mixed(0.9, (0, 0.8, gust(0.4, 900, 4600, 2, 0.35)), (0.14, 0.8, steel(pitch, 0.7)))


def muffled(samples):
    """At night, or in fog."""
    return band(samples, 0, 900)


# One for each strategy, from a few families: what moves, what strikes, what is felt.
STRATEGIES = {
    "falling-rocks": rocks, "relief-army": lambda: mixed(2.2, (0, 0.7, call(("D3", 0.4), ("A3", 0.6))), (0.5, 0.8, hoofs(9))),
    "healing": lambda: roomy(run(("D4", "E4", "G4", "A4", "D5"), 0.11, flute, 0.5), 0.4),
    "false-retreat": lambda: mixed(1.9, (0, 0.8, hoofs(7)), (1.0, 0.9, drum(60)), (1.15, 0.9, drum(60))),
    "flood": flood, "shield-wall": lambda: mixed(1.4, *((i * 0.16, 1, mixed(0.5, (0, 1, knock(180, 0.12)), (0, 0.5, steel(620, 0.4, i)))) for i in range(4))),
    "arrow-rain": partial(arrows, 26), "oath": lambda: mixed(2.0, (0, 0.8, shout(3)), (0, 0.7, gong(110, 1.9))),
    "night-raid": lambda: mixed(1.7, (0, 0.8, muffled(hoofs(7))), (0.8, 0.8, blade()), (1.0, 0.5, clash(3))),
    "poison": lambda: mixed(1.9, (0, 0.9, water(1.8, 6, 180, 620)), (0.2, 0.35, monochord(tone("D3"), 1.6, 4.0))),
    "war-drums": drums_of_war, "trench": lambda: mixed(1.6, *((i * 0.36, 1, crackle(0.3, 160, 200, 2400, i + 1)) for i in range(4)),
                                                       *((i * 0.36, 0.6, drum(90, 0.25, 1.0, i)) for i in range(4))),
    "ambush": lambda: mixed(1.9, (0, 0.6, crackle(0.7, 90, 1500, 6000, 5)), (0.6, 1, shout(5)), (0.7, 0.7, arrows(8, 3))),
    "river-stakes": lambda: mixed(2.1, (0, 0.5, flood()), (0.5, 1, strokes(mixed(0.3, (0, 1, knock(130, 0.2)), (0, 0.8, crackle(0.3, 90, 300, 2600))), ((0, 1), (0.3, 0.8), (0.5, 1)), 1.2))),
    "elephant-charge": lambda: mixed(2.2, (0, 0.8, trumpet_of_elephant(1.3)), (0.5, 1, elephants(4, 0.36))),
    "fire-attack": lambda: mixed(2.0, (0, 0.6, gust(0.5, 400, 3000, 3)), (0.2, 1, fire(1.8))),
    "empty-fort": lambda: roomy(run(("D4", "A4", "G4", "E4", "D4"), 0.24, zither, 1.3, bend=0.8), 0.45, 1.8),
    "bribe": lambda: mixed(1.4, (0, 1, coins(9, 4)), (0.5, 0.5, coins(6, 7))),
    "spies": lambda: mixed(1.5, (0, 0.7, paper(0.3)), (0.3, 0.5, monochord(tone("A3"), 1.1, 3.0)), (0.9, 0.6, knock(320))),
    "cut-supplies": lambda: mixed(1.9, (0, 0.8, blade(1100)), (0.5, 0.8, fire(1.4, 4))),
    "fog": lambda: mixed(2.3, (0, 1, noise(2.2, 120, 700, 6) * swell(2.2, 0.9, 1.1)), (0.3, 0.4, flute(tone("A3"), 1.6, 2.0))),
    "iron-chain": lambda: mixed(1.5, *((i * 0.11, 0.6 + 0.4 * (i % 2), steel(520 + 90 * (i % 4), 0.35, i)) for i in range(9))),
    "thunder": thunder, "surrender-call": lambda: mixed(2.4, (0, 0.8, call(("A3", 0.35), ("G3", 0.35), ("D3", 0.7)))),
}

# ---------------------------------------------------------------- music

PITCHES = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}


def tone(name):
    """D4, or Eb3 -> Hertz."""
    return 440 * 2 ** ((PITCHES[name[0]] - ("b" in name) + 12 * (int(name[-1]) - 4)) / 12)


def line(text, scale):
    """A melody as (beat, beats, pitch): degrees 1 to 5 of the scale, ' an octave up, , one down, - held, . silent; two to a beat."""
    notes, at = [], 0.0
    for word in text.replace("|", " ").split():
        if word == "-":
            notes[-1][1] += 0.5
        elif word != ".":
            octave = word.count("'") - word.count(",")
            notes.append([at, 0.5, tone(scale[int(word[0]) - 1]) * 2 ** octave])
        at += 0.5
    return notes, at


def sung(text, scale, beat, instrument, strength=1.0, longer=0.0, ornament=None, seed=1):
    """A line as a player plays it: never quite on the beat, pressing into the long notes."""
    dice, parts = chance(seed), []
    notes, _ = line(text, scale)
    for at, beats, pitch in notes:
        late, firm = dice.normal(0, 0.006) + 0.02, dice.uniform(0.8, 1)
        length = round(beats * beat + longer, 3)
        more = dict(bend=ornament if beats > 1 and dice.random() < 0.6 else 0.0, shake=0.3 if beats > 1 else 0.0)
        parts.append((max(0, at * beat + late), strength * firm, instrument(pitch, length, **more)))
    return parts


def shifted(parts, at):
    return [(start + at, strength, samples) for start, strength, samples in parts]


def sweep(scale, beat, top=2, strength=0.16):
    """Á: the hand runs down over all strings before a phrase begins."""
    tones = [tone(note) * 2 ** octave for octave in range(top, -2, -1) for note in reversed(scale)][:13]
    return [(i * beat * 0.085, strength * (0.5 + i / 18), zither(pitch, 1.1)) for i, pitch in enumerate(tones)]


def stereo(left_and_right):
    return np.stack(left_and_right, axis=1)


NORTH = ("D4", "E4", "G4", "A4", "B4")       # the bright mode
SOUTH = ("A3", "C4", "D4", "E4", "G4")       # the grave one


def city():
    """A morning in the city: zither, then flute over it, then the one-stringed lute; a wooden clapper closes each phrase."""
    beat, bar = 60 / 76, 4 * 60 / 76
    first = "4 - 5 4 3 - 2 3 | 4 - - - . . 3 4 | 5 - 1' 5 4 - 3 4 | 2 - - - . . 1 2"
    answer = "3 - 4 3 2 - 1 2 | 3 - 4 5 4 - - - | 1' - 5 4 5 - 4 3 | 2 3 2 1 1 - - -"
    high = "1' - - 2' 1' - 5 - | 4 - 5 1' 5 - - - | 4 - - 5 4 3 2 3 | 4 - - - - - . ."
    home = "5 - 4 5 3 - 4 3 | 2 - 3 4 3 - - - | 2 - 1 2 4 - 3 2 | 1 - - - - - - ."
    slow = "4 - - - 3 - - 2 | 1 - - - - - . . | 2 - - 3 4 - - 3 | 2 - - - - - . ."
    last = "4 - - 5 4 - 3 - | 2 - - - 3 - 4 - | 2 - - - 1 - 2 - | 1 - - - - - - -"
    bass = "1, - 4, - 1 - 4, - | 3, - 1 - 3 - 1 - | 5, - 3 - 5, - 3 - | 1, - 4, - 1 - 4, - |"
    deep = "2, - 5, - 2 - 5, - | 3, - 1 - 3 - 1 - | 5, - 3 - 4, - 2 - | 1, - 4, - 1 - . - |"
    strings, winds, lute, wood = [], [], [], []
    zithers = partial(sung, scale=NORTH, beat=beat, instrument=zither, longer=1.3, ornament=0.9)
    for at, text in ((1, first), (5, answer), (17, high), (21, home)):
        strings += shifted(sweep(NORTH, beat), (at - 0.3) * bar) + shifted(zithers(text, strength=0.8, seed=at), at * bar)
    for at, text in ((9, first), (13, answer)):
        winds += shifted(sung(text, NORTH, beat, flute, 0.42, 0.06, 0.9, at), at * bar)
        strings += shifted(sweep(NORTH, beat, 1, 0.1), (at - 0.3) * bar)
    for at, text in ((25, slow), (29, last)):
        lute += shifted(sung(text, [note[0] + "3" for note in NORTH], beat, monochord, 1.7, 0.9, 1.8, at), at * bar)
    for at in range(1, 33, 4):
        strings += shifted(zithers(bass if at % 8 == 1 else deep, strength=0.3, seed=40 + at), at * bar)
        wood += [((at + 3) * bar + beat * 3, 0.16, knock(620)), ((at + 1) * bar + beat * 3.5, 0.07, knock(700))]
        wood += [((at + n) * bar, 0.13, drum(82, 0.7, 0.1)) for n in (0, 2)]
    wood += [(0.1, 0.35, gong(tone("D3"), 3.0)), (33 * bar, 0.3, gong(tone("D3"), 3.2)), (33 * bar, 0.5, zither(tone("D3"), 3.0))]
    return in_room(34.2 * bar, strings, winds, lute, wood)


def battle():
    """The drums speak first; horns, a low string that doesn't rest, and the tune of a march."""
    beat, bar = 60 / 116, 4 * 60 / 116
    tune = "1 - - 2 3 - 4 - | 3 - 2 - 1 - - - | 3 - - 4 5 - 4 3 | 4 - - - - - . . |"
    reply = "5 - - 4 3 - 4 - | 2 - 3 2 1 - - - | 2 - 3 - 4 - 2 - | 1 - - - - - . . |"
    pattern = "1, . 1, 1, 4, . 1, . | 1, . 1, 1, 5, . 4, . | 3, . 3, 3, 1 . 3, . | 4, . 4, 4, 2 . 4, . |"
    strings, winds, horns, skins = [], [], [], []
    big = ((0, 1), (1.5, 0.5), (2, 0.85), (3, 0.45), (3.5, 0.6))
    calm = ((0, 0.8), (2, 0.5))
    for n in range(31):
        quiet = n < 2 or 16 <= n < 20
        skins += [(n * bar + at * beat, strength * (0.45 if quiet else 0.6), drum(62, 0.9, 0.35, i)) for i, (at, strength) in enumerate(calm if quiet else big)]
        if not quiet:
            skins += [(n * bar + at * beat, 0.11 + 0.06 * (at % 1 == 0), rim(700)) for at in (0.5, 1, 2.5, 2.75, 3)]
    skins += [(31 * bar, 0.9, drum(58, 1.4, 0.4)), (31 * bar, 0.35, gong(82, 3.4)), (0, 0.3, gong(82, 3.4)), (16 * bar, 0.25, gong(92, 3.0))]
    for at in (2, 6, 10, 20, 24):
        strings += shifted(sung(pattern, SOUTH, beat, partial(zither, soft=0.5), 0.5, 0.35, None, at), at * bar)
    for at, text in ((6, tune), (10, reply), (20, tune), (24, reply)):
        winds += shifted(sung(text, [note[0] + str(int(note[1]) + 1) for note in SOUTH], beat, flute, 0.34, 0.05, 1.2, at), at * bar)
        strings += shifted(sung(text, SOUTH, beat, zither, 0.5, 0.9, 1.0, at + 1), at * bar)
    for at, note, beats in ((4, "A2", 3.5), (5, "E3", 3), (14, "A2", 3), (15, "D3", 4), (16, "E3", 5), (28, "A2", 3), (29, "E3", 3), (30, "A3", 4)):
        horns.append((at * bar, 0.36, horn(tone(note), beats * beat, 0.4)))
    lute = shifted(sung("4 - - - 5 - 4 - | 3 - - - - - 2 - | 3 - - - 4 - 3 2 | 1 - - - - - . .", SOUTH, beat, monochord, 1.4, 0.8, 2.0, 9), 16 * bar)
    return in_room(33 * bar, strings, winds + lute, horns, skins)


def in_room(length, *players):
    """Each group of players has its place between left and right, all the same hall."""
    places = ((0.62, 0.38), (0.36, 0.64), (0.45, 0.55), (0.5, 0.5))
    dry = [mixed(length, *parts) for parts in players]
    sides = [sum(samples * place[side] for samples, place in zip(dry, places)) for side in (0, 1)]
    wet = [roomy(samples, 0.26, 1.9, 160, 3600, 31 + side)[:round(length * RATE)] for side, samples in enumerate(sides)]
    return stereo([faded(samples, 1.2) for samples in wet])


# ---------------------------------------------------------------- what the game asks for

SOUNDS = {
    # fingers
    "tap": (0.22, knock), "tap-low": (0.22, partial(knock, 300)), "tab": (0.18, partial(knock, 540, 0.07)),
    "switch": (0.18, lambda: mixed(0.14, (0, 1, knock(480, 0.06)), (0.05, 0.7, knock(640, 0.06)))),
    "refused": (0.25, lambda: mixed(0.3, (0, 1, knock(210, 0.12)), (0.11, 0.8, knock(180, 0.12)))),
    "paper": (0.16, paper), "coins": (0.26, coins), "many-coins": (0.32, partial(coins, 9, 3)),
    # events
    "event": (0.45, lambda: roomy(drum(70), 0.2)), "gift": (0.35, lambda: roomy(run(("D4", "G4", "A4", "D5"), 0.08), 0.25)),
    "rare-gift": (0.5, lambda: roomy(mixed(3.4, (0, 1, gong(130, 3.2)), (0.12, 0.5, run(("D4", "E4", "G4", "A4", "B4", "D5", "E5"), 0.07))), 0.3)),
    "upgrade": (0.45, lambda: roomy(mixed(2.6, (0, 0.7, hammer()), (0.28, 0.8, hammer(1090)), (0.56, 0.8, bell(tone("D4"), 2.0)),
                                          (0.62, 0.5, run(("D4", "G4", "A4", "D5"), 0.09))), 0.2)),
    "recruit": (0.45, lambda: roomy(mixed(2.8, (0, 0.9, drum(66)), (0.22, 0.7, drum(66)), (0.4, 0.6, horn(tone("D3"), 0.9)),
                                          (0.8, 0.55, run(("A3", "D4", "E4", "A4"), 0.1))), 0.25)),
    "level-up": (0.5, lambda: roomy(mixed(3.0, (0, 0.6, gong(147, 2.8)), (0, 0.6, run(("G3", "A3", "B3", "D4", "E4", "G4", "A4", "D5"), 0.075)),
                                          (0.6, 0.4, flute(tone("D5"), 1.1))), 0.3)),
    "won": (0.5, lambda: mixed(4.2, (0, 0.7, drums_of_war()), (1.2, 0.8, call(("D3", 0.3), ("G3", 0.3), ("A3", 0.9))), (1.2, 0.5, gong(98)))),
    "lost": (0.4, lambda: roomy(mixed(3.6, (0, 0.8, drum(50, 1.5, 0.2)), (0.5, 0.7, monochord(tone("E3"), 1.2, -1.0)), (1.3, 0.8, monochord(tone("A2"), 2.2, -1.5))), 0.35)),
    # the city: heard now and then
    "birds-1": (0.12, chirp), "birds-2": (0.1, partial(chirp, 3100, 6, 5)), "birds-3": (0.1, partial(chirp, 2200, 3, 8)), "cock": (0.12, cock),
    "market": (0.14, market), "stream": (0.12, water), "far-gong": (0.14, lambda: roomy(gong(110), 0.7, 2.4)),
    "far-hammer": (0.1, lambda: roomy(strokes(hammer(), ((0, 1), (0.5, 0.8), (1.0, 0.9)), 2.0), 0.6, 1.6)),
    # inside the buildings, by their numbers
    "building1": (0.2, lambda: roomy(mixed(2.5, (0, 1, drum(70)), (0.7, 0.7, drum(70))), 0.4, 1.8)),
    "building2": (0.16, lambda: mixed(2.6, (0, 0.7, water(2.2, 2)), (0.4, 0.8, strokes(struck(620, ((1, 1, 0.2), (1.5, 0.5, 0.12)), 0.4), ((0, 1), (0.42, 0.7), (1.1, 0.9)), 2)))),
    "building3": (0.18, saw), "building4": (0.14, market), "building5": (0.2, lambda: mixed(2.4, (0, 0.8, shout(2, 0.5)), (0.9, 0.8, shout(4, 0.5)), (0, 0.6, strokes(knock(240, 0.1), ((0.4, 1), (0.5, 0.7), (1.4, 1)), 2)))),
    "building6": (0.2, lambda: strokes(mixed(0.5, (0, 1, steel(1500, 0.3)), (0, 0.7, crackle(0.3, 60, 400, 3200))), ((0, 1), (0.6, 0.8), (1.2, 1)), 1.9)),
    "building7": (0.2, partial(march, 6, 0.46)), "building8": (0.2, lambda: mixed(2.0, (0, 0.7, blade()), (0.7, 0.8, blade(1500)), (1.2, 0.5, shout(6, 0.4)))),
    "building9": (0.16, lambda: mixed(2.4, (0, 1, water(2.2, 8, 150, 500)), (0.9, 0.4, bell(880, 1.2)))),
    "building10": (0.16, lambda: strokes(mixed(0.4, (0, 1, drum(100, 0.3, 0.8)), (0.05, 0.5, crackle(0.3, 90, 800, 3600))), ((0, 1), (0.8, 0.8)), 1.5)),
    "building11": (0.14, lambda: roomy(strokes(water(0.3, 3, 700, 1400), ((0, 1), (0.9, 0.7), (1.5, 0.9)), 2.2), 0.6, 2.0)),
    "building12": (0.14, lambda: mixed(1.4, (0, 0.8, paper(0.35, 5)), (0.6, 0.8, paper(0.3, 7)), (1.1, 0.6, knock(300)))),
    "building13": (0.2, lambda: roomy(mixed(3.2, (0, 1, bell(196, 3)), (1.1, 0.3, knock(520)), (1.5, 0.3, knock(520)), (1.8, 0.3, knock(520))), 0.4, 2.0)),
    "building14": (0.18, lambda: strokes(mixed(0.3, (0, 1, knock(230, 0.14)), (0, 0.3, steel(700, 0.3))), ((0, 1), (0.4, 0.8), (0.8, 1)), 1.4)),
    "building15": (0.18, lambda: mixed(1.8, (0, 0.8, struck(150, ((1, 1, 0.12), (2, 0.6, 0.08), (3, 0.4, 0.05)), 0.4)), (0.02, 0.7, gust(0.4, 1500, 5000)), (0.42, 0.8, knock(280)))),
    "building16": (0.2, lambda: mixed(2.6, (0, 0.8, trumpet_of_elephant()), (1.4, 0.8, elephants(2, 0.5)))),
    "building17": (0.2, lambda: mixed(2.2, (0, 0.9, hoofs(6, 0.24)), (1.3, 0.5, noise(0.5, 300, 2400, 4) * swell(0.5, 0.04, 0.3) * (0.5 + 0.5 * np.sin(seconds(0.5) * 150))))),
    "building18": (0.2, lambda: strokes(hammer(), ((0, 1), (0.55, 0.7), (0.75, 0.5), (1.3, 1)), 2.2)),
    # the battle
    **{f"combat-{i}": (0.3, partial(clash, i)) for i in range(1, 6)},
    "march-feet": (0.26, march), "march-feet-fast": (0.28, partial(march, 9, 0.26, 2)), "march-hoofs": (0.28, partial(hoofs, 9, 0.22)),
    "march-hoofs-fast": (0.3, partial(hoofs, 15, 0.14, 2)), "march-elephants": (0.32, elephants), "march-elephants-fast": (0.34, partial(elephants, 6, 0.42)),
    "elephant": (0.3, trumpet_of_elephant), "shout": (0.28, shout), "shout-2": (0.28, partial(shout, 7, 1.4)),
    "horn-attack": (0.4, lambda: call(("A2", 0.5), ("E3", 0.9))), "horn-retreat": (0.35, lambda: call(("E3", 0.5), ("A2", 1.0))),
}
MUSIC = {"city": (0.5, city), "battle": (0.55, battle)}


def all_of_them(strategies):
    """Path and samples of every sound; `strategies` are rows of the game's table, each with the name of its show."""
    for row in strategies:
        yield f"Sounds/cp{row['id']}", 0.42, STRATEGIES[row["#art"]]
    for folder, sounds in (("Sounds", SOUNDS), ("Music", MUSIC)):
        for name, (peak, make) in sounds.items():
            yield f"{folder}/{name}", peak, make


def made(peak, make):
    samples = make()
    return level(samples if samples.ndim > 1 else faded(for_phones(samples), min(0.04, len(samples) / RATE / 4)), peak)
