"""What an event's page shows beside its gifts: things before a drum, in the colour of the event's group."""
import math

import ui
from brush import BRONZE, GOLD, INDIGO, INK, JADE, LACQUER, blend, gradient, group, path
from realm import cloud, drum_sun

WIDE, HIGH = 240, 400
MIDDLE = WIDE / 2, 178

# The ground's colour, then each thing with its place and size, from the back to the front.
PAGES = {
    "newcomer": (LACQUER, ("chest-gold-open", 120, 196, 178), ("red-envelope", 62, 296, 84), ("rice-cake", 178, 300, 84)),
    "privilege": (LACQUER, ("medal-gold", 120, 184, 180), ("medal-silver", 62, 306, 84), ("medal-bronze", 178, 306, 84)),
    "first-jade": (JADE, ("chest-gold", 120, 188, 170), ("jade", 120, 306, 110)),
    "top-up": (JADE, ("red-envelope", 120, 184, 180), ("jade", 64, 306, 92), ("jade", 176, 306, 92)),
    "golden-hours": (INDIGO, ("hourglass", 120, 182, 176), ("red-envelope", 62, 304, 88), ("jade", 178, 304, 88)),
    "armour": (INDIGO, ("armour-royal", 120, 176, 168), ("helmet-royal", 64, 300, 96), ("weapon-royal", 178, 300, 100)),
    "pack": (INDIGO, ("chest-lacquer", 120, 186, 176), ("gold", 64, 306, 88), ("rice", 178, 306, 88)),
    "special-pack": (BRONZE, ("chest-gold", 120, 186, 176), ("token-court", 64, 302, 90), ("wine", 178, 302, 90)),
    "month": (BRONZE, ("calendar-moon", 120, 184, 176), ("jade", 62, 304, 90), ("incense", 178, 304, 90)),
    "month-food": (JADE, ("rice", 120, 182, 176), ("calendar-moon", 62, 304, 90), ("incense", 178, 304, 90)),
    "month-arms": (LACQUER, ("shield", 120, 182, 170), ("calendar-moon", 62, 304, 90), ("sword", 178, 304, 96)),
    "headquarters": (LACQUER, ("build-scroll", 120, 182, 176), ("gold", 62, 304, 88), ("decree-scroll", 178, 304, 92)),
}


def page(ramp, *things):
    x, y = MIDDLE
    rays = "".join(path(f"M0 0L{420 * math.cos(a - 0.055):.0f} {420 * math.sin(a - 0.055):.0f}L{420 * math.cos(a + 0.055):.0f} {420 * math.sin(a + 0.055):.0f}Z",
                        blend(ramp[2], GOLD[2], 0.3), opacity=0.22) for a in (i * math.tau / 18 for i in range(18)))
    clouds = "".join(group(cloud(wide, blend(ramp[1], GOLD[1], share), GOLD[1], 0.7), cx, cy, 0.62)
                     for wide, cx, cy, share in ((300, 30, 60, 0.2), (300, 214, 36, 0.1), (420, 60, 372, 0.3), (420, 216, 392, 0.45)))
    body = (f'<rect width="{WIDE}" height="{HIGH}" fill="url(#ground)"/>' + group(rays, x, y) + f'<circle cx="{x}" cy="{y}" r="200" fill="url(#glow)"/>'
            + group(drum_sun(104), x, y) + clouds + "".join(ui.icon(name, *place, look="painted") for name, *place in things))
    ground = gradient("ground", ((0, blend(ramp[0], INK, 0.3)), (0.45, ramp[1]), (1, blend(ramp[0], INK, 0.45))))
    glow = (f'<radialGradient id="glow"><stop offset="0.4" stop-color="{GOLD[2]}" stop-opacity="0.7"/>'
            f'<stop offset="1" stop-color="{GOLD[1]}" stop-opacity="0"/></radialGradient>')
    return ui.drawing(WIDE, HIGH, body).replace("<defs>", f"<defs>{ground}{glow}", 1)
