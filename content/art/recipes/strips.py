"""A small painting for each of the castle's festivals and offers: a strip of a larger one, or what one gets before the drum.

On the left, where the words stand, they fade out.
"""
import re

import numpy
from PIL import Image

import festivals
import items
import prospects
import scenes
import seasons
from brush import BRONZE, GOLD, INDIGO, INK, JADE, LACQUER, WOOD, blend, gradient, group, path, svg
from festivals import light, thing
from realm import cloud, drum_sun
from studio import raster
from turtle_seal import turtle_seal

WIDE, HIGH = 306, 74
SUN = 240, 36


def cutting(drawing, x, y, wide):
    """What of a painting is seen: its left upper corner, and how much of its width."""
    high = wide * HIGH / WIDE
    return re.sub(r'width="[\d.]+" height="[\d.]+" viewBox="[^"]*"', f'width="{wide}" height="{high:.1f}" viewBox="{x} {y} {wide} {high:.1f}"', drawing, count=1)


def before_drum(ramp, *things):
    """Things in front of the rising drum, on silk in the festival's colour: (forms, x, y, size)."""
    x, y = SUN
    rays = "".join(group(path("M0 0L260 -12V12Z", GOLD[2], opacity=0.16), x, y, turn=15 * i) for i in range(24))
    clouds = group(cloud(220, blend(ramp[1], GOLD[1], 0.3), GOLD[1], 0.8), 146, 66, 0.5) + group(cloud(220, blend(ramp[1], GOLD[1], 0.2), GOLD[1], 0.8), 300, 70, 0.5)
    shown = rays + light("moonlight", x, y, 96) + group(drum_sun(44), x, y) + clouds + "".join(thing(*one) for one in things)
    # To the right, so that long names end before the drum.
    body = f'<rect width="{WIDE}" height="{HIGH}" fill="url(#silk)"/>' + group(shown, 0.12 * WIDE, 0.06 * HIGH, 0.88)
    silk = gradient("silk", ((0, blend(ramp[0], INK, 0.2)), (0.6, ramp[1]), (1, blend(ramp[0], INK, 0.3))))
    return svg(WIDE, HIGH, body, festivals.common() + silk)


def of_store(name, x, y, size):
    return items.ITEMS[name](), x, y, size


def boughs():
    """Apricot twigs in full bloom over the morning."""
    morning = gradient("morning", ((0, blend(LACQUER[2], GOLD[1], 0.4)), (0.6, blend(GOLD[1], GOLD[2], 0.5)), (1, GOLD[3])))
    body = f'<rect width="{WIDE}" height="{HIGH}" fill="url(#morning)"/>' + light("lamp", 150, 70, 90) + group(festivals.flowering(), 112, -42, 0.42)
    return svg(WIDE, HIGH, body, festivals.common() + morning)


def masterpiece():
    """A seal before the fire that it came from."""
    soot = gradient("soot", ((0, blend(LACQUER[0], INK, 0.5)), (1, LACQUER[0])))
    body = f'<rect width="{WIDE}" height="{HIGH}" fill="url(#soot)"/>' + light("lamp", 240, 50, 130, 0.8) + group(festivals.fire(0, 0, 250, 300, 3), 196, HIGH + 6, 0.27) + group(festivals.fire(0, 0, 250, 300, 7), 284, HIGH + 6, 0.25) + group(turtle_seal(), 195, -11, 0.17)
    return svg(WIDE, HIGH, body, festivals.common() + festivals.ORNAMENTS + soot)


# The paintings are seen from their left upper corner (x, y) on, and so wide.
STRIPS = {
    "newcomer": lambda: before_drum(LACQUER, of_store("rice-cake", 190, 50, 42), of_store("red-envelope", 288, 48, 42), of_store("chest-gold-open", 240, 38, 72)),
    "first-jade": lambda: before_drum(JADE, of_store("jade", 190, 54, 34), of_store("jade", 289, 54, 34), of_store("chest-gold-open", 240, 38, 72)),
    "jade": lambda: before_drum(INDIGO, *(of_store("jade", x, y, 36) for x, y in ((242, 30), (290, 30), (252, 14), (276, 14), (240, 56), (294, 56))), of_store("red-envelope", 263, 42, 56)),
    "golden-hours": lambda: before_drum(WOOD, of_store("gold", 194, 54, 38), of_store("gold", 286, 54, 38), of_store("hourglass", 240, 38, 66)),
    "clearing": lambda: cutting(prospects.fields(), 655, 116, 380),
    "village": lambda: cutting(scenes.INTRO["village"](), 520, 238, 760),
    "rampart": lambda: cutting(prospects.siege(), 700, 50, 560),
    "frontier": lambda: cutting(scenes.river(), 0, 300, 600),
    "capital": lambda: cutting(scenes.INTRO["citadel"](), -30, 290, 600),
    "empire": lambda: cutting(seasons.SEASONS[3](), 290, 92, 820),
    "gathering": lambda: before_drum(LACQUER, of_store("lantern", 208, 32, 42), of_store("lantern", 284, 32, 42), of_store("ticket-hero", 246, 38, 66)),
    "heroes": lambda: before_drum(BRONZE, of_store("sword", 218, 38, 52), of_store("shield", 284, 46, 48), of_store("helmet-general", 248, 37, 66)),
    "engravers": masterpiece,
    "blossoms": boughs,
    "vault": lambda: cutting(prospects.vault(), 350, 92, 400),
    "smithy": lambda: cutting(prospects.smithy(), 320, 62, 420),
}

def strip(name):
    """The finished strip, thinning out towards the words."""
    picture = raster(STRIPS[name](), WIDE * 3 // 2)
    pixels = numpy.asarray(picture).copy()
    across = numpy.clip((numpy.arange(pixels.shape[1]) / pixels.shape[1] - 0.28) / 0.4, 0, 1)
    pixels[..., 3] = (pixels[..., 3] * across * across * (3 - 2 * across)).astype(numpy.uint8)
    return Image.fromarray(pixels)
