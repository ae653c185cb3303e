"""What the shows of strategies are put together from: things that fall, stand, burn and drift over a piece of ground.

(0, 0) is the ground under the target, a man is 128 high, y grows downward and on the ground toward the eye. Whatever
touches the ground has a shadow, thrown up earth or foam at its foot, never a straight edge.
"""
import math
import random

from battle_effects import DUST, SMOKE, cloud, slash
from brush import BRONZE, EARTH, GOLD, INDIGO, INK, LACQUER, MIST, PADDY, PARCHMENT, STONE, WATER, group, path, star
from cast import painted
from joints import Figure, mix
from soldiers import soldier

WIDE, HIGH, GROUND = 560, 420, 330
EMBER = (LACQUER[1], "#E0662B", GOLD[2], GOLD[3])
SOIL = mix(EARTH[0], INK, 0.3), mix(EARTH[0], EARTH[1], 0.55), EARTH[2]
FOAM = (WATER[1], WATER[2], PARCHMENT[2])
FOG = (mix(BRONZE[2], MIST, 0.6), MIST, PARCHMENT[2])


def glow(name, colour, heart, see, edge=1):
    """Light or dark that ends softly, for ellipses."""
    return (f'<radialGradient id="{name}"><stop offset="0" stop-color="{heart}" stop-opacity="{see}"/>'
            f'<stop offset="0.55" stop-color="{colour}" stop-opacity="{see * 0.55:.2f}"/>'
            f'<stop offset="{edge}" stop-color="{colour}" stop-opacity="0"/></radialGradient>')


DEFS = (glow("shade", INK, INK, 0.5) + glow("heat", EMBER[1], EMBER[2], 0.85) + glow("night", INDIGO[0], INDIGO[0], 0.85) + glow("mist", FOG[1], FOG[2], 0.95) + glow("fumes", "#7A5A94", "#8FBF9A", 0.85) + glow("gleam", GOLD[2], GOLD[3], 0.8)
        + glow("herb", "#7FCBA0", "#E9F7DC", 0.8) + glow("water", WATER[1], WATER[0], 1) + glow("venom", "#5E3B78", "#7FCBA0", 0.95) + glow("flash", PARCHMENT[2], "#FFFFFF", 1))


def ease(t):
    return 0 if t < 0 else 1 if t > 1 else t * t * (3 - 2 * t)


def stays(t, comes=0.15, goes=0.2):
    """1 while it is there; it comes and goes softly."""
    return min(ease(t / comes), ease((1 - t) / goes))


def pool(light, wide, x=0, y=0, see=1.0, flat=0.3):
    """Light, shadow or water that lies on the ground."""
    if see <= 0.02 or wide < 1:
        return ""
    return f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{wide:.1f}" ry="{wide * flat:.1f}" fill="url(#{light})" opacity="{min(1, see):.2f}"/>'


def thing(forms, x, y, size, turn=0, mirror=False, see=1.0):
    """A thing of the icons' kind; its middle is at x, y and it is `size` high."""
    return group(painted(forms, outline=16), x, y, size / 480, turn, mirror, opacity=f"{min(1, see):.2f}") if see > 0.02 else ""


def dust(t, seed=1, wide=90, ramp=DUST, high=46):
    """Thrown up by a blow at `t` 0."""
    if not 0 <= t < 1:
        return ""
    dice, puffs = random.Random(seed), []
    for _ in range(9):
        side = dice.uniform(-1, 1)
        puffs.append((side * wide * (0.4 + 0.7 * t), -6 - (1 - side * side) * high * t ** 0.6 - dice.uniform(0, 12), 20 * (1 - t * 0.5) * dice.uniform(0.6, 1.1)))
    return cloud(puffs, ramp, 0.95 * (1 - t) ** 0.8)


def clods(t, seed=1, wide=60, high=90, count=7):
    """Earth that flies up and falls back."""
    if not 0 < t < 1:
        return ""
    dice, text = random.Random(seed), ""
    for _ in range(count):
        side, up, size = dice.uniform(-1, 1), dice.uniform(0.5, 1), dice.uniform(3, 7)
        text += group(path("M-5-3L2-6L6 1L0 5Z", SOIL[1], INK, 1.4), side * wide * (0.4 + t), -4 * high * up * t * (1 - t) - 4, size / 5, side * t * 260)
    return text


def sparks(t, ramp, seed=3, count=14, wide=90, high=170):
    """Rise, turn and go out."""
    dice, text = random.Random(seed), ""
    for _ in range(count):
        x, begin, size = dice.uniform(-wide, wide), dice.uniform(0, 0.5), dice.uniform(5, 10)
        life = (t - begin) / 0.5
        if 0 < life < 1:
            text += group(path(star(4, size, size * 0.3), ramp[2]), x + 8 * math.sin(life * 7), -14 - life * high * dice.uniform(0.6, 1), 1, life * 90,
                          opacity=f"{math.sin(math.pi * life):.2f}")
    return text


def tuft(x, y, seed, see=1.0, wide=13, ramp=SOIL):
    """Earth and grass around what stands in the ground."""
    dice = random.Random(seed)
    text = path(f"M{x - wide:.1f} {y + 3:.1f}C{x - wide * 0.7:.1f} {y - 5:.1f} {x + wide * 0.5:.1f} {y - 6:.1f} {x + wide:.1f} {y + 3:.1f}C{x + wide * 0.4:.1f} {y + 7:.1f} {x - wide * 0.5:.1f} {y + 7:.1f} {x - wide:.1f} {y + 3:.1f}Z", ramp[0])
    text += path(f"M{x - wide * 0.7:.1f} {y:.1f}C{x - wide * 0.3:.1f} {y - 4:.1f} {x + wide * 0.2:.1f} {y - 4:.1f} {x + wide * 0.5:.1f} {y - 1:.1f}Z", ramp[1])
    if ramp is SOIL:
        for _ in range(4):
            root, lean = x + dice.uniform(-wide, wide), dice.uniform(-7, 7)
            text += path(f"M{root - 1.6:.1f} {y + 5:.1f}Q{root:.1f} {y - 3:.1f} {root + lean:.1f} {y - dice.uniform(5, 11):.1f}Q{root + 2:.1f} {y - 3:.1f} {root + 1.8:.1f} {y + 5:.1f}Z", PADDY[dice.randrange(2)])
    return f'<g opacity="{see:.2f}">{text}</g>' if see < 1 else text


def planted(body, x, y, up, see, seed, wide=13, ramp=SOIL):
    """`body` stands on (0, 0) and comes out of the ground as `up` goes from 0 to 1; `deep` is how far it goes in."""
    if up <= 0 or see <= 0.02:
        return ""
    return (f'<g opacity="{min(1, see):.2f}">{pool("shade", wide + 18, x + 8, y + 2)}'
            f'<g transform="translate({x:.1f} {y:.1f})" clip-path="url(#above)"><g transform="translate(0 {(1 - up) * 170:.1f})">{body}</g></g>{tuft(x, y, seed, 1, wide, ramp)}</g>')


def man(kind, animation, index, x, y, size=1.0, mirror=False, see=1.0, army="bronze"):
    """A soldier of neither army: whoever has this idea, he is his."""
    if see <= 0.02:
        return ""
    shadow = pool("shade", {"elephant": 150, "cavalry": 70}.get(kind, 30) * size, x, y, see * 0.8, 0.2)
    return shadow + group(soldier(kind, army, animation, index), x, y, size, 0, mirror, opacity=f"{min(1, see):.2f}")


def weapon(draw, *rest):
    figure = Figure()
    draw(figure, *rest)
    return figure.draw()


def lick(x, y, high, wide, sway):
    """A tongue of fire with a round foot."""
    tip = f"{x + sway * 1.8:.1f} {y - high:.1f}"
    return (f"M{x:.1f} {y + wide * 0.3:.1f}C{x - wide:.1f} {y + wide * 0.3:.1f} {x - wide * 1.3:.1f} {y - high * 0.3:.1f} {x - wide * 0.3 + sway * 0.6:.1f} {y - high * 0.55:.1f}"
            f"C{x + sway:.1f} {y - high * 0.72:.1f} {x + sway * 1.6:.1f} {y - high * 0.84:.1f} {tip}"
            f"C{x + wide * 0.3 + sway * 1.5:.1f} {y - high * 0.7:.1f} {x + wide * 1.5:.1f} {y - high * 0.36:.1f} {x + wide * 0.95:.1f} {y - high * 0.1:.1f}"
            f"C{x + wide * 0.8:.1f} {y + wide * 0.2:.1f} {x + wide * 0.4:.1f} {y + wide * 0.3:.1f} {x:.1f} {y + wide * 0.3:.1f}Z")


def flame(x, y, high, t, seed=0):
    """One fire on the ground: dark around its foot, three tongues, each with a lighter heart."""
    if high < 6:
        return ""
    text = pool("shade", high * 0.5, x, y + 2, 0.9) + pool("heat", high * 0.62, x, y, 0.7)
    tongues = []
    for i, (side, tall) in enumerate(((-0.2, 0.66), (0.2, 0.74), (0.0, 1))):
        beat = math.sin(t * 30 + seed * 1.7 + i * 2.2)
        tongues.append((x + side * high, y + abs(side) * 6, high * tall * (1 + 0.14 * beat), high * 0.17, high * 0.07 * math.sin(t * 21 + seed + i)))
    for shrink, colour in ((1, EMBER[0]), (0.8, EMBER[1]), (0.52, EMBER[2]), (0.24, EMBER[3])):
        text += path("".join(lick(a, b - h * 0.07 * (1 - shrink), h * shrink, w * (0.1 + 0.9 * shrink), s) for a, b, h, w, s in tongues), colour)
    return text + pool("heat", high * 0.5, x, y + high * 0.05, 0.75, 0.16)


def puffed(puffs, ramp, see):
    return cloud([puff for puff in puffs if puff[2] > 2], ramp, see)


def smoke(t, x, y, size, see=0.6, ramp=SMOKE):
    """A column that leans with the wind."""
    puffs = []
    for n in range(5):
        rise = (n / 5 + t * 1.2) % 1
        puffs.append((x + rise * 34 + 7 * math.sin(n * 2 + t * 5), y - rise * 120 * size, (9 + 17 * rise) * size * math.sin(math.pi * min(1, rise * 1.1 + 0.12))))
    return cloud([puff for puff in puffs if puff[2] > 2], ramp, see, False)


def bank(t, light="mist", wide=170, high=46, see=1.0, seed=7):
    """Soft mist that creeps in over the ground, lies, and goes, with the painted curls of a cloud."""
    dice, text, thick = random.Random(seed), "", math.sin(math.pi * min(1, max(0, t))) ** 0.7
    for row in range(3):
        for i in range(5):
            side, y = i / 2 - 1, -high * (1.0 - 0.5 * row)
            x = side * wide * (0.42, 0.66, 0.54)[row] + dice.uniform(-16, 16) + (70 * (t - 0.5) + 10) * (1 - 2 * (row % 2))
            text += pool(light, wide * dice.uniform(0.42, 0.58), x, y, see * thick * 0.72, 1.25 * high / wide)
    curl = "M-46 10C-20 16 6 14 20 6C34-4 24-20 10-16C0-12 4 0 14-2M30 9C48 12 62 8 74 2"
    for i in range(4):
        x = -wide * 0.62 + i * wide * 0.4 + (60 * t - 30) * (1 - 2 * (i % 2))
        text += group(path(curl, "none", "#FFFFFF", 3.6), x, -high * (0.9 - 0.5 * (i % 3)), 0.8 + 0.1 * i, 0, i % 2 == 1, opacity=f"{0.85 * see * thick:.2f}")
    return text


def cut(t, x, y, size=1.25, mirror=False):
    """A blade's way, from `t` 0 to 1."""
    return group(slash(min(4, int(t * 5))), x, y, size, 0, mirror) if 0 <= t < 1 else ""


def crack(seed, top, foot, count=7, wild=26, wide=9):
    """A lightning that thins toward its end, and the corners of its way."""
    dice = random.Random(seed)
    points = [(top[0] + (foot[0] - top[0]) * i / count + (dice.uniform(-wild, wild) if 0 < i < count else 0), top[1] + (foot[1] - top[1]) * i / count) for i in range(count + 1)]
    sides = [(x, y, wide * (1 - i / count)) for i, (x, y) in enumerate(points)]
    edge = [(x - w, y - w * 0.4) for x, y, w in sides] + [(x + w, y + w * 0.4) for x, y, w in sides[-2::-1]]
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in edge) + "Z", points


def rings(t, ramp, count=2, wide=120, y=0):
    """The ground answers: flat rings that run outward."""
    text = ""
    for n in range(count):
        reach = t * 1.25 - n * 0.22
        if 0 < reach < 1:
            text += (f'<ellipse cy="{y}" rx="{wide * (0.25 + 0.75 * reach):.1f}" ry="{wide * (0.25 + 0.75 * reach) * 0.24:.1f}" fill="none" '
                     f'stroke="{ramp[2 - n % 2]}" stroke-width="{6 * (1 - reach) + 1:.1f}" opacity="{1 - reach * 0.8:.2f}"/>')
    return text


def stone(x, y, size, turn):
    return group(path("M-20-4L-12-17L4-20L18-10L20 5L9 18L-9 17L-20 8Z", STONE[1], INK, 2.4) + path("M-18-4L-11-15L4-18L8-8L-6 0Z", STONE[2])
                 + path("M20 5L9 18L-9 17L-2 6L12-2Z", STONE[0]), x, y, size, turn)
