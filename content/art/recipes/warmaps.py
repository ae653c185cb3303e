"""The board on which two guilds fight for Thanh Đàm, and what stands on it."""
import random

import battlefield
import castle
import soldiers
from brush import BRONZE, EARTH, GOLD, INDIGO, INK, JADE, LACQUER, PARCHMENT, STONE, WATER, gradient, group, path, smooth, svg
from buildings import headquarters, spy_centre, warehouse
from realm import banner, boat, elephant, horse, light_defs, lotus, mix, person, rock, tint

COLUMNS, ROWS, CELL = 13, 7, 78
BOARD = (1280, 720)


def ink_hills(dice, x, y, wide, high):
    """Hills as an old map has them: a few strokes and a wash."""
    text = ""
    for i in range(4):
        px, tall = x + (i - 1.5) * wide * 0.24, high * dice.uniform(0.6, 1)
        d = f"M{px - wide * .2:.0f} {y:.0f}C{px - wide * .12:.0f} {y - tall * .7:.0f} {px - wide * .05:.0f} {y - tall:.0f} {px:.0f} {y - tall:.0f}S{px + wide * .12:.0f} {y - tall * .5:.0f} {px + wide * .2:.0f} {y:.0f}"
        text += path(d + "Z", mix(PARCHMENT[0], BRONZE[1], 0.35), opacity=0.75) + path(d, "none", INK, 2, opacity=0.7)
        text += path(f"M{px + 3:.0f} {y - tall * .8:.0f}q{wide * .05:.0f} {tall * .3:.0f} {wide * .03:.0f} {tall * .6:.0f}M{px + 12:.0f} {y - tall * .6:.0f}q{wide * .04:.0f} {tall * .2:.0f} {wide * .03:.0f} {tall * .45:.0f}", "none", INK, 1.2, opacity=0.45)
    return text


def board():
    """A general's map: land in ink on parchment, with a fine net of squares."""
    dice, (wide, high) = random.Random(1427), BOARD
    left, top = (wide - COLUMNS * CELL) / 2, (high - ROWS * CELL) / 2
    body = f'<rect width="{wide}" height="{high}" fill="url(#sheet)"/>'
    for _ in range(46):
        body += f'<ellipse cx="{dice.uniform(0, wide):.0f}" cy="{dice.uniform(0, high):.0f}" rx="{dice.uniform(60, 240):.0f}" ry="{dice.uniform(30, 110):.0f}" fill="{dice.choice((PARCHMENT[0], PARCHMENT[2]))}" opacity="0.13"/>'
    water = smooth([(-30, 250), (120, 300), (300, 250), (470, 330), (640, 372), (810, 410), (980, 480), (1140, 440), (1310, 500)])
    body += path(water, "none", mix(WATER[1], PARCHMENT[1], 0.45), 46, opacity=0.5) + path(water, "none", mix(WATER[2], PARCHMENT[1], 0.4), 30, opacity=0.7)
    body += path(water, "none", WATER[0], 1.4, opacity=0.5, stroke_dasharray="26 18")
    for x, y, w, h in ((90, 90, 190, 70), (330, 74, 150, 46), (1180, 84, 200, 74), (900, 72, 130, 42), (70, 690, 170, 56), (1200, 700, 190, 66), (380, 712, 130, 40), (860, 712, 150, 44)):
        body += ink_hills(dice, x, y, w, h)
    lines = "".join(f"M{left + i * CELL:.0f} {top:.0f}V{top + ROWS * CELL:.0f}" for i in range(COLUMNS + 1)) + "".join(f"M{left:.0f} {top + i * CELL:.0f}H{left + COLUMNS * CELL:.0f}" for i in range(ROWS + 1))
    for column in range(COLUMNS):
        for row in range(ROWS):
            if (column + row) % 2:
                body += f'<rect x="{left + column * CELL:.0f}" y="{top + row * CELL:.0f}" width="{CELL}" height="{CELL}" fill="{EARTH[0]}" opacity="0.07"/>'
    frame = f"M{left - 7:.0f} {top - 7:.0f}H{left + COLUMNS * CELL + 7:.0f}V{top + ROWS * CELL + 7:.0f}H{left - 7:.0f}Z"
    body += path(lines, "none", EARTH[0], 1.5, opacity=0.55) + path(frame, "none", GOLD[0], 3) + path(frame, "none", GOLD[2], 1)
    edge = f'<rect width="{wide}" height="{high}" fill="url(#burnt)"/>'
    return svg(wide, high, body + edge, gradient("sheet", ((0, PARCHMENT[2]), (1, mix(PARCHMENT[1], PARCHMENT[0], 0.3))))
               + battlefield.halo("burnt", ((0.62, EARTH[0], 0), (0.9, EARTH[0], 0.35), (1, INK, 0.6)), 'cx="0.5" cy="0.5" r="0.72"'))


def tile(ramp, ours):
    """Whose a tile is shows without colour, too: ours is ruled along the edge, the enemy's is hatched."""
    side = f"M3 3H{CELL - 3}V{CELL - 3}H3Z"
    inner = (path(f"M9 9H{CELL - 9}V{CELL - 9}H9Z", "none", ramp[1], 2, opacity=0.9) if ours else
             "".join(path(f"M{4 + max(0, i)} {4 + max(0, -i)}L{CELL - 4 + min(0, i)} {CELL - 4 - max(0, i) + 0}", "none", ramp[1], 2, opacity=0.4) for i in range(-56, 57, 14)))
    corners = "".join(path(f"M{x} {y}m{-5 if x > 30 else 5} 0h{-9 if x > 30 else 9}M{x} {y}m0 {-5 if y > 30 else 5}v{-9 if y > 30 else 9}", "none", GOLD[2], 2.4) for x in (5, CELL - 5) for y in (5, CELL - 5))
    return svg(CELL, CELL, path(side, ramp[2], opacity=0.42) + inner + path(side, "none", ramp[0], 3) + corners)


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
