"""Small pictures within the buildings' windows, as careful as the buildings beside them."""
import festivals
import prospects
import ui
from brush import BRONZE, GOLD, INK, LACQUER, MIST, PADDY, PARCHMENT, WOOD, blend, group, path
from cast import painted
from items import bowl
from realm import cloud, drum_sun, light_defs, use_season

PEOPLE = 192, 172


def laid_table():
    """Rice for everybody: a heaped bowl, and small ones around it."""
    legs = path("M-21 -13L-23 0M21 -13L23 0", "none", INK, 4.6) + path("M-21 -13L-23 0M21 -13L23 0", "none", WOOD[2], 2.6)
    top = path("M-24 -19H24L28 -13H-28Z", LACQUER[2], INK, 1.2) + path("M-28 -13H28V-10H-28Z", LACQUER[1], INK, 1.2) + path("M-22 -18H20", "none", GOLD[2], 0.8)
    bowls = "".join(group(painted(bowl()[2:]), x, y, size / 512) for x, y, size in ((-17, -19.5, 13), (18, -19.5, 13), (0, -25, 27)))
    return f'<ellipse cx="3" cy="0" rx="30" ry="3.6" fill="{INK}" opacity="0.32"/>' + legs + top + bowls


def people():
    """Everybody has enough to eat: rice is handed out under the blossoming trees."""
    use_season("spring")
    sky = ui.block(0, 0, prospects.WIDE, prospects.HORIZON + 4, ui.tone(blend(GOLD[1], LACQUER[2], 0.3), GOLD[2], blend(GOLD[3], MIST, 0.4))) + group(drum_sun(30), 600, 64) + group(cloud(260, PARCHMENT[2], GOLD[1], 0.8), 700, 60, 0.4)
    haze, green = blend(MIST, GOLD[3], 0.6), (blend(PADDY[1], PADDY[2], 0.4), PADDY[1], blend(PADDY[0], PADDY[1], 0.5))
    scene = [prospects.stand(prospects.hall(150, 1), 640, 146, 62, 3.4, shade=0)]
    scene += [(foot, group(prospects.village.blossoming(high, seed), x, foot)) for x, foot, high, seed in ((574, 164, 80, 4), (712, 166, 84, 8))]
    scene += prospects.crowd(((594, 200, "claps", False), (618, 190, "points", False), (668, 190, "claps", True), (692, 200, "points", True)), 5)
    scene += [prospects.stand(prospects.citizen(12, "points"), 612, 214, 128, 1.15), prospects.stand(prospects.citizen(22, "claps"), 676, 214, 128, 1.15, True), (204, group(laid_table(), 643, 204))]
    body = sky + prospects.hills(haze, BRONZE, 15) + prospects.woods(haze, (PADDY[0], PADDY[0], PADDY[1]), 9) + prospects.ground(green, 7, (PADDY[0], PADDY[2], PADDY[1])) + prospects.grass(70, 6, (PADDY[0], PADDY[2])) + prospects.in_order(scene)
    wide, high = PEOPLE
    x, y, share = 563, 76, 160 / wide
    inner = group(body, -x / share, -y / share, 1 / share)
    frame = f'<rect x="2" y="2" width="{wide - 4}" height="{high - 4}" rx="8" fill="none" stroke="{INK}" stroke-width="4"/><rect x="3" y="3" width="{wide - 6}" height="{high - 6}" rx="7" fill="none" stroke="{GOLD[1]}" stroke-width="2.4"/>'
    clip = f'<defs>{prospects.soldiers.tones()}{light_defs()}{festivals.glow("lamp", GOLD[2])}<clipPath id="frame"><rect x="2" y="2" width="{wide - 4}" height="{high - 4}" rx="8"/></clipPath></defs>'
    return ui.drawing(wide, high, f'{clip}<g clip-path="url(#frame)">{inner}</g>{frame}')
