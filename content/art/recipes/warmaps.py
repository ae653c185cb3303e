"""The board on which two guilds fight for Thanh Đàm, and what stands on it."""
import math
import random

import battlefield
import castle
import conquest
import soldiers
import ui
import vista
from brush import BRONZE, EARTH, GOLD, INDIGO, INK, JADE, LACQUER, PARCHMENT, STONE, WATER, gradient, group, path, smooth, svg
from buildings import headquarters, spy_centre, warehouse
from realm import bamboo, banner, boat, elephant, horse, light_defs, lotus, mix, palm, person, rock, season, tint, tree

COLUMNS, ROWS, CELL = 13, 7, 78
WIDE, HIGH = 1600, 960          # as much as the widest and the highest screens show, the board in the middle
LEFT, TOP = (WIDE - COLUMNS * CELL) / 2, (HIGH - ROWS * CELL) / 2
RIVER = ((-60, 330, 46), (130, 352, 48), (290, 420, 46), (470, 372, 44), (620, 440, 46), (800, 500, 48), (970, 530, 46), (1140, 606, 50), (1300, 566, 56), (1460, 618, 66), (1680, 600, 84))
HAMLETS = ((96, 250, 6), (120, 780, 7), (1490, 300, 6), (1480, 800, 7), (560, 90, 7), (1010, 880, 7), (420, 880, 5), (1130, 96, 5))     # x, y, houses
CRAGS = ((40, 190, 150, 170, 4, 3), (190, 130, 160, 140, 4, 8), (330, 96, 120, 90, 3, 5), (1560, 190, 160, 180, 5, 12), (1400, 130, 170, 140, 4, 21), (1250, 90, 110, 80, 3, 4),
         (60, 560, 130, 110, 4, 31), (1556, 500, 120, 120, 4, 17), (240, 930, 150, 110, 4, 40), (1330, 940, 160, 110, 4, 9), (760, 84, 120, 70, 3, 15), (820, 950, 110, 60, 3, 28))


def on_river(x, y, room):
    return any(math.hypot(x - px, y - py) < width * 0.5 + room for px, py, width in conquest.between(RIVER))


def plots():
    """Each tile is a field between its dykes."""
    dice, crop, body = random.Random(1427), season["crop"], ""
    for column in range(COLUMNS):
        for row in range(ROWS):
            x, y = LEFT + column * CELL, TOP + row * CELL
            wet, ripe = mix(season["water"][2], crop[1], 0.72), mix(crop[1], GOLD[2], 0.3)
            colour = dice.choice((crop[1], crop[1], mix(crop[1], crop[2], 0.35), mix(crop[0], crop[1], 0.6), mix(crop[1], season["grass"][1], 0.5), wet, ripe))
            body += f'<rect x="{x + 3}" y="{y + 3}" width="{CELL - 6}" height="{CELL - 6}" rx="7" fill="{colour}"/>'
            furrows = "".join(f"M{x + 9} {y + step}h{CELL - 18}" for step in range(13, CELL - 8, 9))
            body += path(furrows, "none", mix(crop[0], colour, 0.45), 1.8, opacity=0.5)
    return body


def dykes():
    lines = "".join(f"M{LEFT + i * CELL:.0f} {TOP:.0f}v{ROWS * CELL}" for i in range(COLUMNS + 1)) + "".join(f"M{LEFT:.0f} {TOP + i * CELL:.0f}h{COLUMNS * CELL}" for i in range(ROWS + 1))
    return path(lines, "none", mix(EARTH[0], season["grass"][0], 0.6), 6) + path(lines, "none", mix(EARTH[1], season["grass"][2], 0.4), 2.6)


def stream():
    water = season["water"]
    ripples = "".join(f"M{x:.0f} {y + dy:.0f}q8 -3 18 0" for i, (x, y, _) in enumerate(conquest.between(RIVER)) for dy in ((-9, 8, 0)[i % 3],))
    return (path(castle.ribbon(RIVER, 0.18), mix(EARTH[0], season["grass"][0], 0.5)) + path(castle.ribbon(RIVER, 0.1), EARTH[2]) + path(castle.ribbon(RIVER), water[0])
            + path(castle.ribbon(RIVER, -0.16, 0.02), water[1], filter="url(#wash)") + path(ripples, "none", water[2], 1.6, opacity=0.8))


def greenery():
    """Around the board; nothing grows on it."""
    dice, rows = random.Random(7), []
    for _ in range(900):
        x, y = dice.uniform(0, WIDE), dice.uniform(40, HIGH + 20)
        if LEFT - 34 < x < WIDE - LEFT + 34 and TOP - 10 < y < HIGH - TOP + 60 or on_river(x, y, 26):
            continue
        if any(abs(x - hx) < 84 and -46 < y - hy < 70 for hx, hy, _ in HAMLETS) or any(abs(x - cx) < wide * 0.6 and -high * 0.3 < y - cy < 26 for cx, cy, wide, high, *_ in CRAGS):
            continue
        if any(math.hypot(x - ox, (y - oy) * 1.6) < 34 for ox, oy, _ in rows):
            continue
        plant = dice.choice((tree(20, seed=dice.randint(1, 999)), tree(25, seed=dice.randint(1, 999)), tree(16, seed=dice.randint(1, 999)), palm(44, dice.randint(1, 99)), bamboo(38, dice.randint(1, 99))))
        rows.append((x, y, group(plant, x, y)))
    return [(y, text) for _, y, text in rows]


def board():
    """The fields of Thanh Đàm by their river, seen from above."""
    castle.use_season("summer")
    dice, grass = random.Random(11), season["grass"]
    patches = "".join(f'<ellipse cx="{dice.uniform(0, WIDE):.0f}" cy="{dice.uniform(0, HIGH):.0f}" rx="{dice.uniform(90, 240):.0f}" ry="{dice.uniform(40, 90):.0f}"'
                      f' fill="url(#{dice.choice(("sunny", "shady"))})"/>' for _ in range(60))
    standing = greenery() + conquest.hamlets(HAMLETS) + [(y, group(vista.massif(seed, wide, high, count), x, y)) for x, y, wide, high, count, seed in CRAGS]
    standing += [(y, group(boat(sail, 0.8), x, y, mirror=turned)) for x, y, sail, turned in ((160, 366, LACQUER, False), (1440, 624, GOLD, True), (1530, 606, INDIGO, False))]
    frame = f"M{LEFT - 6:.0f} {TOP - 6:.0f}h{COLUMNS * CELL + 12}v{ROWS * CELL + 12}h{-COLUMNS * CELL - 12}Z"
    body = (f'<rect width="{WIDE}" height="{HIGH}" fill="{grass[1]}"/>' + patches + plots() + dykes() + stream()
            + path(frame, "none", INK, 7, opacity=0.5) + path(frame, "none", GOLD[1], 3) + "".join(text for _, text in sorted(standing, key=lambda row: row[0])))
    return ui.drawing(WIDE, HIGH, f"<defs>{castle.light()}</defs>" + body + f'<rect width="{WIDE}" height="{HIGH}" fill="url(#edge)"/>')


def tile(ramp, ours):
    """Whose a tile is shows without colour, too: ours is ruled along the edge, the enemy's is hatched."""
    side = f"M3 3H{CELL - 3}V{CELL - 3}H3Z"
    inner = (path(f"M9 9H{CELL - 9}V{CELL - 9}H9Z", "none", ramp[1], 2, opacity=0.9) if ours else
             "".join(path(f"M{4 + max(0, i)} {4 + max(0, -i)}L{CELL - 4 + min(0, i)} {CELL - 4 - max(0, i) + 0}", "none", ramp[1], 2, opacity=0.4) for i in range(-56, 57, 14)))
    corners = "".join(path(f"M{x} {y}m{-5 if x > 30 else 5} 0h{-9 if x > 30 else 9}M{x} {y}m0 {-5 if y > 30 else 5}v{-9 if y > 30 else 9}", "none", GOLD[2], 2.4) for x in (5, CELL - 5) for y in (5, CELL - 5))
    return svg(CELL, CELL, path(side, ramp[2], opacity=0.62) + inner + path(side, "none", ramp[0], 3) + corners)


def standing(body, size=1.0):
    """Something that stands on a tile, drawn as the city's things are."""
    return svg(560, 440, group(body, 280, 300, size), light_defs())


def pieces():
    """name: drawing; cut to what is painted and fitted into a tile by whoever adds it to an atlas."""
    castle.use_season("summer")
    pond = path("M-70 0C-60 -34 -10 -40 20 -34C60 -30 84 -12 72 8C60 32 10 36 -20 30C-54 28 -74 20 -70 0Z", WATER[1], INK, 2.4) + path("M-50 -6q30 -16 70 -10M-30 14q40 10 70 -2", "none", WATER[2], 3)
    hill = group(rock(130, 96, 7, tint(STONE, BRONZE[1], 0.25), True, 1.2, 4), 0, 0)
    jetty = path("M-60 -20L40 14", "none", INK, 17) + path("M-60 -20L40 14", "none", EARTH[1], 13)
    for number, army in ((1, "red"), (2, "indigo")):
        coat, trim = (soldiers.ARMIES[army][part] for part in ("coat", "trim"))
        yield f"TBType{number}", svg(200, 200, battlefield.flag(army, 150, 150, 0.62, 1) + battlefield.tent(92, 156, 0.95, coat, trim), soldiers.tones())
    yield "TBType4", standing(pond + group(lotus(2.0), -24, 2) + group(lotus(1.6), 30, -10) + group(lotus(1.5), 16, 16))
    yield "TBType5", standing(hill)
    yield "TBType6", standing(warehouse())
    yield "TBType7", standing(spy_centre())
    yield "TBType8", standing(path("M-90 10C-40 -10 60 -6 96 16C60 44 -50 44 -90 10Z", WATER[1], INK, 2) + jetty + group(boat(LACQUER, 1.2), 20, 26))
    yield "boss-big", standing(group(elephant(INDIGO, True), 0, 0, 1.3))
    yield "boss-small", standing(group(horse(WOOD_BAY, INDIGO), 0, 0, 1.3) + group(person(INDIGO, "helmet", "spear"), -6, -46, 3.4))
    yield "tile-guards", standing("".join(group(person(tint(EARTH, INK, 0.3), "cone", "spear"), x, y, 3) for x, y in ((-26, -8), (24, -10), (0, 6))))
    yield "castle-small", standing(castle.gate(0, 0, "s"), 1.2)
    yield "castle-big", standing(headquarters())
    yield "castle-coloa", standing(headquarters(BRONZE))


def flags():
    """Whose a castle is: the cloth of each kingdom, by the kingdom's id."""
    for number, ramp in enumerate((BRONZE, GOLD[:3], LACQUER, JADE, INDIGO), 1):
        yield f"castleflag{number}", svg(60, 132, group(banner(40, ramp), 8, 128, 2.9))


WOOD_BAY = (mix(EARTH[0], INK, 0.5), EARTH[0], EARTH[1])
