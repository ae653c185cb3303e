"""What a lord is given with a new title: a great medal on its ribbon, between two dragons that look up to it."""
import math

from brush import GOLD, INK, LACQUER, PARCHMENT, blend, smooth, svg
from cast import BRIGHT, GILT, mix, moved, oval, painted, place, plain, rod, solid, spikes
from parts import studs

WIDE, HIGH = 1000, 640
MIDDLE = 0, 6
DEEP = mix(LACQUER, plain(INK), 0.3)
FLAME = LACQUER[1], LACQUER[2], blend(LACQUER[2], GOLD[2], 0.5)


def winding(share):
    """The middle of a dragon's body: it sways along a wide bow around the medal, from the tail (0) to the neck (1)."""
    angle = math.radians(128 + 98 * share)
    sway = 1 + 0.105 * math.sin(share * math.tau * 2.25 + 0.5) * (1.05 - 0.45 * share)
    return 318 * sway * math.cos(angle), 20 + 262 * sway * math.sin(angle)


def thick(share):
    return 5 + 27 * math.sin(math.pi * min(1, share * 0.62 + 0.03)) ** 0.8


def beside(share, out):
    """A place on the body's side, `out` of its half width away from the middle; 1 looks outwards."""
    (ax, ay), (bx, by), (x, y) = winding(share - 0.004), winding(share + 0.004), winding(share)
    long = math.hypot(bx - ax, by - ay)
    return x + (by - ay) / long * thick(share) * out, y - (bx - ax) / long * thick(share) * out


def line(places):
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in places)


def dragon():
    """The left one, from his tail's flame to his whiskers."""
    steps = [i / 60 for i in range(61)]
    body = smooth([beside(s, -1) for s in steps] + [beside(s, 1) for s in reversed(steps)], True)
    fins = [solid(line([beside(s, 0.7), beside(s - 0.016, 1.55 + 11 / thick(s)), beside(s + 0.07, 0.7)]) + "Z", FLAME, 5, 4) for s in (0.05 + i * 0.072 for i in range(13))]
    belly = [rod(line([beside(s / 100, -0.42) for s in range(3, 99)]), plain(GOLD[0]), 3)]
    belly += [rod(line([beside(s, -0.46), beside(s - 0.006, -0.98)]), plain(GOLD[0]), 2.4) for s in (0.08 + i * 0.022 for i in range(41))]
    scales = [rod(line([beside(s + 0.012, 0.66), beside(s, 0.28), beside(s + 0.012, -0.14)]), plain(GOLD[0]), 2.4) for s in (0.12 + i * 0.026 for i in range(33))]
    x, y = winding(0)
    tail = [solid(moved("M-10 -6C-2 -26 20 -34 30 -56C42 -38 38 -26 32 -18C44 -22 54 -30 58 -42C68 -18 54 2 34 8C46 10 56 8 64 2C58 24 24 30 -8 10Z", x, y, 1.0, 8), FLAME, 6, 4)]
    claw = lambda share, turn: place([solid("M-12 -14C2 -22 22 -12 30 4L50 -2L40 10L58 14L40 20L48 34L28 24C14 28 -4 18 -14 8Z", GILT, 6, 4)], *beside(share, -0.85), 1.05, turn)
    return tail + fins + [solid(body, GILT, 9, 5)] + belly + scales + claw(0.33, 12) + claw(0.8, 4) + head()


def head():
    """Looks to the right, jaws open, horns and mane swept back."""
    x, y = winding(1)
    mane = [solid(moved(lock, turn=turn), FLAME, 5, 4) for turn, lock in
            ((0, "M-20 -8C-50 -30 -78 -26 -104 -48C-92 -10 -62 14 -24 16Z"), (0, "M-22 6C-52 2 -74 16 -102 10C-82 36 -50 42 -18 30Z"), (0, "M-14 20C-34 32 -48 52 -72 62C-46 70 -16 60 2 36Z"))]
    horn = [solid("M-8 -26C-26 -44 -42 -52 -74 -56C-64 -64 -54 -66 -46 -64C-52 -74 -54 -82 -50 -92C-40 -72 -14 -58 8 -34Z", (GOLD[1], PARCHMENT[0], PARCHMENT[2]), 5, 4)]
    mouth = [solid("M-4 6L66 -2L54 30L4 30Z", DEEP, 3, 3), solid("M10 20C30 10 44 18 58 8C66 4 78 8 88 0C84 18 66 24 50 24C36 30 20 30 10 28Z", FLAME, 4, 3)]
    jaw = [solid("M-26 18C-10 24 6 24 16 28C30 32 44 26 54 30C52 42 38 48 22 47C0 48 -22 42 -32 28Z", GILT, 6, 4)]
    fangs = [solid(d, plain(PARCHMENT[2]), 1, 2.4) for d in ("M56 2L60 18L66 1Z", "M38 6L41 17L47 5Z", "M46 31L50 19L54 30Z", "M24 7L26 15L31 7Z")]
    skull = [solid("M-40 8C-46 -22 -22 -40 4 -36C14 -46 28 -42 31 -30C44 -30 54 -26 62 -20C68 -32 84 -30 86 -18C88 -4 78 6 66 4C52 10 38 8 26 10C16 14 10 22 -4 26C-24 28 -36 22 -40 8Z", GILT, 7, 4)]
    look = [solid(oval(16, -18, 9, 7.5), plain(PARCHMENT[2]), 1, 3), solid(oval(19, -17, 4), plain(INK), 1, 1), rod("M0 -26C10 -36 24 -32 32 -22", FLAME, 7), solid(oval(74, -16, 3.4, 2.8), plain(INK), 1, 1)]
    whisker = [rod("M72 -28C86 -52 112 -46 108 -28C106 -18 94 -20 96 -28", BRIGHT, 5), rod("M-16 22C-10 12 -14 2 -22 -4", plain(GOLD[0]), 3)]
    return place(mane + horn + mouth + jaw + fangs + skull + look + whisker, x + 20, y - 4, 1.12, 14)


def ribbon():
    """One of the two tails that fall from behind the medal: the far end of its silk is seen beside the near one."""
    return [solid("M84 120L170 168L222 262L182 252L164 284L104 190Z", DEEP, 9), rod("M120 158L190 256", GILT, 6),
            solid("M10 130L96 130L150 268L112 252L84 286Z", LACQUER, 9), rod("M36 140L98 262M76 136L128 248", GILT, 6)]


def medal():
    ring = lambda reach, count, shift=0: [(reach * math.cos(i * math.tau / count + shift), reach * math.sin(i * math.tau / count + shift)) for i in range(count)]
    petals = [solid(moved("M0 -146C22 -158 26 -176 0 -200C-26 -176 -22 -158 0 -146Z", turn=i * 22.5), BRIGHT if i % 2 == 0 else FLAME, 6, 4) for i in range(16)]
    rim = [solid(oval(0, 0, 160), GILT, 12), solid(oval(0, 0, 138), LACQUER, 8), *studs(ring(122, 28), 6.5, BRIGHT), solid(oval(0, 0, 106), GILT, 9)]
    teeth = [solid(spikes(32, 94, 82), DEEP, 3, 2)]
    return petals + rim + teeth + [solid(oval(0, 0, 80), LACQUER, 7, 4), solid(spikes(14, 74, 26), BRIGHT, 5, 3), solid(oval(0, 0, 19), GILT, 4, 3)]


def pearl():
    """The burning pearl that both reach for."""
    flame = solid("M0 34C-40 34 -54 2 -38 -20C-34 -10 -30 -8 -26 -10C-34 -38 -10 -50 -2 -78C14 -56 10 -44 20 -34C24 -40 24 -46 22 -52C44 -30 54 34 0 34Z", FLAME, 7)
    return place([flame, solid("M0 26C-24 26 -32 4 -20 -10C-16 -20 -6 -22 -2 -38C12 -22 32 24 0 26Z", BRIGHT, 5, 4), solid(oval(0, 8, 15), plain(PARCHMENT[2]), 3, 4)], 0, -226, 0.94)


def great_medal():
    flipped = lambda forms: [form._replace(d=moved(form.d, mirror=True)) for form in forms]
    tails, left = ribbon(), dragon()
    forms = [*flipped(tails), *tails, *left, *flipped(left), *pearl(), *place(medal(), *MIDDLE, 0.98)]
    return svg(WIDE, HIGH, f'<g transform="translate({WIDE / 2} {HIGH / 2 + 20})">{painted(forms, outline=7)}</g>')
