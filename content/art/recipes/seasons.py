"""The four seasons of the realm: what each brings, seen from the same road before the city."""
import math
import random

import battlefield
import soldiers
import ui
import vista
import village
from battle_effects import fire
from brush import EARTH, GOLD, INDIGO, INK, LACQUER, MIST, PADDY, PARCHMENT, STONE, TILE, WOOD, blend, group, path
from close_up import timber
from realm import SNOW, dabs, foliage, season, use_season
from thickets import grove
from ui import block, tone
from village import HIGH, WIDE, face, standing

RAISED = 104                     # words lie over the lower third: all stands higher than in the village
RED = battlefield.ARMIES["red"]


def men(rows):
    """Soldiers as (x, z, kind, animation, picture); who has a sixth value looks to the left. No two neighbours have the same head."""
    def drawn(number, kind, animation, picture):
        looks = soldiers.looks(kind, "red")
        return soldiers.soldier(kind, looks[number % len(looks)], animation, picture)
    return [(z, ground_shadow(x, z, 1.5 if kind == "elephant" else 0.9 if kind == "cavalry" else 0.4)
             + standing(drawn(number, kind, animation, picture), x, z, 128, 1.7, bool(left))) for number, (x, z, kind, animation, picture, *left) in enumerate(rows)]


def ground_shadow(x, z, wide):
    px, py = village.at(x, 0, z)
    metre = village.LENS / z
    return f'<ellipse cx="{px + 0.15 * metre:.1f}" cy="{py:.1f}" rx="{wide * metre:.1f}" ry="{wide * 0.16 * metre:.1f}" fill="{INK}" opacity="0.3"/>'


def flags(*places):
    """Standards, each held upright by the earth and stones around its foot."""
    return [(z, ground_shadow(x, z, 0.62) + standing(battlefield.flag("red", 0, 0, 1, wave) + FOOTING, x, z, 150, 4.2)) for x, z, wave in places]


FOOTING = (path("M-17 4C-15-4-8-10 0-10S15-4 18 4C10 7-9 7-17 4Z", EARTH[0], INK, 1.2)
           + "".join(path(f"M{x - wide} {y}c0-{high} {2 * wide}-{high} {2 * wide} 0c-1 3-{2 * wide - 1} 3-{2 * wide} 0Z", STONE[tone], INK, 1.1)
                     for x, y, wide, high, tone in ((-9, 2, 6, 9, 1), (9, 1, 6.5, 10, 1), (0, 4, 6, 9, 2))))


def trees(draw, *places):
    return [(z, group(draw(high * village.LENS / z, seed), *village.at(x, 0, z))) for x, z, high, seed in places]


def leafy(high, seed):
    """A broad tree in the leaf of its season."""
    dice = random.Random(seed)
    crown = [(high * 0.44 * math.cos(a) * r, -high * 0.66 + high * 0.28 * math.sin(a) * r, high * dice.uniform(0.07, 0.11))
             for a, r in ((dice.uniform(0, math.tau), dice.uniform(0.1, 1) ** 0.6) for _ in range(40))]
    tips = [(reach * high, -high * tall) for reach, tall in ((-0.3, 0.62), (-0.08, 0.78), (0.12, 0.7), (0.32, 0.6))]
    return timber(high, tips, WOOD, dice) + foliage(sorted(crown, key=lambda clump: clump[1]), season["leaf"], 0.9, seed)


def bare(high, seed):
    """What stands without its leaves."""
    dice = random.Random(seed)
    tips = [(high * 0.46 * math.sin(lean), -high * (0.36 + 0.62 * math.cos(lean) * dice.uniform(0.8, 1))) for lean in (-1.1, -0.75, -0.45, -0.15, 0.15, 0.45, 0.75, 1.1)]
    return timber(high, tips, WOOD, dice)


def adrift(colours, count, seed, size=5.0):
    """Petals or leaves in the wind."""
    dice = random.Random(seed)
    return "".join(group(path("M-1 0Q0 -0.9 1 0Q0 0.6 -1 0Z", dice.choice(colours)), dice.uniform(0, WIDE), dice.uniform(60, 640),
                         size * dice.uniform(0.6, 1.5), dice.uniform(0, 180), opacity=f"{dice.uniform(0.6, 1):.2f}") for _ in range(count))


def scene(name, sky, haze, rice, grass, things, over=""):
    """Sky, land and those who stand on it."""
    use_season(name)
    land = (village.sky(sky) + village.hills(haze) + village.hedge(season["leaf"]) + village.fields(rice) + village.meadow(grass)
            + village.tufts(60, lambda x, z: True, grass) + village.in_order(things()))
    return ui.drawing(WIDE, HIGH, f"<defs>{soldiers.tones()}</defs>" + block(0, HIGH - RAISED - 2, WIDE, RAISED + 2, grass[-1]) + block(0, 0, WIDE, HIGH - RAISED, sky[0])
                      + group(land, 0, -RAISED) + over)


def spring():
    """Peach trees in flower, and men who have never been as strong."""
    things = lambda: (
        trees(village.blossoming, (-8.9, 15.4, 5.2, 4), (9.1, 15.6, 5.0, 8), (-13, 21, 5.6, 3), (13.6, 21, 5.6, 5), (4.5, 30, 5, 6), (-6, 32, 5, 7))
        + men([(x, 14.6, "elephant", "Win", 1) for x in (-3.2,)] + [(4.7, 11.5, "cavalry", "Win", 1), (2.5, 12.1, "cavalry", "Win", 2)]
              # One rank, with air between the men, so that each can be told and the elephant's feet are seen.
              + [(-5.1 + i * 1.24, 11.0, ("archer", "infantry", "swordsman")[i % 3], ("Win", "Rest", "Win", "Idle", "Call", "Win")[i], (i * 5 + 1) % 4, *back)
                 for i, back in enumerate(((), (), (), (), (1,), ()))])
        + flags((-5.6, 13.4, 1), (-0.4, 15.6, 2.5), (5.9, 13.2, 4)))
    petals = [blend(LACQUER[2], PARCHMENT[2], share) for share in (0.45, 0.65, 0.85)]
    return scene("spring", (blend(LACQUER[2], PARCHMENT[2], 0.35), blend(LACQUER[2], PARCHMENT[2], 0.62), PARCHMENT[2], MIST), blend(MIST, LACQUER[2], 0.12),
                 PADDY, village.GRASS, things, adrift(petals, 90, 3))


def summer():
    """High sun over the rice, and all hands in it."""
    rice = lambda: [(z, "".join(rice_plant(x * 0.52 + z % 1, z, x) for x in range(-14, 15))) for z in (9.2, 9.8, 10.5, 13.2, 14, 15, 16.2, 17.6, 19.2)]
    things = lambda: (
        rice() + men([(-4.6, 11.6, "peasant", "Attack", 1), (-2.9, 12.3, "peasant", "Attack", 2), (-0.6, 11.5, "peasant", "March", 2), (1.1, 12.4, "peasant", "Attack", 2, 1),
                        (3.5, 11.7, "peasant", "Attack", 1, 1), (5.0, 12.2, "peasant", "March", 5, 1)])
        + [(z, standing(village.areca(100, seed), x, z, 100, high)) for x, z, high, seed in ((-9.4, 17, 4.6, 1), (-4.2, 27, 7, 2), (9.2, 17, 4.7, 3), (-15, 27.5, 8, 4), (6.4, 27, 7, 5))]
        + [(26, village.house(8, 26, 7)), (28, village.house(-15, 28, 7))])
    return scene("summer", (blend(GOLD[1], LACQUER[2], 0.35), GOLD[2], GOLD[3], PARCHMENT[2]), blend(MIST, GOLD[3], 0.5), PADDY, village.GRASS, things)


def rice_plant(x, z, seed):
    dice = random.Random(seed * 31 + round(z * 10))
    px, py = village.at(x + dice.uniform(-0.08, 0.08), 0, z)
    size = village.LENS / z * 0.62
    blades = ears = ""
    for lean in (-0.34, -0.2, -0.06, 0.08, 0.22, 0.36):
        tip = size * lean * dice.uniform(0.8, 1.2), -size * dice.uniform(0.75, 1)
        blades += f"M0 0Q{tip[0] * 0.2:.1f} {tip[1] * 0.7:.1f} {tip[0]:.1f} {tip[1]:.1f}"
        ears += f"M{tip[0] * 0.9:.1f} {tip[1]:.1f}q{size * 0.1:.1f} {-size * 0.03:.1f} {size * 0.15:.1f} {size * 0.16:.1f}"
    return group(path(blades, "none", PADDY[0], size * 0.05) + path(blades, "none", PADDY[2], size * 0.02) + path(ears, "none", GOLD[0], size * 0.07) + path(ears, "none", GOLD[2], size * 0.045), px, py)


def autumn():
    """The harvest is in, the roads are dry: an army marches."""
    stubble = blend(GOLD[2], EARTH[2], 0.4), blend(GOLD[1], EARTH[1], 0.5), blend(EARTH[0], GOLD[0], 0.4), blend(EARTH[0], WOOD[0], 0.6)
    step = lambda i: (i * 3) % 8
    things = lambda: (
        trees(leafy, (-9.4, 17, 6, 4), (10, 17.5, 6.4, 8), (-13.5, 24, 7, 3), (14, 25, 7, 5), (5, 34, 6, 6), (-5, 36, 6, 7))
        + [(z, battlefield.straw(*village.at(x, 0, z), 44 / z)) for x, z in ((-7.6, 19), (7.2, 20), (-3, 24))]
        + men([(-3.1, 13.6, "elephant", "Run", 2), (2.4, 13.8, "elephant", "Run", 5)]
              + [(5.6, 12.4, "cavalry", "Run", 1), (3.6, 12.0, "cavalry", "Run", 4)]
              + [(-6.2 + i * 1.0, 11.2, ("infantry", "archer", "swordsman")[i // 3 % 3], "March", step(i)) for i in range(9)])
        + flags((-7.4, 12.2, 2), (0.1, 15.8, 1), (7.6, 15.4, 3)))
    return scene("autumn", (blend(LACQUER[1], GOLD[0], 0.3), blend(LACQUER[2], GOLD[2], 0.5), GOLD[2], GOLD[3]), blend(MIST, GOLD[2], 0.5),
                 (blend(GOLD[0], EARTH[0], 0.4), GOLD[1], GOLD[2]), stubble, things, adrift((LACQUER[2], GOLD[1], GOLD[2]), 60, 5, 6))


def wall(left, right, z, high):
    """The city's wall from outside, with its merlons."""
    brick = tuple(blend(shade, MIST, 0.12) for shade in TILE)
    body = face([(left, 0, z), (right, 0, z), (right, high, z), (left, high, z)], brick[1])
    courses = "".join(village.line([(left, high * k / 9, z), (right, high * k / 9, z)]) for k in range(1, 9))
    dice = random.Random(3)
    joints = "".join(village.line([(x, high * k / 9, z), (x, high * (k + 1) / 9, z)]) for k in range(9) for x in (left + dice.uniform(0, 1) + i * 1.1 for i in range(int((right - left) / 1.1))))
    body += path(courses + joints, "none", brick[0], 1.6, opacity=0.7)
    x = left
    while x + 0.8 <= right:
        body += face([(x, high, z), (x + 0.8, high, z), (x + 0.8, high + 0.7, z), (x, high + 0.7, z)], brick[1], width=1.8)
        body += path(village.line([(x, high + 0.7, z), (x + 0.8, high + 0.7, z)]), "none", SNOW[2], 7)
        x += 1.3
    return body


def scaffold(left, right, z, high):
    poles = "".join(village.line([(x, 0, z), (x, high, z)]) for x in (left + (right - left) * k / 4 for k in range(5)))
    planks = "".join(village.line([(left - 0.3, level, z), (right + 0.3, level, z)]) for level in (high * 0.34, high * 0.7))
    braces = "".join(village.line([(left + (right - left) * k / 4, high * (k % 2) * 0.7, z), (left + (right - left) * (k + 1) / 4, high * (1 - k % 2) * 0.7, z)]) for k in range(4))
    return "".join(path(d, "none", INK, wide + 3) + path(d, "none", colour, wide) for d, wide, colour in ((braces, 3, WOOD[1]), (poles, 5, WOOD[2]), (planks, 9, EARTH[1])))


def winter():
    """Snow falls: the wall is mended, iron is forged, and nobody marches."""
    white = SNOW[2], SNOW[2], SNOW[1], blend(SNOW[0], SNOW[1], 0.6)
    haze = blend(MIST, INDIGO[2], 0.22)
    x, y = village.at(0.3, 0, 11.6)
    tent = battlefield.tent(0, 0, 1, RED["coat"], RED["trim"])
    on_planks = [(18.3, group(soldiers.soldier("peasant", "red", pose, 2), *village.at(px, level, 18.3), village.LENS / 18.3 * 1.7 / 128))
                 for px, level, pose in ((-7.2, 1.65, "Attack"), (-5.6, 3.35, "March"))]
    things = lambda: (
        [(19, wall(-26, -2.4, 19, 4.2)), (18.4, scaffold(-9.4, -4.2, 18.4, 4.6))] + on_planks
        + trees(leafy, (12.6, 20, 6, 8), (4.4, 28, 6, 3)) + trees(bare, (8.2, 15, 4.6, 4), (-8.2, 13.4, 4.4, 5))
        + [(z, standing(tent, px, z, 92, 3.4)) for px, z in ((5.4, 24), (9.2, 21))]
        + [(z, standing(grove(seed), px, z, 180, 8)) for px, z, seed in ((14, 30, 2), (2, 40, 3))]
        + men([(-4.6, 12.6, "peasant", "Attack", 2), (-2.9, 12.2, "peasant", "March", 1, 1), (-1.4, 11.7, "infantry", "Idle", 1), (-0.7, 12.7, "swordsman", "Idle", 3),
               (1.9, 11.8, "archer", "Idle", 2, 1), (2.9, 12.4, "infantry", "Idle", 0, 1), (4.6, 12, "peasant", "Attack", 2)]))
    glow = vista.disc(x, y - RAISED - 30, 240, tone((GOLD[2], 0.5), (GOLD[1], 0.2), (GOLD[1], 0), way="round"))
    veil = vista.mist(250, 190, MIST, 0.45)
    dice = random.Random(9)
    flakes = "".join(dabs([(dice.uniform(0, WIDE), dice.uniform(0, HIGH)) for _ in range(90)], SNOW[2], size, opacity=0.85) for size in (2.6, 4, 6))
    return scene("winter", (blend(INDIGO[1], MIST, 0.3), blend(INDIGO[2], MIST, 0.45), haze, MIST), haze, SNOW, white, things,
                 veil + glow + group(fire(2), x, y - RAISED, 1.25) + flakes)


SEASONS = {1: spring, 2: summer, 3: autumn, 4: winter}
