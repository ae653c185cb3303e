"""The large things of strategies: one of them says from afar what befalls a troop. They stand among the men, in their line and
light, as the pictures of troop_scenes do.
"""
import math
import random

import soldier_poses as poses
import weapons
from brush import BRONZE, EARTH, GOLD, INK, JADE, LACQUER, PADDY, PARCHMENT, STONE, TILE, WATER, WOOD, group, path, star
from battle_effects import cloud, plume
from empty_city import city
from joints import ARMIES, BAY, CREAM, GILT, STEEL, STRAW, Figure, Joint, dot, mix
from soldier_man import grip_of, man
from troop_scenes import EMBER, FOAM, SOOT, clods, drawn, shade, tongues, tuft

BOARDS = (WOOD[1], WOOD[2], EARTH[1])
IRON = (INK, "#4A3A32", "#8A7566")
TREASURE = (GOLD[1], GOLD[2], GOLD[3])


def ellipse(x, y, wide, high):
    return f"M{x - wide:.1f} {y:.1f}a{wide:.1f} {high:.1f} 0 1 0 {2 * wide:.1f} 0a{wide:.1f} {high:.1f} 0 1 0 {-2 * wide:.1f} 0Z"


def boulder(t):
    """Higher than a man, broken out of a hillside; the light stays where it is while the stone turns, and its shadow on the
    ground is the game's."""
    turn, outer = t * math.tau, (78, 88, 76, 84, 90, 74, 86, 72, 82)
    at = lambda part, r: (r * math.cos(turn + part * math.tau), r * math.sin(turn + part * math.tau) * 0.94 - 76)
    rim = [at(i / 9, r) for i, r in enumerate(outer)]
    edge = lambda part, left, up: "M" + "L".join(f"{x * part - left:.1f} {(y + 76) * part - 76 - up:.1f}" for i in range(9) for x, y in
                                                 (rim[i], ((rim[i][0] + rim[(i + 1) % 9][0]) * 0.53, (rim[i][1] + rim[(i + 1) % 9][1] + 152) * 0.53 - 76))) + "Z"
    dark, base, light = mix(STONE[0], EARTH[0], 0.35), mix(STONE[1], EARTH[0], 0.3), mix(STONE[2], EARTH[2], 0.25)
    figure = drawn((edge(1, 0, 0), dark))
    figure.mark(edge(0.83, 9, 11), base)
    figure.mark(edge(0.5, 24, 28), light)
    for start, far, to, depth in ((0.04, 73, 0.14, 34), (0.4, 73, 0.33, 26), (0.72, 73, 0.8, 40)):
        (x1, y1), (x2, y2), (x3, y3) = at(start, far), at((start + to) / 2 + 0.02, (far + depth) / 2), at(to, depth)
        figure.mark(f"M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}L{x3:.1f} {y3:.1f}", mix(dark, INK, 0.35), 3)
    for part, far in ((0.2, 58), (0.24, 50), (0.52, 62), (0.55, 52), (0.6, 60), (0.9, 56), (0.94, 64)):
        x, y = at(part, far)
        figure.mark(f"M{x - 5:.1f} {y:.1f}h9", mix(dark, INK, 0.2), 3)
    return figure.draw()


def cauldron(t):
    """Rice for a whole troop, over a fire; who stands around eats."""
    pot = drawn(("M-86-112C-98-56-66-24 0-24C66-24 98-56 86-112Z", IRON), ("M-96-124H96V-108H-96Z", IRON))
    pot.part("M-80-124C-66-168-28-182 4-180C46-178 70-160 80-124Z", CREAM)
    for x, y in ((-44, -146), (-18, -164), (12, -152), (38, -160), (52, -138), (-8, -136)):
        pot.mark(f"M{x} {y}h7", PARCHMENT[0], 3.4)
    pot.mark("M-74-92C-70-64-50-44-22-38", IRON[2], 5)
    pot.rod("M40-150L104-226", BAY, 7)
    stones = drawn(("M-96 8C-100-26-66-38-52 8Z", STONE), ("M96 8C100-26 66-38 52 8Z", STONE))
    bowls = Figure()
    for x, y in ((-140, 8), (132, 6), (164, 12)):
        bowls.part(f"M{x - 26} {y - 22}C{x - 22} {y + 4} {x + 22} {y + 4} {x + 26} {y - 22}Z", CREAM)
        bowls.part(f"M{x - 24} {y - 23}C{x - 16} {y - 42} {x + 16} {y - 42} {x + 24} {y - 23}Z", CREAM)
        bowls.mark(f"M{x - 22} {y - 12}H{x + 22}", LACQUER[2], 4)
    steam = "".join(path(f"M{x} {-190 - 6 * n}C{x - 22 + sway:.1f} -214 {x + 24 - sway:.1f} -230 {x + sway:.1f} -258", "none", CREAM[2], 9 - n)
                    for n, x in enumerate((-34, 2, 40)) for sway in (10 * math.sin(t * math.tau + n),))
    return shade(150, 8, 4) + steam + tongues(t, 62) + pot.draw() + stones.draw() + bowls.draw()


def great_drum(t, army):
    """As high as those who beat it."""
    index = (0, 2, 4)[int(t * 3)]
    hit = 3 if index == 4 else 0
    player = Figure()
    man(player, "drummer", ARMIES[army], poses.man_body("Attack", index, "hoe"), poses.arms("hoe", "Attack", index))
    frame = drawn(("M-98 6L-84-214H-70L-78 6ZM98 6L84-214H70L78 6Z", LACQUER), ("M-116-214C-60-226 60-226 116-214L112-196H-112Z", LACQUER))
    frame.mark("M-108-204H108M-86-20h8M78-20h8", GILT[2], 4)
    drum = drawn((ellipse(10, -104, 76, 84), (BRONZE[0], BRONZE[0], BRONZE[1])), (ellipse(-4, -104, 76 + hit, 84 + hit), BRONZE))
    drum.mark(ellipse(-4, -104, 64, 71), GOLD[1], 4)
    drum.mark(ellipse(-4, -104, 46, 51), GOLD[1], 3)
    drum.mark(star(12, 38, 15), GOLD[2], joint=Joint(-4, -104))
    for i in range(16):
        angle = i / 16 * math.tau
        drum.mark(dot(round(-4 + 55 * math.cos(angle), 1), round(-104 + 61 * math.sin(angle), 1), 3), GOLD[2])
    waves = "".join(path(f"M{-92 - 20 * n} {-158 - 12 * n}q{-18 - 5 * n} {54 + 12 * n} 0 {108 + 24 * n}M{96 + 20 * n} {-158 - 12 * n}q{18 + 5 * n} {54 + 12 * n} 0 {108 + 24 * n}",
                         "none", GOLD[3], 6 - n) for n in range(3)) if hit else ""
    return shade(112, 6, 3) + frame.draw() + drum.draw() + group(player.draw(), -118, 8) + waves


HIDDEN = 44      # so much of a burning tent its camp's palisade hides
BY_FIRE = tuple(mix(mix(colour, LACQUER[0], 0.4), INK, part) for colour, part in zip(CREAM, (0.6, 0.4, 0.2)))


def tent(t):
    """Of a camp that burns in the night, as one sees it over the palisade. There are three, two pictures of each: one has caught
    fire at its sides, of one half the cloth is gone from its poles, and one has fallen in."""
    kind, t = int(t * 6) // 2, t * 3 % 1
    sooty, scorched = mix(INK, WOOD[1], 0.4), mix(BY_FIRE[0], INK, 0.3)
    figure = Figure()
    if kind == 0:
        figure = drawn(("M-150 6L-14-170L14-170L150 6C60 18-60 18-150 6Z", BY_FIRE))
        figure.mark("M-14-170L14-170L34 13C10 15-20 15-44 13Z", scorched)
        figure.part("M-2-118L24 12L-34 12Z", INK)
        figure.mark("M-146 2C-60 14 60 14 146 2", LACQUER[2], 6)
        figure.mark("M-146 4L-84-78L-60-88L-74-50L-52-30L-70 10ZM148 4L92-72L72-54L84-30L56-16L66 11Z", sooty)
        fires = (-132, 6, 0.9), (-96, 10, 1.2), (104, 10, 1.3), (138, 6, 0.8)
    elif kind == 1:
        for foot, head in ((-112, 30), (120, -22), (44, 6)):
            figure.rod(f"M{foot} 8L{head}-176", (INK, sooty, WOOD[1]), 8)
        figure.part("M-146 6L-12-150L8-154L-4-118L14-92L-10-64L12-34L-6 13C-60 16-110 14-146 6Z", BY_FIRE)
        figure.mark("M8-154L-4-118L14-92L-10-64L12-34L-6 13L-34 14L-22-30L-40-62L-16-96L-26-128Z", sooty)
        figure.mark("M-142 2C-100 11-70 12-34 12", LACQUER[2], 6)
        fires = (128, 8, 0.7), (74, 10, 1.1), (20, 12, 1.5)
    else:
        figure.rod("M-96 8L-70-108", (INK, sooty, WOOD[1]), 8)
        figure.part("M-160 8C-150-30-110-78-74-88C-40-70-14-62 16-66C50-70 70-56 92-40C124-30 150-8 160 8C70 20-70 20-160 8Z", BY_FIRE)
        figure.mark("M16-66C50-70 70-56 92-40C124-30 150-8 160 8C130 14 90 17 50 17L64-14L34-26L42-48Z", sooty)
        figure.mark("M-74-84C-64-50-76-20-96 10M-30-64C-20-40-26-10-40 14", scorched, 5)
        fires = (-146, 8, 0.8), (76, 6, 1.3), (128, 10, 1.0)
    smoke = group(plume(0.2 + 0.3 * kind, [mix(colour, INK, 0.4) for colour in SOOT], EMBER[0], 104, 34, (13, 30)), (20, 10, 40)[kind], (-140, -130, -50)[kind])
    flames = "".join(group(tongues((t + i * 0.23) % 1, 92), x, y - HIDDEN, size) for i, (x, y, size) in enumerate(fires))
    stakes = "".join(f"L{x} {-HIDDEN}L{x + 9} {16 - HIDDEN}" for x in range(-170, 170, 18))
    return f'<clipPath id="over{kind}"><path d="M-170-300{stakes}L170-300Z"/></clipPath><g clip-path="url(#over{kind})">{smoke}{figure.draw()}{flames}</g>'


def blaze(t):
    """A fire that nobody puts out, three times as high as he would have to be."""
    sparks = "".join(path(dot(round(70 * math.sin(n * 2.4 + (n / 9 + t) * 2), 1), round(-150 - 170 * ((n / 9 + t) % 1), 1), round(7 - 5 * ((n / 9 + t) % 1), 1)), GOLD[2], LACQUER[1], 2) for n in range(9))
    burnt = path("M-130 8C-110-16-40-22 0-20C50-22 116-16 132 8C110 26 50 30 0 28C-50 30-110 26-130 8Z", mix(EARTH[0], INK, 0.62))
    return burnt + group(tongues((t + 0.4) % 1, 150), -66, 4) + group(tongues((t + 0.7) % 1, 130), 74, 6) + group(tongues(t, 250), 2, 14) + sparks


def cart(t):
    """An army's rice, on fire."""
    sack = lambda x, y: (f"M{x - 34} {y}C{x - 42} {y - 36} {x - 24} {y - 50} {x - 10} {y - 52}L{x - 16} {y - 66}L{x + 14} {y - 67}L{x + 10} {y - 52}C{x + 28} {y - 50} {x + 42} {y - 34} {x + 34} {y}Z", STRAW)
    bed = drawn(("M-150-70L132-70L138-50L-146-50Z", BOARDS), ("M-150-58L-236-26L-232-18L-146-46Z", BOARDS))
    load = drawn(*(sack(x, y) for x, y in ((-96, -68), (-24, -68), (50, -68), (-58, -116), (18, -116), (-18, -162))))
    for x, y in ((-96, -68), (-24, -68), (50, -68), (-58, -116), (18, -116), (-18, -162)):
        load.mark(f"M{x - 10} {y - 52}H{x + 10}", LACQUER[1], 5)
        load.mark(f"M{x - 20} {y - 12}C{x - 24} {y - 26} {x - 14} {y - 36} {x - 8} {y - 40}", EARTH[0], 2)
    wheel = Figure()
    wheel.part(ellipse(0, -56, 62, 62), BOARDS)
    wheel.mark(ellipse(0, -56, 48, 48), mix(EARTH[1], PADDY[1], 0.4))
    for i in range(5):
        x, y = 52 * math.cos(i * math.pi / 5), 52 * math.sin(i * math.pi / 5)
        wheel.mark(f"M{x:.1f} {y - 56:.1f}L{-x:.1f} {-y - 56:.1f}", WOOD[1], 7)
    wheel.part(dot(0, -56, 13), GILT)
    spilt = drawn((f"M104 8C120-18 168-22 196 8C166 18 128 18 104 8Z", CREAM))
    fires = ((-104, -92, 0.9), (62, -96, 1.05), (-20, -196, 1.2))
    return (shade(180, -6, 6) + bed.draw() + load.draw() + wheel.draw() + spilt.draw()
            + "".join(group(tongues((t + i * 0.31) % 1, 96), x, y, size) for i, (x, y, size) in enumerate(fires)))


def proclamation(_):
    """It calls on those who read it to lay down their arms."""
    figure = Figure()
    for x in (-118, 118):
        figure.rod(f"M{x} 6V-262", BAY, 9)
        figure.part(star(6, 14, 8), GILT, Joint(x, -270))
    figure.part("M-130-246H130V-230H-130Z", LACQUER)
    figure.part("M-102-232H102V-70C60-64-60-76-102-70Z", CREAM)
    figure.part("M-112-76C-60-82 60-70 112-76V-58C60-52-60-64-112-58Z", LACQUER)
    dice = random.Random(4)
    for column in range(6):
        x = 76 - column * 26
        for row in range(6 if column else 4):
            y = -210 + row * 21
            strokes = f"M{x - 7} {y}h14", f"M{x - 6} {y + 6}h12", f"M{x - 7} {y + 11}h13", f"M{x} {y - 4}v15", f"M{x - 6} {y}v11", f"M{x + 6} {y}v11", f"M{x} {y}l-7 10", f"M{x} {y}l7 10"
            figure.mark("".join(dice.sample(strokes, 4)), INK, 2.6)
    figure.part("M-92-116H-54V-80H-92Z", LACQUER)
    figure.mark(star(4, 13, 6), CREAM[2], joint=Joint(-73, -98))
    return shade(140, 4, 4) + figure.draw() + tuft(18, 3) + group(tuft(14, 5), -118, 4) + group(tuft(14, 6), 118, 4)


def treason(_):
    """A letter that was meant to be found, under a dagger."""
    figure = drawn(("M-104 12L-74-78L92-96L112-2Z", CREAM))
    figure.mark("M-74-78L18-28L92-96", PARCHMENT[0], 5)
    figure.mark("M-62-12L-24-16M-66 0L0-7M40-12L86-18M30 0L92-8", WOOD[1], 4)
    figure.part(dot(18, -30, 19), LACQUER)
    figure.mark(star(6, 12, 6), GILT[2], joint=Joint(18, -30))
    blade = Joint(22, -38, -66)
    figure.part("M0-2L18-13H112V13H18Z", STEEL, blade)
    figure.mark("M14-2H110", STEEL[2], 5, blade)
    figure.part("M110-34H124V34H110Z", GILT, blade)
    figure.part("M124-9H178V9H124Z", LACQUER, blade)
    figure.mark("M132-9v18M144-9v18M156-9v18M168-9v18", GILT[2], 4, blade)
    figure.part(dot(188, 0, 14), GILT, blade)
    return shade(120, 6, 8) + figure.draw()


def treasure(_):
    """More gold than the chest holds."""
    coin = lambda x, y: (ellipse(x, y, 13, 8), TREASURE)
    dice = random.Random(3)
    box = drawn(("M-106-92C-112-196 84-206 100-96Z", LACQUER))
    box.mark("M-88-96C-88-170 70-178 82-98Z", mix(LACQUER[0], INK, 0.5))
    box.part("M-98-88C-70-142-40-138-8-150C30-156 66-132 94-90Z", TREASURE)
    for x, y in ((-64, -104), (-40, -122), (-12, -134), (18, -138), (44, -122), (66, -104), (-20, -108), (14, -112), (42, -100)):
        box.part(ellipse(x, y, 14, 9), TREASURE, outlined=False)
    box.part("M-110-92H104V6H-110Z", LACQUER)
    box.mark("M-110-80H104M-110-8H104M-64-92V6M58-92V6", GILT[1], 8)
    box.part("M-20-98H14V-58H-20Z", GILT)
    box.mark(dot(-3, -76, 5), INK)
    heap = drawn(*(coin(x + dice.uniform(-5, 5), y) for y in (4, 11, 18) for x in range(-150 + 3 * y, 170 - 3 * y, 25) if not -84 < x < 70 or y > 10))
    gleam = "".join(path(star(4, size, size * 0.22), "#FFFDF0", GOLD[1], 1.4).replace("<path", f'<path transform="translate({x} {y})"', 1) for x, y, size in ((-52, -136, 26), (48, -150, 34), (124, -6, 20)))
    return shade(160, 0, 6) + box.draw() + heap.draw() + gleam


def venom(_):
    """What runs out of the jar kills."""
    pool = path("M-150 8C-130-20-60-26 20-22C110-24 168-8 154 14C110 38-110 36-150 8Z", JADE[1], INK, 4) + path("M-96 6C-60-10 40-14 104-2C80 14-60 18-96 6Z", JADE[2])
    pool += "".join(path(dot(x, y, r), JADE[2], JADE[0], 3) for x, y, r in ((-112, 12, 9), (108, 16, 12), (134, 2, 7)))
    clay = drawn(("M-52-206H52L60-186C108-160 118-84 74-2C40 10-40 10-74-2C-118-84-108-160-60-186Z", TILE), ("M-60-222H60V-200H-60Z", TILE))
    clay.part("M-56-222C-50-246-30-236-18-248C0-262 20-240 34-246C52-244 54-230 56-222C60-190 46-176 40-142C36-118 22-120 20-146C16-170 4-168 0-186C-8-168-20-176-26-196C-40-190-54-200-56-222Z", JADE)
    clay.mark("M-42-222C-34-234-14-232-4-240", JADE[2], 6)
    clay.mark("M-84-150C-92-110-84-60-58-20", TILE[2], 7)
    clay.mark("M-92-120C-40-106 40-106 92-120M-84-34C-40-22 40-22 84-34", GILT[1], 7)
    skull = Joint(0, -76, 0, 1.5)
    clay.mark("M-22-4C-24-34 24-34 22-4L14 8V20H-14V8Z", CREAM[2], joint=skull)
    clay.mark(dot(-9, -4, 6) + dot(9, -4, 6) + "M-3 6L0 0L3 6ZM-6 12v8M0 12v8M6 12v8", INK, joint=skull)
    return shade(150, 10, 8) + pool + clay.draw()


def palisade(_):
    """A piece of a wall of trunks on a bank of earth; those behind it are seen from the breast up."""
    dice, logs = random.Random(5), Figure()
    for i in range(13):
        x, high = -150 + i * 25, dice.uniform(112, 136)
        logs.part(f"M{x - 12} 0V{-high + 22:.1f}L{x} {-high:.1f}L{x + 12} {-high + 22:.1f}V0Z", BAY)
        logs.mark(f"M{x - 11} {-high + 22:.1f}L{x} {-high + 3:.1f}L{x + 11} {-high + 22:.1f}Z", STRAW[1])
        logs.mark(f"M{x - 4} {-high + 36:.1f}V-34", BAY[0], 2.2)
    logs.mark("M-162-84H162", INK, 10)
    logs.mark("M-160-84H160", STRAW[0], 6)
    earth = drawn(("M-178 14C-160-22-120-42-60-40C0-48 70-44 118-38C154-28 172-8 180 14C90 28-90 28-178 14Z", (mix(EARTH[0], INK, 0.2), mix(EARTH[0], EARTH[1], 0.5), EARTH[1])))
    earth.mark("M-140-14C-120-30-80-34-40-33M-60-10l24 6M20-18l22 8M80-8l26 5M-110 2l22 4", EARTH[2], 4.4)
    spikes = Figure()
    for x in (-128, -52, 24, 100):
        spikes.part("M-9 14L-6-62L0-80L6-62L9 14Z", BAY, Joint(x, 14, 34))
        spikes.part("M-6-62L0-80L6-62Z", STRAW, Joint(x, 14, 34), outlined=False)
    return shade(180, 6, 10) + logs.draw() + earth.draw() + spikes.draw() + "".join(group(tuft(20, seed), x, 16) for seed, x in ((4, -140), (7, -20), (9, 130)))


def iron_stake(_):
    """A trunk with an iron point, out of the water."""
    figure = drawn(("M-22 10L-16-132H18L22 10Z", BAY), ("M-24-124L4-228L28-124Z", STEEL))
    figure.mark("M-8-8L-5-110M9-2L10-104", BAY[0], 3)
    figure.mark("M-24-116H28M-24-100H26", GILT[1], 6)
    figure.mark("M-10-130L4-200", STEEL[2], 5)
    ring = path("M-52 4C-46-18 46-18 52 4C36 20-36 20-52 4Z", FOAM[2], FOAM[0], 2.4) + path("M-34 2C-28-8 28-8 34 2C22 10-22 10-34 2Z", WATER[1])
    return ring + group(figure.draw(), 0, 0, 1, 10) + path("M-46 6C-30 20 30 20 46 6C34 26-34 26-46 6Z", FOAM[2], FOAM[0], 2)


def boom(_):
    """A chain across a river, its links as thick as an arm."""
    post = drawn(("M-20 12L-18-120L0-138L18-120L20 12Z", BAY))
    post.mark("M-18-92H18M-18-72H18", STEEL[1], 8)
    text, oval = "", '<ellipse rx="25" ry="{}" fill="none" stroke="{}" stroke-width="{}"/>'
    for i in range(13):
        part = i / 6 - 1
        link = "".join(oval.format(14 if i % 2 else 5, colour, width) for colour, width in ((INK, 16), (STEEL[0], 11), (STEEL[2], 3.4)))
        text += group(link, part * 218, -82 + 26 * (1 - part * part), 1, -13 * part)
    return "".join(shade(36, x, 6) + group(post.draw(), x, 4) + group(tuft(24, 3), x, 8) for x in (-226, 226)) + text


def kneeler(army, weapon=True):
    """He looks to the left, at whom he deceives; his spear lies before him, for now."""
    figure, body = Figure(), poses.man_body("Hide", 0, "hoe")
    if weapon:
        weapons.spear(figure, Joint(40, 6, -5), ARMIES[army])
    man(figure, "unarmed", ARMIES[army], body, (26, -16, 0, 30, -10), weapon="nothing")
    return shade(40, -4, 4) + group(figure.draw(), mirror=True)


def surrender(army):
    """One of them has a white flag, larger than any standard; the wind blows it away from the enemy."""
    flag = Figure()
    flag.rod("M0 8L0-300", BAY, 7)
    flag.part("M2-298C44-322 84-262 130-284C152-294 172-288 194-270L154-246L182-200C142-210 126-190 96-186C62-184 40-228 2-200Z", CREAM)
    flag.mark("M40-298C60-268 56-236 42-214M104-276C122-250 116-220 102-190", PARCHMENT[0], 6)
    return shade(16, -34, 4) + group(flag.draw(), -34, 0) + kneeler(army, False)


def swept(t, army):
    """A torrent has taken him off his feet: what is seen of him above the foam."""
    number = int(t * 3)
    figure, body = Figure(), poses.man_body("Flee", number * 2)
    man(figure, "unarmed", ARMIES[army], body, ((26, -22, 0, -24, -20), (20, -28, 0, 28, -14), (30, -6, 0, -18, -28))[number], weapon="nothing")
    window = f'<clipPath id="above{number}{army}"><rect x="-80" y="-150" width="160" height="142"/></clipPath>'
    turned = group(figure.draw(), (28, -24, 34)[number], 34, 1, (-34, 24, -46)[number])
    foam = cloud([(-30, -6, 9), (-14, -10, 12), (6, -8, 13), (24, -7, 10), (38, -4, 6)], (FOAM[0], FOAM[2], FOAM[2]))
    return f'<defs>{window}</defs><g clip-path="url(#above{number}{army})">{turned}</g>' + foam


def lightning(_):
    """It strikes the ground with a burst; the light is as hard as the ink around it."""
    dice, steps = random.Random(32), 11
    way = [((1 - i / steps) * 130 + (dice.choice((-1, 1)) * dice.uniform(24, 52) if 0 < i < steps else 0), -880 + 860 * i / steps) for i in range(steps + 1)]

    def streak(points, wide):
        edge = [(x, y, wide * (0.1 + 0.9 * i / (len(points) - 1))) for i, (x, y) in enumerate(points)]
        edge[-1] = (*points[-1], wide * 0.3)
        return "M" + "L".join(f"{x - w:.1f} {y:.1f}" for x, y, w in edge) + "L" + "L".join(f"{x + w:.1f} {y:.1f}" for x, y, w in edge[::-1]) + "Z"

    twigs = []
    for start, side in ((3, -1), (5, 1), (7, -1), (8, 1)):
        x, y = way[start]
        twigs.append([(x + side * 116, y + 128), (x + side * 66, y + 84), (x + side * 58, y + 44), (x, y)])
    both = lambda part: streak(way, 22 * part) + "".join(streak(twig, 11 * part) for twig in twigs)
    burst = path(star(11, 96, 40), GOLD[2], INK, 4) + path(star(11, 66, 26), "#FFFDF0")
    strikes = path(both(1), GOLD[2], INK, 7) + path(both(0.5), "#FFFDF0") + f'<g transform="translate(0 -12) scale(1.2 0.6)">{burst}</g>' + clods(0.35, 3, 130, 190, 11)
    return group(strikes, scale=2 / 3)


PIECES = {
    "city": (city, 1, (580, 520), (286, 462)),
    "boulder": (boulder, 6, (200, 190), (100, 172)), "cauldron": (cauldron, 2, (360, 260), (165, 234)),
    "tent": (tent, 6, (340, 320), (170, 296 - HIDDEN)), "blaze": (blaze, 4, (280, 370), (140, 336)),
    "cart": (cart, 2, (470, 340), (250, 314)),
    "proclamation": (proclamation, 1, (300, 310), (150, 288)), "treason": (treason, 1, (260, 260), (115, 230)),
    "treasure": (treasure, 1, (350, 230), (165, 196)), "venom": (venom, 1, (330, 310), (165, 266)),
    "palisade": (palisade, 1, (380, 180), (188, 146)), "iron-stake": (iron_stake, 1, (130, 270), (56, 240)),
    "boom": (boom, 1, (540, 180), (270, 150)), 
    "lightning": (lightning, 1, (300, 640), (122, 606)),
}
for army in ("red", "indigo"):
    PIECES |= {f"great-drum-{army}": (lambda t, army=army: great_drum(t, army), 3, (400, 300), (230, 268)),
               f"surrender-{army}": (lambda _, army=army: surrender(army), 1, (270, 350), (80, 330)),
               f"kneeler-{army}": (lambda _, army=army: kneeler(army), 1, (190, 130), (136, 110)),
               f"swept-{army}": (lambda t, army=army: swept(t, army), 3, (130, 110), (65, 92))}
