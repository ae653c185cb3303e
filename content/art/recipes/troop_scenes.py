"""What a strategy does to a whole troop, in small pictures that the game strews among its men: light on the ground,
arrows, smoke, water at their feet; and the sparks where two troops clash.

Each scene has its size, the point that stands on the ground, and how many pictures it has.
"""
import math
import random

from brush import GOLD, INK, LACQUER, PARCHMENT, group, path, star, svg
from joints import CREAM, STEEL, dot, tones
from show_parts import DEFS, DUST, FOAM, SMOKE, clods, dust, ease, pool, puffed, stone, tuft

SHAFT = "#D9B47C"


def arrow(length=104, head=True):
    """Its point is at (0, 0), it flies to the right."""
    tail, point = -length, path("M-20-8L4 0L-20 8L-14 0Z", STEEL[2], INK, 2.4) if head else ""
    return (path(f"M{tail} 0H-8", "none", INK, 8) + path(f"M{tail} 0H-8", "none", SHAFT, 4) + point
            + path(f"M{tail - 4}-12L{tail + 22}-11L{tail + 34} 0L{tail + 22} 11L{tail - 4} 12L{tail + 6} 0Z", CREAM[2], INK, 3)
            + path(f"M{tail + 4}-9L{tail + 12}-9L{tail + 20} 0L{tail + 12} 9L{tail + 4} 9L{tail + 13} 0Z", LACQUER[2]))


def arrow_flies(_):
    streak = "".join(path(f"M-96 {y}L{-232 - 30 * n} {y * 0.3:.1f}L-96 {y + 5}Z", PARCHMENT[2], opacity=see) for n, (y, see) in enumerate(((-6, 0.75), (2, 0.6))))
    return streak + arrow()


def arrow_stands(_):
    """In the ground, its feathers up."""
    return pool("shade", 22, 8, 2) + group(arrow(92, False), 4, 6, 1, 64) + tuft(0, 0, 4, 1, 13)


def arrow_sticks(_):
    """In a shield or a saddle; its point is not seen."""
    return group(path("M-58 0H0", "none", INK, 8) + path("M-58 0H0", "none", SHAFT, 4) + path("M-64-12L-40-11L-28 0L-40 11L-64 12L-54 0Z", CREAM[2], INK, 3)
                 + path("M-56-9L-48-9L-40 0L-48 9L-56 9L-47 0Z", LACQUER[2]), 0, 0, 0.85, 40)


def rock_flies(_):
    return stone(0, 0, 1.3, 20)


def rock_lies(_):
    return pool("shade", 46, 6, 2) + stone(0, -16, 1.3, 70) + tuft(0, 6, 8, 1, 26)


def smoke(t):
    """A column over a fire that goes round: what leaves it above begins anew below."""
    thick, thin, dice = [], [], random.Random(6)
    for n in range(24):
        rise, side = (n / 24 + t / 4) % 1, dice.uniform(-1, 1)
        size = (12 + 24 * rise) * min(1, rise * 6) * min(1, (1 - rise) * 3) * dice.uniform(0.8, 1.15)
        (thin if rise > 0.6 else thick).append((-24 + 80 * rise ** 1.4 + side * (10 + 22 * rise), -34 - 238 * rise, size))
    return puffed(thin, SMOKE, 0.45) + puffed(thick, SMOKE, 0.72)


def splash(t):
    """Water that breaks around somebody's legs."""
    text, dice = pool("water", 64, 0, 0, min(1, (1 - t) * 2.4), 0.34), random.Random(4)
    for _ in range(9):
        side, up = dice.uniform(-1, 1), dice.uniform(0.5, 1)
        text += path(dot(round(side * 66 * (0.3 + t), 1), round(-230 * up * t * (1 - t) - 6, 1), round(6.5 * (1 - t * 0.6), 1)), FOAM[2], FOAM[0], 2)
    return text + dust(t, 3, 46, FOAM, 34)


def clash(t):
    """Iron on iron: a flash, sparks that fly to both sides, and the dust of those who stagger."""
    dice, burst, puffs = random.Random(12), ease(t / 0.2), []
    for n in range(15):
        side = n / 7 - 1
        size = (27 - 11 * side * side) * math.sin(math.pi * min(1, 0.3 + t * 0.6)) * dice.uniform(0.75, 1.15)
        puffs.append((side * 112 * (0.45 + 0.55 * t ** 0.5), -10 - (1 - side * side) * 74 * t ** 0.7 * dice.uniform(0.2, 1), size))
    text = pool("gleam", 90, 0, 2, 1 - t * 1.6, 0.34) + puffed(puffs, DUST, 0.92 * (1 - t ** 2)) + clods(t * 1.1, 5, 80, 110, 9)
    if t < 0.4:
        rays = path(star(7, 60 * burst, 13), GOLD[2]) + path(star(7, 44 * burst, 13), "#FFFDF0")
        text += group(rays, 0, -72, 1, 30 * t, opacity=f"{1 - (t / 0.4) ** 3:.2f}")
    for _ in range(18):
        angle, fast = dice.uniform(-2.9, -0.25), dice.uniform(110, 210)
        x, y = fast * t * math.cos(angle) * 1.2, fast * t * math.sin(angle) + 170 * t * t - 72
        turn = math.degrees(math.atan2(fast * math.sin(angle) + 340 * t, fast * math.cos(angle) * 1.2))
        text += group(path("M-22 0L0-3.6L9 0L0 3.6Z", GOLD[3], GOLD[0], 1), x, min(y, 0), 1.1 * (1 - t * 0.5), turn, opacity=f"{min(1, (1 - t) * 2):.2f}")
    return text


def light(_):
    """Lies on the ground under a troop; the game gives it its colour."""
    return '<ellipse rx="190" ry="76" fill="url(#white)"/>'


WHITE = ('<radialGradient id="white"><stop offset="0" stop-color="#FFFFFF" stop-opacity="0.95"/><stop offset="0.5" stop-color="#FFFFFF" stop-opacity="0.72"/>'
         '<stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>')

# How each is drawn, how many pictures it has, and the size of one with its point on the ground.
SCENES = {
    "arrow-flies": (arrow_flies, 1, (320, 40), (300, 20)), "arrow-stands": (arrow_stands, 1, (120, 130), (70, 114)),
    "arrow-sticks": (arrow_sticks, 1, (90, 90), (70, 70)), "smoke": (smoke, 9, (190, 340), (80, 325)),
    "rock-flies": (rock_flies, 1, (80, 80), (40, 40)), "rock-lies": (rock_lies, 1, (120, 90), (60, 66)),
    "splash": (splash, 6, (180, 120), (90, 90)), "clash": (clash, 8, (360, 260), (180, 220)), "light": (light, 1, (384, 156), (192, 78)),
}


def strip(name):
    """All pictures of a scene, one beside the other."""
    draw, count, (wide, high), (x, y) = SCENES[name]
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * wide}" width="{wide}" height="{high}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw((i + 0.5) / count), i * wide + x, y)}</g>' for i in range(count))
    return svg(wide * count, high, cells, windows + tones() + DEFS + WHITE)
