"""All that is heard: SOUNDS has the effects, MUSIC the themes; each row is how loud its loudest moment is in decibels, and how it is made.

Wood answers a finger, bronze tells an event, strings and flutes belong to a place. Touches are short and quieter than speech.
"""
from functools import partial
from typing import NamedTuple

import numpy as np

from instruments import (GOURD, RATE, band, bell, chance, coin, crackle, drum, faded, flute, for_phones, gong, gust, horn, knock, level, mixed, monochord,
                         noise, plucked, rim, roomy, seconds, steel, struck, swell, trumpet_of_elephant, voice, wander, zither)

# ---------------------------------------------------------------- the interface


def coins(count=3, seed=1):
    """They fall on each other, jump once or twice, and lie."""
    dice, parts = chance(seed), []
    for i in range(count):
        at, pitch, jump, strength = i * 0.062 + dice.uniform(0, 0.02) * (i > 0), dice.uniform(2700, 3900), dice.uniform(0.05, 0.08), dice.uniform(0.6, 1)
        for _ in range(3):
            parts.append((at, strength, coin(round(pitch * dice.uniform(0.997, 1.003)), 0.3, i + 1)))
            at, jump, strength = at + jump, jump * 0.55, strength * 0.4
    return mixed(0.45 + count * 0.07, *parts)


def paper(length=0.22, seed=3):
    """A leaf that is turned: it crackles where it bends."""
    t = seconds(length)
    rub = noise(length, 1400, 6500, seed) * np.clip(t / (length * 0.1), 0, 1) * np.exp(-t / (length * 0.45))
    return faded(rub * (0.55 + 0.45 * np.abs(wander(length, 90, seed))) + crackle(length, 120, 2200, 6000, seed) * 0.5, length * 0.3)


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
    """A small bird: each note a quick slide, sometimes trilled."""
    dice, parts, at = chance(seed), [], 0.02
    for i in range(notes):
        size, up, trill = dice.uniform(0.05, 0.12), dice.uniform(-0.25, 0.3), dice.random() < 0.3
        t = seconds(size)
        way = t / size
        phase = 2 * np.pi * np.cumsum(pitch * (1 + dice.uniform(-0.12, 0.15) + up * way + 0.2 * np.sin(np.pi * way) + trill * 0.05 * np.sin(2 * np.pi * 55 * t))) / RATE
        parts.append((at, dice.uniform(0.5, 1), (np.sin(phase) + 0.12 * np.sin(2 * phase)) * swell(size, 0.012, size * 0.5)))
        at += size + dice.uniform(0.02, 0.09)
    return roomy(mixed(at + 0.1, *parts), 0.35, 0.8, 800, 6000)


def cock():
    parts, at = [], 0.0
    for pitch, length, vowel in ((520, 0.13, "o"), (700, 0.11, "e"), (860, 0.55, "a"), (650, 0.5, "o")):
        t = seconds(length) / length
        glide = pitch * (1 + 0.14 * np.sin(np.pi * t) - 0.1 * t ** 3 * (pitch == 650))
        parts.append((at, 0.8, voice(glide, vowel, 0.3, int(pitch)) * swell(length, 0.025, 0.08)))
        at += length * 0.93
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
    """Far voices: nobody is understood, all are friendly. Each says a few syllables, and every syllable has its tone."""
    dice, parts = chance(seed), []
    for who in range(int(length * 3)):
        pitch, at = dice.choice((140, 165, 205, 235, 270)) * dice.uniform(0.95, 1.05), dice.uniform(0, length - 1.0)
        for _ in range(int(dice.integers(2, 6))):
            size = dice.uniform(0.1, 0.2)
            way = seconds(size) / size
            glide = pitch * (1 + dice.choice((-0.22, -0.1, 0, 0.12, 0.25)) * way)
            parts.append((at, dice.uniform(0.25, 0.7), voice(glide, dice.choice(list("aoeu")), 0, who + 1) * swell(size, 0.025, 0.06)))
            at += size + dice.uniform(0, 0.05)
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
    for who in range(26):
        pitch, size = dice.uniform(135, 270), dice.uniform(0.6, 0.9) * length
        way = seconds(size) / size
        glide = pitch * (0.9 + 0.24 * np.sin(np.pi * way ** 0.6))
        parts.append((abs(dice.normal(0, 0.05)), dice.uniform(0.2, 0.5), voice(glide, "ao"[who % 2], 0.45, seed * 50 + who) * swell(size, 0.06, 0.35)))
    return roomy(mixed(length + 0.2, *parts), 0.35, 1.0)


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


class Mode(NamedTuple):
    """Five tones, and what belongs to each: how far it is pressed up from below, and how much it trembles, in halftones. By that, more than by
    the tones, a listener tells one mode from another."""
    tones: tuple
    ornaments: tuple


BAC = Mode(("D4", "E4", "G4", "A4", "B4"), ((0, 0), (0, 0.24), (0.6, 0.08), (0, 0.05), (0.5, 0.26)))     # bright: the firm tones stand still
NAM = Mode(("D4", "F4", "G4", "A4", "C5"), ((0, 0.38), (0.4, 0.1), (1.6, 0.12), (0, 0.42), (1.0, 0.15)))  # grave: they tremble deeply
MARCH = Mode(("A3", "C4", "D4", "E4", "G4"), ((0, 0.2), (0.5, 0.1), (1.0, 0.1), (0, 0.25), (0.8, 0.15)))  # the same, for soldiers


def line(text):
    """A melody as (beat, beats, degree, octave): degrees 1 to 5 of a mode, ' an octave up, , one down, - held, . silent; two to a beat."""
    notes, at = [], 0.0
    for word in text.replace("|", " ").split():
        if word == "-":
            notes[-1][1] += 0.5
        elif word != ".":
            notes.append([at, 0.5, int(word[0]) - 1, word.count("'") - word.count(",")])
        at += 0.5
    return notes, at


def sung(text, mode, beat, instrument, strength=1.0, longer=0.0, octave=0, press=1.0, grace=0.0, seed=1):
    """A line as a player plays it: never quite on the beat; a phrase grows towards its middle and comes to rest; long notes get what belongs
    to them in the mode, and those that stand still are touched from above (`grace`, in halftones)."""
    dice, parts = chance(seed), []
    notes, beats_in_all = line(text)
    for at, beats, degree, up in notes:
        bend, shake = (side * press for side in mode.ornaments[degree]) if beats >= 1 else (0, 0)
        if beats >= 1.5 and not bend:
            bend = -grace
        breath = 0.72 + 0.3 * np.sin(np.pi * min(1, at / beats_in_all * 1.1)) + 0.06 * up + 0.06 * (at % 2 == 0)
        pitch = tone(mode.tones[degree]) * 2 ** (up + octave)
        parts.append((max(0, at * beat + dice.normal(0, 0.007) + 0.02), strength * breath * dice.uniform(0.88, 1),
                      instrument(pitch, round(beats * beat + longer, 3), bend=round(bend, 2), shake=round(shake, 2))))
    return parts


def plucks(text, mode, beat, strength=0.8, octave=0, seed=1):
    """The zither: into a long note the thumb puts the same tone an octave below."""
    parts = sung(text, mode, beat, zither, strength, 1.3, octave, seed=seed)
    for at, beats, degree, up in line(text)[0]:
        if beats >= 2:
            low = tone(mode.tones[degree]) * 2 ** (up + octave - 1)
            parts += [((at + 1) * beat + 0.02, strength * 0.34, zither(low, 1.4)), ((at + 1.5) * beat + 0.02, strength * 0.26, zither(low * 2, 1.2))]
    return parts


def moon_lute(pitch, length=1.2):
    """Đàn nguyệt: two strings of silk over a round box."""
    return plucked(pitch, length, 0, 0.05, 14, 0.55, 0.6, GOURD)


# Within a bar: when, how many octaves below the tune, how strong.
WALK = ((0, 1, 1), (1.5, 0, 0.4), (2, 1, 0.75), (3, 0, 0.35), (3.5, 1, 0.3))
REST = ((0, 1, 1), (2.5, 0, 0.35))
RIDE = ((0, 1, 1), (0.5, 1, 0.4), (1, 0, 0.55), (1.5, 1, 0.5), (2, 1, 0.85), (2.5, 1, 0.4), (3, 0, 0.6), (3.5, 1, 0.5))


def along(text, mode, beat, strength=0.3, steps=WALK, octave=0, seed=1):
    """Who accompanies plays the bones of the same tune, in his own way: so the two never clash."""
    dice, parts = chance(seed), []
    notes, beats_in_all = line(text)
    for bar in range(0, round(beats_in_all), 4):
        for step, below, firm in steps:
            _, _, degree, up = [note for note in notes if note[0] <= bar + step][-1] if notes[0][0] <= bar + step else notes[0]
            parts.append(((bar + step) * beat + abs(dice.normal(0, 0.006)) + 0.02, strength * firm * dice.uniform(0.85, 1),
                          moon_lute(tone(mode.tones[degree]) * 2 ** (min(up, 0) + octave - below))))
    return parts


def shifted(parts, at):
    return [(start + at, strength, samples) for start, strength, samples in parts]


def sweep(mode, beat, top=1, strength=0.16):
    """Á: the hand runs down over all strings before a phrase begins, slower as it comes to rest."""
    tones = [tone(note) * 2 ** octave for octave in range(top, -2, -1) for note in reversed(mode.tones)][:13]
    return [(beat * 0.07 * i * (1 + i * 0.025), strength * (0.45 + i / 18), zither(pitch, 1.1)) for i, pitch in enumerate(tones)]


def stereo(left_and_right):
    return np.stack(left_and_right, axis=1)


def city():
    """A morning in the city. The zither asks and answers, the flute takes the tune over, both talk; then a rest, the one-stringed lute alone in
    the grave mode, and the first tune again, played together. A wooden clapper closes each phrase."""
    beat, bar = 60 / 70, 4 * 60 / 70
    free = "4 - - - 5 4 - - | 1 - - - - - . ."
    asks = "4 - - 5 4 - 3 2 | 3 - - - 2 3 4 - | 5 - 4 3 4 - 5 1' | 4 - - - - - . ."
    answers = "1' - 5 4 5 - 4 3 | 4 - 3 2 3 - - - | 2 - 3 4 3 2 1 2 | 1 - - - - - . ."
    she = "1' - - 2' 1' 5 4 - | 5 - - - - - . . | 2' - 1' 5 1' - 5 4 | 4 - - - - - . ."
    he = ". . . . . . . . | . . 4 5 1' - 5 4 | . . . . . . . . | . . 3 4 5 - 4 3"
    both = "3 - 4 5 4 - 3 2 | 3 - - 2 1 - - - | 2 - 3 4 5 - 3 2 | 1 - - - - - . ."
    alone = "1 - - - 2 - 3 - | 4 - - - - - . . | 5 - - 4 3 - 4 - | 3 - - - - - . ."
    homeward = "4 - - - 5 - 1' - | 4 - - - 3 - 2 - | 3 - - 2 1 - 5, - | 1 - - - - - - ."
    ending = "1' - 5 4 5 - 4 3 | 4 - 3 2 3 - - - | 2 - - 3 2 - - - | 1 - - - - - - -"
    strings, winds, lute, wood = [], [], [], []
    flutes = partial(sung, mode=BAC, beat=beat, instrument=flute, longer=0.06, grace=2)
    strings += shifted(sung(free, BAC, beat, zither, 0.55, 1.8), 0.6 * bar)
    for at, text, strength in ((3, asks, 0.7), (7, answers, 0.8), (19, she, 0.75), (23, both, 0.7), (36, asks, 0.6), (40, ending, 0.55)):
        strings += shifted(sweep(BAC, beat), (at - 0.32) * bar) + shifted(plucks(text, BAC, beat, strength, seed=at), at * bar)
    for at, text, strength in ((11, asks, 0.4), (15, answers, 0.44), (19, he, 0.38), (36, asks, 0.3), (40, ending, 0.34)):
        winds += shifted(flutes(text, strength=strength, seed=at), at * bar)
    for at, text, steps in ((7, answers, REST), (11, asks, WALK), (15, answers, WALK), (19, she, REST), (23, both, WALK), (36, asks, WALK), (40, ending, REST)):
        lute += shifted(along(text, BAC, beat, 0.75, steps, seed=at), at * bar)
    for at, text in ((28, alone), (32, homeward)):
        lute += shifted(sung(text, NAM, beat, monochord, 0.95, 1.0, seed=at), at * bar) + shifted(along(text, NAM, beat, 0.45, REST), at * bar)
    for at in (3, 7, 11, 15, 19, 23, 36, 40):
        wood += [((at + 3) * bar + beat * 3, 0.3, knock(620)), ((at + 1) * bar + beat * 3.5, 0.13, knock(700))]
        wood += [((at + n) * bar, 0.22 if at > 7 else 0.14, drum(82, 0.7, 0.1)) for n in (0, 2)]
    wood += [(0.05, 0.3, gong(tone("D3"), 3.0)), (27 * bar, 0.22, gong(tone("D3"), 3.2)), (43.5 * bar, 0.26, gong(tone("D3"), 3.2))]
    return in_room(45 * bar, strings, winds, lute, wood)


STROKES = {"X": lambda i: (1.15, drum(62, 0.9, 0.7, i % 4 + 1)), "x": lambda i: (0.6, drum(64, 0.8, 0.4, i % 4 + 1)),
           "m": lambda i: (0.55, drum(104, 0.45, 0.7, i % 4 + 1)), "r": lambda i: (0.32, rim(700 + 30 * (i % 3)))}


def drummed(text, beat, strength=1.0, growing=0.0, seed=1):
    """Sixteenths: X the great drum, x the same softly, m the middle one, r the rim."""
    dice, parts = chance(seed), []
    strokes_ = text.replace("|", "").replace(" ", "")
    for i, stroke in enumerate(strokes_):
        if stroke != ".":
            firm, samples = STROKES[stroke](int(dice.integers(12)))
            parts.append((max(0, i * beat / 4 + dice.normal(0, 0.004)) + 0.01, strength * firm * dice.uniform(0.85, 1) * (1 - growing * (1 - i / len(strokes_))), samples))
    return parts


def battle():
    """One drum, and silence. Then the drums walk, horns call, flute and zither have the tune of a march; in the middle the field holds its breath."""
    beat, bar = 60 / 112, 4 * 60 / 112
    asks = "1 - 1 2 3 - 4 - | 3 - 2 1 2 - - - | 3 - 3 4 5 - 4 3 | 4 - - - - . . ."
    answers = "5 - 1' 5 4 - 3 - | 4 - 3 2 3 - - - | 2 - 3 4 3 2 1 5, | 1 - - - - . . ."
    rides = "1' - 1' 2' 1' - 5 4 | 5 - - 4 5 - - - | 4 - 5 4 3 - 2 3 | 4 - - - - . . ."
    falls = "2' - 1' 5 1' - 5 4 | 5 - 4 3 4 - - - | 3 - 4 3 2 - 1 2 | 1 - - - - . . ."
    breathes = "4 - - - 5 - 4 - | 3 - - - - - 2 - | 3 - - - 4 - 3 2 | 1 - - - - - . ."
    walk, push = "X..r..m.x.r.m.r.|X..r..m.x..rm.mr|", "X.rmx.r.X.rmx.mr|X.rmx.r.X.r.m.mm|"
    turn, storm = "X..r..m.x.mmm.mx|", "xmxmxmxmXmXmXmXX|"
    strings, winds, horns, skins = [], [], [], []
    skins += [(0.02, 0.8, drum(58, 1.4, 0.5)), (0.02, 0.2, gong(82, 3.4)), (1.5 * bar, 0.5, drum(58, 1.2, 0.4))]
    for at, text, strength, growing in ((2, "X.......X.....m.|X...x...X.x.m.mm|", 0.6, 0.3), (4, walk + walk[:17] + turn, 0.62, 0.1), (8, (walk + walk[:17] + turn) * 2, 0.55, 0),
                                        (16, "X...X...X.x.X.mm|" + storm, 0.7, 0.5), (18, (push + push[:17] + turn) * 2, 0.62, 0), (26, "x.......m.......|" * 4, 0.42, 0),
                                        (30, storm, 0.75, 0.8), (31, (push + push[:17] + turn) * 2, 0.66, 0), (39, "X.....m.X.....m.|X...............|", 0.8, 0)):
        skins += shifted(drummed(text, beat, strength, growing, at), at * bar)
    skins += [(18 * bar, 0.2, gong(82, 3.4)), (31 * bar, 0.2, gong(82, 3.4)), (40 * bar, 0.3, gong(82, 3.4))]
    flutes = partial(sung, mode=MARCH, beat=beat, instrument=flute, longer=0.05, octave=1, grace=2)
    for at, text, strength in ((8, asks, 0.26), (12, answers, 0.3), (18, rides, 0.25), (22, falls, 0.27), (31, asks, 0.31), (35, answers, 0.33)):
        winds += shifted(flutes(text, strength=strength, seed=at), at * bar)
        strings += shifted(plucks(text, MARCH, beat, 0.46, seed=at + 1), at * bar) + shifted(along(text, MARCH, beat, 0.8, RIDE, seed=at), at * bar)
    strings += shifted(along("1 - - - - - - - | 4 - - - - - - - | 3 - - - - - - - | 4 - - - - - - -", MARCH, beat, 0.8, RIDE), 4 * bar)
    for at, note, beats in ((4, "A2", 3.5), (5, "E3", 3), (6, "A2", 3.5), (7, "E3", 2.5), (16, "A2", 2), (16.5, "E3", 2), (17, "A3", 3.5), (30, "E3", 3.5), (34, "E3", 2.5), (39, "A2", 2), (39.5, "A3", 4)):
        horns.append((at * bar, 0.3, horn(tone(note), round(beats * beat, 3), 0.4)))
    winds += shifted(sung(breathes, MARCH, beat, monochord, 1.0, 0.9, octave=1, seed=9), 26 * bar)
    return in_room(41.6 * bar, strings, winds, horns, skins)


def in_room(length, *players):
    """Each group of players has its place between left and right, all the same hall."""
    places = ((0.62, 0.38), (0.37, 0.63), (0.45, 0.55), (0.5, 0.5))
    dry = [mixed(length, *parts) for parts in players]
    sides = [sum(samples * place[side] for samples, place in zip(dry, places)) for side in (0, 1)]
    wet = [roomy(samples, 0.24, 1.9, 160, 3600, 31 + side)[:round(length * RATE)] for side, samples in enumerate(sides)]
    return stereo([faded(samples, 1.2) for samples in wet])


# ---------------------------------------------------------------- what the game asks for

SOUNDS = {
    # fingers
    "tap": (-33, knock), "tap-low": (-33, partial(knock, 300)), "tab": (-34, partial(knock, 540, 0.07)),
    "switch": (-33, lambda: mixed(0.14, (0, 1, knock(480, 0.06)), (0.05, 0.7, knock(640, 0.06)))),
    "refused": (-30, lambda: mixed(0.3, (0, 1, knock(210, 0.12)), (0.11, 0.8, knock(180, 0.12)))),
    "paper": (-32, paper), "coins": (-27, coins), "many-coins": (-24, partial(coins, 9, 3)),
    # events
    "event": (-25, lambda: roomy(drum(70), 0.2)), "gift": (-22, lambda: roomy(run(("D4", "G4", "A4", "D5"), 0.08), 0.25)),
    "rare-gift": (-21, lambda: roomy(mixed(3.4, (0, 1, gong(130, 3.2)), (0.12, 0.5, run(("D4", "E4", "G4", "A4", "B4", "D5", "E5"), 0.07))), 0.3)),
    "upgrade": (-21, lambda: roomy(mixed(2.6, (0, 0.7, hammer()), (0.28, 0.8, hammer(1090)), (0.56, 0.8, bell(tone("D4"), 2.0)),
                                          (0.62, 0.5, run(("D4", "G4", "A4", "D5"), 0.09))), 0.2)),
    "recruit": (-21.5, lambda: roomy(mixed(2.8, (0, 0.9, drum(66)), (0.22, 0.7, drum(66)), (0.4, 0.6, horn(tone("D3"), 0.9)),
                                          (0.8, 0.55, run(("A3", "D4", "E4", "A4"), 0.1))), 0.25)),
    "level-up": (-21, lambda: roomy(mixed(3.0, (0, 0.6, gong(147, 2.8)), (0, 0.6, run(("G3", "A3", "B3", "D4", "E4", "G4", "A4", "D5"), 0.075)),
                                          (0.6, 0.4, flute(tone("D5"), 1.1))), 0.3)),
    "won": (-20.5, lambda: mixed(4.2, (0, 0.7, drums_of_war()), (1.2, 0.8, call(("D3", 0.3), ("G3", 0.3), ("A3", 0.9))), (1.2, 0.5, gong(98)))),
    "lost": (-22, lambda: roomy(mixed(3.6, (0, 0.8, drum(50, 1.5, 0.2)), (0.5, 0.7, monochord(tone("E3"), 1.2, -1.0)), (1.3, 0.8, monochord(tone("A2"), 2.2, -1.5))), 0.35)),
    # the city: heard now and then
    "birds-1": (-30, chirp), "birds-2": (-31, partial(chirp, 3100, 6, 5)), "birds-3": (-31, partial(chirp, 2200, 3, 8)), "cock": (-31, cock),
    "market": (-30, market), "stream": (-31, water), "far-gong": (-30, lambda: roomy(gong(110), 0.7, 2.4)),
    "far-hammer": (-31, lambda: roomy(strokes(hammer(), ((0, 1), (0.5, 0.8), (1.0, 0.9)), 2.0), 0.6, 1.6)),
    # inside the buildings, by their numbers
    "building1": (-27, lambda: roomy(mixed(2.5, (0, 1, drum(70)), (0.7, 0.7, drum(70))), 0.4, 1.8)),
    "building2": (-27, lambda: mixed(2.6, (0, 0.7, water(2.2, 2)), (0.4, 0.8, strokes(struck(620, ((1, 1, 0.2), (1.5, 0.5, 0.12)), 0.4), ((0, 1), (0.42, 0.7), (1.1, 0.9)), 2)))),
    "building3": (-27, saw), "building4": (-27, market), "building5": (-27, lambda: mixed(2.4, (0, 0.8, shout(2, 0.5)), (0.9, 0.8, shout(4, 0.5)), (0, 0.6, strokes(knock(240, 0.1), ((0.4, 1), (0.5, 0.7), (1.4, 1)), 2)))),
    "building6": (-27, lambda: strokes(mixed(0.5, (0, 1, steel(1500, 0.3)), (0, 0.7, crackle(0.3, 60, 400, 3200))), ((0, 1), (0.6, 0.8), (1.2, 1)), 1.9)),
    "building7": (-27, partial(march, 6, 0.46)), "building8": (-27, lambda: mixed(2.0, (0, 0.7, blade()), (0.7, 0.8, blade(1500)), (1.2, 0.5, shout(6, 0.4)))),
    "building9": (-27, lambda: mixed(2.4, (0, 1, water(2.2, 8, 150, 500)), (0.9, 0.4, bell(880, 1.2)))),
    "building10": (-27, lambda: strokes(mixed(0.4, (0, 1, drum(100, 0.3, 0.8)), (0.05, 0.5, crackle(0.3, 90, 800, 3600))), ((0, 1), (0.8, 0.8)), 1.5)),
    "building11": (-27, lambda: roomy(strokes(water(0.3, 3, 700, 1400), ((0, 1), (0.9, 0.7), (1.5, 0.9)), 2.2), 0.6, 2.0)),
    "building12": (-27, lambda: mixed(1.4, (0, 0.8, paper(0.35, 5)), (0.6, 0.8, paper(0.3, 7)), (1.1, 0.6, knock(300)))),
    "building13": (-27, lambda: roomy(mixed(3.2, (0, 1, bell(196, 3)), (1.1, 0.3, knock(520)), (1.5, 0.3, knock(520)), (1.8, 0.3, knock(520))), 0.4, 2.0)),
    "building14": (-27, lambda: strokes(mixed(0.3, (0, 1, knock(230, 0.14)), (0, 0.3, steel(700, 0.3))), ((0, 1), (0.4, 0.8), (0.8, 1)), 1.4)),
    "building15": (-27, lambda: mixed(1.8, (0, 0.8, struck(150, ((1, 1, 0.12), (2, 0.6, 0.08), (3, 0.4, 0.05)), 0.4)), (0.02, 0.7, gust(0.4, 1500, 5000)), (0.42, 0.8, knock(280)))),
    "building16": (-27, lambda: mixed(2.6, (0, 0.8, trumpet_of_elephant()), (1.4, 0.8, elephants(2, 0.5)))),
    "building17": (-27, lambda: mixed(2.2, (0, 0.9, hoofs(6, 0.24)), (1.3, 0.5, noise(0.5, 300, 2400, 4) * swell(0.5, 0.04, 0.3) * (0.5 + 0.5 * np.sin(seconds(0.5) * 150))))),
    "building18": (-27, lambda: strokes(hammer(), ((0, 1), (0.55, 0.7), (0.75, 0.5), (1.3, 1)), 2.2)),
    # the battle
    **{f"combat-{i}": (-26, partial(clash, i)) for i in range(1, 6)},
    "march-feet": (-30, march), "march-feet-fast": (-29, partial(march, 9, 0.26, 2)), "march-hoofs": (-30, partial(hoofs, 9, 0.22)),
    "march-hoofs-fast": (-29, partial(hoofs, 15, 0.14, 2)), "march-elephants": (-30, elephants), "march-elephants-fast": (-29, partial(elephants, 6, 0.42)),
    "elephant": (-26, trumpet_of_elephant), "shout": (-26, shout), "shout-2": (-26, partial(shout, 7, 1.4)),
    "horn-attack": (-24, lambda: call(("A2", 0.5), ("E3", 0.9))), "horn-retreat": (-25, lambda: call(("E3", 0.5), ("A2", 1.0))),
}
MUSIC = {"city": (-23, city), "battle": (-25.5, battle)}


def all_of_them(strategies):
    """How loud and how each sound is made, by its path; `strategies` are rows of the game's table, each with the name of its show."""
    return ({f"Sounds/cp{row['id']}": (-23.5, STRATEGIES[row["#art"]]) for row in strategies}
            | {f"{folder}/{name}": row for folder, rows in (("Sounds", SOUNDS), ("Music", MUSIC)) for name, row in rows.items()})


def samples_of(name, strategies):
    decibels, make = all_of_them(strategies)[name]
    samples = make()
    return level(samples if samples.ndim > 1 else faded(for_phones(samples), min(0.04, len(samples) / RATE / 4)), decibels)
