"""What an event's page shows beside its gifts: they are laid out before a drum, in the colour of the event's group."""
import math

import ui
from brush import BRONZE, GOLD, INDIGO, INK, JADE, LACQUER, WOOD, blend, gradient, group, path, star
from cast import BRIGHT, GILT, box, fitted, mix, oval, painted, rod, solid, spikes
from parts import tassel
from realm import cloud, drum_sun

WIDE, HIGH = 240, 400
MIDDLE = WIDE / 2, 150

# The ground's colour, what stands on the table, and what lies on both sides before it.
PAGES = {
    "newcomer": (LACQUER, "chest-gold-open", "red-envelope", "rice-cake"),
    "privilege": (LACQUER, "medal-gold", "medal-silver", "medal-bronze"),
    "first-jade": (JADE, "chest-gold-open", "jade", "jade"),
    "top-up": (JADE, "red-envelope", "jade", "jade"),
    "golden-hours": (INDIGO, "hourglass", "red-envelope", "jade"),
    "armour": (INDIGO, "armour-royal", "helmet-royal", "weapon-royal"),
    "pack": (INDIGO, "chest-lacquer", "gold", "rice"),
    "special-pack": (BRONZE, "chest-gold", "token-court", "wine"),
    "month": (BRONZE, "tablet", "jade", "incense"),
    "month-food": (JADE, "tablet", "rice", "incense"),
    "month-arms": (LACQUER, "tablet", "shield", "sword"),
    "headquarters": (LACQUER, "build-scroll", "gold", "decree-scroll"),
}


def tablet(ramp):
    """Who carries it is let in for a month: the full moon over the waves."""
    night = mix(ramp, (INK, INK, INK), 0.35)
    waves = "".join(f"M{x} {y}q26 -26 52 0" for y, left in ((136, -104), (162, -130)) for x in range(left, 100, 52))
    return [rod("M0 -196Q-34 -236 0 -250Q34 -236 0 -196", LACQUER, 12), solid(box(-138, -196, 276, 394, 34), GILT, 14), solid(box(-112, -170, 224, 342, 20), night, 8),
            solid(oval(0, -54, 78), BRIGHT, 10), solid(oval(20, -74, 13), GILT, 3), solid(oval(-26, -28, 18), GILT, 3), rod(waves, GILT, 9),
            *[solid(spikes(4, 16, 5, x, y), BRIGHT, 2, 2) for x, y in ((-82, -132), (84, -118), (-86, 40), (80, 62))], *tassel(0, 190, 90)]


def table(ramp):
    """A low table of lacquer under a cloth with a drum's star."""
    cloth = f"M62 288H178L172 350L120 372L68 350Z"
    return (f'<ellipse cx="120" cy="352" rx="112" ry="13" fill="{INK}" opacity="0.45"/>' + path("M22 292H44L40 352H26ZM218 292H196L200 352H214Z", WOOD[1], INK, 2.4)
            + path("M12 292H228V306H12Z", LACQUER[1], INK, 2.4) + path("M32 258H208L230 292H10Z", LACQUER[2], INK, 2.4) + path("M12 299H228", "none", GOLD[2], 2) + path("M34 260H206", "none", GOLD[2], 1.6)
            + path(cloth, blend(ramp[1], INK, 0.1), INK, 2) + path("M68 292L73 346L120 365L167 346L172 292", "none", GOLD[1], 2.4) + group(path(star(10, 17, 8), GOLD[2]), 120, 326))


LINE = 2.4          # around everything, however large it is drawn


def gift(name, ramp, x, foot, size):
    forms = tablet(ramp) if name == "tablet" else fitted(ui.ICONS[name]())
    shadow = f'<ellipse cx="{x + 4}" cy="{foot}" rx="{size * 0.4:.0f}" ry="{size * 0.07:.0f}" fill="{INK}" opacity="0.4"/>'
    return shadow + group(painted(forms, outline=LINE * 512 / size), x, foot - size * 0.42, size / 512)


def heap(ramp, x, foot):
    """Stones of jade, as many as lie well on one another."""
    return "".join(gift("jade", ramp, x + aside, foot - up, 34) for aside, up in ((-15, 6), (16, 7), (0, 25), (1, 0)))


def page(ramp, main, *before):
    x, y = MIDDLE
    rays = "".join(path(f"M0 0L{420 * math.cos(a - 0.055):.0f} {420 * math.sin(a - 0.055):.0f}L{420 * math.cos(a + 0.055):.0f} {420 * math.sin(a + 0.055):.0f}Z",
                        blend(ramp[2], GOLD[2], 0.3), opacity=0.22) for a in (i * math.tau / 18 for i in range(18)))
    clouds = "".join(group(cloud(wide, blend(ramp[1], GOLD[1], share), GOLD[1], 0.7), cx, cy, 0.62)
                     for wide, cx, cy, share in ((300, 30, 44, 0.2), (300, 214, 26, 0.1), (420, 40, 388, 0.3), (420, 216, 398, 0.45)))
    gifts = gift(main, ramp, 120, 272, 172) + "".join(heap(ramp, at, 288) if name == "jade" else gift(name, ramp, at, 289, 68) for name, at in zip(before, (50, 190)))
    body = (f'<rect width="{WIDE}" height="{HIGH}" fill="url(#ground)"/>' + group(rays, x, y) + f'<circle cx="{x}" cy="{y}" r="200" fill="url(#glow)"/>'
            + group(drum_sun(108), x, y) + clouds + table(ramp) + gifts)
    ground = gradient("ground", ((0, blend(ramp[0], INK, 0.3)), (0.45, ramp[1]), (1, blend(ramp[0], INK, 0.45))))
    glow = (f'<radialGradient id="glow"><stop offset="0.4" stop-color="{GOLD[2]}" stop-opacity="0.7"/>'
            f'<stop offset="1" stop-color="{GOLD[1]}" stop-opacity="0"/></radialGradient>')
    return ui.drawing(WIDE, HIGH, body).replace("<defs>", f"<defs>{ground}{glow}", 1)
