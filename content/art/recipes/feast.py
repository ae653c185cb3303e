"""A small feast for a reward: gold dust, a flaring drum, petals. Played once, fifteen pictures a second.

0, 0 is the middle of what is given; `t` runs from 0 to 1.
"""
import math
import random

from brush import GOLD, JADE, LACQUER, PARCHMENT, group, path, star, svg
from parts import PEACH
from joints import dot


def dust(t):
    """Gold dust rises once from a cell of 80."""
    dice, text = random.Random(9), ""
    for _ in range(34):
        x, begin, size, high = dice.uniform(-52, 52), dice.uniform(0, 0.35), dice.uniform(1.6, 4.6), dice.uniform(50, 120)
        life = (t - begin) / 0.65
        if 0 < life < 1:
            y = 36 - high * (1 - (1 - life) ** 2) + 14 * life * life
            text += group(path(star(4, size * 1.5, size * 0.5) if size > 3.4 else dot(0, 0, size * 0.7), dice.choice(GOLD[1:])), x * (1 + 0.3 * life), y, 1,
                          200 * life, opacity=f"{math.sin(math.pi * life) ** 0.5:.2f}")
    return text


def flare(t):
    """The star of the drum opens behind what was won, its ring runs outward."""
    grown, gone = 1 - (1 - t) ** 3, (1 - t) ** 0.8
    text = "".join(path(f"M{-4 * gone:.1f} {-30 * grown:.1f}L0 {-(60 + 60 * grown):.1f}L{4 * gone:.1f} {-30 * grown:.1f}Z", GOLD[2], transform=f"rotate({i * 22.5 + t * 12:.1f})",
                        opacity=f"{gone:.2f}") for i in range(16))
    for reach, colour, width in ((grown, GOLD[3], 6), (grown * 0.82, GOLD[2], 3), (grown * 0.66, LACQUER[2], 3)):
        text += path(dot(0, 0, round(24 + 92 * reach, 1)), "none", colour, round(width * gone + 0.4, 1), opacity=f"{gone:.2f}")
    return path(star(16, 56 + 30 * grown, 34), GOLD[3], opacity=f"{0.8 * gone:.2f}") + text


def petals(t):
    """Peach petals for a new level."""
    dice, text = random.Random(4), ""
    for _ in range(22):
        x, begin, size, side = dice.uniform(-110, 110), dice.uniform(0, 0.4), dice.uniform(6, 11), dice.choice((-1, 1))
        life = (t - begin) / 0.6
        if 0 < life < 1:
            turn = life * 300 * side + dice.uniform(0, 180)
            colour = dice.choice((PEACH[1], PEACH[2], PARCHMENT[2], GOLD[2]))
            text += group(path(f"M0 {-size}C{size} {-size * 0.6:.1f} {size * 0.7:.1f} {size * 0.5:.1f} 0 {size}C{-size * 0.7:.1f} {size * 0.5:.1f} {-size} {-size * 0.6:.1f} 0 {-size}Z", colour),
                          x + 22 * math.sin(life * 5) * side, -112 + 224 * life, 1, turn, opacity=f"{min(1, 4 * life, 4 * (1 - life)):.2f}")
    return text


def leaf_gold(t):
    """A thing grows: jade lights run up its sides."""
    text = ""
    for side in (-1, 1):
        for i in range(5):
            life = (t * 1.5 - i * 0.12)
            if 0 < life < 1:
                text += group(path("M0-12L8 4L0 0L-8 4Z", JADE[2]), side * (44 + 6 * math.sin(i)), 60 - 120 * life, 1.2 - 0.1 * i, 0, opacity=f"{math.sin(math.pi * life):.2f}")
    return text


#        draw, pictures, side of the square it needs
FEAST = {"feast-dust": (dust, 14, 190), "feast-flare": (flare, 10, 250), "feast-petals": (petals, 16, 260), "feast-growth": (leaf_gold, 10, 150)}


def strip(name):
    draw, count, side = FEAST[name]
    cells = "".join(group(draw((i + 0.5) / count), i * side + side / 2, side / 2) for i in range(count))
    return svg(side * count, side, cells)
