"""Instruments and noises, each a function that gives samples from -1 to 1; nothing here is recorded.

Wood, bronze and steel are struck bodies: sums of fading tones whose ratios tell the material. What a hand has cast is never
quite round, so that each of its tones is two, and they beat. Strings and flutes follow a pitch that may bend, as Vietnamese
players do with the left hand; a string is heard through the wood it is strung on, a voice through its vowel.
"""
import functools

import numpy as np

RATE = 44100


def seconds(length):
    return np.arange(round(length * RATE)) / RATE


def chance(seed):
    return np.random.default_rng(seed)


def band(samples, low, high):
    """Only what lies between two pitches, with soft edges."""
    spectrum, pitch = np.fft.rfft(samples), np.fft.rfftfreq(len(samples), 1 / RATE)
    keep = 1 / (1 + (pitch / high) ** 4)
    if low:
        keep *= 1 - 1 / (1 + (pitch / low) ** 4)
    return np.fft.irfft(spectrum * keep, len(samples))


def noise(length, low, high, seed=1):
    samples = band(chance(seed).standard_normal(round(length * RATE)), low, high)
    return samples / max(1e-9, np.abs(samples).max())


def burst(length, low, high, fade, seed=1):
    """Noise that is there at once and gone soon: what strikes, before the struck thing answers."""
    t = seconds(length)
    return noise(length, low, high, seed) * np.exp(-t / fade) * np.clip(t / 0.0004, 0, 1)


def swell(length, attack, release):
    """Rises, stays and falls without a corner."""
    t = seconds(length)
    rise = np.clip(t / attack, 0, 1)
    fall = np.clip((length - t) / release, 0, 1)
    return np.sin(rise * np.pi / 2) ** 2 * np.sin(fall * np.pi / 2) ** 2


def faded(samples, length=0.01):
    """Ends in silence instead of a click."""
    count = min(len(samples), round(length * RATE))
    samples = samples.copy()
    samples[len(samples) - count:] *= np.linspace(1, 0, count) ** 2
    return samples


def wander(length, speed, seed=1):
    """What is never quite the same: slow chance around 0, mostly within 1."""
    dice, count = chance(seed), int(length * speed) + 3
    return np.interp(seconds(length) * speed, np.arange(count), dice.standard_normal(count) * 0.6)


def struck(pitch, partials, length, seed=0, bloom=0.0, beat=0.0):
    """A body that was hit: (ratio, strength, seconds until a third is left) for each of its tones; `beat`: by how many Hertz
    the two halves of a tone differ."""
    t, total, dice = seconds(length), np.zeros(round(length * RATE)), chance(seed)
    for ratio, strength, fade in partials:
        tone = pitch * ratio
        if tone > 15000:
            continue
        heard = t[:round(fade * 9 * RATE)]
        wave = np.sin(2 * np.pi * tone * heard + dice.uniform(0, 2 * np.pi) * bool(seed))
        if beat:
            wave = 0.62 * wave + 0.38 * np.sin(2 * np.pi * (tone + beat * dice.uniform(0.5, 1.6)) * heard + dice.uniform(0, 6))
        total[:len(heard)] += strength * wave * np.exp(-heard / fade) * (1 - np.exp(-heard / (bloom * ratio ** 0.5 + 0.0006)))
    return faded(total, min(0.05, length / 4))


WOOD = ((1, 1, 0.02), (1.52, 0.3, 0.016), (2.57, 0.5, 0.011), (3.83, 0.3, 0.007), (5.4, 0.2, 0.0045), (7.6, 0.1, 0.003))


@functools.lru_cache(256)
def knock(pitch=420, length=0.09):
    """Dry wood with a hollow, such as a temple's wooden fish."""
    return faded(struck(pitch, WOOD, length) + burst(length, 1200, 5200, 0.0018, 3) * 0.3)


SKIN = ((1, 1, 0.24), (1.5, 0.5, 0.17), (1.99, 0.42, 0.12), (2.46, 0.34, 0.09), (2.94, 0.24, 0.07), (3.6, 0.17, 0.05), (4.5, 0.11, 0.04))
BARREL = ((185, 0.5, 0.07), (318, 0.6, 0.055), (472, 0.5, 0.045), (690, 0.36, 0.032), (985, 0.22, 0.022), (1420, 0.12, 0.014))


@functools.lru_cache(256)
def drum(pitch=72, length=0.9, hard=0.5, seed=2):
    """Buffalo skin over a barrel: the tone sinks after the stroke, the wood answers, the stick is heard first."""
    t, dice = seconds(length), chance(seed)
    phase = 2 * np.pi * np.cumsum(pitch * (1 + (0.22 + 0.3 * hard) * np.exp(-t / 0.032))) / RATE
    rise = 1 - np.exp(-t / 0.0009)
    total = sum(strength * (1 if ratio == 1 else 0.6 + 0.7 * hard) * np.sin(phase * ratio + dice.uniform(0, 0.6)) * np.exp(-t / (fade * length))
                for ratio, strength, fade in SKIN) * rise
    total += (0.3 + 0.5 * hard) * struck(1, [(tone * (pitch / 72) ** 0.3, strength, fade) for tone, strength, fade in BARREL], length, seed + 1)
    total += hard * (0.45 * burst(length, 250, 2200, 0.016, seed) + 0.3 * burst(length, 1500, 5000, 0.003, seed + 5))
    return faded(total / np.abs(total).max(), 0.05)


def rim(pitch=760):
    """The stick on the drum's wooden edge."""
    return knock(pitch, 0.07) * 0.8


GONG = ((1, 1, 1.9), (1.48, 0.5, 1.5), (2.0, 0.75, 1.4), (2.55, 0.34, 1.0), (2.98, 0.4, 0.95), (3.6, 0.26, 0.75), (4.13, 0.3, 0.65), (4.9, 0.19, 0.5),
        (5.62, 0.17, 0.42), (6.75, 0.12, 0.33), (7.9, 0.1, 0.27), (9.4, 0.07, 0.2), (11.3, 0.05, 0.15))
BELL = ((0.5, 0.45, 2.3), (1, 1, 1.7), (1.19, 0.5, 1.1), (1.5, 0.3, 0.9), (2, 0.55, 0.8), (2.51, 0.2, 0.55), (2.66, 0.25, 0.5), (3.01, 0.18, 0.4), (4.1, 0.15, 0.25),
        (5.4, 0.09, 0.16), (6.8, 0.05, 0.1))
BLADE = ((1, 0.7, 0.2), (1.62, 0.45, 0.17), (2.31, 0.7, 0.15), (2.76, 1, 0.14), (3.44, 0.55, 0.11), (4.18, 0.5, 0.085), (5.4, 0.55, 0.065), (6.63, 0.3, 0.045),
         (7.9, 0.25, 0.035), (8.93, 0.2, 0.025), (11.1, 0.12, 0.015))
COIN = ((1, 1, 0.085), (1.73, 0.75, 0.07), (2.33, 0.6, 0.05), (3.91, 0.4, 0.03), (4.11, 0.3, 0.025))


@functools.lru_cache(32)
def gong(pitch=98, length=3.2, seed=5):
    """Chiêng: a soft mallet; the high tones come a little later and shimmer."""
    return struck(pitch, GONG, length, seed, bloom=0.016, beat=1.1) * 0.4 + burst(length, 120, 900, 0.012, seed) * 0.14


@functools.lru_cache(32)
def bell(pitch=330, length=2.6, seed=6):
    return struck(pitch, BELL, length, seed, beat=0.8) * 0.42 + burst(length, 900, 4000, 0.003, seed) * 0.1


@functools.lru_cache(256)
def steel(pitch=1150, length=0.5, seed=7):
    """Blade on blade: a bite, then a ring that dies soon."""
    ring = struck(pitch * 0.8, BLADE, length, seed, beat=9)
    return faded(ring * 0.34 + burst(length, 1600, 8000, 0.007, seed) * 0.55 + burst(length, 500, 2400, 0.012, seed + 1) * 0.25)


@functools.lru_cache(64)
def coin(pitch=3400, length=0.3, seed=1):
    """A small round of bronze; the square hole in its middle splits each tone."""
    return struck(pitch, COIN, length, seed, beat=34) * 0.5 + burst(length, 3000, 9000, 0.0012, seed) * 0.4


# The board under the strings: where it sings along, and how much.
PAULOWNIA = ((235, 55, 0.9), (410, 90, 0.8), (690, 130, 0.7), (1150, 240, 0.6), (1900, 420, 0.6), (3100, 800, 0.45))
GOURD = ((190, 60, 0.9), (340, 90, 0.9), (560, 150, 0.6), (900, 260, 0.35))


def through(board, tone):
    return 0.45 + sum(gain / (1 + ((tone - middle) / wide) ** 2) for middle, wide, gain in board)


@functools.lru_cache(512)
def zither(pitch, length=1.8, bend=0.0, shake=0.0, soft=0.35):
    """Đàn tranh: steel strings, plucked near their end with a nail of tortoiseshell; `bend` is how far it is pressed up from below
    (from above, if less than nothing), `shake` its trembling, in halftones."""
    return plucked(pitch, length, bend, shake, 26, 1.15 - soft, 0.75, PAULOWNIA)


@functools.lru_cache(64)
def monochord(pitch, length=2.6, bend=0.0, shake=0.22):
    """Đàn bầu: one string, touched where it sounds as a harmonic; the reed in the player's left hand makes it sing and slide."""
    return plucked(pitch, length, bend, shake, 9, 0.35, 1.5, GOURD, slide=0.15)


def plucked(pitch, length, bend, shake, tones, bright, ring, board, slide=0.06):
    t = seconds(length)
    trembling = np.sin(2 * np.pi * 5.3 * t + 0.5 * np.sin(2 * np.pi * 0.7 * t)) * np.clip((t - 0.14) / 0.22, 0, 1) * np.exp(-t / 2.5)
    halftones = -bend * np.exp(-(t / slide) ** 1.5) + shake * trembling + 0.1 * np.exp(-t / 0.02)  # a string that is pulled is sharp
    phase = 2 * np.pi * np.cumsum(pitch * 2 ** (halftones / 12)) / RATE
    total = np.zeros(len(t))
    for n in range(1, tones + 1):
        tone = pitch * n * (1 + 0.00011 * n * n) ** 0.5
        if tone > 11000:
            break
        strength = abs(np.sin(np.pi * n * 0.13)) / n ** (1.85 - bright) * through(board, tone)
        fade = 1 / (1 / ring + 0.33 * n ** 1.15 + (tone / 5200) ** 2)
        heard = t[:round(min(length, fade * 9) * RATE)]
        # Up and down, a string swings a little slower than to and fro, and longer.
        swing = 0.78 * np.exp(-heard / fade) + 0.22 * np.exp(-heard / (2.4 * fade)) * np.cos(2 * np.pi * (0.5 + 0.13 * n) * heard)
        total[:len(heard)] += strength * np.sin(phase[:len(heard)] * (tone / pitch)) * swing
    nail = burst(length, 1500, 6500, 0.0022, 9) * 0.1 + struck(1, [(tone, gain, 0.012) for tone, _, gain in board], length) * 0.05
    return faded((total * (1 - np.exp(-t / 0.0007)) * 0.42 + nail), min(0.3, length / 3))


@functools.lru_cache(256)
def flute(pitch, length=1.0, bend=0.6, shake=0.16):
    """Sáo: bamboo, breath first and then the tone; the breath trembles, and with it pitch, strength and colour."""
    t = seconds(length)
    seed = round(pitch * 7 + length * 100)
    trembling = np.sin(2 * np.pi * (5.0 * t + 0.03 * wander(length, 3, seed))) * np.clip((t - 0.22) / 0.4, 0, 1)
    halftones = -bend * np.exp(-t / 0.045) + shake * trembling + 0.05 * wander(length, 9, seed + 1)
    phase = 2 * np.pi * np.cumsum(pitch * 2 ** (halftones / 12)) / RATE
    opening = swell(length, min(0.06, length / 3), min(0.16, length / 3)) * (1 + 0.14 * trembling + 0.05 * wander(length, 6, seed + 2))
    tone = sum(strength * np.sin(n * phase + n) * opening ** (0.6 + 0.4 * n)
               for n, strength in enumerate((1, 0.42, 0.24, 0.1, 0.06, 0.03), 1) if pitch * n < 9000)
    air = noise(length, pitch * 0.9, min(9000, pitch * 5), 11)
    breath = air * (0.045 * opening * (1 + np.sin(phase)) + 0.2 * np.exp(-t / 0.03) * np.clip(t / 0.006, 0, 1))
    spit = 0.16 * np.sin(2.02 * phase) * np.exp(-((t - 0.03) / 0.016) ** 2)  # it overblows for a moment
    return faded(tone * 0.46 + breath + spit, 0.02)


@functools.lru_cache(64)
def horn(pitch, length=1.2, bright=0.5, rough=0.03):
    """Tù và: a buffalo horn; it opens as it is blown."""
    t = seconds(length)
    seed = round(pitch * 3 + length * 100)
    glide = pitch * (1 - 0.06 * np.exp(-t / 0.05)) * (1 + 0.0025 * np.sin(2 * np.pi * 4.7 * t) + 0.002 * wander(length, 11, seed))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    opening = swell(length, min(0.11, length / 3), min(0.28, length / 3)) * (1 + 0.05 * wander(length, 7, seed + 1))
    total = sum(np.sin(phase * n + 0.4 * n * n) * opening ** (1 + n * 0.35) * bright ** (n * 0.42) * through(((620, 260, 1.2), (1350, 400, 0.8)), pitch * n)
                for n in range(1, 20) if pitch * n < 6000)
    lips = noise(length, 200, 1500, 13) * rough * (1 + np.sin(phase)) + 0.1 * burst(length, 200, 1200, 0.03, 14)
    return faded((total * 0.34 + lips) * opening, 0.02)


VOWELS = {"a": ((760, 110, 1), (1250, 130, 0.6), (2600, 260, 0.22)), "o": ((470, 90, 1), (860, 110, 0.55), (2500, 260, 0.1)),
          "e": ((500, 90, 1), (1750, 160, 0.4), (2500, 260, 0.2)), "u": ((340, 70, 1), (740, 100, 0.3), (2300, 260, 0.06))}


def voice(pitches, vowel="a", rough=0.0, seed=1):
    """Somebody's throat: `pitches` in Hertz for each sample, from whom the vowel lets through what belongs to it."""
    length = len(pitches) / RATE
    phase = 2 * np.pi * np.cumsum(pitches * (1 + 0.012 * wander(length, 18, seed))) / RATE
    middle = float(pitches.mean())
    total = sum(np.sin(n * phase + n * n) / n ** 0.7 * sum(gain / (1 + ((n * middle - at) / wide) ** 2) for at, wide, gain in VOWELS[vowel])
                for n in range(1, 24) if n * middle < 4500)
    return total * (1 + rough * noise(length, 30, 90, seed))


def trumpet_of_elephant(length=1.5, pitch=330, seed=4):
    t = seconds(length)
    way = np.clip(t / length, 0, 1)
    glide = pitch * (1 + 0.55 * np.sin(np.pi * way ** 0.7)) * (1 + 0.014 * np.sin(2 * np.pi * 27 * t) + 0.02 * wander(length, 14, seed))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    total = sum(np.sin(phase * n + n * n) / n ** 0.55 * through(((900, 300, 1), (2100, 500, 0.8)), pitch * 1.3 * n) for n in range(1, 15))
    rasp = noise(length, 400, 4200, seed) * (0.6 + 0.4 * np.sin(phase / 2))
    return (total * 0.12 * (1 + 0.5 * np.sin(phase / 2)) + rasp * 0.22) * swell(length, 0.07, 0.5)


def gust(length, low, high, seed=1, peak=0.4):
    """Air that something moves: an arrow, a blade, a wing."""
    t = seconds(length) / length
    return noise(length, low, high, seed) * np.where(t < peak, (t / peak) ** 2, np.exp(-(t - peak) * 7))


def crackle(length, rate, low, high, seed=1):
    """Fire, gravel, rain: many small clicks, no two alike."""
    dice, total = chance(seed), np.zeros(round(length * RATE))
    clicks = [burst(0.03, low * bright, high * bright, fade, seed + i) for i, (bright, fade) in
              enumerate(((0.6, 0.006), (0.8, 0.003), (1, 0.002), (1.2, 0.0012), (1.5, 0.0008)))]
    for at in np.sort(dice.uniform(0, max(0.01, length - 0.04), round(rate * length))):
        start, click = round(at * RATE), clicks[int(dice.integers(len(clicks)))]
        total[start:start + len(click)] += click * dice.uniform(0.1, 1) ** 2
    return faded(total, 0.05)


# ---------------------------------------------------------------- putting together


def mixed(length, *parts):
    """(second, strength, samples) laid over each other."""
    total = np.zeros(round(length * RATE))
    for at, strength, samples in parts:
        start = round(at * RATE)
        end = min(len(total), start + len(samples))
        if start < end:
            total[start:end] += strength * samples[:end - start]
    return total


def roomy(samples, share=0.2, length=1.1, low=180, high=4200, seed=21):
    """The same in a hall or a valley: a few walls answer first, then all of them, the high tones for a shorter time."""
    t, dice = seconds(length), chance(seed)
    tail = np.clip((t - 0.012) / 0.02, 0, 1)
    echo = sum(band(dice.standard_normal(len(t)), below, above) * np.exp(-t / (length * fade)) * tail
               for below, above, fade in ((low, 700, 0.2), (700, 2000, 0.17), (2000, high, 0.11)))
    echo /= np.sqrt((echo ** 2).sum())
    for _ in range(7):
        echo[round(dice.uniform(0.009, 0.06) * RATE)] += dice.choice((-1, 1)) * dice.uniform(0.12, 0.3)
    size = 1 << (len(samples) + len(echo)).bit_length()
    wet = np.fft.irfft(np.fft.rfft(samples, size) * np.fft.rfft(echo, size), size)[:len(samples) + len(echo) - 1]
    return np.concatenate([samples, np.zeros(len(echo) - 1)]) * (1 - share) + wet * share


def for_phones(samples):
    """A phone gives nothing below some 300 Hz. What is almost all low gets overtones, by which the ear still knows the drum."""
    low = band(samples, 0, 260)
    need = np.clip(((low ** 2).sum() / max(1e-9, (samples ** 2).sum()) - 0.6) * 3, 0, 1)
    if need == 0:
        return samples
    top = np.abs(low).max()
    over = band(np.tanh(6 * low / top) + 0.6 * np.abs(low) / top, 340, 1300)
    return samples + over * (0.35 * need * np.sqrt((low ** 2).sum() / max(1e-9, (over ** 2).sum())))


def loudness(samples):
    """How loud the loudest 0.4 seconds are, in decibels, for an ear that hears high tones better. Low ones count a third, as a phone
    gives none of them and headphones give all."""
    mono = samples.mean(axis=1) if samples.ndim > 1 else samples
    window = round(0.4 * RATE)
    spectrum, pitch = np.fft.rfft(mono, len(mono) + window), np.fft.rfftfreq(len(mono) + window, 1 / RATE)
    square = (pitch / 220) ** 2
    heard = np.fft.irfft(spectrum * (0.35 + 0.65 * square / (1 + square)) * (1 + 0.58 * square / (46 + square)), len(mono) + window)
    power = np.concatenate([[0], np.cumsum(heard ** 2)])
    return 10 * np.log10(max(1e-12, (power[window:] - power[:-window]).max() / window))


def level(samples, decibels, ceiling=0.32):
    """As loud as said. What would stick out over the ceiling is bent down, as a skin or a bow does by itself."""
    samples = samples * 10 ** ((decibels - loudness(samples)) / 20)
    knee = ceiling * 0.6
    over = np.abs(samples) - knee
    bent = knee + (ceiling - knee) * np.tanh(np.maximum(over, 0) / (ceiling - knee))
    return np.where(over > 0, np.sign(samples) * bent, samples)
