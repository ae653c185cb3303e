"""What is seen when a strategy is used: a row of SHOWS names the way it moves and the things that move.

(0, 0) is the ground under the target, a man is 128 high, y grows downward. `t` runs from 0 to 1; the blow falls at 0.6.
"""
import math
import random

from battle_effects import DUST, SMOKE, cloud, slash, tongue
from brush import BRONZE, GOLD, INDIGO, INK, JADE, LACQUER, MIST, PARCHMENT, WATER, group, path, star, svg
from cast import painted
from emblems import (arrow, bolt, cup, gourd, leaves, links, purse, rock, sack, snake, spy, stake, wave, white_flag)
from items import drum, shield
from parts import PLUM, coin
from joints import dot, mix, tones
from soldiers import soldier
from symbols import palace

FRAMES, WIDE, HIGH, GROUND = 12, 300, 330, 276


def ease(t):
    return 0 if t < 0 else 1 if t > 1 else t * t * (3 - 2 * t)


def thing(forms, x, y, size, turn=0, mirror=False, see=1.0):
    """A thing of the icons' kind; its middle is at x, y and it is `size` high."""
    return group(painted(forms, outline=16), x, y, size / 480, turn, mirror, opacity=f"{see:.2f}") if see > 0.02 else ""


def rings(t, ramp, count=2, wide=120):
    """The ground answers: flat rings that run outward."""
    text = ""
    for n in range(count):
        reach = t * 1.25 - n * 0.22
        if 0 < reach < 1:
            text += (f'<ellipse rx="{wide * (0.25 + 0.75 * reach):.1f}" ry="{wide * (0.25 + 0.75 * reach) * 0.24:.1f}" fill="none" '
                     f'stroke="{ramp[2 - n % 2]}" stroke-width="{7 * (1 - reach) + 1:.1f}" opacity="{1 - reach * 0.8:.2f}"/>')
    return text


def dust(t, seed=1, wide=90, ramp=DUST):
    """Thrown up by a blow at `t` 0."""
    if not 0 <= t < 1:
        return ""
    dice, puffs = random.Random(seed), []
    for _ in range(9):
        side = dice.uniform(-1, 1)
        puffs.append((side * wide * (0.4 + 0.7 * t), -8 - (1 - side * side) * 46 * t ** 0.6 - dice.uniform(0, 12), 20 * (1 - t * 0.5) * dice.uniform(0.6, 1.1)))
    return cloud(puffs, ramp, 0.95 * (1 - t) ** 0.8)


def sparks(t, ramp, seed=3, count=14, wide=90, high=170):
    """Rise, turn and go out."""
    dice, text = random.Random(seed), ""
    for _ in range(count):
        x, begin, size = dice.uniform(-wide, wide), dice.uniform(0, 0.5), dice.uniform(5, 11)
        life = (t - begin) / 0.5
        if 0 < life < 1:
            text += group(path(star(4, size, size * 0.3), ramp[2]), x + 8 * math.sin(life * 7), -14 - life * high * dice.uniform(0.6, 1), 1, life * 90,
                          opacity=f"{math.sin(math.pi * life):.2f}")
    return text


# ---------------------------------------------------------------- ways to move


def fall(t, forms, count, size, lean=0, stay=True, wide=84, ramp=DUST):
    """One after the other from the sky; what sharp things hit, they stay in."""
    dice, text, hits = random.Random(count), "", ""
    drops = sorted(((dice.uniform(-wide, wide), dice.uniform(-16, 16), 0.12 + 0.55 * i / count) for i in range(count)), key=lambda drop: drop[1])
    for i, (x, y, begin) in enumerate(drops):
        life = (t - begin + 0.1) / 0.2
        if life <= 0:
            continue
        down = min(1, life) ** 2
        rest = 1 if stay else max(0, 1 - (life - 1) * 0.9)
        out = min(1, max(0, (1 - t) / 0.16))
        text += thing(forms, x - (1 - down) * lean * 3, y - size * 0.42 - (1 - down) * 250, size, lean + (0 if stay else life * 60), see=out * (rest if life > 1 else 1))
        hits += group(dust((life - 1) / 1.8, i, 26, ramp), x, y, 0.55)
    return rings((t - 0.2) / 0.8, ramp) + text + hits


def sweep(t, draw, count, size, ramp=DUST, back=False):
    """From one side to the other, over whoever stands there."""
    text, room = "", 146 - size * 0.42
    for i in range(count - 1, -1, -1):
        life = t * 1.5 - 0.5 * i / max(1, count - 1)
        x = room * (2 * life - 1) * (-1 if back else 1)
        see = min(1, life * 6, (1 - life) * 6)
        if see > 0:
            y = (i % 2) * -14
            trail = cloud([(-size * 0.34, -8, 15), (-size * 0.5, -13, 11), (-size * 0.1, -6, 10)], ramp, see * 0.8)
            text += group(draw(life) + trail, x, y, 1, 0, back, opacity=f"{see:.2f}")
    return rings((t - 0.4) / 0.6, ramp) + text


def rolling(forms, size):
    return lambda life: thing(forms, 0, -size * 0.46 - 6 * abs(math.sin(life * 12)), size, 4 * math.sin(life * 12))


def running(kind, size):
    """Soldiers of neither army: whoever has this idea, they are his."""
    return lambda life: group(soldier(kind, "bronze", "Run", int(life * 16) % 8), 0, 0, size)


def rise(t, forms, count, size, ramp=DUST, lean=0, step=44):
    """Out of the ground, side by side; whoever runs, runs into it."""
    text = ""
    for i in sorted(range(count), key=lambda i: i % 2):
        x, up = (i - (count - 1) / 2) * step, ease((t - 0.1 - abs(i - count / 2) * 0.05) / 0.22)
        if up > 0:
            out = min(1, (1 - t) / 0.15)
            shape = thing(forms, x, (i % 2) * 14 - size * 0.46 * up + size * 0.3 * (1 - up), size, lean * (i - (count - 1) / 2), see=out)
            text += f'<g clip-path="url(#above)">{shape}</g>' + group(dust((t - 0.12) / 0.5, i, 30, ramp), x, (i % 2) * 14, 0.6)
    return rings((t - 0.1) / 0.7, ramp, 3) + text


def appear(t, forms, size, ramp, glow=GOLD):
    """Stands above them all in the light of the drum."""
    grown, gone = ease(t / 0.22), min(1, (1 - t) / 0.2)
    over = grown * (1 + 0.12 * math.sin(min(1, t / 0.4) * math.pi))
    rays = group(path(star(16, 112 * over, 60 * over), glow[2], opacity=f"{0.5 * gone:.2f}"), 0, -118, 1, t * 40)
    disc = path(dot(0, -118, round(70 * over, 1)), mix(ramp[0], ramp[1]), opacity=f"{0.62 * gone:.2f}")
    return rings(t, ramp, 3) + rays + disc + thing(forms, 0, -118 - 6 * math.sin(t * 6), size * over, see=gone) + sparks(t, glow)


def haze(t, ramp, forms=None, size=0, spark=None):
    """Creeps in, lies over them, and goes."""
    dice, puffs = random.Random(7), []
    thick = math.sin(math.pi * min(1, t * 1.02)) ** 0.6
    for i in range(16):
        x = -130 + i * 17 + 26 * math.sin(i * 2.1 + t * 3) + 30 * (t - 0.5)
        puffs.append((x, -16 - 58 * dice.random() * thick, (14 + 20 * dice.random()) * thick + 1))
    body = thing(forms, 0, -92, size, 5 * math.sin(t * 8), see=min(1, thick * 1.3)) if forms else ""
    return body + cloud(puffs, ramp, 0.88 * thick) + (sparks(t, spark, 9) if spark else "")


def burn(t, forms=None, size=0):
    """Fire that finds food."""
    high, text = math.sin(math.pi * min(1, t * 0.9 + 0.1)) ** 0.7, ""
    things = thing(forms, 0, -size * 0.42, size, see=min(1, (1 - t) * 3)) if forms else ""
    for shrink, colour in ((1, LACQUER[1]), (0.8, "#E0662B"), (0.55, GOLD[2]), (0.3, GOLD[3])):
        d = ""
        for i, (x, top) in enumerate(((-84, 70), (-50, 118), (-18, 150), (16, 164), (52, 122), (86, 76))):
            flicker = 1 + 0.16 * math.sin(t * 34 + i * 2)
            d += tongue(x * (0.6 + 0.4 * shrink), 4, top * shrink * high * flicker, 23 * shrink * (0.5 + 0.5 * high), 8 * math.sin(t * 26 + i))
        text += path(d, colour, opacity=f"{min(1, (1 - t) * 4):.2f}")
    smoke = cloud([(-30 + 26 * i, -150 * high - 34 - 60 * t - 8 * (i % 2), 17 + 5 * i) for i in range(3)], SMOKE, 0.5 * min(1, t * 3) * (1 - t), False)
    return smoke + things + text + sparks(t, GOLD, 5, 12)


def raid(t, ramp, before=None):
    """Blades out of the dark."""
    text = before(t) if before else haze(t, ramp)
    for i, (x, y, turned) in enumerate(((-40, -20, False), (44, -34, True), (0, -8, False))):
        step = (t - 0.3 - i * 0.14) / 0.24
        if 0 <= step < 1:
            text += group(slash(min(4, int(step * 5))), x, y, 1.25, 0, turned)
    return text


def strike(t):
    """Lightning, and the ground under it."""
    text = haze(min(1, t * 1.1), SMOKE)
    text = group(text, 0, -190, 0.9)
    for begin, x in ((0.25, -34), (0.5, 30), (0.62, -6)):
        life = (t - begin) / 0.16
        if 0 <= life < 1:
            text += thing(bolt(), x, -104, 210, see=1 - life ** 3) + group(path(star(9, 60, 22), GOLD[3], opacity=f"{1 - life:.2f}"), x, -4, 1)
        text += group(dust((t - begin - 0.04) / 0.4, int(begin * 50), 40), x, 0, 0.8)
    return text


LEAF = ("#3F6B2E", "#6E9A3F", "#A9C760")
VENOM = (PLUM[0], PLUM[1], JADE[2])
FOG = (mix(BRONZE[2], MIST, 0.5), MIST, PARCHMENT[2])
DARK = (INK, INDIGO[0], INDIGO[1])

SHOWS = {
    "falling-rocks": lambda t: fall(t, rock(0, 0, 1), 7, 104, 8, False),
    "arrow-rain": lambda t: fall(t, arrow(0, 0, 1), 16, 92, 14, wide=100),
    "bribe": lambda t: fall(t, coin(0, 0, 200), 13, 34, 0, False, ramp=GOLD) + thing(purse(), 0, -214, 90, -150 + 8 * math.sin(t * 20), see=min(1, (1 - t) * 4)),
    "thunder": strike,
    "flood": lambda t: sweep(t, rolling(wave(), 150), 3, 150, WATER),
    "relief-army": lambda t: sweep(t, running("cavalry", 0.74), 3, 130),
    "elephant-charge": lambda t: sweep(t, running("elephant", 0.52), 2, 200),
    "false-retreat": lambda t: sweep(t * 2, running("infantry", 0.95), 3, 90, back=True) if t < 0.5
    else sweep(t * 2 - 1, running("infantry", 0.95), 3, 90),
    "river-stakes": lambda t: rise(t, stake(0, 0, 1), 6, 130, WATER, 4, 40),
    "trench": lambda t: rise(t, stake(0, 0, 1), 7, 84, lean=-6, step=34),
    "shield-wall": lambda t: rise(t, shield(), 5, 92, GOLD, step=46),
    "iron-chain": lambda t: rise(t, links(), 3, 150, WATER, 0, 70),
    "ambush": lambda t: raid(t, LEAF, lambda t: rise(t, leaves(-60, 200, -30, 0, 24, size=1.8) + leaves(70, 200, -20, 10, 40, size=1.6), 5, 130, LEAF, 6, 46)),
    "night-raid": lambda t: raid(t, DARK),
    "fire-attack": burn,
    "cut-supplies": lambda t: burn(t, sack(), 104),
    "fog": lambda t: haze(t, FOG),
    "poison": lambda t: haze(t, VENOM, snake(), 118, JADE),
    "healing": lambda t: appear(t, gourd(), 104, JADE, JADE),
    "war-drums": lambda t: appear(t, drum(), 118, LACQUER) + rings(t, GOLD, 4, 150),
    "oath": lambda t: appear(t, cup(), 108, LACQUER),
    "empty-fort": lambda t: appear(t, palace(), 116, PLUM),
    "spies": lambda t: appear(t, spy(), 112, INDIGO),
    "surrender-call": lambda t: appear(t, white_flag(), 116, BRONZE),
}


def assault(t):
    """Two blades cross where the armies meet."""
    text, burst = "", (t - 0.3) / 0.5
    for turned in (False, True):
        step = (t - 0.14 * turned) / 0.5
        if 0 <= step < 1:
            text += group(slash(min(4, int(step * 5))), 0, 0, 1.6, 0, turned)
    if 0 < burst < 1:
        text += group(path(star(10, 70 * burst ** 0.5, 26), GOLD[3]) + path(star(10, 46 * burst ** 0.5, 18), LACQUER[2]), 0, -76, 1, 18 * burst, opacity=f"{1 - burst:.2f}")
    return text + dust((t - 0.3) / 0.7, 4, 80)


def stones_hit(t):
    chips = "".join(thing(rock(0, 0, 1), side * (20 + 74 * t), -12 - math.sin(math.pi * t) * high, 20, side * t * 200, see=1 - t ** 3)
                    for side, high in ((-1, 70), (-0.5, 112), (0.3, 126), (0.8, 84), (1.1, 52)))
    return rings(t, DUST, 2, 110) + dust(t, 2, 84) + chips


def fire_flies(t):
    """Points to the right, its tail behind."""
    text = ""
    for shrink, colour in ((1, LACQUER[1]), (0.76, "#E0662B"), (0.5, GOLD[2]), (0.26, GOLD[3])):
        lick = [6 * math.sin(t * math.tau + n * 2) for n in range(3)]
        text += path(f"M34 0C34 {-30 * shrink:.1f} {-10} {-32 * shrink:.1f} {-100 * shrink:.1f} {-18 * shrink + lick[0]:.1f}C{-60 * shrink:.1f} {-6 * shrink:.1f} {-80 * shrink:.1f} 0 "
                     f"{-118 * shrink:.1f} {6 * shrink + lick[1]:.1f}C{-70 * shrink:.1f} {14 * shrink:.1f} {-60 * shrink:.1f} {20 * shrink:.1f} {-84 * shrink:.1f} {26 * shrink + lick[2]:.1f}"
                     f"C-10 {34 * shrink:.1f} 34 {30 * shrink:.1f} 34 0Z", colour)
    return group(text, 20, -110)


OTHERS = {"assault": (assault, 8), "stones-hit": (stones_hit, 8), "fire-flies": (fire_flies, 4), "blaze": (burn, 10)}


def pictures(name):
    return OTHERS[name][1] if name in OTHERS else FRAMES


def strip(name):
    """All pictures of a show, one beside the other."""
    draw, count = OTHERS[name][0] if name in OTHERS else SHOWS[name], pictures(name)
    last = count if name == "fire-flies" else count - 1       # what goes round has no last picture
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * WIDE}" width="{WIDE}" height="{HIGH}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw(i / last), i * WIDE + WIDE / 2, GROUND)}</g>' for i in range(count))
    above = '<clipPath id="above"><rect x="-400" y="-600" width="800" height="616"/></clipPath>'
    return svg(WIDE * count, HIGH, cells, above + windows + tones())
