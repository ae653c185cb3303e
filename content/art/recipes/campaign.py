"""The lands a campaign leads through: a road with twenty places where somebody bars it, and room for a castle at its end.

The three maps share the country around the city; season and way tell them apart.
"""
import math
import random

import castle
import ui
import vista
from brush import BRONZE, EARTH, INK, PADDY, STONE, group, path, smooth
from realm import GRASS, MIST, bamboo, mix, palm, rock, season, tint, tree

WIDE, HIGH = castle.WIDTH, castle.HEIGHT
#       season, the way through x, y
MAPS = {1: ("spring", ((130, 960), (420, 1010), (700, 940), (820, 800), (600, 700), (330, 640), (420, 500), (720, 500), (980, 590), (1240, 640), (1420, 520),
                               (1240, 420), (1010, 400))),
        2: ("autumn", ((1560, 1020), (1240, 1030), (900, 890), (1180, 790), (1460, 720), (1380, 590), (1060, 620), (760, 700), (450, 760), (300, 600), (500, 470),
                                (760, 420))),
        3: ("frost", ((120, 560), (330, 700), (260, 880), (520, 980), (820, 960), (1010, 820), (760, 700), (640, 560), (900, 500), (1160, 580), (1380, 700),
                               (1540, 560), (1370, 420)))}
SPOTS = 20
RICE = {"frost": tint(PADDY, EARTH[1], 0.35)}   # already planted: bare soil would look like slabs on the grass
MEADOWS = {"frost": tint(tint(GRASS, EARTH[2], 0.2), MIST, 0.22)}     # hoar on green: as dull as the woods, the land would be mud
LEADERS = 5, 11, 17, 18, 19     # they guard the chests, and their names stand below them
SEEN = 130, 270, 1630, 1030     # of a land by every phone: left, top, right, bottom


def along(way, count, shares=None):
    """Places on a way, at equal distances unless `shares` of its length say where."""
    lengths = [math.dist(a, b) for a, b in zip(way, way[1:])]
    places = []
    for i in range(count):
        rest = sum(lengths) * (shares[i] if shares else (i + 0.5) / (count + 0.6))
        for (ax, ay), (bx, by), length in zip(way, way[1:], lengths):
            if rest <= length:
                places.append((round(ax + (bx - ax) * rest / length), round(ay + (by - ay) * rest / length)))
                break
            rest -= length
    return places


def spots(number):
    """Leaders have more room than others, for their chests and names; most of it the three who stand together."""
    room = [(2.5 if i > 16 else 2) if i in LEADERS else 1 for i in range(SPOTS)]
    whole = 2 * sum(room) + 0.4
    return along(MAPS[number][1], SPOTS, [(2 * sum(room[:i]) + room[i]) / whole for i in range(SPOTS)])


def fortress(number):
    """Where the road ends: behind its last force, with room for the castle that the game puts there."""
    (ax, ay), (bx, by) = MAPS[number][1][-2:]
    long = math.dist((ax, ay), (bx, by))
    return round(bx + (bx - ax) / long * 170), round(by + (by - ay) / long * 60)


def shared(a, b):
    """How much two rectangles (left, top, right, bottom) lie on each other."""
    return max(0, min(a[2], b[2]) - max(a[0], b[0])) * max(0, min(a[3], b[3]) - max(a[1], b[1]))


def camp(number):
    """Where a camp has its castle, its five chests, and the names of the five who lead the forces beside them: clear of each other and of all tents."""
    stands = spots(number)
    guarded = [stands[index] for index in LEADERS]
    taken = [(x - 38, y - 56, x + 42, y + 22) for x, y in stands]

    def put(place, ways, left, top, right, bottom):
        """At the first of the ways on which it lies on the least, and least beyond what is seen."""
        rooms = {(place[0] + dx, place[1] + dy): (place[0] + dx + left, place[1] + dy + top, place[0] + dx + right, place[1] + dy + bottom) for dx, dy in ways}
        hidden = lambda room: (room[2] - room[0]) * (room[3] - room[1]) - shared(room, SEEN)
        best = min(rooms, key=lambda at: hidden(rooms[at]) + sum(shared(rooms[at], other) for other in taken))
        taken.append(rooms[best])
        return best

    names = [put(place, ((0, 40), (-20, 40), (20, 40), (-40, 40), (40, 40)), -132, -10, 132, 26) for place in guarded]
    chests = [put(place, ((100, -20), (-136, -20), (100, -56), (-136, -56), (100, 8), (-136, 8)), -26, -62, 62, 26) for place in guarded]
    return {"castle": [fortress(number)], "chests": chests, "names": names}


def boulder(x, y, size, dice):
    tones = tint(tint(STONE, BRONZE[1], 0.25), season["mist"], 0.08)
    foot = f'<ellipse cx="{x + 16:.0f}" cy="{y:.0f}" rx="{70 * size:.0f}" ry="12" fill="{INK}" opacity="0.22"/>'
    return foot + group(rock(dice.uniform(80, 130) * size, dice.uniform(70, 140) * size, dice.randint(1, 99), tones, True, 0.9, 4), x, y)


def towers(x, y, size, dice):
    return group(vista.massif(dice.randint(1, 99), dice.uniform(90, 190) * size, dice.uniform(70, 150) * size, dice.randint(2, 5), 0.05), x, y)


def growth(way, seed, stands=(), crag=boulder):
    """Groves and crags wherever nobody walks, and none that hides a stand (x, y, half its width) behind it."""
    dice, rows = random.Random(seed), []
    path_of = along(way, 90)
    plants = (lambda size: tree(size, seed=dice.randint(1, 999)),) * 5 + (lambda size: palm(size * 2, dice.randint(1, 99)), lambda size: bamboo(size * 1.8, dice.randint(1, 99)))
    for kind, count, gap in (("crag", 16, 120), ("grove", 34, 62)):
        for _ in range(count * 6):
            x, y = dice.uniform(60, 1690), dice.uniform(380, 1040)
            near_river = any(math.hypot(x - rx, (y - ry) * 0.8) < width * 0.7 + 40 for rx, ry, width in castle.RIVER)
            if any(abs(x - px) < room + 70 and -room < y - py < room + 130 for px, py, room in stands):
                continue
            if near_river or any(math.hypot(x - px, (y - py) * 1.5) < gap for px, py in path_of) or any(math.hypot(x - ox, (y - oy) * 1.6) < gap * 1.25 for ox, oy, _ in rows):
                continue
            if kind == "crag":
                rows.append((x, y, crag(x, y, 0.6 + y / 1700, dice)))
            else:
                rows.append((x, y, "".join(group(dice.choice(plants)(dice.uniform(16, 25)), x + dx, y + dy) for dx, dy in sorted(
                    ((dice.gauss(0, 24), dice.gauss(0, 10)) for _ in range(5)), key=lambda place: place[1]))))
            count -= 1
            if not count:
                break
    return [(y, text) for _, y, text in rows]


def mountains():
    """They close the land off, whole and with their feet in the woods: most screens show nothing above them."""
    dice, body = random.Random(8), f'<rect y="60" width="{WIDE}" height="150" fill="url(#mist)"/>'
    for far, foot, low, high, step in ((0.6, 200, 46, 74, 140), (0.3, 224, 56, 112, 260)):
        for x in range(-30, WIDE + 60, step):
            body += group(vista.massif(dice.randint(1, 99), step * dice.uniform(0.75, 1.2), dice.uniform(low, high), dice.randint(3, 5), far), x + dice.uniform(-30, 30), foot + 16 * math.sin(x / 170))
    return body


def map_of(number):
    name, way = MAPS[number]
    castle.use_season(name)
    season["crop"], season["grass"] = RICE.get(name, season["crop"]), MEADOWS.get(name, season["grass"])
    line = smooth([*way, fortress(number)])
    road = (path(line, "none", mix(EARTH[0], season["grass"][0], 0.4), 44, opacity=0.55) + path(line, "none", mix(EARTH[1], EARTH[2], 0.4), 32)
            + path(line, "none", EARTH[2], 14, opacity=0.5))
    yards = "".join(f'<ellipse cx="{x}" cy="{y}" rx="42" ry="21" fill="{EARTH[2]}" stroke="{EARTH[0]}" stroke-width="2"/>' for x, y in spots(number))
    # A chest doesn't lie about: it stands on trodden earth of its own.
    yards += "".join(f'<ellipse cx="{x - 7}" cy="{y + 16}" rx="44" ry="19" fill="{mix(EARTH[1], EARTH[2], 0.5)}" opacity="0.85"/>' for x, y in camp(number)["chests"])
    rows = growth([*way, fortress(number)], number, [(x, y, 16) for x, y in spots(number)] + [(*fortress(number), 130)], towers)
    rows += [(y, text) for x, y, text in ((castle.to_picture(*row[:2])[0], castle.to_picture(*row[:2])[1], group(row[2], *castle.CENTRE)) for row in castle.villages())
             if all(math.hypot(x - px, (y - py) * 1.5) > 60 for px, py in spots(number))]
    body = castle.sky_and_hills() + castle.plain(HIGH) + mountains() + castle.rice_fields() + castle.tufts(900, 260, HIGH, 3) + road + yards + "".join(text for _, text in sorted(rows, key=lambda row: row[0]))
    return ui.drawing(WIDE, HIGH, f'<defs>{castle.light()}</defs>' + body + f'<rect y="130" width="{WIDE}" height="150" fill="url(#veil)" opacity="0.6"/>' + f'<rect width="{WIDE}" height="{HIGH}" fill="url(#edge)"/>')
