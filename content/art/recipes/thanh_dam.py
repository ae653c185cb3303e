"""Thanh Đàm, over which two guilds fight: rice and meadows along a winding stream, parted into tiles by their dykes.

On each tile somebody may stand, so nothing tall grows there. The stream runs along the upper edges of tiles, where men stand
before it, and beside the line between two guilds.
"""
import math
import random

import castle
import conquest
import ui
import vista
from brush import EARTH, GOLD, INDIGO, INK, LACQUER, group, path, smooth
from realm import bamboo, boat, mix, palm, season, tree

CELL = 78
WIDE, HIGH = 1600, 960          # as much as the widest and the highest screens show, the tiles in the middle
# r rice, m meadow, l a bay of the stream where boats land; . is trodden: a camp, a store, a tower or a boss
TILES = ("mmmrmmmrmmm..",
         "m.rmm.mmmrm..",
         "mrlmmrmmmrmmm",
         "mmm.mm.mm.rmm",
         "mmmrmmmmmmlrm",
         "..mrmmm.mmm.m",
         "..mmmrmmmrmmm")
LEFT, TOP = (WIDE - len(TILES[0]) * CELL) / 2, (HIGH - len(TILES) * CELL) / 2
STREAM = ((-60, 370, 70), (90, 420, 62), (220, 454, 44), (330, 457, 30), (430, 462, 28), (530, 457, 28), (640, 460, 28), (740, 458, 28), (812, 464, 28), (850, 488, 28), (859, 532, 28),
          (866, 576, 28), (898, 606, 28), (970, 614, 28), (1060, 611, 28), (1150, 615, 28), (1230, 612, 30), (1320, 620, 44), (1430, 644, 62), (1540, 626, 74), (1680, 604, 90))
BRIDGES = ((410, 444, 410, 482, 5), (644, 442, 644, 480, 5), (956, 595, 956, 633, 5), (1268, 596, 1268, 636, 5))
FIELDS = ((30, 560, 4, 2), (1380, 380, 4, 2), (420, 810, 6, 2), (900, 840, 7, 2), (480, 96, 4, 1), (930, 84, 4, 1), (60, 120, 3, 2), (1440, 770, 3, 2))     # x, y, columns, rows
HAMLETS = ((110, 270, 6), (130, 760, 7), (1476, 300, 6), (1400, 860, 6), (700, 86, 5), (740, 890, 6), (1240, 96, 5))     # x, y, houses
CRAGS = ((40, 230, 150, 170, 4, 3), (210, 140, 160, 140, 4, 8), (350, 96, 120, 90, 3, 5), (1566, 210, 160, 180, 5, 12), (1400, 130, 170, 140, 4, 21),
         (40, 700, 130, 110, 4, 31), (1560, 540, 120, 100, 4, 17), (250, 930, 150, 110, 4, 40), (1290, 940, 160, 110, 4, 9))       # x, y, width, height, towers, seed


def tiles():
    for row, line in enumerate(TILES):
        for column, kind in enumerate(line):
            yield kind, LEFT + column * CELL, TOP + row * CELL, random.Random(row * 31 + column)


def paddy(x, y, dice):
    """Rice on a tile, in a bed as the land allows it. It is seen as one from afar: whoever stands there is to be read first."""
    crop = mix(season["crop"][1], season["grass"][1], 0.45)
    soft = lambda share: math.copysign(abs(share) ** 0.7, share) * dice.uniform(0.9, 1.04)
    bed = smooth([(x + CELL / 2 + soft(math.cos(turn)) * 32, y + CELL / 2 + soft(math.sin(turn)) * 30) for turn in (i * math.tau / 12 for i in range(12))], True)
    bend = dice.choice((-7, 7))
    rows = "".join(f"M{x + 18} {line}q{CELL / 2 - 18} {bend} {CELL - 36} 0" for line in range(round(y) + 20, round(y) + CELL - 14, 9))
    return path(bed, crop, mix(crop, INK, 0.1), 1) + path(rows, "none", mix(crop, season["crop"][2], 0.5), 2.2, opacity=0.6, stroke_dasharray="2 5")


def trodden(x, y, dice):
    """Bare earth where people come and go: whatever is worth a fight stands on such a tile."""
    rim = [(math.cos(turn) * dice.uniform(26, 37), math.sin(turn) * dice.uniform(17, 25)) for turn in (i * math.tau / 14 for i in range(14))]
    patch = lambda share, colour: path(smooth([(x + CELL / 2 + px * share, y + CELL * 0.62 + py * share) for px, py in rim], True), colour, filter="url(#worn)")
    marks = "".join(f"M{x + dice.uniform(20, 54):.0f} {y + dice.uniform(36, 62):.0f}q3 -1.5 6 0" for _ in range(9))
    return patch(0.96, mix(EARTH[1], season["grass"][1], 0.35)) + patch(0.66, mix(EARTH[1], EARTH[2], 0.6)) + path(marks, "none", EARTH[0], 1.4, opacity=0.6)


def dykes():
    """What parts the tiles: narrow paths through the grass, as even as feet make them."""
    dice, lines = random.Random(5), []
    wobble = lambda: dice.uniform(-2.4, 2.4)
    wide, high = len(TILES[0]), len(TILES)
    lines += [smooth([(LEFT + i * CELL + wobble(), TOP + k * CELL / 2) for k in range(high * 2 + 1)]) for i in range(1, wide)]
    lines += [smooth([(LEFT + k * CELL / 2, TOP + i * CELL + wobble()) for k in range(wide * 2 + 1)]) for i in range(1, high)]
    line = "".join(lines)
    return path(line, "none", mix(season["grass"][0], INK, 0.2), 5, opacity=0.3) + path(line, "none", mix(EARTH[2], season["grass"][2], 0.45), 2, opacity=0.75, stroke_dasharray="9 4")


def bays(grow=0):
    """Where boats land, open to the stream below the tile."""
    return "".join(smooth([(x + CELL / 2 + math.cos(turn) * (34 + grow), y + 67 + math.sin(turn) * (27 + grow * 0.8)) for turn in (i * math.tau / 10 for i in range(10))], True)
                   for kind, x, y, _ in tiles() if kind == "l")


def stream():
    water = season["water"]
    ripples = "".join(f"M{x:.0f} {y + dy:.0f}q{width * 0.14:.1f} -2.5 {width * 0.3:.1f} 0" for i, (x, y, width) in enumerate(conquest.between(STREAM)) for dy in ((-0.22, 0.2, 0)[i % 3] * width,))
    return (path(castle.ribbon(STREAM, 0.22) + bays(6), mix(EARTH[0], season["grass"][0], 0.5)) + path(castle.ribbon(STREAM, 0.13) + bays(4), EARTH[2]) + path(castle.ribbon(STREAM), water[0]) + path(bays(), water[0])
            + path(castle.ribbon(STREAM, -0.16, 0.02), water[1], filter="url(#wash)") + path(bays(-7), water[1], filter="url(#wash)") + path(ripples, "none", water[2], 1.5, opacity=0.85))


def on_tiles(x, y, room=0):
    return LEFT - room < x < WIDE - LEFT + room and TOP - room < y < HIGH - TOP + room * 1.6


def frame():
    """Lacquer around the tiles, with the letters and numbers by which people call them."""
    rim = lambda out, far: f"M{LEFT - out:.0f} {TOP - out:.0f}H{WIDE - LEFT + far:.0f}V{HIGH - TOP + far:.0f}H{LEFT - out:.0f}Z"
    outer, inner = rim(24, 10), rim(3, 3)
    sign = lambda word, x, y: ui.text(x, y, word, "number", GOLD[2], "middle", 17)
    names = "".join(sign(column + 1, LEFT + (column + 0.5) * CELL, TOP - 13) for column in range(len(TILES[0])))
    names += "".join(sign("ABCDEFG"[row], LEFT - 13, TOP + (row + 0.5) * CELL) for row in range(len(TILES)))
    return (path(f"M0 0H{WIDE}V{HIGH}H0Z" + outer, INK, opacity=0.38, fill_rule="evenodd") + path(outer + inner, mix(LACQUER[0], INK, 0.35), INK, 3, fill_rule="evenodd")
            + path(outer, "none", GOLD[1], 2) + path(inner, "none", GOLD[1], 2) + names)


def on_stream(x, y, room):
    return any(math.hypot(x - px, y - py) < width * 0.5 + room for px, py, width in conquest.between(STREAM))


def greenery():
    """Woods around the tiles."""
    dice, rows = random.Random(7), []
    for _ in range(1500):
        x, y = dice.uniform(0, WIDE), dice.uniform(40, HIGH + 20)
        if on_tiles(x, y, 30) or conquest.in_fields(x, y, FIELDS) or on_stream(x, y, 24):
            continue
        if any(abs(x - hx) < 84 and -46 < y - hy < 70 for hx, hy, _ in HAMLETS) or any(abs(x - cx) < wide * 0.6 and -high * 0.3 < y - cy < 26 for cx, cy, wide, high, *_ in CRAGS):
            continue
        if any(math.hypot(x - ox, (y - oy) * 1.6) < 30 for ox, oy, _ in rows):
            continue
        size = dice.uniform(16, 25)
        rows.append((x, y, group(dice.choice((tree(size, seed=dice.randint(1, 999)), tree(size, seed=dice.randint(1, 999)), palm(44, dice.randint(1, 99)), bamboo(38, dice.randint(1, 99)))), x, y)))
    return [(y, text) for _, y, text in rows]


def land():
    castle.use_season("summer")
    dice, grass = random.Random(11), season["grass"]
    patches = lambda count: "".join(f'<ellipse cx="{dice.uniform(0, WIDE):.0f}" cy="{dice.uniform(0, HIGH):.0f}" rx="{dice.uniform(90, 240):.0f}" ry="{dice.uniform(40, 90):.0f}"'
                                    f' fill="url(#{dice.choice(("sunny", "shady"))})"/>' for _ in range(count))
    ground = "".join(paddy(x, y, dice) if kind == "r" else trodden(x, y, dice) if kind == "." else "" for kind, x, y, dice in tiles())
    standing = greenery() + conquest.hamlets(HAMLETS) + [(y, group(vista.massif(seed, wide, high, count), x, y)) for x, y, wide, high, count, seed in CRAGS]
    standing += [(y, group(boat(sail, 0.8), x, y, mirror=turned)) for x, y, sail, turned in ((110, 430, LACQUER, False), (1440, 640, GOLD, True), (1530, 622, INDIGO, False))]
    body = (f'<rect width="{WIDE}" height="{HIGH}" fill="{grass[1]}"/>' + patches(60) + castle.tufts(900, 0, HIGH, 3) + conquest.fields(FIELDS) + ground + dykes() + patches(16) + stream()
            + "".join(conquest.bridge(*bridge) for bridge in BRIDGES)
            + "".join(text for _, text in sorted(standing, key=lambda row: row[0])) + frame())
    return ui.drawing(WIDE, HIGH, f'<defs>{castle.light()}<filter id="worn" x="-0.3" y="-0.3" width="1.6" height="1.6"><feGaussianBlur stdDeviation="3.4"/></filter></defs>' + body + f'<rect width="{WIDE}" height="{HIGH}" fill="url(#edge)"/>')
