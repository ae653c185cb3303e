"""What strategies bring onto the field: small pictures that the game sets among the men. They have the men's measure, their
outline and their light, and stand on the ground with them.

(0, 0) is the point on the ground, a man is 128 high and looks to the right. Each row of SCENES has the function that draws a
picture, how many there are, the size of one and where its point on the ground lies. Those with an army in their name are its own.
"""
import math
import random

from brush import BRONZE, EARTH, GOLD, INK, JADE, LACQUER, PADDY, PARCHMENT, STONE, TILE, WATER, WOOD, group, path, smooth, star, svg
from battle_effects import DUST, cloud
from joints import ARMIES, BAY, CONTOUR, CREAM, GILT, STEEL, STRAW, Figure, Joint, dot, mix, tones
import weapons

EMBER = (LACQUER[1], "#E0662B", GOLD[2], GOLD[3])
SOIL = mix(EARTH[0], INK, 0.3), mix(EARTH[0], EARTH[1], 0.55), EARTH[2]
FOAM = (mix(WATER[0], INK, 0.35), WATER[1], PARCHMENT[2])
CLOUD = ("#8E8373", "#E6DDCB", "#FBF6E8")    # light, so that the game can make smoke, steam or fumes of it


def ease(t):
    return 0 if t < 0 else 1 if t > 1 else t * t * (3 - 2 * t)


def shade(wide, x=0, y=0):
    return f'<ellipse cx="{x}" cy="{y}" rx="{wide}" ry="{wide * 0.24:.1f}" fill="url(#shade)"/>'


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


def rolling(t):
    """A rock as high as a man's hip; the light stays where it is while it turns."""
    turn, corners = t * math.tau, (30, 35, 31, 36, 29, 34, 32, 36)
    at = lambda part, r: (r * math.cos(turn + part * math.tau), r * math.sin(turn + part * math.tau) - 33)
    points = [at(i / 8, r) for i, r in enumerate(corners)]
    figure = drawn(("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points) + "Z", STONE))
    for part in (0.05, 0.4, 0.72):
        (ax, ay), (bx, by), (cx, cy) = at(part, 25), at(part + 0.04, 12), at(part + 0.16, 9)
        figure.mark(f"M{ax:.1f} {ay:.1f}L{bx:.1f} {by:.1f}L{cx:.1f} {cy:.1f}", STONE[0], 2)
    return shade(38, 5, 0) + figure.draw()


def rock_lies(_):
    return rolling(0.1) + tuft(26, 8)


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


def smoke(t):
    """A column that leans with the wind: what leaves it above has grown small, and begins anew below."""
    puffs, dice = [], random.Random(6)
    for n in range(16):
        side, wild = dice.uniform(-1, 1), dice.uniform(0.8, 1.2)
        rise = (n + t) / 16
        size = (13 + 24 * rise) * min(1, rise * 9) * min(1, (1 - rise) * 3.2) * wild
        puffs.append((-8 + 62 * rise ** 1.5 + side * (7 + 24 * rise), -6 - 200 * rise, size))
    return cloud(puffs, CLOUD)


def bolt(t):
    """A lightning that strikes the ground; the light is as hard as the ink around it."""
    dice, steps = random.Random(round(t * 100)), 10
    way = [((1 - i / steps) * 60 + (dice.uniform(-32, 32) if 0 < i < steps else 0), -560 + 560 * i / steps) for i in range(steps + 1)]

    def streak(points, wide):
        edge = [(x, y, wide * math.sin(math.pi * (0.1 + 0.8 * i / (len(points) - 1)))) for i, (x, y) in enumerate(points)]
        edge[0] = (*points[0], 0)
        return "M" + "L".join(f"{x - w:.1f} {y - w * 0.4:.1f}" for x, y, w in edge) + "L" + "L".join(f"{x + w:.1f} {y + w * 0.4:.1f}" for x, y, w in edge[::-1]) + "Z"

    x, y = way[4]
    side = (-1) ** round(t * 3)
    twig = [(x + side * 70, y + 130), (x + side * 52, y + 84), (x + side * 22, y + 52), (x, y)]
    both = lambda part: streak(way, 10 * part) + streak(twig, 7 * part)
    burst = path(star(9, 44, 16), GOLD[2], INK, 2.6) + path(star(9, 28, 10), "#FFFDF0")
    return path(both(1), GOLD[2], INK, 5) + path(both(0.5), "#FFFDF0") + f'<g transform="translate(0 -6) scale(1.3 0.6)">{burst}</g>'


# ---------------------------------------------------------------- water

def water(_):
    """Lies under a whole troop."""
    dice, edge = random.Random(9), []
    for i in range(22):
        angle = i / 22 * math.tau
        far = dice.uniform(0.9, 1.04)
        edge.append((186 * far * math.cos(angle), 68 * far * math.sin(angle)))
    text = path(smooth(edge, True), WATER[1], FOAM[2], 4) + path(smooth([(x * 0.9, y * 0.86 + 2) for x, y in edge], True), mix(WATER[0], WATER[1], 0.55))
    for _ in range(16):
        x, y = dice.uniform(-120, 100), dice.uniform(-42, 44)
        text += path(f"M{x:.0f} {y:.0f}q9-5 18 0t18 0", "none", WATER[2], 2)
    return text


def wading(t):
    """Water that breaks around somebody's shins."""
    beat = math.sin(t * math.tau)
    text = path(f"M-33 1C-30-14-14-19 0-18C15-19 30-14 33 1C22 10-22 10-33 1Z", WATER[1], FOAM[0], 1.8)
    text += path(f"M-27-4C-18-{14 + beat:.1f}-8-16 0-15C10-16 20-{13 - beat:.1f} 28-4C18-9 8-10 0-10C-9-10-18-9-27-4Z", FOAM[2])
    for i in range(4):
        x, up = -30 + 20 * i, abs(math.sin((t + i * 0.31) * math.pi))
        text += path(dot(x, round(-13 - 15 * up, 1), 3.4), FOAM[2], FOAM[0], 1.3)
    return text + path(f"M-{22 + 3 * beat:.1f} 3Q-12 {6 + beat:.1f} 0 4T22 3", "none", WATER[2], 2)


def crest(t):
    """A piece of the wave that runs to the right, as high as a man's belt."""
    beat = math.sin(t * math.tau)
    figure = drawn((f"M-104 6C-78-2-58-36-26-{60 + 3 * beat:.1f}C2-{76 + 3 * beat:.1f} 40-66 50-{40 + 4 * beat:.1f}C34-50 14-42 16-24C18-8 40 0 70 6C24 12-50 13-104 6Z", (WATER[0], WATER[1], WATER[2])))
    for d, wide in (("M-82 0C-56-10-42-38-16-56", 3.6), ("M-52 2C-34-8-26-34-6-50", 3.6), ("M-20 3C-10-8-12-26 2-38", 3)):
        figure.mark(d, WATER[2], wide)
    foam = [(-8, -66, 7), (8, -69, 9), (25, -65, 10), (40, -55, 9), (50, -42, 7), (54, -31, 4.5)]
    spray = "".join(path(dot(round(x + 5 * beat * (-1) ** i, 1), round(y + 3 * beat, 1), r), FOAM[2], FOAM[0], 1.4) for i, (x, y, r) in enumerate(((62, -52, 3.4), (70, -38, 2.6), (54, -70, 3), (36, -80, 2.6))))
    return figure.draw() + cloud([(x, y - beat * 2, r + 0.8 * beat * (-1) ** i) for i, (x, y, r) in enumerate(foam)], (FOAM[0], WATER[2], FOAM[2])) + spray


# ---------------------------------------------------------------- what stands in the ground

def river_stake(_):
    """A trunk with an iron point, out of the water."""
    figure = drawn(("M-11 4L-9-66L11-66L11 4Z", WOOD), ("M-12-62L3-106L13-62Z", STEEL))
    figure.mark("M-4-2L-3-56M4 0L5-50", WOOD[0], 1.6)
    figure.mark("M-10-58H12M-10-14H11", GILT[1], 3)
    return group(figure.draw(), 0, 0, 1, 12) + group(wading(0.2), 0, 2, 0.8)


def rampart(_):
    """A piece of a bank of earth, from its end; its stakes lean outward, to the right."""
    stakes = "".join(group(drawn(("M-6 8L-5-62L1-80L6-62L6 8Z", BAY)).draw(), x, y, 1, turn) for x, y, turn in ((-14, -18, 34), (16, -10, 42)))
    earth = drawn(("M-54 6C-48-16-30-34-8-33C14-34 34-18 50 6C24 14-30 14-54 6Z", (mix(EARTH[0], INK, 0.2), mix(EARTH[0], EARTH[1], 0.5), EARTH[1])))
    earth.mark("M-36-8C-28-18-18-24-8-25M-10-10l9 3M14-6l8 5M-28 2l8 2", EARTH[2], 2.4)
    return shade(58, 4, 3) + stakes + earth.draw() + group(tuft(13, 4), -36, 4) + group(tuft(10, 7), 34, 4)


def pavise(army):
    """A shield that stands, as high as a man's shoulder, with a spear over it."""
    figure, livery = Figure(), ARMIES[army]
    weapons.spear(figure, Joint(-10, -34, -28), livery, -40, 62)
    figure.part("M-17-86C-8-93 8-93 17-86L19-4C9 5-9 5-19-4Z", livery["trim"])
    figure.part("M-13-82C-6-87 6-87 13-82L15-7C7 0-7 0-15-7Z", livery["coat"])
    figure.mark(star(8, 11, 4.6), livery["trim"][2], joint=Joint(0, -48))
    figure.mark("M-12-70H12M-13-22H13", livery["trim"][1], 2.6)
    return shade(25, 4, 0) + figure.draw()


def chain(_):
    """Two posts and what is drawn tight between them, a man's arm high."""
    post = drawn(("M-8 5L-7-62L0-70L8-62L8 5Z", WOOD))
    post.mark("M-7-48H8M-7-38H8", STEEL[1], 3.4)
    text = ""
    for i in range(13):
        part = i / 6 - 1
        oval = '<ellipse rx="11" ry="{}" fill="none" stroke="{}" stroke-width="{}"/>'
        link = "".join(oval.format(6.4 if i % 2 else 2.6, colour, width) for colour, width in ((INK, 8), (STEEL[0], 5), (STEEL[2], 1.6)))
        text += group(link, part * 96, -43 + 9 * (1 - part * part), 1, -9 * part)
    return "".join(shade(18, x, 2) + group(post.draw(), x, 0) + group(tuft(12, 3), x, 2) for x in (-100, 100)) + text


def white_flag(t):
    figure, sway = Figure(), 4 * math.sin(t * math.tau)
    figure.rod("M0 3L0-150", BAY, 3.6)
    figure.part(f"M1-147C16-{154 - sway:.1f} 34-{140 + sway:.1f} 56-147L52-126L57-104C36-{97 + sway:.1f} 18-{111 - sway:.1f} 1-104Z", CREAM)
    return shade(14, 4, 1) + figure.draw() + tuft(8)


def dropped_flag(army):
    """Thrown away by those who run."""
    figure = Figure()
    weapons.banner(figure, Joint(58, 2, -83), ARMIES[army], 1, 112, 0.8)
    return shade(60, 0, 6) + figure.draw()


def gate(_):
    """A town's gate whose wings stand open; behind it nobody is to be seen."""
    wall = mix(EARTH[0], INK, 0.2), mix(EARTH[0], EARTH[1], 0.5), EARTH[1]
    teeth = lambda left: "".join(f"V-118H{left + step + 13}V-104H{left + step + 24}" for step in range(0, 72, 24))
    figure = drawn((f"M-150 4V-104{teeth(-150)}V4Z", wall), (f"M78 4V-104{teeth(78)}V4Z", wall), contour=CONTOUR / 1.6)
    figure.mark("".join(f"M{x}-82h20m14 0h20M{x - 8}-52h24m12 0h20M{x}-22h20m14 0h20" for x in (-138, 86)), wall[0], 1.6)
    figure.part("M-74-152H74V4H-74Z", wall)
    figure.part("M-42 4V-92C-42-130 42-130 42-92V4Z", mix(EARTH[2], PADDY[2], 0.4))
    figure.mark("M-42-62C-20-70 20-70 42-62V-40H-42Z", PADDY[1])
    figure.mark("M-20-62L-12-82H14L20-62Z", TILE[1])
    figure.mark("M-12 4L-4-40H6L16 4Z", EARTH[2])
    figure.part("M-42-96L-66-86V14L-42 4Z", LACQUER)
    figure.part("M42-96L66-86V14L42 4Z", LACQUER)
    for x in (-54, 54):
        figure.mark(dot(x, -62, 3) + dot(x, -38, 3) + dot(x, -14, 3), GILT[2])
    figure.mark("M-72-136H-50M50-136H72M-72-112H-52M52-112H72", wall[0], 1.6)
    figure.part("M-98-150C-76-156-64-166-54-180H54C64-166 76-156 98-150C104-148 109-154 112-160C112-144 104-138 92-138H-92C-104-138-112-144-112-160C-109-154-104-148-98-150Z", TILE)
    figure.part("M-58-180C-40-184-34-194-30-204H30C34-194 40-184 58-180C64-179 67-184 69-189C69-176 62-171 52-171H-52C-62-171-69-176-69-189C-67-184-64-179-58-180Z", TILE)
    figure.part("M-34-210H34V-202H-34Z", GILT)
    for x in range(-70, 71, 14):
        figure.mark(f"M{x * 0.66:.0f}-176L{x * 1.06:.0f}-144", TILE[0], 1.6)
    return group(shade(164, 6, 2) + figure.draw(), 0, 0, 1.6)


# ---------------------------------------------------------------- what stands among them

def drummer(t, army):
    """A bronze drum on its stand, and who strikes it."""
    from soldier_man import man
    import soldier_poses as poses
    figure, index = Figure(), int(t * 8)
    man(figure, "drummer", ARMIES[army], poses.man_body("Attack", index, "hoe"), poses.arms("hoe", "Attack", index))
    hit = 2 if index in (4, 5) else 0
    drum = drawn(("M-25 4L-18-30L-12-30L-17 4ZM25 4L18-30L12-30L17 4Z", WOOD),
                 (f"M-34 {-66 + hit}C-28-50-20-44-22-20C-14-13 14-13 22-20C20-44 28-50 34 {-66 + hit}Z", BRONZE),
                 (f"M-36 {-67 + hit}C-36-{80 - hit} 36-{80 - hit} 36 {-67 + hit}C36-{55 - hit} -36-{55 - hit} -36 {-67 + hit}Z", BRONZE))
    drum.mark(star(8, 14, 6), GOLD[2], joint=Joint(0, -67 + hit))
    drum.mark("M-24-46C-10-40 10-40 24-46M-22-26C-10-20 10-20 22-26", GOLD[1], 2.2)
    waves = "".join(path(f"M{44 + 13 * n} {-88 - 6 * n}q{10 + 3 * n} {20 + 5 * n} 0 {40 + 10 * n}", "none", GOLD[3], 4) for n in range(3)) if hit else ""
    return shade(30, -44, 0) + group(figure.draw(), -46, 0) + shade(40, 4, 2) + drum.draw() + waves


def kettle(t):
    """Rice for the tired, over a small fire."""
    pot = drawn(("M-27-50C-32-30-22-14 0-14C22-14 32-30 27-50Z", (INK, "#4A3A32", "#8A7566")), ("M-30-54H30V-47H-30Z", (INK, "#4A3A32", "#8A7566")))
    pot.part("M-24-54C-18-68 18-68 24-54Z", CREAM)
    pot.mark("M-12-59h4M-2-62h4M8-58h4", PARCHMENT[0], 2)
    stones = drawn(("M-34 4C-36-8-22-12-17 4Z", STONE), ("M34 4C36-8 22-12 17 4Z", STONE))
    bowl = drawn(("M40-8C42 6 62 6 64-8Z", CREAM), ("M42-9C46-17 58-17 62-9Z", CREAM))
    bowl.mark("M42-4H62", LACQUER[2], 2)
    return shade(48, 6, 2) + tongues(t, 30) + pot.draw() + stones.draw() + bowl.draw()


def jar(_):
    """Tipped over; what runs out of it kills."""
    pool = path("M-20 2C-14-9 20-12 52-8C82-8 96 2 84 9C60 18 0 16-20 2Z", JADE[1], INK, 2) + path("M2 2C18-5 46-5 64-1C50 4 20 6 2 2Z", JADE[2])
    pool += path(dot(40, 7, 4) + dot(70, 4, 3), JADE[2], JADE[0], 1.4)
    clay = drawn(("M-52-18C-58-34-40-44-22-38C-10-34-4-30 8-32L12-12C2-10-6-6-18-2C-36 4-48-4-52-18Z", TILE), ("M6-35L14-34L17-10L9-9Z", TILE))
    clay.mark("M-38-36C-44-24-42-10-32-2", GILT[1], 3)
    return shade(50, -10, 2) + pool + clay.draw()


def chest(_):
    """Open, full of gold, some of which lies before it."""
    coin = lambda x, y: (f"M{x - 7} {y}C{x - 7} {y - 5} {x + 7} {y - 5} {x + 7} {y}C{x + 7} {y + 5} {x - 7} {y + 5} {x - 7} {y}Z", (GOLD[1], GOLD[2], GOLD[3]))
    box = drawn(("M-38-30C-40-66 32-66 34-32Z", LACQUER), ("M-32-32C-26-50-10-48-2-52C12-52 24-46 29-32Z", (GOLD[1], GOLD[2], GOLD[3])), ("M-40-32H36V2H-40Z", LACQUER))
    box.mark("M-40-26H36M-40-4H36M-24-32V2M20-32V2", GILT[1], 3.4)
    box.part("M-8-34H4V-20H-8Z", GILT)
    for x, y in ((-18, -37), (-4, -41), (10, -38), (20, -34)):
        box.mark(dot(x, y, 4), GOLD[3])
    coins = drawn(*(coin(x, y) for x, y in ((-52, 4), (-30, 8), (44, 2), (58, 7), (30, 9), (8, 10), (50, 0))))
    return shade(54, 4, 2) + box.draw() + coins.draw()


def sacks(_):
    """Rice for an army."""
    sack = lambda x, y, s: (f"M{x - 24 * s:.1f} {y}C{x - 30 * s:.1f} {y - 26 * s:.1f} {x - 18 * s:.1f} {y - 36 * s:.1f} {x - 7 * s:.1f} {y - 38 * s:.1f}L{x - 12 * s:.1f} {y - 48 * s:.1f}L{x + 10 * s:.1f} {y - 49 * s:.1f}"
                            f"L{x + 7 * s:.1f} {y - 38 * s:.1f}C{x + 20 * s:.1f} {y - 36 * s:.1f} {x + 30 * s:.1f} {y - 24 * s:.1f} {x + 24 * s:.1f} {y}C{x + 10 * s:.1f} {y + 5 * s:.1f} {x - 10 * s:.1f} {y + 5 * s:.1f} {x - 24 * s:.1f} {y}Z")
    figure = Figure()
    for x, y, s in ((-2, -26, 1), (-30, 0, 1.05), (26, 3, 1.1)):
        figure.part(sack(x, y, s), STRAW)
        figure.mark(f"M{x - 7 * s:.1f} {y - 38 * s:.1f}H{x + 7 * s:.1f}", LACQUER[1], 3)
        figure.mark(f"M{x - 14 * s:.1f} {y - 8 * s:.1f}C{x - 16 * s:.1f} {y - 18 * s:.1f} {x - 10 * s:.1f} {y - 26 * s:.1f} {x - 6 * s:.1f} {y - 30 * s:.1f}", EARTH[0], 1.4)
    return shade(60, 4, 2) + figure.draw()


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
        text += group(path(star(7, 54 * burst, 13), GOLD[2], INK, 2.4) + path(star(7, 36 * burst, 11), "#FFFDF0"), 0, -72, 1, 30 * t)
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
    "rock": (rolling, 8, (100, 90), (50, 78)), "rock-lies": (rock_lies, 1, (100, 100), (50, 82)),
    "fire": (fire, 8, (110, 120), (55, 102)), "smoke": (smoke, 8, (190, 270), (60, 256)), "bolt": (bolt, 3, (220, 620), (100, 590)),
    "water": (water, 1, (400, 160), (200, 80)), "wading": (wading, 6, (80, 54), (40, 40)), "crest": (crest, 4, (200, 120), (115, 100)),
    "river-stake": (river_stake, 1, (90, 130), (40, 114)), "rampart": (rampart, 1, (150, 120), (64, 98)), "chain": (chain, 1, (250, 100), (125, 86)),
    "white-flag": (white_flag, 4, (90, 180), (16, 166)), "gate": (gate, 1, (520, 380), (260, 350)),
    "kettle": (kettle, 4, (130, 90), (54, 76)), "jar": (jar, 1, (170, 80), (70, 58)), "chest": (chest, 1, (130, 90), (62, 72)), "sacks": (sacks, 1, (130, 100), (62, 84)),
    "impact": (impact, 6, (300, 180), (150, 150)), "clash": (clash, 8, (360, 260), (180, 220)),
}
for army in ARMIES:
    SCENES |= {f"pavise-{army}": (lambda _, army=army: pavise(army), 1, (130, 130), (40, 114)),
               f"dropped-flag-{army}": (lambda _, army=army: dropped_flag(army), 1, (170, 110), (85, 80)),
               f"drummer-{army}": (lambda t, army=army: drummer(t, army), 8, (240, 210), (110, 180))}


def strip(name):
    """All pictures of a scene, one beside the other."""
    draw, count, (wide, high), (x, y) = SCENES[name]
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * wide}" width="{wide}" height="{high}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw((i + 0.5) / count), i * wide + x, y)}</g>' for i in range(count))
    return svg(wide * count, high, cells, windows + tones() + SHADE)
