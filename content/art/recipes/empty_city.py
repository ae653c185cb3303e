"""A city that seems to wait for its enemies: gates wide open, two who sweep, and over them the general at his tea."""
import random

import soldier_poses as poses
from brush import BRONZE, EARTH, GOLD, INK, LACQUER, PADDY, PARCHMENT, SKIN, TILE, WOOD, group, path
from buildings import BRICK as CLEAN_BRICK
from joints import CREAM, GILT, HAIR, LIVERIES, STRAW, Figure, dot, mix
from soldier_man import grip_of, man
from troop_scenes import soft

BRICK = [mix(colour, EARTH[1], 0.3) for colour in CLEAN_BRICK]    # old, and dusty as the field


def general():
    """He sits behind a low table and lifts his cup."""
    figure = Figure()
    figure.part("M-34 6C-40-30-30-58-10-64H12C32-58 40-30 34 6Z", CREAM)
    figure.part("M-10-64L0-26L12-64Z", LACQUER)
    figure.mark("M-26-30C-20-14-12-8-2-6M28-34C24-18 18-10 10-6", PARCHMENT[0], 2.6)
    figure.part("M-11-84C-13-100 13-100 12-84C12-70 6-64 0-64C-6-64-11-72-11-84Z", SKIN)
    figure.part("M-9-76C-6-70 6-70 10-76C9-60 4-50 0-46C-4-52-8-62-9-76Z", HAIR)
    figure.mark("M-7-85h5M3-85h5", INK, 2)
    figure.part("M-14-92C-14-108-6-116 0-116C8-116 15-108 14-92C6-96-6-96-14-92Z", LACQUER)
    figure.part("M-26-96C-18-92 18-92 26-96L24-90C14-87-14-87-24-90Z", GILT)
    figure.part("M24-50C36-50 40-62 32-72L24-68C26-60 18-58 16-54Z", CREAM)
    figure.part("M20-80H36L33-68H23Z", (GOLD[1], GOLD[2], GOLD[3]))
    table = Figure()
    table.part("M-52 2H56V12H-52Z", LACQUER)
    table.part("M-46 12H-38V26H-46ZM42 12H50V26H42Z", LACQUER)
    table.part("M-42 2C-46-16-20-16-22 2Z", BRONZE)
    table.part("M-24-6L-12-14L-10-10L-22 0Z", BRONZE)
    table.mark(dot(-32, -15, 2.6), GOLD[2])
    steam = path("M28-84C22-92 34-96 28-106", "none", PARCHMENT[2], 2.6)
    return figure.draw() + steam + table.draw()


def sweeper(animation, index):
    """His broom hides the hoe that others of his kind carry."""
    figure, body, arms = Figure(), poses.man_body(animation, index, "hoe"), poses.arms("hoe", animation, index)
    man(figure, "peasant", LIVERIES["bronze"], body, arms)
    _, grip = grip_of("hoe", body, arms)
    figure.part("M46-5L66-15L92-17L95 30L70 38L46 5Z", STRAW, grip)
    figure.mark("M58-3L92-9M60 0L93 5M58 4L94 18", EARTH[0], 2, grip)
    figure.mark("M54-10L54 13", LACQUER[2], 4, grip)
    return figure.draw()


def bricks(dice, left, right, high, count):
    """A few courses are enough to say what a wall is made of."""
    return "".join(f"M{dice.uniform(left + 8, right - 40):.0f} {-14 * dice.randrange(1, high // 14)}h{dice.choice((16, 24, 32))}" for _ in range(count))


def worn(figure, left, right, high, dice):
    """Rain has run down from the battlements, bricks are out, and moss has come."""
    for _ in range((right - left) // 34):
        x, wide, long = dice.uniform(left + 14, right - 22), dice.uniform(5, 14), dice.uniform(26, 90)
        for part in (1, 0.6):
            figure.mark(f"M{x - wide * part:.0f} {-high + 14}h{2 * wide * part:.0f}v{long * 0.4 * part:.0f}q-2 {long * 0.5 * part:.0f}-{wide * part:.0f} {long * 0.6 * part:.0f}q-{wide * 0.6 * part:.0f}-8-{wide * part:.0f}-{long * 0.7 * part:.0f}Z",
                        mix(BRICK[0], INK, 0.25), opacity=0.2)
    for _ in range((right - left) // 60):
        x, y = dice.uniform(left + 16, right - 40), -14 * dice.randrange(3, high // 14 - 2)
        figure.mark(f"M{x:.0f} {y}h20v-12h-8v-12h-18v12h6Z", mix(BRICK[0], INK, 0.3), opacity=0.75)
        figure.mark(f"M{x - 4:.0f} {y + 2}h24", BRICK[2], 2.4)
    for _ in range((right - left) // 42):
        x, wide, up = dice.uniform(left + 10, right - 20), dice.uniform(12, 26), dice.uniform(16, 44)
        figure.mark(f"M{x - wide:.0f} 6Q{x - wide * 0.6:.0f} {-up * 0.5:.0f} {x - 4:.0f} {-up:.0f}Q{x + wide * 0.3:.0f} {-up * 0.4:.0f} {x + wide:.0f} 6Z", mix(PADDY[0], BRICK[0], 0.45), opacity=0.7)


def battlements(figure, left, right, high):
    for i in range(count := (right - left) // 42):
        x = left + (i + 0.5) * (right - left) / count
        figure.part(f"M{x - 14:.1f} {-high}v-24h28v24Z", BRICK[1])
        figure.mark(f"M{x - 12:.1f} {-high - 21}h24", BRICK[2], 5)


def wall(figure, left, right, high, dice):
    """Seen from before, and a little of its top."""
    figure.part(f"M{left} 6V{-high}H{right}V6Z", BRICK[1])
    figure.mark(f"M{left} 6V-22H{right}V6Z", mix(BRICK[0], INK, 0.12), opacity=0.5)
    figure.mark(bricks(dice, left, right, high - 20, (right - left) // 9), BRICK[0], 2.6)
    worn(figure, left, right, high, dice)
    figure.part(f"M{left - 4} {-high + 14}V{-high - 2}H{right + 4}V{-high + 14}Z", BRICK[2])
    battlements(figure, left, right, high)


def flank(figure, near, far, high, back, colour):
    """Here the wall turns and runs back into the land."""
    along = lambda part: near + (far - near) * part
    dark = mix(colour, INK, 0.3)
    figure.part(f"M{near} 6V{-high}L{far} {-high - back * 0.4:.0f}V{6 - back}Z", colour)
    figure.mark("".join(f"M{along(0.06):.0f} {-y}L{along(0.94):.0f} {-y - back * (1 - y / high * 0.6):.0f}" for y in range(24, high - 20, 32)), dark, 2.4)
    figure.part(f"M{near} {-high + 14}V{-high - 2}L{far} {-high - back * 0.4 - 2:.0f}v13Z", mix(colour, BRICK[2], 0.3))
    for i in range(3):
        x, up = along(0.1 + 0.35 * i), high + back * 0.4 * (0.1 + 0.35 * i)
        wide = (far - near) * 0.2
        figure.part(f"M{x:.0f} {-up:.0f}v-24l{wide:.0f}{-back * 0.08:+.0f}v24Z", colour)


def grown(dice, left, right, rise=0.0):
    """Grass at the foot of a wall, thicker here and there; no line of the wall is left to be seen."""
    text = ""
    x = left
    while x < right:
        foot, high = 8 + dice.uniform(-2, 5) - rise * (x - left), dice.choice((9, 13, 18, 30))
        blades = ""
        for _ in range(dice.randrange(4, 8)):
            root, lean, tall = x + dice.uniform(-11, 11), dice.uniform(-8, 9), high * dice.uniform(0.6, 1.1)
            blades += f"M{root - 2.4:.1f} {foot:.1f}Q{root - 1:.1f} {foot - tall * 0.6:.1f} {root + lean:.1f} {foot - tall:.1f}Q{root + 2:.1f} {foot - tall * 0.5:.1f} {root + 2.4:.1f} {foot:.1f}Z"
        text += path(blades, mix(PADDY[0], PADDY[1], dice.uniform(0, 0.9)))
        x += dice.uniform(7, 24)
    return text


def gate(figure):
    """The arch, the lit street beyond, and both leaves swung out."""
    arch = lambda wide, foot=6: f"M{-wide} {foot}V-92A{wide} {wide} 0 0 1 {wide} -92V{foot}Z"
    light = mix(GOLD[3], PARCHMENT[2], 0.4)
    figure.part(arch(74), PARCHMENT[0])
    figure.part(arch(60), light)
    figure.mark("M-60-46H60V6H-60Z", mix(EARTH[2], light, 0.25))
    figure.part("M-34-40V-66H30V-40ZM-46-64C-36-70-30-80-26-90H22C26-80 32-70 42-64Z", LACQUER, outlined=False)
    figure.mark("M-26-90H22", PARCHMENT[0], 4)
    figure.mark("M-60 6V-92A60 60 0 0 1 -20-148C-36-132-42-112-42-92V-6Z", mix(BRICK[0], INK, 0.45))
    for side in (-1, 1):
        figure.part(f"M{side * 60}-2V-122L{side * 102}-134V18Z", LACQUER)
        figure.mark("".join(dot(side * x, y - (x - 60) * 0.1, 3.4) for x in (70, 81, 92) for y in (-104, -74, -44, -14)), GOLD[2])


def tower(figure):
    """Open to all sides; its roof has risen corners."""
    figure.part("M-118-232V-352H118V-232Z", mix(WOOD[0], INK, 0.35))
    figure.mark("M-112-348H112V-332H-112Z", WOOD[1])
    for x in (-106, -52, 52, 106):
        figure.part(f"M{x - 7}-232V-352h14V-232Z", LACQUER)


def roof(figure):
    figure.part("M-214-352C-196-352-174-316-150-316H150C174-316 196-352 214-352C168-352 132-372 108-412H-108C-132-372-168-352-214-352Z", TILE[1])
    figure.mark("M-190-334C-176-322-164-318-150-318H150C164-318 176-322 190-334C170-332 160-334 150-334H-150C-160-334-170-332-190-334Z", TILE[0])
    figure.mark("".join(f"M{x * 0.72:.0f}-408Q{x * 0.86:.0f}-366 {x * 1.32:.0f}-336" for x in range(-126, 127, 18)), TILE[0], 3)
    figure.mark("M-104-406C-126-374-158-352-196-348", TILE[2], 6)
    figure.rod("M-126-424C-118-412-112-412-104-412H104C112-412 118-412 126-424", CREAM, 9)
    for side in (-1, 1):
        figure.rod(f"M{side * 108}-410C{side * 134}-370 {side * 168}-350 {side * 218}-356", CREAM, 6)


def trodden(dice):
    """Bare earth before the gate, and the way that leads out of it into the grass."""
    text = soft(0, 6, 236, 24, INK, 0.5) + soft(150, -4, 130, 28, INK, 0.55) + soft(0, 18, 200, 38, EARTH[1], 0.95) + soft(6, 26, 120, 30, EARTH[2], 0.9)
    for _ in range(46):
        x, y = dice.gauss(0, 95), dice.uniform(10, 52)
        if abs(x) < 190 - y:
            text += path(f"M{x:.0f} {y:.0f}q{dice.uniform(8, 16):.0f}-3 {dice.uniform(18, 36):.0f} 1q-14 4-32-1Z", dice.choice((EARTH[1], EARTH[2], EARTH[0]))).replace("<path", '<path opacity="0.45"', 1)
    return text


def city(_):
    """Its gate is in the middle; on both sides the walls run back into the land."""
    dice, walls, house, top = random.Random(7), Figure(), Figure(), Figure()
    flank(walls, -174, -236, 158, 34, mix(BRICK[1], BRICK[2], 0.45))
    flank(walls, 174, 236, 158, 34, mix(BRICK[0], INK, 0.22))
    wall(walls, -174, -130, 158, dice)
    wall(walls, 130, 174, 158, dice)
    tower(house)
    wall(house, -142, 142, 206, dice)
    gate(house)
    roof(top)
    grass = grown(dice, 108, 176) + grown(dice, 176, 240, 0.5) + group(grown(dice, 108, 176) + grown(dice, 176, 240, 0.5), mirror=True)
    men = group(sweeper("Attack", 6), -186, 22, 0.92) + group(sweeper("Attack", 5), 184, 20, 0.92, mirror=True)
    return (trodden(dice) + walls.draw() + house.draw() + group(general(), 2, -242, 0.62) + group(top.draw(), 0, -26) + grass
            + soft(-186, 24, 30, 7, INK, 0.5) + soft(184, 22, 30, 7, INK, 0.5) + men)
