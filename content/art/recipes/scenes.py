"""Pictures that fill the screen: the places of the intro's story, and the four seasons."""
import battlefield
import castle
import soldiers
import title
import ui
import village
import vista
from activities import flames, smoke
from battle_effects import fire
from brush import GOLD, INDIGO, LACQUER, blend, group, svg

WIDE, HIGH = 1280, 720


def hour(colour, *lamps):
    """The same place at another hour: all takes the colour of the sky, but near a fire at x, y, reach."""
    lights = "".join(f'<radialGradient id="lamp{i}" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="{reach}">'
                     f'<stop offset="0" stop-color="{GOLD[3]}"/><stop offset="0.4" stop-color="{GOLD[2]}" stop-opacity="0.75"/>'
                     f'<stop offset="1" stop-color="{GOLD[1]}" stop-opacity="0"/></radialGradient>'
                     f'<rect width="{WIDE}" height="{HIGH}" fill="url(#lamp{i})"/>' for i, (x, y, reach) in enumerate(lamps))
    return f'<g style="mix-blend-mode:multiply"><rect width="{WIDE}" height="{HIGH}" fill="{colour}"/>{lights}</g>'


def in_castle(x, y, season, size=2.0, over=""):
    """A part of the city, seen from nearer; x, y is its middle."""
    castle.use_season(season)
    body = f'<g transform="translate({WIDE / 2 - x * size} {HIGH / 2 - y * size}) scale({size})">{castle.city()}</g>'
    return svg(WIDE, HIGH, body + over, castle.light() + soldiers.tones())


def river():
    return ui.drawing(WIDE, HIGH, f"<defs>{soldiers.tones()}</defs>" + vista.title_picture() + vista.title_front())


def raided_village():
    """What the old people tell of."""
    ridges = (262, 287, 1.0), (402, 287, 1.0), (330, 287, 1.5), (930, 313, 0.9), (1064, 313, 0.9), (996, 313, 1.4), (816, 369, 0.4)
    doors = (222, 506, 0.74), (292, 506, 0.8), (996, 484, 0.6), (1044, 484, 0.56)
    fires = "".join(flames(x, y, size, i) for i, (x, y, size) in enumerate(ridges + doors))
    columns = smoke(340, 250, 330, 130, 26, 80, 3) + smoke(1020, 270, 330, 110, 22, 66, 6)
    dusk = hour(blend(LACQUER[0], INDIGO[1], 0.35), (340, 380, 430), (1010, 390, 380))
    return ui.drawing(WIDE, HIGH, village.street_view(at_work=False) + dusk + columns + fires)


def camp_at_night():
    """Before the battle: one fire, and many who do not sleep."""
    men = (690, 552, "infantry", False), (880, 548, "archer", True), (640, 600, "swordsman", False), (940, 604, "peasant", True), (1010, 560, "infantry", True)
    people = "".join(group(soldiers.soldier(kind, "red"), x, y, 1.0, mirror=turned) for x, y, kind, turned in men)
    land = f'<svg width="{WIDE}" height="{HIGH}" viewBox="40 330 1080 607">{battlefield.land()}</svg>'
    night = hour(blend(INDIGO[0], INDIGO[1], 0.6), (792, 560, 470))
    return svg(WIDE, HIGH, land + people + night + group(fire(2), 792, 612, 1.2), battlefield.defs())


def court():
    return in_castle(1000, 470, "spring", 1.9)


INTRO = {"river": river, "village": lambda: ui.drawing(WIDE, HIGH, village.street_view()), "raid": raided_village, "camp": camp_at_night, "court": court,
         "citadel": title.title}
SEASONS = {number: (lambda season=season: in_castle(380, 760, season)) for number, season in enumerate(("spring", "summer", "autumn", "winter"), 1)}
