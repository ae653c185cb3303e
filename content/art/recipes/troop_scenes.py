"""What strategies bring onto the field: small pictures that the game sets among the men. They have the men's measure, their
outline and their light, and stand on the ground with them.

(0, 0) is the point on the ground, a man is 128 high and looks to the right. Each row of SCENES has the function that draws a
picture, how many there are, the size of one and where its point on the ground lies. Those with an army in their name are its own.
"""
import math
import random

from brush import EARTH, GOLD, INK, JADE, LACQUER, MIST, PADDY, PARCHMENT, STONE, WATER, WOOD, group, path, smooth, star, svg
from battle_effects import cloud, drifting, gleam, plume
from joints import ARMIES, CONTOUR, CREAM, STEEL, STRAW, Figure, Joint, dot, mix, tones
from realm import light_defs
import weapons

EMBER = (LACQUER[1], "#E0662B", GOLD[2], GOLD[3])
SOIL = mix(EARTH[0], INK, 0.3), mix(EARTH[0], EARTH[1], 0.55), EARTH[2]
FOAM = (mix(WATER[0], INK, 0.35), WATER[1], PARCHMENT[2])
MUD = mix(EARTH[0], PADDY[0], 0.4)
BANK = mix(EARTH[1], PADDY[0], 0.4)
FLOOD = mix(WATER[0], EARTH[0], 0.25), mix(WATER[1], EARTH[1], 0.2), mix(WATER[2], EARTH[2], 0.2)
SOOT = mix(INK, WOOD[1], 0.4), mix(WOOD[1], STONE[1], 0.4), "#A89A86"
CHAR = mix(STONE[0], INK, 0.5), mix(mix(STONE[0], EARTH[0], 0.5), INK, 0.15), mix(EARTH[2], STONE[1], 0.55)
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


def flame(t):
    """On somebody's back."""
    return tongues(t, 58)


def torch(t):
    """In the hand that is free; it ends at (0, 0)."""
    stick = Figure()
    stick.rod("M-2 16L7-44", WOOD, 6)
    return stick.draw() + group(tongues(t, 50), 8, -46)


def fumes(t):
    """What rises from poison."""
    return plume(t, FUMES, JADE[2], 214, 34, (16, 37))


def column(t):
    """Smoke of a great fire."""
    return plume(t, SOOT, EMBER[1], 212, 40, (14, 34), 1)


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

COURSE = (-330, 210), (-240, 112), (-130, 34), (0, 4), (110, -2), (206, -4)    # of a torrent: down to the lower edge, and on to the right
BREADTHS = 50, 54, 62, 68, 64, 26
END = 0.86    # there it comes to rest


def along_course(part, aside):
    """A point of the torrent: from 0, where it comes from, to 1; from -1 to 1 across it."""
    place = part * (len(COURSE) - 1)
    i = min(int(place), len(COURSE) - 2)
    rest = place - i
    rest = rest if 0 < i < len(COURSE) - 2 else ease(rest) * 0.4 + rest * 0.6
    (x, y), (next_x, next_y) = COURSE[i:i + 2]
    wide = BREADTHS[i] + (BREADTHS[i + 1] - BREADTHS[i]) * rest
    steep = max(0, 1 - part * 2.2)    # there it runs toward whoever looks on, and its breadth lies along x
    return x + (next_x - x) * rest + aside * wide * 1.5 * steep, y + (next_y - y) * rest + aside * wide * (1 - 0.5 * steep)


def water(t):
    """An arm of a river that breaks into the fields. It lies lower than the grass: beyond it one sees the earth of its bank, on this
    side foam along the edge. Its end grows shallow and seeps into wet sand among reeds. The second picture is for water that comes from afar, and is turned upside down in the game."""
    dice, nearer = random.Random(9), 1 if t < 0.5 else -1
    mouth, end = along_course(END, 0), abs(along_course(END, 1)[1] - along_course(END, 0)[1])
    x, y = mouth
    front = [(x + 0.95 * end * math.cos(angle) * dice.uniform(0.94, 1.08), y + end * math.sin(angle)) for angle in (math.pi * (i / 8 - 0.5) for i in range(1, 8))]
    shore = ([along_course(END * i / 16, -dice.uniform(0.86, 1.04)) for i in range(17)] + front
             + [along_course(END * (1 - i / 16), dice.uniform(0.86, 1.04)) for i in range(17)])
    body = smooth(shore, True)
    blur = lambda name, far: f'<filter id="{name}" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="{far}"/></filter>'
    room = 'maskUnits="userSpaceOnUse" x="-360" y="-100" width="600" height="320"'
    lower = lambda far, colour: f'<g transform="translate(0 {nearer * far})">{path(body, colour, colour, 2)}</g>'
    # It runs out in fingers of many lengths, each thinner than the last.
    fingers = "".join(path(f"M0 {mouth[1] + end * aside:.0f}Q{far * 0.5:.0f} {mouth[1] + end * (aside + bend):.0f} {far} {mouth[1] + end * aside * 0.8:.0f}", "none", "#FFFFFF", wide)
                      for aside, bend, far, wide in ((-0.95, 0.1, 92, 22), (-0.62, -0.1, 150, 15), (-0.3, 0.12, 128, 22), (0.02, -0.08, 176, 17), (0.36, 0.1, 136, 18), (0.66, -0.1, 166, 13), (0.95, 0, 98, 24)))
    fades = ('<linearGradient id="comes" gradientUnits="userSpaceOnUse" x1="-330" y1="214" x2="-262" y2="130"><stop offset="0" stop-color="#000000"/><stop offset="1" stop-color="#FFFFFF"/></linearGradient>'
             f'<mask id="torrent" {room}><rect x="-360" y="-100" width="600" height="320" fill="url(#comes)"/></mask>'
             f'<mask id="shallow" {room}><g filter="url(#fingers)"><rect x="-400" y="-140" width="456" height="400" fill="#FFFFFF"/>{fingers}</g></mask>'
             f'<mask id="pit{nearer}" {room}>{path(body, "#FFFFFF")}</mask><mask id="bed{nearer}" {room}>{lower(13, "#FFFFFF")}</mask>')
    soaked = f'<g filter="url(#soaked)">{path(body, MUD, MUD, 30, opacity=0.5)}</g>' + soft(mouth[0] - 10, mouth[1], 84, end * 1.25, EARTH[1], 0.7)
    bank = path(body, BANK, BANK, 9) + path(body, "none", SOIL[0], 2.4)
    for _ in range(150):  # grass hangs over it
        part, side = dice.uniform(0.08, END), dice.choice((-1, 1))
        (px, py), long = along_course(part, side * dice.uniform(0.98, 1.1)), dice.uniform(5, 11)
        bank += path(f"M{px - 5:.1f} {py:.1f}l{dice.uniform(-4, 2):.1f} {-nearer * long:.1f}l4 {nearer * long * 0.8:.1f}l3 {-nearer * long:.1f}l2 {nearer * long:.1f}Z", dice.choice((PADDY[0], PADDY[1], MUD)))
    bed = lower(0, SOIL[0]) + lower(4, SOIL[1]) + lower(9, mix(FLOOD[0], INK, 0.3)) + lower(13, FLOOD[0]) + lower(20, FLOOD[1])
    text = ""

    def streak(part, aside, long, thick, colour, see):
        points = [along_course(min(1, part + long * i / 5), aside) for i in range(6)]
        edge = [(x, y + thick * math.sin(i / 5 * math.pi)) for i, (x, y) in enumerate(points)]
        return path(smooth(points + edge[-2:0:-1], True), colour, opacity=see)

    for _ in range(26):  # silt, and deeper water
        text += streak(dice.uniform(0, 0.85), dice.uniform(-0.75, 0.7), dice.uniform(0.1, 0.2), dice.uniform(5, 11), dice.choice((MUD, EARTH[1], FLOOD[0], FLOOD[0])), 0.4)
    for _ in range(60):  # it runs fast
        text += streak(dice.uniform(0, 0.9), dice.uniform(-0.85, 0.85), dice.uniform(0.06, 0.16), dice.uniform(2, 4), dice.choice((FLOOD[2], FLOOD[2], FOAM[2])), 0.8)
    for n in range(130):  # along both shores, and most where it comes to rest
        out = dice.uniform(-0.42, 0)
        x, y = along_course(END * dice.random(), dice.choice((-1, 1)) * (0.98 + out))
        if n > 95:
            angle = dice.uniform(-0.5, 0.5) * math.pi
            x, y = mouth[0] + end * (0.9 + out) * math.cos(angle), mouth[1] + end * (1 + out) * math.sin(angle)
        wide = dice.uniform(4, 14)
        text += path(f"M{x - wide:.1f} {y:.1f}Q{x - wide * 0.5:.1f} {y - wide * 0.5:.1f} {x + wide * 0.3:.1f} {y - wide * 0.3:.1f}T{x + wide:.1f} {y:.1f}Q{x:.1f} {y + wide * 0.5:.1f} {x - wide:.1f} {y:.1f}Z",
                     dice.choice((FOAM[2], FOAM[2], FLOOD[2])), opacity=0.9)
    foam = f'<g mask="url(#bed{nearer})">{path(body, "none", FOAM[2], 7)}</g>'
    river = f'{bank}<g mask="url(#pit{nearer})">{bed}<g mask="url(#bed{nearer})">{text}</g>{foam}</g>'
    rills, reeds = "", ""
    for _ in range(22):  # what still runs on over the sand
        px, py, long = mouth[0] + dice.uniform(-40, 30), mouth[1] + dice.uniform(-0.7, 0.7) * end, dice.uniform(8, 22)
        rills += path(f"M{px - long:.1f} {py:.1f}Q{px:.1f} {py - 3:.1f} {px + long:.1f} {py:.1f}Q{px:.1f} {py + 3:.1f} {px - long:.1f} {py:.1f}Z", dice.choice((FLOOD[1], FLOOD[2], FOAM[2])), opacity=0.6)
    for _ in range(70):
        angle = dice.choice((-0.42, -0.3, -0.12, 0.2, 0.36)) * math.pi + dice.uniform(-0.12, 0.12)
        px, py = mouth[0] + end * 0.75 * math.cos(angle) + dice.uniform(-10, 10), mouth[1] + end * math.sin(angle) + dice.uniform(-4, 4)
        long = dice.uniform(9, 22)
        reeds += path(f"M{px - 2:.1f} {py:.1f}l{dice.uniform(-3, 5):.1f} {-nearer * long:.1f}l{dice.uniform(1, 3):.1f} {nearer * long:.1f}Z", dice.choice((PADDY[0], PADDY[1], PADDY[1], MUD)))
    return f'<defs>{blur("soaked", 9)}{blur("fingers", 4)}{fades}</defs><g mask="url(#torrent)">{soaked}<g mask="url(#shallow)">{river}</g>{rills}{reeds}</g>'


def breaker(t):
    """One of many that make the front of a flood, chest-high: it rolls to the right, its back runs out into the water behind it."""
    beat = math.sin(t * math.tau)
    lip, top = 26 + 5 * beat, -74 - 5 * beat
    back = f"C-120 2-88-26-62-52C-44-{70 + 3 * beat:.0f}-14 {top - 6:.0f} {lip:.0f} {top + 22:.0f}"
    text = path(f"M-166 8{back}C4 {top + 26:.0f}-8-30 20 6C-30 16-120 16-166 8Z", FLOOD[1])
    text += path(f"M{lip:.0f} {top + 22:.0f}C2 {top + 22:.0f}-14-28 20 6C-16 8-34-20-22-42C-14-56 4-60 {lip:.0f} {top + 22:.0f}Z", FLOOD[0])
    for d, wide in (("M-116-2C-84-16-66-44-36-60", 4), ("M-84 4C-58-10-46-34-24-48", 4), ("M-50 6C-38-6-34-20-28-32", 3)):
        text += path(d, "none", FLOOD[2], wide)
    text += path(f"M-104-14C-86-28-76-40-62-52C-44-{70 + 3 * beat:.0f}-14 {top - 6:.0f} {lip:.0f} {top + 22:.0f}", "none", FOAM[0], 2.4)
    crest = [(-40, -63, 8), (-20, -71, 13), (4, top + 3, 16), (lip, top + 18, 13), (lip + 11, top + 35, 7)]
    foot = [(4, 2, 10), (24, -4, 15), (46, 1, 11)]
    whites = FOAM[0], FLOOD[2], FOAM[2]
    text += cloud([(x, y, r + 1.4 * beat * (-1) ** i) for i, (x, y, r) in enumerate(foot)], whites) + cloud([(x, y, r - beat * (-1) ** i) for i, (x, y, r) in enumerate(crest)], whites)
    for i, (x, y, r) in enumerate(((46, -52, 4), (58, -32, 3), (34, -84, 4), (68, -12, 3.4))):
        text += path(dot(round(x + 5 * beat * (-1) ** i, 1), round(y - 5 * beat, 1), r), FOAM[2], FOAM[0], 1.4)
    return text


def soil(_):
    """What water leaves of the grass, in the strokes of the field's own ground; light, so that the game gives it a colour."""
    dice = random.Random(21)
    text = soft(0, 0, 170, 58, "#FFFFFF", 0.75)
    for _ in range(120):
        far, angle = dice.random() ** 0.6, dice.uniform(0, math.tau)
        x, y, wide = 172 * far * math.cos(angle), 66 * far * math.sin(angle), dice.uniform(10, 30)
        high = wide * dice.uniform(0.1, 0.2)
        text += path(f"M{x - wide:.0f} {y:.1f}Q{x - wide * 0.3:.0f} {y - high * 2:.1f} {x + wide:.0f} {y - high * 0.3:.1f}Q{x + wide * 0.2:.0f} {y + high * 2:.1f} {x - wide:.0f} {y:.1f}Z",
                     "#FFFFFF", opacity=round(0.3 + 0.4 * (1 - far), 2))
    return text


def burnt(_):
    """What fire leaves of the grass: black strokes that run out into the field's own, ash along them, and stubble."""
    dice, strokes = random.Random(5), []
    for _ in range(74):
        far, angle = dice.random() ** 0.55, dice.uniform(0, math.tau)
        strokes.append((156 * far * math.cos(angle), 60 * far * math.sin(angle), dice.uniform(18, 44) * (1.25 - 0.5 * far)))
    within = lambda part, high: "".join(f"M{x - wide * part:.0f} {y:.1f}Q{x - wide * 0.3:.0f} {y - wide * high:.1f} {x + wide * part:.0f} {y - 1:.1f}Q{x + wide * 0.2:.0f} {y + wide * high:.1f} {x - wide * part:.0f} {y:.1f}Z" for x, y, wide in strokes)
    text = path(within(1.1, 0.42), mix(EARTH[1], PADDY[0], 0.5)) + path(within(1, 0.32), CHAR[1]) + path(within(0.62, 0.16), CHAR[0])
    for x, y, wide in strokes[::2]:
        text += path(f"M{x - wide * 0.3:.0f} {y + 2:.1f}q{wide * 0.3:.0f}-4 {wide * 0.7:.0f} 0q{-wide * 0.3:.0f} 3 {-wide * 0.7:.0f} 0Z", dice.choice((SOOT[2], CHAR[2])))
    for x, y, wide in sorted(strokes[1::2], key=lambda stroke: stroke[1]):
        text += path("".join(f"M{x + side:.1f} {y + dice.uniform(-1, 2):.1f}l{side * 0.5 + dice.uniform(-1, 1):.1f}-{dice.uniform(5, 11):.1f}" for side in (-6, -2, 2, 5)), "none", INK, 1.8)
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
    """Water that reaches somebody's waist, and runs past him."""
    beat = math.sin(t * math.tau)
    line = f"M-36-36C-26-{44 + beat:.1f}-18-36-8-39C2-42 10-35 20-40C26-43 32-40 38-35"
    text = path(line + "C46-20 44 2 30 8C10 13-14 13-30 8C-44 2-46-18-36-36Z", FLOOD[1])
    text += path(f"M-30-37C-22-{47 + 2 * beat:.1f}-12-{41 - beat:.1f}-4-43C6-{48 - beat:.1f} 16-{40 + beat:.1f} 30-38C18-31 8-35-2-33C-12-31-20-32-30-37Z", FOAM[2], FOAM[0], 1.4)
    return text + path(f"M-{24 + 3 * beat:.1f}-20q10-4 20 0t20 0M-14-4q8-4 16 0t14 0", "none", FLOOD[2], 2.2)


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
    """A low bank of dust, and earth, where something heavy strikes, or men stagger."""
    dice, puffs, grown = random.Random(12), [], math.sin(math.pi * min(0.6, 0.2 + t * 0.8))
    for n in range(22):
        side = n / 10.5 - 1
        size = (20 - 13 * side * side) * grown * dice.uniform(0.6, 1.15)
        puffs.append((side * 112 * (0.6 + 0.4 * t ** 0.5) + dice.uniform(-5, 5), -size * dice.uniform(0.4, 1.1) - 5 * t, size))
    return drifting(puffs, 0.92 - 0.75 * t * t) + clods(t * 1.1, 5)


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
    "fire": (fire, 8, (110, 120), (55, 102)), "flame": (flame, 4, (84, 90), (42, 76)), "torch": (torch, 4, (60, 140), (24, 118)), "fumes": (fumes, 4, (230, 290), (90, 276)), "haze": (haze, 3, (380, 130), (190, 112)), "soot": (column, 6, (200, 300), (70, 284)),
    "water": (water, 2, (600, 320), (360, 100)), "puddle": (puddle, 3, (150, 36), (75, 18)), "soil": (soil, 1, (400, 160), (200, 80)), "burnt": (burnt, 1, (400, 160), (200, 80)), "wading": (wading, 4, (96, 66), (48, 52)),
    "breaker": (breaker, 4, (250, 120), (168, 102)),
    "impact": (impact, 6, (300, 180), (150, 150)), "clash": (clash, 8, (360, 260), (180, 220)),
}
SMOKES = {"soot", "fumes"}
for army in ARMIES:
    SCENES[f"pavise-{army}"] = (lambda _, army=army: pavise(army), 1, (130, 130), (40, 114))


def strip(draw, count, size, foot):
    """All pictures of a scene, one beside the other."""
    (wide, high), (x, y) = size, foot
    windows = "".join(f'<clipPath id="cell{i}"><rect x="{i * wide}" width="{wide}" height="{high}"/></clipPath>' for i in range(count))
    cells = "".join(f'<g clip-path="url(#cell{i})">{group(draw((i + 0.5) / count), i * wide + x, y)}</g>' for i in range(count))
    return svg(wide * count, high, cells, windows + tones() + SHADE + light_defs())
