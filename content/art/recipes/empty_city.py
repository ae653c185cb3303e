"""A city that seems to wait for its enemies: gates wide open, two who sweep, and over them the general at his tea."""
import math

import soldier_poses as poses
from brush import BRONZE, EARTH, GOLD, INK, LACQUER, PARCHMENT, SKIN, TILE, WOOD, group, path
from buildings import BRICK, PAVING
from joints import CREAM, GILT, HAIR, LIVERIES, STRAW, Figure, dot
from realm import block, face, hall, mix, outline, put, roof, room, spot, yard
from soldier_man import grip_of, man

SIZE = 1.85
WALL, GATE = 74, 104          # how high
FRONT = 36                    # of the gate, from its middle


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


def passage():
    """The arch, the wall beside the way through it, and the lit street beyond."""
    wide, high, deep = 34, 46, 46
    arch = [(-wide, 0)] + [(wide * math.cos(a), high + wide * math.sin(a)) for a in (math.pi - i * math.pi / 10 for i in range(11))] + [(wide, 0)]
    at = lambda y, grow=1: [(u * grow, y, z * grow) for u, z in arch]
    light = mix(GOLD[3], PARCHMENT[2], 0.4)
    inside = (face(at(FRONT), mix(WOOD[0], INK, 0.3), None)
              + face([(-wide, FRONT, 0), (-wide, FRONT - deep, 0), (-wide, FRONT - deep, high), (-wide, FRONT, high)], mix(BRICK[0], INK, 0.25), None)
              + face(at(FRONT - deep), light, None)
              + face([(-wide, FRONT, 0), (wide, FRONT, 0), (wide, FRONT - deep - 40, 0), (-wide, FRONT - deep - 40, 0)], mix(EARTH[2], light, 0.3), None)
              + put(hall(0, 0, 30, 16, 12, 12, bays=3, plinth=2, eaves=5, lift=3, shade=False), -2, FRONT - deep - 20, 0, 0.9))
    clip = f'<clipPath id="arch"><path d="{outline(at(FRONT))}"/></clipPath>'
    frame = face(at(FRONT, 1.16), PARCHMENT[0], width=1.6) + face(at(FRONT), INK, width=2.4)
    return frame + clip + f'<g clip-path="url(#arch)">{inside}</g>'


def door(side):
    """A leaf, swung out."""
    hinge, edge = (side * 34, FRONT), ((-56, FRONT + 30) if side < 0 else (68, FRONT + 5))
    at = lambda part, z: (hinge[0] + (edge[0] - hinge[0]) * part, hinge[1] + (edge[1] - hinge[1]) * part, z)
    leaf = face([at(0, 0), at(1, 0), at(1, 74), at(0, 74)], LACQUER[1] if side < 0 else LACQUER[0], width=2)
    studs = "".join(path(dot(*(round(place, 1) for place in spot(*at(part, z))), 2.4), GOLD[2], INK, 0.6) for part in (0.25, 0.5, 0.75) for z in (14, 34, 54))
    return leaf + studs


def city(_):
    merlons = lambda ax, ay, bx, by, z: "".join(block(ax + (bx - ax) * part, ay + (by - ay) * part, 15 if ay == by else 7, 7 if ay == by else 15, 13, BRICK, z, line=1.4)
                                                for count in (round((abs(bx - ax) + abs(by - ay)) / 26),) for part in ((i + 0.5) / count for i in range(count)))
    ground = yard(400, 130, PAVING, 6, 30, 3)
    west = block(-132, 0, 130, 44, WALL, BRICK, bricks=12, line=1.6) + merlons(-197, 18, -70, 18, WALL)
    house = block(0, 0, 146, 2 * FRONT, GATE, BRICK, bricks=12, line=1.6) + passage() + door(-1) + door(1)
    edge = merlons(-73, FRONT - 4, 73, FRONT - 4, GATE) + merlons(70, -FRONT, 70, FRONT, GATE)
    tower = (room(0, -6, GATE, 112, 44, 92, 3, "red", door=False, open_front=True)
            + put(general(), 6, 22, GATE + 16, 0.58) + roof(0, -14, GATE + 92, 146, 62, 38, 0.5, TILE, lift=16, row=9))
    east = block(130, 0, 120, 44, WALL, BRICK, bricks=12, line=1.6) + merlons(73, 18, 190, 18, WALL) + merlons(187, -22, 187, 22, WALL)
    men = put(sweeper("Attack", 6), -118, 62, 0, 1 / SIZE) + put(sweeper("Attack", 5), 112, 62, 0, 1 / SIZE, mirror=True)
    return group(ground + west + house + tower + edge + east + men, 0, 0, SIZE)
