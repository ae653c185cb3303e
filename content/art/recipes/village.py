"""The village, seen by somebody who stands in its street: what lies behind those who speak or wait there.

World: x runs right, y up, z away from the eye, all in metres.
"""
import math
import random

from battlefield import straw, stroke, tuft
from battlefield import tree as far_tree
from brush import BRONZE, EARTH, GOLD, INK, LACQUER, MIST, PADDY, PARCHMENT, STONE, TILE, WATER, WOOD, blend, group, path, smooth
from buildings import jar
from close_up import areca, timber
from realm import buffalo, dabs, foliage, person, season, use_season
from thickets import grove
from ui import bird, block, disc, drum, tone
from vista import cloud, mist, range_of, scatter

WIDE, HIGH = 1280, 720
HORIZON, EYE, LENS = 424, 1.6, 1000
SUN = 742, 262, 96
STEP = 0.22                     # how high the houses' floors lie
THATCH = blend(EARTH[0], WOOD[1], 0.4), blend(EARTH[1], GOLD[1], 0.45), blend(EARTH[2], GOLD[2], 0.4)
CLAY = blend(EARTH[0], WOOD[1], 0.35), blend(EARTH[1], PARCHMENT[0], 0.35), blend(EARTH[2], PARCHMENT[1], 0.5)
SOIL = blend(EARTH[0], WOOD[1], 0.25), blend(EARTH[1], EARTH[0], 0.3), blend(EARTH[2], GOLD[2], 0.2)


def at(x, y, z):
    return WIDE / 2 + LENS * x / z, HORIZON + LENS * (EYE - y) / z


def line(points):
    return "M" + "L".join("{:.1f} {:.1f}".format(*at(*point)) for point in points)


def face(points, fill, edge=INK, width=2.0, **more):
    return path(line(points) + "Z", fill, edge, width, **more)


def standing(drawing, x, z, high, size, mirror=False):
    """A flat drawing whose `high` units are `size` metres."""
    return group(drawing, *at(x, 0, z), LENS / z * size / high, mirror=mirror)


def in_order(things):
    """Pairs of (z, drawing), the nearest last."""
    return "".join(drawing for _, drawing in sorted(things, key=lambda thing: -thing[0]))


# ---------------------------------------------------------------- houses

def between(a, b, share):
    return tuple(p + (q - p) * share for p, q in zip(a, b))


def slope(low, top, tones, seed, strands=46):
    """Thatch from its eaves, `low`, up to the ridge: both are the two ends of a line, seen from left to right."""
    dice = random.Random(seed)
    body = face([*low, *reversed(top)], tones[1])
    rows = ["", "", ""]
    for _ in range(strands * 5):
        share, start = dice.random(), dice.uniform(0, 0.86)
        foot, head = between(*low, share), between(*top, share)
        rows[dice.choice((0, 0, 2))] += line([between(foot, head, start), between(foot, head, min(1, start + dice.uniform(0.08, 0.2)))])
    body += path(rows[0], "none", tones[0], 1.3, opacity=0.55) + path(rows[2], "none", tones[2], 1.5, opacity=0.75)
    for course in (0.3, 0.56, 0.8):
        body += path(line([between(low[0], top[0], course), between(low[1], top[1], course)]), "none", tones[0], 2, opacity=0.4)
    thick = [(x, y - 0.24, z) for x, y, z in low]
    return body + face([*low, *reversed(thick)], tones[0]) + path(line([between(*low, 0.01), between(*low, 0.99)]), "none", tones[2], 1.8)


def terrace(left, right, z, back, east):
    """The stone step around a house."""
    end = right if east else left
    return (face([(left, STEP, z), (right, STEP, z), (right, STEP, back), (left, STEP, back)], STONE[2], width=1.4)
            + face([(left, STEP, z), (right, STEP, z), (right, 0, z), (left, 0, z)], STONE[0], width=1.4)
            + face([(end, STEP, z), (end, STEP, back), (end, 0, back), (end, 0, z)], STONE[0], width=1.4))


def front(x, right, z, high):
    """Clay between posts, barred windows, and a door that stands open; all above the terrace."""
    upright = lambda left, to, low, top: [(left, low, z), (to, low, z), (to, top, z), (left, top, z)]
    dark = blend(WOOD[0], INK, 0.4)
    body, bays = face(upright(x, right, STEP, high), CLAY[1]), round((right - x) / 1.5)
    bay = (right - x) / bays
    for number in range(bays):
        left = x + number * bay
        if number in (bays // 2 - 1, bays // 2):
            leaf = left + bay * (0.02 if number < bays // 2 else 0.66)
            body += face(upright(left, left + bay, STEP, high), dark, None) + face(upright(leaf, leaf + bay * 0.32, STEP, high - 0.3), WOOD[1], INK, 1.4)
        else:
            body += face(upright(left + bay * 0.24, left + bay * 0.76, 1.0, 1.75), dark, WOOD[1], 3)
            body += path("".join(line([(left + bay * k, 1.0, z), (left + bay * k, 1.75, z)]) for k in (0.37, 0.5, 0.63)), "none", WOOD[2], 2)
    for number in range(bays + 1):
        post = line([(x + number * bay, STEP, z - 0.05), (x + number * bay, high, z - 0.05)])
        body += path(post, "none", INK, 170 / z) + path(post, "none", WOOD[1], 110 / z) + group(path(post, "none", WOOD[2], 1.8), -1.2, 0)
    return body + face(upright(x, right, high - 0.62, high), INK, None, opacity=0.42)


DEEP, HIGH_WALL, OVER = 5, 2.3, 0.8        # of every house; how far its straw stands out


def front_slope(x, z, wide):
    """The eaves and the ridge of a house, each from left to right."""
    left, right, ridge = x - OVER, x + wide + OVER, HIGH_WALL + 2.5
    return (((left, HIGH_WALL - 0.12, z - OVER), (right, HIGH_WALL - 0.12, z - OVER)),
            ((left + 2.1, ridge, z + DEEP / 2), (right - 2.1, ridge, z + DEEP / 2)))


def roof(x, z, wide, east):
    """Straw on all sides, bound along the ridge; `east` when its right end is seen."""
    low, top = front_slope(x, z, wide)
    (x, eaves, z), (right, _, _), back = *low, z + DEEP + OVER
    if east:
        body = slope((low[1], (right, eaves, back)), (top[1], top[1]), (blend(THATCH[0], INK, 0.25), blend(THATCH[0], THATCH[1], 0.25), THATCH[1]), 1, 16)
    else:
        body = slope(((x, eaves, back), low[0]), (top[0], top[0]), (THATCH[1], blend(THATCH[1], THATCH[2], 0.6), THATCH[2]), 1, 16)
    body += slope(low, top, THATCH, round(z))
    crest = line([between(*top, -0.03), between(*top, 1.03)])
    body += path(crest, "none", INK, 260 / z) + path(crest, "none", THATCH[0], 180 / z) + group(path(crest, "none", THATCH[2], 50 / z), 0, -50 / z)
    rods, reach = "", 200 / z
    for k in range(1, 8):
        px, py = at(*between(*top, k / 8))
        rods += "".join(f"M{px - lean:.1f} {py + reach:.1f}L{px + lean * 0.5:.1f} {py - reach:.1f}" for lean in (reach, -reach))
    return body + path(rods, "none", WOOD[1], 50 / z)


def house(x, z, wide):
    """A house of the village; x is its left corner, z its front."""
    right, back, high = x + wide, z + DEEP, HIGH_WALL
    east = right < 0                                # which of its ends is seen from the street
    end = right if east else x
    side = lambda low, top: [(end, low, z), (end, low, back), (end, top, back), (end, top, z)]
    shadow = face([(x, 0, z - 1), (right + 1.7, 0, z - 1), (right + 1.7, 0, back), (x, 0, back)], INK, None, opacity=0.22)
    return (shadow + terrace(x - 0.2, right + 0.2, z - 0.6, back, east) + face(side(STEP, high), CLAY[0 if east else 2]) + front(x, right, z, high)
            + face(side(high - 0.6, high), INK, None, opacity=0.36) + roof(x, z, wide, east))


def gate(x, z):
    """Where the street leaves the village: two piers of brick, and a small roof of tiles."""
    brick = blend(blend(TILE[2], EARTH[2], 0.65), MIST, 0.15)
    box = lambda left, to, low, top, fill: face([(left, low, z), (to, low, z), (to, top, z), (left, top, z)], fill, width=1.4)
    body = box(x - 2.6, x + 2.6, 0, 3.5, brick)
    px, py = at(x, 0, z)
    metre = LENS / z
    body += path(f"M{px - 1.3 * metre:.1f} {py:.1f}v{-1.7 * metre:.1f}a{1.3 * metre:.1f} {1.2 * metre:.1f} 0 0 1 {2.6 * metre:.1f} 0v{1.7 * metre:.1f}Z", blend(PADDY[2], MIST, 0.5), INK, 1.4)
    curve = lambda half, low, high: (f"M{px - half * metre:.1f} {py - (low + 0.5) * metre:.1f}Q{px - half * 0.7 * metre:.1f} {py - low * metre:.1f} {px - half * 0.6 * metre:.1f} {py - high * metre:.1f}"
                                     f"H{px + half * 0.6 * metre:.1f}Q{px + half * 0.7 * metre:.1f} {py - low * metre:.1f} {px + half * metre:.1f} {py - (low + 0.5) * metre:.1f}Q{px:.1f} {py - (low - 0.5) * metre:.1f} {px - half * metre:.1f} {py - (low + 0.5) * metre:.1f}Z")
    body += path(curve(3.7, 3.4, 4.5), TILE[1], INK, 1.4) + box(x - 1.5, x + 1.5, 4.4, 5.3, brick) + path(curve(2.6, 5.2, 6.3), TILE[1], INK, 1.4)
    return body


# ---------------------------------------------------------------- what grows

def blossoming(high, seed):
    """A peach tree in the first warm days: a wide crown of flowers in layers, boughs and air between them, and the first petals on the ground."""
    dice = random.Random(seed)
    dark, flower, light = season["flower"]
    boughs = [(reach * high, -high * tall * dice.uniform(0.94, 1.04)) for reach, tall in ((-0.42, 0.56), (-0.27, 0.76), (-0.06, 0.9), (0.14, 0.84), (0.3, 0.7), (0.43, 0.54))]
    clumps = [(x * part + dice.uniform(-0.08, 0.08) * high, y * (0.3 + 0.7 * part) + dice.uniform(-0.04, 0.06) * high, high * dice.uniform(0.045, 0.075))
              for x, y in boughs for part in (0.62, 0.78, 0.78, 0.9, 0.9, 1, 1, 1.05)]
    clumps.sort(key=lambda clump: clump[1])
    petals = [(x + r * dice.uniform(-1, 1), y + r * dice.uniform(-0.9, 0.9)) for x, y, r in clumps for _ in range(8)]
    shed = [(dice.uniform(-0.42, 0.42) * high, dice.uniform(-0.01, 0.035) * high) for _ in range(30)]
    return (timber(high, boughs, WOOD, dice, 0.066) + dabs(shed, light, high * 0.009)
            + foliage(clumps, (blend(dark, flower, 0.5), blend(flower, light, 0.25), light), high * 0.004, seed) + dabs(petals, blend(light, PARCHMENT[2], 0.6), high * 0.011))


def fence(x, z, to_x, to_z, high=1.1):
    """Split bamboo, bound with two rods."""
    count, body = round(math.hypot(to_x - x, to_z - z) / 0.2), ""
    dice = random.Random(round(x * 7 + z))
    spots = [between((x, z), (to_x, to_z), i / count) for i in range(count + 1)]
    poles = "".join(line([(px, 0, pz), (px + dice.uniform(-0.04, 0.04), high * dice.uniform(0.86, 1.1), pz)]) for px, pz in spots)
    rods = "".join(line([(x, high * level, z), (to_x, high * level, to_z)]) for level in (0.35, 0.75))
    near = 20 / min(z, to_z)
    for d, colour in ((poles, blend(EARTH[1], PADDY[1], 0.3)), (rods, EARTH[2])):
        body += path(d, "none", INK, 5 * near) + path(d, "none", colour, 2.8 * near)
    return body


# ---------------------------------------------------------------- the land

def fields(rice=PADDY):
    """Young rice and water between dykes, as far as the hills."""
    dice, body = random.Random(12), block(0, HORIZON - 1, WIDE, 110, tone(blend(rice[2], MIST, 0.6), rice[1]))
    rows = (260, 150, 100, 72, 54, 42, 33, 26, 20)
    for back, front in zip(rows, rows[1:]):
        x = -back * 0.9 + dice.uniform(0, 10)
        while x < back * 0.9:
            wide = dice.uniform(0.16, 0.34) * back
            far = min(0.75, back / 240)
            flooded = dice.random() < 0.36
            colour = blend(WATER[2], GOLD[3], 0.45) if flooded else dice.choice((rice[1], rice[2], blend(rice[1], rice[2], 0.5)))
            body += face([(x, 0, back), (x + wide, 0, back), (x + wide, 0, front), (x, 0, front)], blend(colour, MIST, far), blend(blend(EARTH[0], rice[0], 0.5), MIST, far), 1 + 50 / front)
            blades = ""
            for k in range(1, 6):
                depth = 1 / (1 / back + (1 / front - 1 / back) * k / 6)
                px, step = x + 0.5, 0.02 * depth
                while px < x + wide - 0.5:
                    blades += line([(px, 0, depth), (px + dice.uniform(-0.1, 0.1), 0.38, depth)])
                    px += step * dice.uniform(0.7, 1.3)
            body += path(blades, "none", blend(rice[0], MIST, far), 1 + 12 / front, opacity=0.35 if flooded else 0.6)
            x += wide
    return body


GRASS = blend(PADDY[1], PADDY[2], 0.2), blend(PADDY[0], PADDY[1], 0.6), blend(PADDY[0], BRONZE[0], 0.25), blend(PADDY[0], BRONZE[0], 0.65)


def meadow(grass=GRASS):
    """Grass from the fields to the eye; calm there, where words lie."""
    dice = random.Random(7)
    body = path(smooth([(x, 500 + dice.uniform(-3, 3)) for x in range(-40, 1340, 60)]) + f"V{HIGH}H-40Z", tone(*grass))
    for _ in range(60):
        z = 1 / dice.uniform(1 / 13, 1 / 5)
        x, y = at(dice.uniform(-0.7, 0.7) * z, 0, z)
        body += stroke(x, y, 900 / z, 50 / z, dice.choice((PADDY[2], PADDY[0], blend(PADDY[0], BRONZE[0], 0.5))), 0.14)
    return body


def way(z):
    """Where the street runs: from the gate straight on, then past the eye on its right."""
    return 0.2 + 22 / z ** 1.2


def street():
    """Trodden earth, and the grass beside it."""
    dice, depths = random.Random(11), (84, 50, 34, 25, 19, 14, 10.5, 8, 6, 4.6, 3.4)
    bank = lambda side: [at(way(z) + side * dice.uniform(1.05, 1.2), 0, z) for z in depths]
    body = path(smooth(bank(-1)) + "L" + smooth(bank(1)[::-1])[1:] + "Z", tone(blend(SOIL[2], MIST, 0.25), SOIL[2], SOIL[1], SOIL[0]), blend(SOIL[0], PADDY[0], 0.5), 3)
    for _ in range(60):
        z = 1 / dice.uniform(1 / 50, 1 / 4.6)
        x, y = at(way(z) + dice.uniform(-0.8, 0.7), 0, z)
        body += stroke(x, y, dice.uniform(150, 500) / z, 25 / z, dice.choice((SOIL[0], SOIL[2])), 0.4)
    return body + tufts(46, lambda x, z: abs(x - way(z)) > 1.9)


def tufts(count, grows, grass=GRASS):
    """Families of grass, where `grows` says so."""
    dice, body = random.Random(5), ""
    for _ in range(count):
        z = 1 / dice.uniform(1 / 18, 1 / 8.5)
        x = dice.uniform(-0.68, 0.68) * z
        if grows(x, z):
            body += "".join(tuft(*at(x + dice.gauss(0, 0.25), 0, z + dice.uniform(-0.2, 0.2)), 11 / z * dice.uniform(0.7, 1.2), (grass[2], grass[0])) for _ in range(dice.randrange(2, 5)))
    return body


MORNING = blend(LACQUER[2], GOLD[1], 0.45), blend(GOLD[1], GOLD[2], 0.6), GOLD[2], GOLD[3], MIST


def sky(colours=MORNING, sun=SUN):
    """From the highest down to the horizon; the drum is its sun."""
    x, y, r = sun
    body = block(0, 0, WIDE, HORIZON + 10, tone(*colours))
    body += disc(x, y, r * 3.4, tone((GOLD[3], 0.9), (GOLD[3], 0.35), (GOLD[3], 0), way="round"))
    body += disc(x, y, r, tone(PARCHMENT[2], GOLD[3], way="light")) + drum(x, y, r, blend(GOLD[1], GOLD[2], 0.4), 0.75)
    body += cloud(470, 130, 0.9, PARCHMENT[2], 0.75) + cloud(1010, 170, 1.0, PARCHMENT[2], 0.7, True) + cloud(150, 90, 1.1, PARCHMENT[2], 0.6, True)
    for bx, by, size in ((880, 120, 50), (930, 96, 40), (968, 118, 34)):
        body += bird(bx, by, size, blend(BRONZE[0], GOLD[1], 0.4), -10)
    return body


def hills(haze=blend(MIST, GOLD[3], 0.4)):
    far = tuple(blend(blend(colour, BRONZE[2], 0.4), haze, 0.62) for colour in BRONZE)
    near = tuple(blend(blend(colour, BRONZE[1], 0.3), haze, 0.34) for colour in BRONZE)
    body = range_of(3, HORIZON, scatter(5, 12, -60, 1320, (40, 66), (60, 130)), far) + mist(330, 100, haze, 0.8)
    body += range_of(8, HORIZON + 4, [(60, 70, 190), (170, 60, 130), (300, 64, 170), (560, 56, 128), (626, 48, 84), (880, 58, 120), (960, 70, 176), (1070, 60, 140), (1180, 76, 200), (1270, 60, 150)],
                     near, blend(blend(PADDY[0], BRONZE[0], 0.3), haze, 0.3))
    return body + mist(360, 78, haze, 0.95)


def hedge(leaf=PADDY):
    """Trees where the fields end."""
    dice = random.Random(21)
    ramp = [blend(colour, MIST, 0.35) for colour in (blend(leaf[0], BRONZE[0], 0.5), leaf[0], leaf[1])]
    return "".join(far_tree(x + dice.uniform(-12, 12), HORIZON + 4, dice.uniform(6, 13), ramp, dice) for x in range(-10, 1300, 26) if dice.random() < 0.7)


def shade():
    """Lies over what is next to the eye."""
    return block(0, 540, WIDE, HIGH - 540, tone((INK, 0), (INK, 0.62)))


# Front left corners of the houses (x, z), and how wide they are.
HOUSES = (7.5, 54, 8), (5.8, 25, 8), (-10.6, 20, 7.2)


def street_view(peace=True):
    """Without peace nobody is in the fields, and nothing flowers."""
    use_season("spring")
    things = [(z, house(x, z, wide)) for x, z, wide in HOUSES]
    things += [(z, standing(grove(seed), x, z, 180, high)) for x, z, high, seed in
               ((-19, 40, 9, 2), (-13, 32, 9, 3), (-9.4, 33, 8, 10), (11, 36, 8, 7), (14.5, 36, 9, 8), (18.5, 38, 9, 9))]
    things += [(z, standing(areca(100, seed), x, z, 100, high)) for x, z, high, seed in
               ((-5.1, 27, 7.6, 1), (-7.4, 29, 9, 2), (-11.4, 19, 6.4, 3), (16.4, 31, 8.4, 4), (14.2, 24, 7.4, 5))]
    things += [(22, straw(*at(13, 0, 22), 2.0)), (19, standing(jar(EARTH), -3, 19, 12, 0.6)), (19.1, standing(jar(EARTH), -3.5, 19.2, 12, 0.7)),
               (17.4, fence(-13, 17.4, -3.2, 17.4)), (21, fence(4.4, 21, 14, 21))]
    if peace:
        things += [(z, group(blossoming(high * LENS / z, seed), *at(x, 0, z))) for x, z, high, seed in ((6.9, 21.5, 3.6, 4), (-2.0, 18.8, 2.9, 8))]
        things += [(60, standing(buffalo(), 5, 60, 56, 1.6)), (62, standing(person(WOOD), 6.6, 62, 15, 1.5)),
                   (76, standing(person(WOOD), -4.6, 76, 15, 1.5)), (70, standing(person(WOOD), -7, 70, 15, 1.5))]
    return sky() + hills() + hedge() + fields() + gate(0.2, 84) + meadow() + street() + in_order(things) + shade()
