"""What stands on the fields of the guilds' wars."""
import battlefield
import castle
import soldiers
import strongholds
from brush import BRONZE, EARTH, GOLD, INDIGO, INK, JADE, LACQUER, PARCHMENT, STONE, WATER, WOOD, group, path, svg
from buildings import headquarters, warehouse
from realm import boat, light_defs, lotus, mix, rock, tint

CELL = 78


def tile(ramp):
    """A breath of its holder's colour: the land is what one sees."""
    return svg(CELL, CELL, path(f"M0 0H{CELL}V{CELL}H0Z", ramp[1], opacity=0.13))


BORDER = 24     # how far a border's colour runs into the land


def border(ramp, ours):
    """Along the upper side of a tile, where somebody else's land begins. The enemy's is a double line, so that it can be told without colour, too."""
    fades = f'<linearGradient id="fades" x2="0" y2="1"><stop stop-color="{ramp[1]}" stop-opacity="0.62"/><stop offset="1" stop-color="{ramp[1]}" stop-opacity="0"/></linearGradient>'
    second = "" if ours else path(f"M0 3.6H{CELL}", "none", mix(ramp[2], PARCHMENT[2], 0.55), 1.7)
    return svg(CELL, BORDER, path(f"M0 0H{CELL}V{BORDER}H0Z", "url(#fades)") + path(f"M0 0H{CELL}V7.2H0Z", mix(ramp[0], INK, 0.45)) + path(f"M0 1.2H{CELL}V6H0Z", ramp[1]) + second, fades)


def border_corner(ramp):
    """Where a border turns around somebody else's tile, at the upper left."""
    fades = f'<radialGradient id="fades" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{BORDER}"><stop stop-color="{ramp[1]}" stop-opacity="0.62"/><stop offset="1" stop-color="{ramp[1]}" stop-opacity="0"/></radialGradient>'
    return svg(BORDER, BORDER, path(f"M0 0H{BORDER}V{BORDER}H0Z", "url(#fades)") + path("M0 0H7.2V7.2H0Z", mix(ramp[0], INK, 0.45)) + path("M0 0H6V6H0Z", ramp[1]), fades)


def reach(ramp, strength):
    """Lies on a tile to which the player can go, or where he can strike: a light over the land, not a lid."""
    side = f"M5 5H{CELL - 5}V{CELL - 5}H5Z"
    corners = "".join(f"M{x} {y + 15 * down}V{y}H{x + 15 * right}" for x, right in ((5, 1), (CELL - 5, -1)) for y, down in ((5, 1), (CELL - 5, -1)))
    return svg(CELL, CELL, path(side, ramp[1], opacity=strength) + path(side, "none", ramp[1], 1.6, opacity=0.9) + path(corners, "none", INK, 6.4) + path(corners, "none", ramp[1], 3.6))


def reach_arrow(ramp):
    """Up; from the player towards the tiles around him."""
    return svg(44, 44, path("M22 5L38 22H28V39H16V22H6Z", ramp[1], INK, 3.4) + path("M22 9L33 20", "none", PARCHMENT[2], 2))


def tile_flag(ramp):
    """Who holds a tile. Its cloth has room for how many they are."""
    cloth = "M9 6C20 1 34 11 51 5L45.5 20L51 35C34 41 20 31 9 36Z"
    return svg(60, 62, f'<ellipse cx="12" cy="58" rx="9" ry="2.6" fill="{INK}" opacity="0.4"/>' + path("M9 4V57", "none", INK, 5.4) + path("M9 4V57", "none", GOLD[1], 2.6)
               + path(cloth, ramp[1], INK, 2.6) + path("M11 33C21 29 34 37 46.5 33", "none", ramp[0], 4) + path("M12 8.5C21 4.5 34 13 46.5 8.5", "none", ramp[2], 2.4))


def standing(body, size=1.0):
    """Something that stands on a tile, drawn as the city's things are."""
    return svg(560, 440, group(body, 280, 300, size), light_defs())


def troop(*men):
    """Soldiers as the battles have them: kind, livery, where they stand."""
    return svg(900, 700, "".join(group(soldiers.soldier(kind, livery, "Idle"), 450 + x, 560 + y) for kind, livery, x, y in men), soldiers.tones())


def pieces():
    """name: drawing; cut to what is painted and fitted into a tile by whoever adds it to an atlas."""
    castle.use_season("summer")
    pond = path("M-70 0C-60 -34 -10 -40 20 -34C60 -30 84 -12 72 8C60 32 10 36 -20 30C-54 28 -74 20 -70 0Z", WATER[1], INK, 2.4) + path("M-50 -6q30 -16 70 -10M-30 14q40 10 70 -2", "none", WATER[2], 3)
    hill = group(rock(130, 96, 7, tint(STONE, BRONZE[1], 0.25), True, 1.2, 4), 0, 0)
    piles = path("M-42 -2V14M-20 6V24M0 12V30", "none", INK, 7) + path("M-42 -2V13M-20 6V23M0 12V29", "none", WOOD[1], 4)
    jetty = piles + path("M-56 -23L16 0L6 15L-66 -8Z", EARTH[1], INK, 2.4) + path("M-46 -19l-10 14M-36 -16l-10 14M-26 -13l-10 14M-16 -10l-10 14M-6 -7l-10 14M4 -4l-10 14", "none", EARTH[0], 1.8)
    for number, army in ((1, "red"), (2, "indigo")):
        coat, trim = (soldiers.ARMIES[army][part] for part in ("coat", "trim"))
        yield f"TBType{number}", svg(200, 200, battlefield.flag(army, 150, 150, 0.62, 1) + battlefield.tent(92, 156, 0.95, coat, trim), soldiers.tones())
    yield "TBType4", standing(pond + group(lotus(2.0), -24, 2) + group(lotus(1.6), 30, -10) + group(lotus(1.5), 16, 16))
    yield "TBType5", standing(hill)
    yield "TBType6", standing(warehouse())
    yield "TBType7", standing(strongholds.lookout(0, 0, LACQUER), 2)
    yield "TBType8", standing(jetty + group(boat(LACQUER, 1.05), 46, 26))  # in a bay of the painted stream
    yield "boss-big", troop(("elephant", "wild", 0, 0))
    yield "boss-small", troop(("cavalry", "wild", 0, 0))
    yield "tile-guards", troop(*(("infantry", "bronze", x, y) for x, y in ((-52, -14), (52, -18), (0, 12))))
    yield "castle-small", standing(castle.gate(0, 0, "s"), 1.2)
    yield "castle-big", standing(headquarters())
    yield "castle-coloa", standing(headquarters(BRONZE, shade=False))  # it stands on paper


CLOTHS = ((BRONZE, "M1-40H15V-19H1Z"), (GOLD[:3], "M1-40H13V-21L7-12L1-21Z"), (LACQUER, "M1-40H13V-13L7-20L1-13Z"),
          (JADE, "M1-41L17-30.5L1-20Z"), (INDIGO, "M1-40H16L12-35.5L16-31L12-26.5L16-22L12-17.5H1Z"))


def flags():
    """Whose a castle is: the cloth of each kingdom, by the kingdom's id; its cut says so, too."""
    for number, (ramp, cloth) in enumerate(CLOTHS, 1):
        pole = path("M0 0V-43", "none", INK, 2.4) + path("M0 0V-43", "none", GOLD[1], 1.2)
        star = f'<circle cx="6.4" cy="-30.5" r="2.6" fill="{GOLD[2] if ramp != GOLD[:3] else LACQUER[1]}"/>'
        yield f"castleflag{number}", svg(60, 132, group(pole + path(cloth, ramp[1], INK, 0.9) + star, 8, 128, 2.9))
