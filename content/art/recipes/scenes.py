"""Pictures that fill the screen: the places of the intro's story."""
import math
import random

import battlefield
import castle
import realm
import soldiers
import title
import ui
import village
import vista
from activities import smoke
from battle_effects import FLAME, fire, tongue
from brush import EARTH, GOLD, INDIGO, INK, LACQUER, MIST, WOOD, blend, group, path, smooth
from thickets import grove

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


def lick(x, foot, high, dice):
    """A flame by itself, as uneven as straw burns: its tongues grow out of one foot."""
    tongues = [(x + at * high * 0.17, high * tall * dice.uniform(0.8, 1.15), dice.uniform(0.02, 0.14) * high) for at, tall in ((-1.5, 0.4), (1.6, 0.46), (-0.6, 0.74), (0.5, 1))]
    return "".join(path("".join(tongue(px, round(foot, 1), tall * share, high * 0.15 * share, sway * share) for px, tall, sway in tongues)
                        + f"M{x - high * 0.38 * share:.1f} {foot - 0.4:.1f}q{high * 0.38 * share:.1f} {high * 0.2 * share:.1f} {high * 0.76 * share:.1f} 0Z", colour)
                   for share, colour in zip((1, 0.78, 0.54, 0.3), FLAME))


def burning_roof(x, z, wide, seed):
    """Fire comes out behind the ridge and runs down the straw, which is black where it has been and glows at the edge."""
    dice, metre = random.Random(seed), village.LENS / (z + 1)
    low, top = village.front_slope(x, z, wide)
    on = lambda share, down: village.at(*village.between(village.between(*top, share), village.between(*low, share), down))
    slope = "M" + "L".join("{:.1f} {:.1f}".format(*village.at(*point)) for point in (*top, *reversed(low))) + "Z"
    above = "M" + "L".join("{:.1f} {:.1f}".format(*village.at(*point)) for point in (low[0], *top, low[1])) + f"V-400H{village.at(*low[0])[0]:.1f}Z"
    clip = f'<clipPath id="above{seed}"><path d="{above}"/></clipPath><clipPath id="straw{seed}"><path d="{slope}"/></clipPath>'
    (left, ridge), (right, _) = on(0, 0), on(1, 0)
    middle, half = (left + right) / 2, (right - left) / 2
    behind = f'<g clip-path="url(#above{seed})">{blaze(middle, ridge + 0.5 * metre, half * 0.88, 2.6 * metre, seed)}</g>'
    reach = [(share, dice.uniform(0.34, 0.62) * (1 - abs(share * 2 - 1) ** 3 * 0.6)) for share in (at / 15 for at in range(-1, 17))]
    eaten = lambda more: "M" + "L".join("{:.1f} {:.1f}".format(*on(share, down + more)) for share, down in reach) + "L{:.1f} {:.1f}L{:.1f} {:.1f}Z".format(*on(1.3, -0.1), *on(-0.3, -0.1))
    black = path(eaten(0.16), INK, opacity=0.22) + path(eaten(0.08), INK, opacity=0.35) + path(eaten(0), blend(INK, LACQUER[0], 0.25), opacity=0.9)
    glow = ""
    for _ in range(90):                # straws that still glow, along the slope
        share, down = dice.random(), dice.uniform(0.02, 0.58)
        (x1, y1), (x2, y2) = on(share, down), on(share, down + dice.uniform(0.04, 0.13))
        glow += path(f"M{x1:.1f} {y1:.1f}L{x2:.1f} {y2:.1f}", "none", dice.choice(FLAME[1:3]), dice.uniform(0.03, 0.06) * metre, opacity=round(dice.uniform(0.5, 1), 2))
    runs = sorted((on(dice.uniform(0.08, 0.92), dice.uniform(0.1, 0.6)) for _ in range(9)), key=lambda spot: spot[1])
    flames = "".join(lick(px, py, dice.uniform(0.5, 1.15) * metre, dice) for px, py in runs)
    return clip + behind + f'<g clip-path="url(#straw{seed})">{black}{glow}</g>' + flames


def raided_village():
    """What the old people tell of. At the left, somebody stands before the house: it doesn't burn behind his head."""
    roofs = "".join(burning_roof(*house, seed) for seed, house in enumerate(village.HOUSES, 1) if house[0] > 0)
    at_doors = random.Random(3)
    burnt = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{wide}" ry="{wide * 0.16:.0f}" fill="{INK}" opacity="0.55"/>' for x, y, wide in ((1012, 492, 48),))
    grass = "".join(battlefield.tuft(x + at_doors.uniform(-wide, wide), y + at_doors.uniform(0, 7), at_doors.uniform(0.8, 1.3), (WOOD[1], INK)) for x, y, wide in ((1012, 490, 36),) for _ in range(11))
    doors = burnt + "".join(lick(x, y, high, at_doors) for x, y, high in ((1002, 486, 50), (1024, 488, 36))) + grass
    columns = smoke(1030, 262, 330, 100, 22, 60, 6)
    dusk = hour(blend(LACQUER[0], INDIGO[1], 0.35), (300, 380, 430), (1010, 390, 380))
    return ui.drawing(WIDE, HIGH, village.street_view(peace=False) + dusk + columns + roofs + doors)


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


def border():
    """A road at the edge of the realm. Who rides there stands before the sun, and hides what is below it."""
    village.use_season("summer")
    stand = lambda drawing, x, z, high, size: (z, village.standing(drawing, x, z, high, size))
    things = [(z, village.house(x, z, wide)) for x, z, wide in ((-17.6, 22, 7), (6.2, 25, 8))]
    things += [stand(village.areca(100, seed), x, z, 100, high) for x, z, high, seed in ((-15.6, 25, 5.6, 2), (-13.0, 29, 5.9, 3), (2.4, 36, 8, 4), (14, 24, 7, 5), (16, 28, 8.4, 1))]
    things += [stand(grove(seed), x, z, 180, 9) for x, z, seed in ((-25, 42, 2), (11, 40, 7), (19, 42, 9))]
    beside_hero = 130  # so far to the left the road runs
    road = group(village.gate(0.2, 84) + village.street(), -beside_hero, 0)
    return ui.drawing(WIDE, HIGH, village.sky(sun=(286, 352, 116)) + group(village.hills(), -460) + group(village.hills(), WIDE - 460) + village.hedge()
                      + village.fields() + village.meadow() + road
                      + village.in_order(things) + village.shade())


def livelihood():
    """An upright picture of what feeds a young city: its houses, below them the workshop, and the fields in front."""
    wide, high, horizon = 430, 800, 262
    castle.use_season("summer")
    dice, homes = random.Random(8), {name: drawing for _, name, drawing in castle.BUILDINGS}
    grass, leaf = realm.season["grass"], realm.season["mist"]
    sky = ui.block(0, 0, wide, horizon + 20, ui.tone(blend(GOLD[1], GOLD[2], 0.5), GOLD[2], GOLD[3], MIST)) + group(realm.drum_sun(64), 292, 112)
    sky += group(realm.cloud(150), 84, 92, 0.8) + group(realm.cloud(120), 372, 196, 0.7)
    hills = group(realm.karst_range(wide + 80, horizon + 14, 104, 9, 4, 0.55), -40, 0) + group(realm.karst_range(wide + 80, horizon + 20, 54, 12, 9, 0.3), -40, 0)
    land = ui.block(0, horizon, wide, high - horizon, ui.tone(blend(grass[2], leaf, 0.5), grass[2], grass[1], blend(grass[1], grass[0], 0.5)))
    course = ((330, 262, 3), (342, 300, 7), (364, 350, 10), (350, 404, 12), (230, 436, 13), (70, 462, 14), (40, 524, 15), (130, 580, 16), (310, 604, 17), (396, 660, 19), (398, 740, 22), (340, 830, 25))
    bank = lambda side: [(x + side * half * 0.7, y + side * half * 0.7 * (1 if 390 < y < 470 else -1 if y < 625 and y > 540 else 0)) for x, y, half in course]
    road = path(smooth(bank(-1)) + "L" + smooth(bank(1)[::-1])[1:] + "Z", blend(EARTH[2], GOLD[3], 0.3), blend(EARTH[0], grass[0], 0.5), 2.5)
    woods = "".join(group(realm.tree(dice.uniform(11, 17), seed=number), x, horizon + dice.uniform(4, 12)) for number, x in enumerate(range(-4, wide + 8, 13)) if abs(x - 331) > 9)
    things = [(352, group(homes["houses"](), 150, 366, 1.42)), (516, group(homes["workshop"](), 252, 530, 1.5)), (704, group(homes["farm"](), 184, 704, 1.72))]
    things += [(y, group(realm.tree(size, seed=seed), x, y)) for x, y, size, seed in
               ((404, 318, 24, 2), (402, 430, 30, 5), (410, 600, 32, 8), (24, 618, 28, 9), (24, 800, 36, 12))]
    things += [(y, group(realm.bamboo(size, seed), x, y)) for x, y, size, seed in ((404, 376, 52, 2),)]
    things += [(y, group(realm.person(coat, "cone", load), x, y, 1.5)) for x, y, coat, load in ((358, 372, INDIGO, ""), (62, 478, LACQUER, "pole"), (392, 690, WOOD, "pole"))]
    blades = "".join(battlefield.tuft(dice.uniform(0, wide), y, 0.3 + y / 1400, (grass[0], grass[2])) for y in sorted(dice.uniform(horizon + 30, high) for _ in range(90)))
    return ui.drawing(wide, high, f"<defs>{castle.light()}</defs>" + sky + hills + land + woods + blades + road + village.in_order([(-y, drawing) for y, drawing in things]))


INTRO = {"river": river, "border": border, "village": lambda: ui.drawing(WIDE, HIGH, village.street_view()), "raid": raided_village, "camp": camp_at_night, "citadel": title.title}
