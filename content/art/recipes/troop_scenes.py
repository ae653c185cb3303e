"""What strategies bring onto the field: small pictures that the game sets among the men. They have the men's measure, their
outline and their light, and stand on the ground with them.

(0, 0) is the point on the ground, a man is 128 high and looks to the right. Each row of SCENES has the function that draws a
picture, how many there are, the size of one and where its point on the ground lies. Those with an army in their name are its own.
"""
import math
import random

from brush import EARTH, GOLD, INK, JADE, LACQUER, MIST, PADDY, PARCHMENT, STONE, WATER, WOOD, group, path, smooth, star, svg
from battle_effects import DUST, cloud, gleam
from joints import ARMIES, CONTOUR, CREAM, STEEL, STRAW, Figure, Joint, dot, mix, tones
from realm import light_defs
import weapons

EMBER = (LACQUER[1], "#E0662B", GOLD[2], GOLD[3])
SOIL = mix(EARTH[0], INK, 0.3), mix(EARTH[0], EARTH[1], 0.55), EARTH[2]
FOAM = (mix(WATER[0], INK, 0.35), WATER[1], PARCHMENT[2])
SOOT = mix(INK, WOOD[1], 0.4), mix(WOOD[1], STONE[1], 0.4), "#A89A86"
FOG = mix(MIST, WATER[1], 0.25), MIST, mix(MIST, WATER[2], 0.3)
FUMES = mix(JADE[1], PADDY[0], 0.5), mix(JADE[2], PADDY[2], 0.55), mix(PADDY[2], PARCHMENT[2], 0.6)


def ease(t):
    return 0 if t < 0 else 1 if t > 1 else t * t * (3 - 2 * t)


def shade(wide, x=0, y=0):
    return f'<ellipse cx="{x}" cy="{y}" rx="{wide}" ry="{wide * 0.24:.1f}" fill="url(#shade)"/>'


def soft(x, y, wide, high, colour, strength):
    """A stain without an edge."""
    steps = 12
    return "".join(f'<ellipse cx="{x}" cy="{y}" rx="{wide * part:.0f}" ry="{high * part:.0f}" fill="{colour}" opacity="{strength / steps:.3f}"/>'
                   for part in (1 - 0.55 * i / steps for i in range(steps)))


def drawn(*parts, contour=CONTOUR):
    """Surfaces (contour, ramp) in one outline, as the men have it."""
    figure = Figure(contour)
    for d, ramp in parts:
        figure.part(d, ramp)
    return figure


def tuft(wide, seed=1, ramp=SOIL):
    """Thrown up earth and grass around what stands in the ground."""
    dice = random.Random(seed)
    text = path(f"M{-wide} 3C{-wide * 0.7:.1f}-5 {wide * 0.5:.1f}-6 {wide} 3C{wide * 0.4:.1f} 7 {-wide * 0.5:.1f} 7 {-wide} 3Z", ramp[1], ramp[0], 1.4)
    for _ in range(4 if ramp is SOIL else 0):
        root, lean = dice.uniform(-wide, wide), dice.uniform(-7, 7)
        text += path(f"M{root - 1.6:.1f} 5Q{root:.1f}-3 {root + lean:.1f} {-dice.uniform(5, 11):.1f}Q{root + 2:.1f}-3 {root + 1.8:.1f} 5Z", PADDY[dice.randrange(2)])
    return text


# ---------------------------------------------------------------- what flies

def arrow(length=62, head=True, flame=None):
    """Its point is at (0, 0), it flies to the right."""
    figure, tail = Figure(), -length
    figure.rod(f"M{tail} 0H-8", STRAW, 2.6)
    if head:
        figure.part("M-13-4.5L2 0L-13 4.5L-9 0Z", STEEL)
    figure.part(f"M{tail - 3}-6L{tail + 12}-5.5L{tail + 18} 0L{tail + 12} 5.5L{tail - 3} 6L{tail + 3} 0Z", CREAM)
    figure.mark(f"M{tail + 2}-3.6H{tail + 8}L{tail + 12} 0L{tail + 8} 3.6H{tail + 2}L{tail + 6} 0Z", LACQUER[2])
    return figure.draw()


def arrow_flies(_):
    streak = "".join(path(f"M-60 {y}L{-130 - 24 * n} {y * 0.3:.1f}L-60 {y + 3}Z", PARCHMENT[2]) for n, y in enumerate((-4, 1)))
    return streak + arrow()


def fire_flies(t):
    """An arrow with burning tow at its point; the fire streams back."""
    text = arrow(66, False)
    for shrink, colour in ((1.16, INK), (1, EMBER[0]), (0.74, EMBER[1]), (0.46, EMBER[2])):
        w = [4 * math.sin(t * math.tau + n * 2) for n in range(3)]
        text += path(f"M{8 * shrink:.1f} 0C{6 * shrink:.1f} {-13 * shrink:.1f} {-12 * shrink:.1f} {-13 * shrink:.1f} {-46 * shrink:.1f} {-10 * shrink + w[0]:.1f}C{-30 * shrink:.1f} {-3 * shrink:.1f} {-36 * shrink:.1f} 0 "
                     f"{-58 * shrink:.1f} {3 * shrink + w[1]:.1f}C{-34 * shrink:.1f} {5 * shrink:.1f} {-22 * shrink:.1f} {8 * shrink:.1f} {-36 * shrink:.1f} {13 * shrink + w[2]:.1f}"
                     f"C{-6 * shrink:.1f} {15 * shrink:.1f} {8 * shrink:.1f} {11 * shrink:.1f} {8 * shrink:.1f} 0Z", colour)
    return text


def arrow_stands(_):
    return shade(14, 5, 1) + group(arrow(54, False), 3, 4, 1, 64) + tuft(8)


def arrow_sticks(_):
    """In a shield or a saddle; its point is not seen."""
    return group(arrow(38, False), 0, 0, 1, 40)


def letter(_):
    """An arrow that brought a letter."""
    figure = drawn(("M-17-62L13-66L15-34L-14-29Z", CREAM), ("M-19-64L15-69L16-62L-18-57Z", LACQUER), ("M-16-33L16-38L17-31L-15-26Z", LACQUER))
    for row in range(3):
        figure.mark(f"M-9 {-51 + row * 6}L9 {-54 + row * 6}", WOOD[1], 1.6)
    return shade(18, 5, 1) + group(arrow(84, False), 3, 4, 1, 72) + figure.draw() + tuft(8)


# ---------------------------------------------------------------- fire, smoke and weather

def lick(x, high, wide, sway):
    """A tongue of fire with a round foot."""
    return (f"M{x:.1f} {wide * 0.3:.1f}C{x - wide:.1f} {wide * 0.3:.1f} {x - wide * 1.3:.1f} {-high * 0.3:.1f} {x - wide * 0.3 + sway * 0.6:.1f} {-high * 0.55:.1f}"
            f"C{x + sway:.1f} {-high * 0.72:.1f} {x + sway * 1.6:.1f} {-high * 0.84:.1f} {x + sway * 1.8:.1f} {-high:.1f}"
            f"C{x + wide * 0.3 + sway * 1.5:.1f} {-high * 0.7:.1f} {x + wide * 1.5:.1f} {-high * 0.36:.1f} {x + wide * 0.95:.1f} {-high * 0.1:.1f}"
            f"C{x + wide * 0.8:.1f} {wide * 0.2:.1f} {x + wide * 0.4:.1f} {wide * 0.3:.1f} {x:.1f} {wide * 0.3:.1f}Z")


def tongues(t, high=84):
    """Fire on the ground, drawn in one line like all else."""
    text, licks = "", []
    for i, (x, tall) in enumerate(((-21, 0.5), (20, 0.62), (-7, 0.86), (8, 1))):
        beat = math.sin((t + i * 0.27) * math.tau)
        licks.append((x * high / 84, high * tall * (1 + 0.12 * beat), high * 0.16, high * 0.07 * math.sin((t + i * 0.4) * math.tau)))
    outline = "".join(lick(x, h, w, s) for x, h, w, s in licks)
    text += path(outline, INK, INK, 4.6)
    for shrink, colour in ((1, EMBER[0]), (0.84, EMBER[1]), (0.56, EMBER[2]), (0.28, EMBER[3])):
        text += path("".join(lick(x, h * shrink, w * (0.15 + 0.85 * shrink), s * shrink) for x, h, w, s in licks), colour)
    return text


def fire(t):
    burnt = path("M-44 2C-38-7-20-9 0-8C22-9 40-6 45 2C38 10 20 12 0 11C-22 12-40 9-44 2Z", mix(EARTH[0], INK, 0.62))
    return burnt + tongues(t)


def billows(t, ramp, below):
    """What rises from a great fire or from poison, one behind the other, with air between them: lit from below in a colour of its own and
    by the sky from the left. The wind tears the highest apart."""
    puffs, dice, count = [], random.Random(16), 11
    for n in range(count):
        side, wild = dice.uniform(-1, 1), dice.uniform(0.8, 1.25)
        rise = (n + t) / count
        size = (13 + 25 * rise ** 0.7) * min(1, rise * 7) * min(1, (1 - rise) * 3) * wild
        puffs.append((rise, -26 + 86 * rise ** 1.5 + side * (9 + 30 * rise), -8 - 222 * rise, size))
    text = ""
    for rise, x, y, r in sorted(puffs, reverse=True):
        if r < 2:
            continue
        glow, see = max(0, 1 - rise * 2.6), min(1, 0.6 + (1 - rise) * 1.3)
        dark, base, light = (mix(mix(colour, PARCHMENT[0], 0.3 * rise), below, share * glow) for colour, share in zip(ramp, (0.35, 0.5, 0.5)))
        heads = [(x, y, r), (x - r * 0.72, y + r * 0.3, r * 0.62), (x + r * 0.7, y + r * 0.16, r * 0.66), (x + r * 0.2, y - r * 0.62, r * 0.6)]
        blob = lambda grow, left, up, part: "".join(dot(round(a - c * left, 1), round(b - c * up, 1), round(c * part + grow, 1)) for a, b, c in heads)
        text += f'<g opacity="{see:.2f}">' + path(blob(1.8, 0, 0, 1), mix(dark, INK, 0.35)) + path(blob(0, 0, 0, 1), dark) + path(blob(0, 0.16, 0.2, 0.8), base) + path("".join(dot(round(a - c * 0.3, 1), round(b - c * 0.36, 1), round(c * 0.5, 1)) for a, b, c in heads[::3]), light) + "</g>"
    return text


def haze(t):
    """A bank of fog that lies low, so that men look out of it; its ends curl as lacquer painters have them."""
    dice = random.Random(int(t * 3) + 31)
    text = soft(0, -46, 182, 56, FOG[1], 0.8)
    for n, (y, left, right, high) in enumerate(((-78, -80, 110, 24), (-46, -168, 100, 30), (-16, -110, 166, 26))):
        left, right = left + dice.uniform(-14, 14), right + dice.uniform(-14, 14)
        wave = [(left + (right - left) * i / 6, y - high * math.sin(i / 6 * math.pi) ** 0.5 * dice.uniform(0.75, 1.1)) for i in range(1, 6)]
        text += path(smooth([(left, y), *wave, (right, y), ((left + right) / 2, y + high * 0.45)], True), FOG[n], opacity=0.6)
        for x, side in (((left + 20, 1),), ((right - 24, -1),), ())[n]:
            text += path(f"M{x + side * 34:.0f} {y - high * 0.9:.0f}C{x:.0f} {y - high * 1.2:.0f} {x - side * 14:.0f} {y - 2:.0f} {x + side * 4:.0f} {y - 1:.0f}C{x + side * 15:.0f} {y:.0f} {x + side * 14:.0f} {y - high * 0.65:.0f} {x + side * 4:.0f} {y - high * 0.5:.0f}",
                         "none", mix(FOG[0], INK, 0.25), 2.6)
    return text


# ---------------------------------------------------------------- water

def spilt(dice, wide, high, wild):
    """The edge of what has run over the ground: long fingers to both sides, short ones before and behind."""
    points = []
    for i in range(34):
        angle, far = i / 34 * math.tau, dice.uniform(1 - wild, 1) if i % 2 else 1 - wild * dice.uniform(0.6, 1)
        points.append((wide * far * math.cos(angle), high * far * math.sin(angle)))
    return points


def water(_):
    """Lies under a whole troop, and runs on."""
    dice = random.Random(9)
    edge = spilt(dice, 192, 72, 0.16)
    within = lambda part, down=0: path(smooth([(x * part, y * part + down) for x, y in edge], True), "{}")
    text = path(smooth(edge, True), FOAM[2], FOAM[0], 2) + within(0.95, 1).format(WATER[1]) + within(0.8, 3).format(mix(WATER[0], WATER[1], 0.6))
    for _ in range(22):
        x, y, long = dice.uniform(-130, 70), dice.uniform(-44, 46), dice.uniform(24, 60)
        text += path(f"M{x:.0f} {y:.0f}q{long / 4:.0f}-5 {long / 2:.0f} 0t{long / 2:.0f} 0", "none", dice.choice((WATER[2], WATER[2], FOAM[2])), 2.6)
    return text


def soil(_):
    """What water, fire or many feet leave of the grass, in the strokes of the field's own ground; light, so that the game can make it
    wet or burnt."""
    dice = random.Random(21)
    text = soft(0, 0, 170, 58, "#FFFFFF", 0.75)
    for _ in range(120):
        far, angle = dice.random() ** 0.6, dice.uniform(0, math.tau)
        x, y, wide = 172 * far * math.cos(angle), 66 * far * math.sin(angle), dice.uniform(10, 30)
        high = wide * dice.uniform(0.1, 0.2)
        text += path(f"M{x - wide:.0f} {y:.1f}Q{x - wide * 0.3:.0f} {y - high * 2:.1f} {x + wide:.0f} {y - high * 0.3:.1f}Q{x + wide * 0.2:.0f} {y + high * 2:.1f} {x - wide:.0f} {y:.1f}Z",
                     "#FFFFFF", opacity=round(0.3 + 0.4 * (1 - far), 2))
    return text


def puddle(t):
    """The sky lies in it; around it the earth is wet."""
    dice = random.Random(int(t * 3) + 4)
    wide, high = dice.uniform(46, 62), dice.uniform(9, 13)
    edge = [(wide * far * math.cos(i * math.tau / 11), high * far * math.sin(i * math.tau / 11)) for i in range(11) for far in (dice.uniform(0.7, 1),)]
    within = lambda part, down: smooth([(x * part, y * part + down) for x, y in edge], True)
    sky = mix(WATER[2], PARCHMENT[1], 0.3)
    return (path(within(1.16, 0.6), mix(EARTH[0], PADDY[0], 0.5), opacity=0.5) + path(within(1, 0), mix(WATER[1], EARTH[0], 0.35)) + path(within(0.9, 1.2), sky)
            + path("M-26-2q10-3 24 0M4 4q9-2 20 0", "none", PARCHMENT[2], 2, opacity=0.8))


def wading(t):
    """Water that breaks around somebody's shins."""
    beat = math.sin(t * math.tau)
    text = path(f"M-33 1C-30-14-14-19 0-18C15-19 30-14 33 1C22 10-22 10-33 1Z", WATER[1], FOAM[0], 1.8)
    text += path(f"M-27-4C-18-{14 + beat:.1f}-8-16 0-15C10-16 20-{13 - beat:.1f} 28-4C18-9 8-10 0-10C-9-10-18-9-27-4Z", FOAM[2])
    for i in range(4):
        x, up = -30 + 20 * i, abs(math.sin((t + i * 0.31) * math.pi))
        text += path(dot(x, round(-13 - 15 * up, 1), 3.4), FOAM[2], FOAM[0], 1.3)
    return text + path(f"M-{22 + 3 * beat:.1f} 3Q-12 {6 + beat:.1f} 0 4T22 3", "none", WATER[2], 2)


# ---------------------------------------------------------------- what stands in the ground

def pavise(army):
    """A shield that stands, as high as a man's shoulder, with a spear over it."""
    figure, livery = Figure(), ARMIES[army]
    weapons.spear(figure, Joint(-10, -34, -28), livery, -40, 62)
    figure.part("M-17-86C-8-93 8-93 17-86L19-4C9 5-9 5-19-4Z", livery["trim"])
    figure.part("M-13-82C-6-87 6-87 13-82L15-7C7 0-7 0-15-7Z", livery["coat"])
    figure.mark(star(8, 11, 4.6), livery["trim"][2], joint=Joint(0, -48))
    figure.mark("M-12-70H12M-13-22H13", livery["trim"][1], 2.6)
    return shade(25, 4, 0) + figure.draw()


# ---------------------------------------------------------------- blows

def clods(t, seed=1, wide=80, high=110, count=9):
    """Earth that flies up and falls back."""
    dice, text = random.Random(seed), ""
    for _ in range(count):
        side, up, size = dice.uniform(-1, 1), dice.uniform(0.5, 1), dice.uniform(3, 6)
        text += group(path("M-5-3L2-6L6 1L0 5Z", SOIL[1], INK, 1.4), side * wide * (0.4 + t), -4 * high * up * t * (1 - t) - 4, size / 5, side * t * 260)
    return text if t < 1 else ""


def impact(t):
    """Dust and earth where something heavy strikes, or men stagger."""
    dice, puffs = random.Random(12), []
    for n in range(13):
        side = n / 6 - 1
        size = (22 - 9 * side * side) * math.sin(math.pi * min(1, 0.3 + t * 0.7)) * dice.uniform(0.75, 1.15)
        puffs.append((side * 104 * (0.45 + 0.55 * t ** 0.5), -8 - (1 - side * side) * 52 * t ** 0.7 * dice.uniform(0.2, 1), size))
    return cloud(puffs, DUST) + clods(t * 1.1, 5)


def clash(t):
    """Iron on iron: a flash, and sparks that fly to both sides."""
    dice, burst, text = random.Random(12), ease(t / 0.2), impact(t)
    if t < 0.4:
        text += group(gleam(46 * burst, 1), 0, -72, 1, 30 * t)
    for _ in range(18):
        angle, fast = dice.uniform(-2.9, -0.25), dice.uniform(110, 210)
        x, y = fast * t * math.cos(angle) * 1.2, fast * t * math.sin(angle) + 170 * t * t - 72
        turn = math.degrees(math.atan2(fast * math.sin(angle) + 340 * t, fast * math.cos(angle) * 1.2))
        text += group(path("M-20 0L0-3.4L8 0L0 3.4Z", GOLD[3], GOLD[0], 1), x, min(y, 0), 1.1 * (1 - t * 0.7), turn)
    return text


SHADE = f'<radialGradient id="shade"><stop offset="0.5" stop-color="{INK}" stop-opacity="0.36"/><stop offset="1" stop-color="{INK}" stop-opacity="0"/></radialGradient>'

SCENES = {
    "arrow-flies": (arrow_flies, 1, (190, 30), (180, 15)), "fire-flies": (fire_flies, 4, (130, 50), (110, 25)),
    "arrow-stands": (arrow_stands, 1, (80, 90), (50, 76)), "arrow-sticks": (arrow_sticks, 1, (60, 60), (48, 48)), "letter": (letter, 1, (90, 120), (50, 104)),
    "fire": (fire, 8, (110, 120), (55, 102)), "fumes": (lambda t: billows(t, FUMES, JADE[2]), 4, (230, 290), (90, 276)), "haze": (haze, 3, (380, 130), (190, 112)), "soot": (lambda t: billows(t, SOOT, EMBER[1]), 6, (230, 290), (90, 276)),
    "water": (water, 1, (400, 160), (200, 80)), "puddle": (puddle, 3, (150, 36), (75, 18)), "soil": (soil, 1, (400, 160), (200, 80)), "wading": (wading, 6, (80, 54), (40, 40)),
    "impact": (impact, 6, (300, 180), (150, 150)), "clash": (clash, 8, (360, 260), (180, 220)),
}
for army in ARMIES:
    SCENES[f"pavise-{army}"] = (lambda _, army=army: pavise(army), 1, (130, 130), (40, 114))


def strip(draw, count, size, foot):
    """All pictures of a scene, one beside the other."""
    (wide, high), (x, y) = size, foot
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * wide}" width="{wide}" height="{high}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw((i + 0.5) / count), i * wide + x, y)}</g>' for i in range(count))
    return svg(wide * count, high, cells, windows + tones() + SHADE + light_defs())
