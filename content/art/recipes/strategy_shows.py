"""What is seen when a strategy is used: SHOWS has a scene for each, over the ground where it happens.

`t` runs from 0 to 1; the blow falls at 0.6.
"""
import math
import random

from brush import GOLD, INK, JADE, LACQUER, PARCHMENT, group, path, smooth, star, svg
from emblems import gourd, leaves, sack, stake, wave
from items import chest, drum, open_scroll, shield
from joints import ARMIES, GILT, STEEL, Joint, dot, tones
from parts import PLUM, coin
from show_parts import (DEFS, DUST, EMBER, FOAM, GROUND, HIGH, SMOKE, WIDE, bank, clods, crack, cut, dust, ease, flame, man, planted, pool, puffed, rings,
                        smoke, sparks, stays, stone, thing, tuft, weapon)
from symbols import palace
from weapons import banner, spear

FRAMES = 12


# ---------------------------------------------------------------- what falls from above

def bribe(t):
    """A chest opens among them, and gold rains."""
    dice, text = random.Random(5), pool("gleam", 150, 0, 0, stays(t) * 0.9)
    text += pool("shade", 74, 0, 4, stays(t, 0.1)) + thing(chest(LACQUER, GILT, True), 0, -44 - 60 * (1 - ease(t / 0.14)), 128, see=stays(t, 0.1))
    for i in range(22):
        begin, side = 0.1 + 0.4 * dice.random(), dice.uniform(-1, 1)
        life, high, y = (t - begin) / 0.4, dice.uniform(90, 210), dice.uniform(-16, 36)
        if life > 0:
            fly = min(1, life)
            text += thing(coin(0, 0, 200), side * 150 * fly, -60 - 4 * high * fly * (1 - fly) + (y + 60) * fly, 24, side * 200 * fly, see=stays(t, 0.01))
    return text + sparks(t, GOLD, 4, 14, 120)


def thunder(t):
    text = pool("night", 190, 0, -20, stays(t, 0.1) * 0.7, 0.42)
    puffs = [(-130 + i * 29 + 8 * math.sin(i * 3 + t * 4), -232 + 12 * math.sin(i * 1.9), (24 + 12 * math.sin(i * 0.36)) * stays(t, 0.2)) for i in range(10)]
    for i, (begin, x) in enumerate(((0.14, -70), (0.36, 76), (0.54, -6))):
        life = (t - begin) / 0.17
        if 0 <= life < 1:
            see = 1 - life ** 5
            way, points = crack(i + 3, (x * 0.5, -224), (x, 0))
            twig, _ = crack(i + 9, points[3], (points[3][0] + 54 * (-1) ** i, points[3][1] + 84), 4, 14, 5)
            text += pool("flash", 120, x, 0, see)
            bolt = "".join(path(twig + way, colour, colour, width) for colour, width in ((INK, 11), (GOLD[2], 6), ("#FFFDF0", 0.5)))
            text += f'<g opacity="{see:.2f}">{bolt}</g>'
        text += group(dust((t - begin - 0.05) / 0.4, i, 56) + clods((t - begin) / 0.4, i), x, 0) + pool("shade", 34, x, 0, 0.8 * stays(t, 0.1) if life > 0 else 0)
    return text + puffed(puffs, SMOKE, 0.95)


# ---------------------------------------------------------------- what runs over them

def flood(t):
    """The water comes with a crest in front and stays on the field for a moment."""
    front, text = -190 + 420 * ease(t / 0.8), ""
    wet = min(1, (1 - t) / 0.3) * min(1, t / 0.12)
    for x, y, wide in ((-100, 4, 138), (0, 14, 160), (100, 2, 136)):
        text += pool("water", wide * ease((front - x + 110) / 200), x, y, wet, 0.34)
    for i in range(9):
        x = -170 + i * 42
        if x < front - 30:
            text += path(f"M{x} {6 * math.sin(i * 2.2):.1f}q12 -7 24 0t24 0", "none", FOAM[2], 3, opacity=f"{wet * 0.8:.2f}")
    for i, (back, y, size) in enumerate(((56, -34, 150), (0, 4, 190))):
        x = front - back
        see = min(1, (x + 240) / 50, (196 - x) / 60)
        if see > 0:
            text += thing(wave(), x, y - size * 0.3 - 5 * math.sin(t * 20 + i), size, 3 * math.sin(t * 16 + i), see=see)
            text += group(puffed([(n * size * 0.13 - size * 0.5, size * 0.08 - 5 * (n % 2), size * (0.105 - abs(n - 4) * 0.008)) for n in range(9)], FOAM, 1), x, y, 1, opacity=f"{see:.2f}")
    return text


def encircle(t):
    """Riders of the allies close in from both sides, their pennants high."""
    light, text = pool("gleam", 200, 0, 0, stays(t) * 0.6), ""
    for i, (y, side, lag) in enumerate(((-46, 1, 0.1), (-40, -1, 0), (-18, 1, 0.02), (-10, -1, 0.14), (12, 1, 0.06), (20, -1, 0.04), (40, 1, 0.16), (46, -1, 0.1))):
        way = ease((t + 0.1 - lag * 0.5) / 0.6)
        x = side * (236 - (110 + 26 * (i // 2 % 2)) * way)
        there = way > 0.94
        text += man("cavalry", "Attack" if there else "Run", int(t * 18) % 8, x, y, 0.84, side > 0, stays(t, 0.08, 0.14))
        text += group(dust((t * 2.4 + i * 0.3) % 1, i, 34), x + side * 48, y, 0.9, opacity=f"{stays(t, 0.08) * (0.4 if there else 1):.2f}")
    return light + text + cut((t - 0.6) / 0.2, -34, -20, 1.5) + cut((t - 0.68) / 0.2, 34, 0, 1.5, True)


def false_retreat(t):
    """They run away, their flags fall; then they turn."""
    text, flees = "", t < 0.42
    part = t / 0.42 if flees else (t - 0.42) / 0.58
    for i, (y, lag) in enumerate(((-44, 0.1), (-26, 0.2), (-8, 0.0), (10, 0.14), (28, 0.05), (46, 0.18))):
        way = ease(part * 1.2 - lag)
        x = (150 - 270 * way if flees else -130 + 230 * way) + 34 * (i % 3 - 1)
        strikes = not flees and way > 0.9
        text += man(("infantry", "swordsman")[i % 2], "Attack" if strikes else "Run", int(t * 20 + i) % 8, x, y, 1, flees, stays(t, 0.06, 0.12))
        text += group(dust((t * 3 + i * 0.4) % 1, i, 30), x + (34 if flees else -34), y, 0.9, opacity=f"{stays(t, 0.06, 0.12) * 0.9:.2f}")
    flag, fallen = weapon(banner, Joint(0, 0, 62), ARMIES["red"], 1, 116, 0.9), ""
    for x, y, falls in ((-60, -30, 0.2), (56, -12, 0.26), (-4, 34, 0.32)):
        fallen += pool("shade", 56, x + 30, y, stays(t, 0.2) * 0.8) + group(flag, x, y, 1, -62 * (1 - ease(t / falls)), opacity=f"{stays(t, 0.06):.2f}")
    return fallen + text


# ---------------------------------------------------------------- what rises from the ground

def row_of(t, form, places, size, wide, ramp=None, first=0.08, see=1.0):
    """One beside the other, from the middle outward."""
    text = ""
    for i, (x, y, turn) in enumerate(places):
        up = ease((t - first - abs(x) * 0.0007) / 0.16)
        body = group(form, 0, -size * 0.36, 1, turn)
        text += planted(body, x, y, up, stays(t, 0.01, 0.16) * see, i, wide, *([ramp] if ramp else []))
        text += group(dust((t - first - abs(x) * 0.0007) / 0.4, i, 28, ramp or DUST), x, y, 0.7)
    return text


def river_stakes(t):
    places = [(-136, -24, -5), (-84, -34, 3), (-30, -26, -2), (26, -34, 4), (82, -24, -3), (134, -30, 5), (-108, 14, 4), (-54, 22, -4), (2, 16, 2), (58, 24, -3), (112, 14, 4)]
    water = pool("water", 196 * ease(t / 0.14), 0, 0, stays(t, 0.1), 0.3)
    return water + row_of(t, thing(stake(0, 0, 1), 0, 0, 132), places, 132, 15, FOAM, 0.14)


def trench(t):
    """A bank of earth with stakes that lean outward."""
    up, see = ease(t / 0.2), stays(t, 0.05)
    text = pool("shade", 186, 10, 12, see) + row_of(t, thing(stake(0, 0, 1), 0, 0, 92), [(-132 + i * 38, -6 - 4 * (i % 2), 16 + 4 * (i % 3)) for i in range(8)], 92, 10)
    ridge = [(-172, 16), (-150, -8 * up), (-96, -20 * up), (-40, -16 * up), (20, -23 * up), (84, -17 * up), (140, -14 * up), (174, 16)]
    earth = path(smooth(ridge) + "C120 30-120 30-172 16Z", "#6B4A2C", INK, 2.4) + path(smooth([(x * 0.94, y + 3) for x, y in ridge[1:-1]]) + "C90 2-80 4-141 2Z", "#A87E4E")
    spades = man("peasant", "Attack", int(t * 16) % 8, -120, 36, 1, False, see) + man("peasant", "Attack", int(t * 16 + 4) % 8, 124, 38, 1, True, see)
    return text + f'<g opacity="{see * min(1, up * 2):.2f}">{earth}{"".join(tuft(x, 14, x, 1, 9) for x in (-150, -80, -12, 60, 132))}</g>' + spades


def shield_wall(t):
    """Shield beside shield, a spear in each gap."""
    pike = group(weapon(spear, Joint(0, 0, -62), ARMIES["red"], -40, 70), 0, 0)
    text = pool("gleam", 190, 0, 0, stays(t) * 0.8) + row_of(t, pike, [(-118 + i * 46, -18, 0) for i in range(6)], 150, 9, None, 0.16)
    return text + row_of(t, thing(shield(), 0, 0, 92), [(-138 + i * 46, 4 + 5 * (i % 2), 0) for i in range(7)], 96, 26, None, 0.05) + sparks(t, GOLD, 3, 10, 150, 120)


def iron_chain(t):
    """Two posts, and between them the chain that is drawn tight."""
    pulled, see = ease((t - 0.2) / 0.3), stays(t, 0.1)
    water = pool("water", 194 * ease(t / 0.14), 0, 0, see, 0.28)
    posts = row_of(t, thing(stake(0, 0, 1), 0, 0, 150), [(-156, 0, -8), (156, 0, 8)], 150, 18, FOAM, 0.04)
    sag, chain = 66 * (1 - pulled) + 16 + 5 * math.sin(t * 30) * (1 - pulled), ""
    for i in range(15):
        part = i / 7 - 1
        x, y = part * 146, -74 + sag * (1 - part * part)
        turn = math.degrees(math.atan2(-2 * sag * part, 146))
        oval = '<ellipse rx="15" ry="{}" fill="none" stroke="{}" stroke-width="{}"/>'
        link = "".join(oval.format(9 if i % 2 else 4, colour, width) for colour, width in ((INK, 9.5), (STEEL[0], 6), (STEEL[2], 2)))
        chain += group(link, x, y, 1, turn)
    splash = "".join(group(dust((t - 0.2 - 0.05 * i) / 0.4, i, 34, FOAM), x, 0, 0.8) for i, x in enumerate((-80, 0, 80)))
    return water + posts + f'<g opacity="{min(see, ease((t - 0.1) / 0.12)):.2f}">{chain}</g>' + splash


def ambush(t):
    """The reeds stir; out of them come men."""
    bush = thing(leaves(-60, 200, -30, 0, 24, size=1.8) + leaves(70, 200, -20, 10, 40, size=1.6), 0, 0, 118)
    sway = 5 * math.sin(t * 26) * (t < 0.45)
    back = row_of(t, group(bush, 0, 0, 1, sway), [(-130, -22, -4), (-64, -30, 3), (4, -26, 0), (70, -32, -3), (134, -20, 5)], 118, 22, None, 0.0)
    men = ""
    for i, (x, y, turned) in enumerate(((-72, 4, False), (78, 2, True), (2, 16, False))):
        out = ease((t - 0.34 - 0.05 * i) / 0.16)
        men += man("swordsman", "Attack", min(7, max(0, int((t - 0.4 - 0.05 * i) * 18))), x * (1 + 0.1 * out), y - 46 * math.sin(math.pi * out) + 20 * out, 1, turned, out * stays(t, 0.01, 0.16))
    front = row_of(t, group(bush, 0, 0, 0.7, -sway), [(-150, 34, -6), (-34, 40, 2), (40, 38, -2), (152, 32, 6)], 80, 18, None, 0.04)
    return back + men + front + cut((t - 0.56) / 0.2, -40, -10) + cut((t - 0.64) / 0.2, 40, 0, 1.25, True)


def surrender_call(t):
    """White flags, one after the other; between them the written call."""
    cloth = path("M2-118C18-126 34-108 62-118L58-92L64-70C40-62 22-78 2-70Z", PARCHMENT[1], INK, 2.4) + path("M4-115C18-122 34-105 58-114L56-104C36-98 20-110 4-104Z", PARCHMENT[2])
    flag = path("M0 0V-124", "none", INK, 7) + path("M0 0V-123", "none", "#8A5C3C", 3.4) + cloth
    text = row_of(t, group(flag, 0, 30), [(-136, -8, -4), (-70, -28, 3), (62, -26, -3), (124, -4, 4), (-34, 30, -3), (84, 34, 2)], 84, 10, None, 0.16)
    fly = ease(t / 0.3)
    return pool("gleam", 90, 0, 0, stays(t) * 0.8) + text + thing(open_scroll(), -150 * (1 - fly), -96 - 90 * math.sin(math.pi * fly) * (1 - fly) - 5 * math.sin(t * 8), 112, -40 * (1 - fly), see=stays(t, 0.06))


def empty_fort(t):
    """Its gate stands open, and nobody is to be seen."""
    up, see = ease(t / 0.24), stays(t, 0.05)
    gate = planted(thing(palace(), 0, -74, 190), 0, 0, up, see, 3, 92)
    broom = man("peasant", "Idle", int(t * 8) % 6, -108, 24, 1, False, ease((t - 0.3) / 0.15) * see)
    return bank(t, "mist", 170, 40, 0.5) + gate + broom


# ---------------------------------------------------------------- fire, mist and night

def burn(t):
    """One fire at somebody's feet, until it has burnt down."""
    high = 136 * ease(t / 0.14) * min(1, (1 - t) / 0.32) ** 0.7
    return smoke(t, 4, -high * 0.9, 0.6, 0.35 * stays(t)) + flame(0, 0, high, t) + sparks(t, GOLD, 5, 5, 30, 160)


def cut_supplies(t):
    """Their sacks of rice burn."""
    see, text = stays(t, 0.06), ""
    burnt = 1 - 0.45 * ease((t - 0.5) / 0.4)
    for i, (x, y) in enumerate(((-44, -16), (46, -18), (0, 8), (-92, 8), (92, 6))):
        drop = (1 - ease(t / 0.12)) * 40
        text += pool("shade", 46, x, y, see) + thing(sack(), x, y - 34 * burnt - drop, 92 * burnt, (-6, 5, 0, -9, 8)[i], see=see)
    fires = "".join(flame(x, y, high * ease((t - begin) / 0.24) * stays(t, 0.01), t, i)
                    for i, (x, y, high, begin) in enumerate(((-66, -22, 96, 0.2), (24, -30, 120, 0.26), (78, -14, 84, 0.34), (-24, 14, 62, 0.4), (110, 14, 56, 0.46), (-112, 16, 60, 0.44))))
    return smoke(t, 10, -100, 1, 0.6 * stays(t, 0.4)) + text + fires + sparks(t, GOLD, 5, 12, 120, 190)


def night_raid(t):
    """The field goes dark, and blades flash."""
    see, text = stays(t, 0.2), ""
    dark = pool("night", 200, 0, -56, see, 0.62) + pool("night", 200, 0, -40, see * 0.7, 0.4)
    moon = path("M14-30A32 32 0 1 0 30 14A26 26 0 1 1 14-30Z", GOLD[3], INK, 2)
    for i, (x, y, turned) in enumerate(((-118, -18, False), (112, -14, True), (-66, 22, False), (70, 26, True))):
        way = ease((t - 0.1 - 0.04 * i) / 0.36)
        at = x * (1.25 - 0.5 * way)
        text += man("swordsman", "Attack" if way > 0.95 else "Run", int(t * 18 + i) % 8, at, y, 1, turned, stays(t, 0.2, 0.12))
    blades = cut((t - 0.46) / 0.2, -34, -24) + cut((t - 0.56) / 0.2, 34, -14, 1.25, True) + cut((t - 0.66) / 0.2, 0, 0, 1.4)
    return dark + group(moon, 92, -186, 0.9, 0, opacity=f"{see:.2f}") + text + blades


def fog(t):
    return bank(t, "mist", 200, 74, 1, 9) + bank(t, "mist", 180, 44, 0.9)


def poison(t):
    """A jar is emptied into their water."""
    see, tip = stays(t, 0.08), ease(t / 0.2)
    text = pool("water", 176, 0, 8, see, 0.3) + pool("venom", 170 * ease((t - 0.16) / 0.4), 0, 8, see, 0.3)
    if 0.18 < t < 0.66:
        text += path(f"M-34-150C-14-146-6-110-4 4", "none", INK, 11) + path("M-34-150C-14-146-6-110-4 4", "none", JADE[2], 6.5)
    text += thing(gourd(), -66, -168, 100, 112 * tip, see=stays(t, 0.08, 0.34))
    dice = random.Random(2)
    for _ in range(16):
        x, y, begin = dice.uniform(-130, 130), dice.uniform(-16, 30), dice.uniform(0.24, 0.7)
        life = (t - begin) / 0.26
        if 0 < life < 1:
            r = round(5 + 9 * life, 1)
            text += path(dot(round(x, 1), round(y - 30 * life, 1), r), JADE[2], PLUM[0], 2, opacity=f"{1 - life ** 3:.2f}")
    return text + bank((t - 0.3) / 0.7, "fumes", 140, 40, 0.6)


# ---------------------------------------------------------------- what gives heart

def healing(t):
    """Warm light, herbs, and a gourd that goes round."""
    see, text = stays(t), pool("herb", 186, 0, 0, stays(t), 0.32)
    dice = random.Random(8)
    for _ in range(16):
        x, begin, turn = dice.uniform(-150, 150), dice.uniform(0, 0.55), dice.uniform(0, 360)
        life = (t - begin) / 0.45
        if 0 < life < 1:
            text += group(path("M0 12C-9 2-7-8 0-14C7-8 9 2 0 12Z", JADE[2], INK, 1.6) + path("M0 9V-9", "none", JADE[0], 1.4), x + 14 * math.sin(life * 6), 10 - 170 * life, 1.1, turn + 160 * life, opacity=f"{math.sin(math.pi * life):.2f}")
    return text + thing(gourd(), 0, -84 - 12 * math.sin(t * 5), 128, 8 * math.sin(t * 9), see=see) + sparks(t, JADE, 3, 14, 130)


def war_drums(t):
    """The great drum on the ground; the field trembles at each beat."""
    beat = abs(math.sin(t * math.pi * 4))
    see, size = stays(t, 0.1), 150 * (1 + 0.06 * beat)
    waves = rings((t * 2) % 1, GOLD, 3, 190) if t < 0.95 else ""
    text = pool("gleam", 170, 0, 0, see * (0.5 + 0.5 * beat)) + waves + pool("shade", 84, 0, 6, see) + thing(drum(), 0, -58, size, see=see)
    for side in (-1, 1):
        swing = 34 * abs(math.sin(t * math.pi * 4 + (0 if side < 0 else math.pi / 2)))
        stick = path("M0 0L0 64", "none", INK, 10) + path("M0 0L0 64", "none", "#8A5C3C", 6) + path(dot(0, 66, 10), LACQUER[2], INK, 2.4)
        text += group(stick, side * 74, -164, 1, side * (24 + swing), opacity=f"{see:.2f}")
    return text


def challenge(t):
    """One steps out between the armies, plants his flag and lifts his sword."""
    see = stays(t, 0.12)
    flag = weapon(banner, Joint(0, 0, 4), ARMIES["red"], 2, 170, 1.1)
    stand = planted(flag, -34, -6, ease((t - 0.08) / 0.16), see, 2, 14)
    steps = ease(t / 0.3)
    hero = man("swordsman", "Run", int(t * 18) % 8, -120 + 130 * steps, 10, 1.35, see=see) if steps < 1 else man("swordsman", "Win", (2, 3, 3, 4)[int(t * 12) % 4], 10, 10, 1.35, see=see)
    shout = "".join(path(f"M{60 + 26 * n} {-150 - 10 * n}Q{78 + 30 * n} {-112} {60 + 26 * n} {-74 + 10 * n}", "none", GOLD[3], 6, opacity=f"{max(0, see - 0.25 * n) * abs(math.sin(t * 14 - n)):.2f}") for n in range(3)) if t > 0.34 else ""
    return pool("gleam", 130, 0, 4, see * 0.8) + stand + hero + shout + dust((t - 0.3) / 0.5, 3, 60)


def spies(t):
    """A letter falls, and friends fall upon each other."""
    fall, see, text = ease(t / 0.32), stays(t, 0.1), ""
    for i, (x, y) in enumerate(((-100, -16), (96, -12), (-10, 24))):
        fights = t > 0.36
        index = int(t * 20 + 3 * i) % 8 if fights else int(t * 8) % 6
        for side in (-1, 1):
            text += man(("swordsman", "infantry")[(i + side) % 2], "Attack" if fights else "Idle", index, x + side * 36, y, 0.92, side > 0, see)
        text += cut((t - 0.42 - 0.1 * i) / 0.2, x, y - 14, 1, i == 1) + group(dust((t - 0.4 - 0.1 * i) / 0.5, i, 44), x, y, 0.8)
    letter = thing(open_scroll(), 40 * math.sin(fall * 9) * (1 - fall), -236 + 130 * fall, 76, 18 * math.sin(fall * 9), see=stays(t, 0.05, 0.5))
    return pool("night", 180, 0, 0, see * 0.5) + text + letter


# 1 and 17 are thrown: their pictures are below. 7 is all in the troop's scene. For 18 the army's own elephants run.
SHOWS = {
    "relief-army": encircle, "healing": healing, "false-retreat": false_retreat, "flood": flood, "shield-wall": shield_wall,
    "oath": challenge, "night-raid": night_raid, "poison": poison, "war-drums": war_drums, "trench": trench, "fog": fog, "river-stakes": river_stakes,
    "thunder": thunder, "empty-fort": empty_fort, "ambush": ambush, "cut-supplies": cut_supplies,
    "surrender-call": surrender_call, "spies": spies, "iron-chain": iron_chain, "bribe": bribe,
}


def assault(t):
    """Two blades cross where the armies meet."""
    text, burst = cut(t / 0.5, 0, 0, 1.6) + cut((t - 0.14) / 0.5, 0, 0, 1.6, True), (t - 0.3) / 0.5
    if 0 < burst < 1:
        rays = path(star(7, 90 * burst ** 0.4, 9), GOLD[3]) + path(star(7, 56 * burst ** 0.4, 12), "#FFFDF0")
        text = pool("gleam", 86, 0, -70, 1 - burst, 0.8) + text + group(rays, 0, -70, 1, 24 * burst, opacity=f"{1 - burst ** 2:.2f}")
    return text + dust((t - 0.3) / 0.7, 4, 80)


def stones_hit(t):
    """A rock lies where it struck, smaller ones roll on through the ranks."""
    see, text = min(1, (1 - t) / 0.25), pool("shade", 74, 0, 2, min(1, (1 - t) / 0.25))
    text += stone(0, -20, 2.1, 30) if see >= 1 else f'<g opacity="{see:.2f}">{stone(0, -20, 2.1, 30)}</g>'
    for i, (side, y, size) in enumerate(((-1, -14, 0.9), (-0.5, 22, 0.7), (0.5, -24, 0.8), (0.9, 12, 1.0), (1.2, -4, 0.6))):
        x, hop = side * 150 * ease(t * 0.8 + 0.1), 40 * abs(math.sin(t * 7 + i)) * (1 - t) ** 2
        text += pool("shade", 24 * size, x, y, see * 0.8) + f'<g opacity="{see:.2f}">{stone(x, y - 15 * size - hop, size, side * t * 500)}</g>'
    return text + tuft(0, 4, 3, see, 38) + dust(t, 2, 110, high=80) + clods(t * 1.2, 6, 120, 150, 12)


def fire_flies(t):
    """Points to the right, its tail behind."""
    text = ""
    for shrink, colour in ((1, EMBER[0]), (0.76, EMBER[1]), (0.5, EMBER[2]), (0.26, EMBER[3])):
        lick = [6 * math.sin(t * math.tau + n * 2) for n in range(3)]
        text += path(f"M34 0C34 {-30 * shrink:.1f} {-10} {-32 * shrink:.1f} {-100 * shrink:.1f} {-18 * shrink + lick[0]:.1f}C{-60 * shrink:.1f} {-6 * shrink:.1f} {-80 * shrink:.1f} 0 "
                     f"{-118 * shrink:.1f} {6 * shrink + lick[1]:.1f}C{-70 * shrink:.1f} {14 * shrink:.1f} {-60 * shrink:.1f} {20 * shrink:.1f} {-84 * shrink:.1f} {26 * shrink + lick[2]:.1f}"
                     f"C-10 {34 * shrink:.1f} 34 {30 * shrink:.1f} 34 0Z", colour)
    return group(text, 20, 0)


OTHERS = {"assault": (assault, 8), "stones-hit": (stones_hit, 10), "fire-flies": (fire_flies, 4), "blaze": (burn, 14)}


def pictures(name):
    return OTHERS[name][1] if name in OTHERS else FRAMES


def strip(name):
    """All pictures of a show, one beside the other."""
    draw, count = OTHERS[name][0] if name in OTHERS else SHOWS[name], pictures(name)
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * WIDE}" width="{WIDE}" height="{HIGH}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw((i + 0.5) / count), i * WIDE + WIDE / 2, GROUND)}</g>' for i in range(count))
    above = '<clipPath id="above"><rect x="-400" y="-600" width="800" height="603"/></clipPath>'
    return svg(WIDE * count, HIGH, cells, above + windows + tones() + DEFS)
