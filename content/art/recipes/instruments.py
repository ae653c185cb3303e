"""Instruments and noises, each a function that gives samples from -1 to 1; nothing here is recorded.

Wood, bronze and steel are struck bodies: sums of fading tones whose ratios tell the material. Strings and flutes follow a
pitch that may bend, as Vietnamese players do with the left hand.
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


def swell(length, attack, release, hold=None):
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


def struck(pitch, partials, length, seed=0, bloom=0.0):
    """A body that was hit: (ratio, strength, seconds until a third is left) for each of its tones."""
    t, total, dice = seconds(length), np.zeros(round(length * RATE)), chance(seed)
    for ratio, strength, fade in partials:
        wave = np.sin(2 * np.pi * pitch * ratio * t + dice.uniform(0, 2 * np.pi) * bool(seed))
        total += strength * wave * np.exp(-t / fade) * (1 - np.exp(-t / (bloom * ratio ** 0.5 + 0.0008)))
    return faded(total, min(0.05, length / 4))


def knock(pitch=420, length=0.09):
    """Dry wood."""
    body = struck(pitch, ((1, 1, 0.018), (2.57, 0.45, 0.009), (4.9, 0.2, 0.005)), length)
    return body + faded(noise(length, 900, 3600, 3) * np.exp(-seconds(length) / 0.0035) * 0.25)


def drum(pitch=72, length=0.9, hard=0.5, seed=2):
    """Buffalo skin: the tone sinks after the stroke."""
    t = seconds(length)
    glide = pitch * (1 + 0.5 * np.exp(-t / 0.03))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    body = np.sin(phase) * np.exp(-t / (length * 0.24)) + 0.38 * np.sin(phase * 1.59) * np.exp(-t / (length * 0.11))
    skin = noise(length, 150, 1500, seed) * np.exp(-t / 0.02) * hard
    return faded(body + skin, 0.05)


def rim(pitch=760):
    """The stick on the drum's wooden edge."""
    return knock(pitch, 0.07) * 0.8


GONG = ((1, 1, 1.8), (1.48, 0.62, 1.5), (2.02, 0.55, 1.2), (2.74, 0.4, 0.9), (3.35, 0.3, 0.7), (4.11, 0.22, 0.5), (5.43, 0.14, 0.35),
        (6.79, 0.08, 0.22))
BELL = ((0.5, 0.5, 2.2), (1, 1, 1.7), (1.19, 0.5, 1.1), (1.5, 0.3, 0.9), (2, 0.5, 0.8), (2.66, 0.25, 0.5), (4.1, 0.12, 0.25))
STEEL = ((1, 1, 0.22), (1.58, 0.8, 0.17), (2.24, 0.7, 0.14), (2.92, 0.55, 0.1), (3.77, 0.4, 0.07), (4.8, 0.28, 0.05))


def gong(pitch=98, length=3.2, seed=5):
    return struck(pitch, GONG, length, seed, bloom=0.016) * 0.5


def bell(pitch=330, length=2.6, seed=6):
    return struck(pitch, BELL, length, seed) * 0.45


def steel(pitch=1150, length=0.5, seed=7):
    ring = struck(pitch, STEEL, length, seed)
    scrape = noise(length, 1800, 6500, seed) * np.exp(-seconds(length) / 0.016)
    return faded(ring * 0.4 + scrape * 0.5)


@functools.lru_cache(256)
def zither(pitch, length=1.8, bend=0.0, shake=0.0, soft=0.35):
    """Đàn tranh: sixteen plucked strings; `bend` is how far it is pressed up from below, `shake` its trembling, in halftones."""
    return plucked(pitch, length, bend, shake, 16, 0.9 - soft, 0.55)


@functools.lru_cache(64)
def monochord(pitch, length=2.6, bend=0.0, shake=0.22):
    """Đàn bầu: one string that sings and slides."""
    return plucked(pitch, length, bend, shake, 7, 0.25, 1.1, slide=0.16)


def plucked(pitch, length, bend, shake, tones, bright, ring, slide=0.07):
    t = seconds(length)
    halftones = -bend * np.exp(-t / slide) + shake * np.sin(2 * np.pi * 5.4 * t) * np.clip((t - 0.16) / 0.25, 0, 1)
    phase = 2 * np.pi * np.cumsum(pitch * 2 ** (halftones / 12)) / RATE
    total = np.zeros(len(t))
    for n in range(1, tones + 1):
        if pitch * n > 9000:
            break
        strength = abs(np.sin(np.pi * n * 0.19)) / n ** (1.9 - bright)
        total += strength * np.sin(phase * n * (1 + 0.00012 * n * n)) * np.exp(-t * (1 / ring + 0.55 * n ** 1.3))
    pick = noise(length, 1200, 5200, 9) * np.exp(-t / 0.004) * 0.06
    return faded((total * (1 - np.exp(-t / 0.0016)) + pick) * 0.6, min(0.3, length / 3))


@functools.lru_cache(64)
def flute(pitch, length=1.0, bend=0.6, shake=0.16):
    """Sáo: bamboo, breath first and then the tone."""
    t = seconds(length)
    halftones = -bend * np.exp(-t / 0.05) + shake * np.sin(2 * np.pi * 5.1 * t) * np.clip((t - 0.25) / 0.4, 0, 1)
    phase = 2 * np.pi * np.cumsum(pitch * 2 ** (halftones / 12)) / RATE
    tone = np.sin(phase) + 0.22 * np.sin(2 * phase) + 0.1 * np.sin(3 * phase) + 0.03 * np.sin(4 * phase)
    breath = noise(length, pitch * 0.8, pitch * 4, 11) * (0.05 + 0.16 * np.exp(-t / 0.05))
    return (tone * 0.5 + breath) * swell(length, min(0.07, length / 3), min(0.16, length / 3))


@functools.lru_cache(64)
def horn(pitch, length=1.2, bright=0.5, rough=0.03):
    """Tù và: a buffalo horn; it opens as it is blown."""
    t = seconds(length)
    glide = pitch * (1 - 0.05 * np.exp(-t / 0.06)) * (1 + 0.002 * np.sin(2 * np.pi * 4.7 * t))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    opening = swell(length, min(0.14, length / 3), min(0.28, length / 3))
    total = sum(np.sin(phase * n) * opening ** (1 + n * 0.4) * bright ** (n * 0.55) for n in range(1, 12) if pitch * n < 6000)
    return (total * 0.45 + noise(length, 200, 1200, 13) * rough) * opening


def trumpet_of_elephant(length=1.5, pitch=330, seed=4):
    t = seconds(length)
    glide = pitch * (1 + 0.55 * np.sin(np.pi * np.clip(t / length, 0, 1) ** 0.7)) * (1 + 0.012 * np.sin(2 * np.pi * 23 * t))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    total = sum(np.sin(phase * n) / n ** 0.7 for n in range(1, 9))
    return (total * 0.24 + noise(length, 500, 3000, seed) * 0.2) * swell(length, 0.09, 0.5)


def gust(length, low, high, seed=1, peak=0.4):
    """Air that something moves: an arrow, a blade, a wing."""
    t = seconds(length) / length
    return noise(length, low, high, seed) * np.where(t < peak, (t / peak) ** 2, np.exp(-(t - peak) * 7))


def crackle(length, rate, low, high, seed=1):
    """Fire, gravel, rain: many small clicks."""
    dice, total = chance(seed), np.zeros(round(length * RATE))
    click = noise(0.02, low, high, seed) * np.exp(-seconds(0.02) / 0.003)
    for at in np.sort(dice.uniform(0, max(0.01, length - 0.03), round(rate * length))):
        start = round(at * RATE)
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
    """The same in a hall or a valley."""
    t = seconds(length)
    echo = band(chance(seed).standard_normal(len(t)) * np.exp(-t / (length * 0.24)), low, high)
    echo /= np.sqrt((echo ** 2).sum())
    size = len(samples) + len(echo) - 1
    wet = np.fft.irfft(np.fft.rfft(samples, size) * np.fft.rfft(echo, size), size)
    return np.concatenate([samples, np.zeros(size - len(samples))]) * (1 - share) + wet * share


def for_phones(samples):
    """A phone gives nothing below some 300 Hz. What is almost all low gets overtones, by which the ear still knows the drum."""
    low = band(samples, 0, 260)
    need = np.clip(((low ** 2).sum() / max(1e-9, (samples ** 2).sum()) - 0.8) * 5, 0, 1)
    if need == 0:
        return samples
    top = np.abs(low).max()
    over = band(np.tanh(6 * low / top) + 0.6 * np.abs(low) / top, 340, 1300)
    return samples + over * (0.25 * need * np.sqrt((low ** 2).sum() / max(1e-9, (over ** 2).sum())))


def level(samples, peak):
    return samples * (peak / max(1e-9, np.abs(samples).max()))
