"""Pictures that fill the screen: the places of the intro's story."""
import math
import random

import battlefield
import soldiers
import title
import ui
import village
import vista
from activities import smoke
from battle_effects import FLAME, fire, tongue
from brush import GOLD, INDIGO, INK, LACQUER, MIST, blend, group, path

WIDE, HIGH = 1280, 720


def hour(colour, *lamps):
    """The same place at another hour: all takes the colour of the sky, but near a fire at x, y, reach."""
    lights = "".join(f'<radialGradient id="lamp{i}" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="{reach}">'
                     f'<stop offset="0" stop-color="{GOLD[3]}"/><stop offset="0.4" stop-color="{GOLD[2]}" stop-opacity="0.75"/>'
                     f'<stop offset="1" stop-color="{GOLD[1]}" stop-opacity="0"/></radialGradient>'
                     f'<rect width="{WIDE}" height="{HIGH}" fill="url(#lamp{i})"/>' for i, (x, y, reach) in enumerate(lamps))
    return f'<g style="mix-blend-mode:multiply"><rect width="{WIDE}" height="{HIGH}" fill="{colour}"/>{lights}</g>'


def river():
    return ui.drawing(WIDE, HIGH, f"<defs>{soldiers.tones()}</defs>" + vista.title_picture() + vista.title_front())


def blaze(x, y, half, high, seed, sag=0.0):
    """Fire that eats something: tongues grown together, their round feet as uneven as what they eat; `sag` is lower in the middle."""
    dice, body, count = random.Random(seed), "", max(3, round(half / high * 8))
    tongues = []
    for at in range(-count, count + 1):
        middle = 1 - (at / count) ** 2
        tall = high * (0.3 + 0.7 * middle) * (1 if at % 2 else 0.62) * dice.uniform(0.8, 1.15)
        tongues.append((x + half * at / count + dice.uniform(-2, 2), y + sag * middle + dice.uniform(-0.05, 0.07) * high, tall, dice.uniform(-0.04, 0.13) * high))
    wide = half / count
    for share, colour in zip((1, 0.78, 0.54, 0.28), FLAME):
        w, rise = wide * 1.25 * share, (1 - share) * high * 0.12
        body += path("".join(f"{tongue(px, round(foot - rise, 1), tall * share, w, sway * share)}M{px + w:.1f} {foot - rise - 0.5:.1f}q{-w:.1f} {w * 1.2:.1f} {-w * 2:.1f} 0Z"
                             for px, foot, tall, sway in tongues), colour)
    return body


def burning_thatch(x, y, half, deep, seed):
    """A roof that fire eats from its ridge at x, y down: black straw with a glowing edge, and flames out of all of it."""
    dice = random.Random(seed)
    edge = [(share, deep * (1 - share ** 4) * dice.uniform(0.7, 1.1)) for share in (at / 16 for at in range(-16, 17))]
    hole = lambda grown, lower: "M" + "L".join(f"{x + half * share * grown:.1f} {y + low + lower:.1f}" for share, low in edge) + f"L{x + half * grown:.1f} {y - 6}H{x - half * grown:.1f}Z"
    burnt = path(hole(1.14, deep * 0.2), INK, opacity=0.35) + path(hole(1.08, deep * 0.1), INK, opacity=0.5) + path(hole(1.02, 3), FLAME[1]) + path(hole(1, 0), blend(INK, LACQUER[0], 0.3))
    return burnt + blaze(x, y + deep * 0.06, half * 0.84, deep * 1.9, seed, deep * 0.1) + blaze(x, y + deep * 0.3, half * 0.6, deep * 0.95, seed + 9, deep * 0.22)


def raided_village():
    """What the old people tell of."""
    roofs = burning_thatch(332, 288, 124, 78, 1) + burning_thatch(1044, 314, 68, 52, 2) + burning_thatch(818, 369, 26, 18, 3)
    doors = blaze(252, 500, 62, 60, 4) + blaze(1014, 482, 40, 46, 5)
    columns = smoke(340, 250, 330, 130, 26, 80, 3) + smoke(1046, 270, 330, 100, 22, 60, 6)
    dusk = hour(blend(LACQUER[0], INDIGO[1], 0.35), (340, 380, 430), (1010, 390, 380))
    return ui.drawing(WIDE, HIGH, village.street_view(at_work=False) + dusk + columns + roofs + doors)


def camp():
    """Tents behind their palisade, and those who stand around the fire."""
    dice, colours = random.Random(1428), (battlefield.ARMIES["red"]["coat"], battlefield.ARMIES["red"]["trim"])
    stand = lambda drawing, places, *size: [(z, village.standing(drawing, x, z, *size)) for x, z in places]
    things = stand(battlefield.tent(0, 0, 1, *colours), ((-13.5, 30), (-7, 33), (-9.4, 21), (6, 36), (12.6, 31), (10, 22)), 92, 3.4)
    things += stand(battlefield.tower(0, 0, 1, *colours), ((-3.8, 39), (11.8, 39)), 208, 8)
    for x in range(-46, 47):
        if abs(x) > 3:                 # the gate
            things += stand(battlefield.stake(0, 0, 1, 92, dice), ((x * 0.62, 40 + x % 2 * 0.5),), 92, 2.7)
    for x, z, wave in ((-6.4, 22, 1), (-14, 24, 2.5), (7, 25, 4), (13.5, 23, 0.5)):
        things += stand(battlefield.flag("red", 0, 0, 1, wave), ((x, z),), 150, 4.6)
    for x, z, kind in ((-1.3, 17, "infantry"), (-2.2, 15.6, "swordsman"), (1.3, 17.4, "archer"), (2.0, 15.8, "peasant"), (3.1, 16.8, "infantry")):
        things += stand(soldiers.soldier(kind, "red"), ((x, z),), 128, 1.7, x > 0)
    return village.in_order(things)


def camp_at_night():
    """Before the battle: one fire, and many who do not sleep."""
    dice, haze = random.Random(5), blend(MIST, INDIGO[2], 0.25)
    x, y = village.at(-0.1, 0, 15.4)
    moon_x, moon_y, radius = village.SUN
    land = (village.sky((INDIGO[2], blend(INDIGO[2], MIST, 0.4), haze)) + village.hills(haze) + village.hedge() + village.fields() + village.meadow()
            + village.tufts(40, lambda x, z: abs(x) > 3))
    night = hour(blend(INDIGO[0], INDIGO[1], 0.6), (x, y - 40, 430), (moon_x, moon_y, radius * 1.9))
    places = ((dice.uniform(0, WIDE), dice.uniform(0, 230)) for _ in range(110))
    stars = "".join(vista.disc(*place, dice.uniform(0.7, 1.9), GOLD[3], opacity=round(dice.uniform(0.3, 0.9), 2))
                    for place in places if math.dist(place, (moon_x, moon_y)) > radius * 1.3)
    return ui.drawing(WIDE, HIGH, f"<defs>{soldiers.tones()}</defs>" + land + camp() + night + stars + group(fire(2), x, y, 1.1) + village.shade())


INTRO = {"river": river, "village": lambda: ui.drawing(WIDE, HIGH, village.street_view()), "raid": raided_village, "camp": camp_at_night, "citadel": title.title}
