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
    """The middle of a dragon's body: from the tail (0) to the neck (1) it winds along a bow around the medal, wider and wider."""
    angle = math.radians(122 + 100 * share)
    sway = (13 + 33 * max(0, share) ** 0.8) * math.sin(math.tau * (4.6 * share - 1.25 * share * share) + 0.4)
    return (330 + sway) * math.cos(angle), 24 + (266 + sway) * math.sin(angle)


def thick(share):
    """Half its width: it tapers from the breast to the tail, and a little to the neck."""
    return 3 + 23 * math.sin(math.pi / 2 * min(1, share * 1.2)) - 4.5 * max(0, share - 0.8) / 0.2


def beside(share, out):
    """A place on the body's side, `out` of its half width away from the middle; 1 looks outwards."""
    (ax, ay), (bx, by), (x, y) = winding(share - 0.004), winding(share + 0.004), winding(share)
    long = math.hypot(bx - ax, by - ay)
    return x + (by - ay) / long * thick(share) * out, y - (bx - ax) / long * thick(share) * out


def line(places):
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in places)


def lock(x, y, reach, turn, thick=9, curl=1):
    """A lock of mane or a flame: it swings once and ends in a point."""
    d = f"M0 {-thick}C{reach * 0.3:.1f} {-thick - 9 * curl:.1f} {reach * 0.55:.1f} {9 * curl - 3:.1f} {reach} {-13 * curl:.1f}C{reach * 0.7:.1f} {18 * curl:.1f} {reach * 0.3:.1f} {thick + 5 * curl:.1f} 0 {thick}Z"
    return solid(moved(d, x, y, turn=turn), FLAME, 3, 2)


def leg(share, side, turn):
    """Thin, a tuft at its elbow, and three long claws."""
    claws = [solid(f"M{x} {y}Q{x + 13} {y - 9} {x + 27} {y + 6}Q{x + 12} {y} {x - 1} {y + 5}Z", BRIGHT, 2, 1.6) for x, y in ((45, -9), (50, -1), (45, 6))]
    return place([lock(24, 4, 30, 122, 4), lock(20, 4, 26, 158, 4), *claws, solid("M-14 -12C2 -16 18 -12 28 -3C34 -1 38 -8 46 -11Q54 -2 47 8C38 8 32 9 23 6C10 2 0 4 -12 8Z", GILT, 4, 2)], *beside(share, side), 1, turn)


def dragon():
    """The left one, from his tail's flame to his whiskers: long and smooth, as on the bricks of the first palaces."""
    steps = [i / 120 for i in range(121)]
    body = line([beside(s, -1) for s in steps] + [beside(s, 1) for s in reversed(steps)]) + "Z"
    fins = [solid(line([beside(s, 0.8), beside(s - 0.008, 1.1 + 8.5 / thick(s)), beside(s + 0.017, 0.8)]) + "Z", FLAME, 2, 1.6) for s in (0.05 + i * 0.0182 for i in range(50))]
    belly = [rod(line([beside(s / 150, -0.45) for s in range(6, 149)]), plain(GOLD[0]), 1.7)]
    belly += [rod(line([beside(s, -0.48), beside(s - 0.003, -0.96)]), plain(GOLD[0]), 1.3) for s in (0.08 + i * 0.0108 for i in range(85))]
    scales = [rod(line([beside(s + 0.005, top), beside(s - 0.003, (top + low) / 2), beside(s + 0.005, low)]), plain(GOLD[0]), 1.3)
              for i in range(72) for s in (0.12 + i * 0.0122,) for top, low in (((0.8, 0.2), (0.2, -0.38)) if i % 2 else ((0.5, -0.1),))]
    x, y = winding(0)
    tail = [lock(x, y, reach, turn, 5) for reach, turn in ((40, 60), (52, 28), (40, -6))]
    return tail + fins + leg(0.35, -0.5, 18) + leg(0.79, -0.5, -4) + [solid(body, GILT, 5, 2.6)] + belly + scales + head()


def head():
    """Looks to the right: a short muzzle under a crest of fire, a curled beard, and a mane that streams back."""
    x, y = winding(1)
    mane = [lock(dx, dy, reach, turn, 8) for dx, dy, reach, turn in
            ((-20, 22, 66, 150), (-24, 12, 84, 168), (-26, 0, 98, 184), (-24, -12, 92, 200), (-16, -22, 76, 218), (-6, -28, 56, 238))]
    horn = [solid("M-2 -26C-14 -44 -30 -52 -52 -54C-40 -58 -32 -58 -24 -54C-26 -62 -24 -68 -20 -74C-14 -58 2 -48 10 -30Z", (GOLD[1], PARCHMENT[0], PARCHMENT[2]), 3, 2)]
    beard = [lock(dx, 30, reach, turn, 5) for dx, reach, turn in ((-12, 40, 118), (2, 36, 96), (16, 28, 74))]
    mouth = [solid("M0 4L50 -4L40 26L2 24Z", DEEP, 2, 2), solid("M8 18C22 8 34 14 46 2C52 -2 60 2 66 -6C64 12 48 18 38 20C26 28 14 26 8 24Z", FLAME, 2, 1.8)]
    jaw = [solid("M-22 14C-8 18 4 20 14 23C26 26 34 20 43 22C42 33 30 37 16 36C-4 38 -20 34 -26 24Z", GILT, 4, 2.4)]
    fangs = [solid(d, plain(PARCHMENT[2]), 1, 1.4) for d in ("M42 -1L45 14L50 -3Z", "M28 2L30 11L35 2Z", "M36 24L39 13L42 24Z")]
    crest = [lock(52, -20, reach, turn, 6) for reach, turn in ((34, -62), (46, -86), (34, -112))]
    skull = [solid("M-32 10C-38 -18 -20 -36 2 -34C12 -35 20 -30 25 -24C33 -25 38 -25 44 -28C55 -32 66 -24 65 -12C64 -2 55 3 46 1C36 7 26 5 17 8C8 14 0 22 -12 22C-24 22 -30 18 -32 10Z", GILT, 5, 2.6)]
    look = [solid(oval(10, -14, 9.5, 8.5), plain(PARCHMENT[2]), 1, 2), solid(oval(13, -13, 4.6), plain(INK), 1, 1), lock(20, -26, 34, 196, 4), solid(oval(56, -13, 3, 2.4), plain(INK), 1, 1)]
    whisker = [rod("M60 -4C82 2 96 -10 92 -26C90 -36 78 -34 80 -25", BRIGHT, 2.8), rod("M54 2C72 16 92 14 104 2", BRIGHT, 2.4), rod("M-12 18C-6 10 -8 2 -16 -4", plain(GOLD[0]), 1.8)]
    return place(mane + horn + beard + mouth + jaw + fangs + crest + skull + look + whisker, x + 16, y - 6, 0.96, 6)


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
    silk, dragons, gold = [*flipped(tails), *tails], [*left, *flipped(left)], [*pearl(), *place(medal(), *MIDDLE, 0.98)]
    art = painted(silk, outline=5) + painted(dragons, outline=2.6) + painted(gold, outline=6)
    return svg(WIDE, HIGH, f'<g transform="translate({WIDE / 2} {HIGH / 2 + 20})">{art}</g>')
