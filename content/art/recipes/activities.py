"""Where lords measure themselves: a tall picture for each way out of the hub."""
import re

import scenes
import soldiers
import title
from brush import GOLD, INK, LACQUER, blend, group, path

WIDE, HIGH = 290, 400


def cut(drawing, x, y, wide):
    """A part of a drawing, in the hub's proportions."""
    return re.sub(r'width="\d+" height="\d+" viewBox="[^"]*"',
                  f'width="{WIDE}" height="{HIGH}" viewBox="{x} {y} {wide} {wide * HIGH / WIDE:.0f}"', drawing, count=1)


def arena():
    """Two who face each other before the drum."""
    x, y, _ = title.SUN
    floor = path("M120 470H780V800H120Z", blend(LACQUER[0], INK, 0.35)) + path("M120 470H780", "none", GOLD[1], 3)
    ring = f'<ellipse cx="{x}" cy="556" rx="196" ry="40" fill="{LACQUER[1]}" stroke="{GOLD[1]}" stroke-width="3"/>'
    flags = "".join(group(title.standard(250, ramp, 58), x + side, 530) for side, ramp in ((-158, LACQUER), (104, GOLD[:3])))
    fighters = (group(soldiers.soldier("swordsman", "red", "Attack", 1), x - 70, 572, 2.1)
                + group(soldiers.soldier("swordsman", "indigo", "Attack", 1), x + 70, 572, 2.1, mirror=True))
    drawing = title.title()
    body = drawing[drawing.index("</defs>") + 7:-len("</svg>")]
    return cut(drawing.replace(body, title.sky() + floor + flags + ring + fighters).replace("<defs>", "<defs>" + soldiers.tones(), 1), x - 170, 128, 340)


PICTURES = {
    "arena": arena,
    "thanh-dam": lambda: cut(scenes.river(), 230, 90, 400),
    "co-loa": lambda: cut(title.title(), 268, 60, 360),
    "binh-loan": lambda: cut(scenes.raided_village(), 456, 130, 330),
}

