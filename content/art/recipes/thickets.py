"""What grows and drifts on the battlefield: tall reeds in which men lie in wait, the leaves that fly when they break out, and
the banks of river mist behind which nobody is seen; and old bamboo for the scenes.

Bamboo and reeds stand on (0, 0), light comes from the top left.
"""
import math
import random

from battle_effects import blade
from battlefield import GRASS, blob, halo
from brush import BRONZE, EARTH, GOLD, INK, MIST, PADDY, PARCHMENT, WATER, group, path, svg
from joints import mix

DEEP = mix(mix(PADDY[0], BRONZE[0], 0.55), INK, 0.15)      # what is in the shade between the stems
LEAF = (mix(PADDY[0], BRONZE[0], 0.45), mix(PADDY[0], BRONZE[1], 0.15), mix(PADDY[1], PADDY[0], 0.25), mix(PADDY[2], PADDY[1], 0.35))
CULM = (mix(PADDY[0], BRONZE[0], 0.3), mix(PADDY[1], GOLD[1], 0.25), mix(PADDY[2], GOLD[2], 0.3))
FAR_LEAF, FAR_CULM = (tuple(mix(colour, mix(MIST, EARTH[2], 0.35), 0.42) for colour in colours)   # bamboo stands far back
                      for colours in ((mix(DEEP, LEAF[0], 0.5), *LEAF[1:]), CULM))
REEDS = dict(size=(210, 124), foot=(105, 108))
FLOOR = dict(size=(520, 110), foot=(260, 55))
MIST_BANK = dict(size=(460, 170), foot=(230, 150))
BURST, BURST_SIZE, BURST_FOOT = 8, 200, 156
SHADE = halo("shade", ((0, LEAF[0], 0.7), (0.55, LEAF[0], 0.5), (1, LEAF[0], 0)))


def leaf(x, y, long, turn, colour):
    return path(f"M0 0C{long * 0.25:.1f}-{long * 0.13:.1f} {long * 0.7:.1f}-{long * 0.1:.1f} {long:.1f} 0C{long * 0.65:.1f} {long * 0.1:.1f} {long * 0.25:.1f} {long * 0.1:.1f} 0 0Z",
                colour).replace("<path", f'<path transform="translate({x:.1f} {y:.1f}) rotate({turn:.0f})"', 1)


def spray(x, y, size, rng):
    """Leaves that hang from the tip of a twig; the light lies on those at the left."""
    turns = [rng.uniform(8, 172) for _ in range(7)]
    shade = "".join(leaf(x + 1.5, y + 2.5, size * 1.12, turn, FAR_LEAF[0]) for turn in turns)
    return shade + "".join(leaf(x, y, size * rng.uniform(0.8, 1.05), turn, FAR_LEAF[1 if turn < 60 else 2 if turn < 130 else 3]) for turn in turns)


def grove(seed):
    """Old bamboo: stems with their knots, and a crown that bends under its leaves."""
    rng, back, stems, crown = random.Random(seed), "", "", ""
    for _ in range(26):
        x, y = max(-60, min(60, rng.gauss(0, 44))), -rng.uniform(34, 150)
        back += "".join(leaf(x, y, rng.uniform(20, 32), turn, FAR_LEAF[0]) for turn in (rng.uniform(0, 60), rng.uniform(60, 120), rng.uniform(120, 180)))
    for number in range(9):
        foot, lean, high = -44 + number * 11 + rng.uniform(-4, 4), (number - 4) * 7 + rng.uniform(-8, 8), rng.uniform(126, 178)
        at = lambda part: (foot + lean * part ** 2.2, -high * part)       # noqa: B023 (used at once)
        line = "M" + "L".join(f"{px:.1f} {py:.1f}" for px, py in (at(step / 8) for step in range(9)))
        stems += path(line, "none", FAR_LEAF[0], 6.4) + path(line, "none", FAR_CULM[number % 2], 4.2) + group(path(line, "none", FAR_CULM[2], 1.2), -0.9, 0)
        for knot in range(1, 8):
            px, py = at(knot / 8)
            stems += path(f"M{px - 2.6:.1f} {py:.1f}h5.2", "none", FAR_LEAF[0], 1.3)
        crown += spray(*at(1), rng.uniform(20, 25), rng) + spray(*at(0.94), 22, rng)
        for _ in range(4):
            px, py = at(rng.uniform(0.42, 0.95))
            crown += spray(px + rng.uniform(-13, 13), py + rng.uniform(-4, 6), rng.uniform(17, 25), rng)
    low = "".join(spray(rng.uniform(-58, 58), -rng.uniform(4, 34), rng.uniform(14, 20), rng) for _ in range(12))
    return back + stems + crown + low


def reeds(seed):
    """A clump of reeds, as high as a man's chest: dark behind, light before, plumes above. It is highest in its middle, and
    its foot is round, as the ground is seen from above, in its own shade and among the field's grass."""
    rng, text = random.Random(seed), blob(5, 3, 100, 13, "url(#shade)")
    for _ in range(6):
        x = rng.gauss(0, 26)
        high, lean = rng.uniform(70, 86) - abs(x) * 0.25, x * 0.16 + rng.uniform(-6, 6)
        text += path(f"M{x:.1f} 2Q{x:.1f} {-high * 0.6:.1f} {x + lean:.1f} {-high:.1f}", "none", LEAF[0], 2)
        text += group(path("M0 4C-5-2-5-12 0-20C5-12 5-2 0 4Z", EARTH[0]) + path("M-1 3C-5-2-4-11 0-19C1-11 1-4-1 3Z", EARTH[2]), x + lean, -high + 2, 1, lean * 1.6)
    for row, (colour, most, count) in enumerate(((DEEP, 66, 32), (LEAF[0], 64, 32), (mix(LEAF[1], GRASS[0], 0.25), 55, 30), (mix(LEAF[2], GRASS[1], 0.3), 42, 26),
                                                (mix(LEAF[3], GRASS[2], 0.45), 27, 17))):
        for number in range(count):
            part = number / (count - 1) * 2 - 1
            x = 84 * part + rng.uniform(-6, 6)
            high = most * rng.uniform(0.55, 1.08) * (1 - 0.72 * abs(part) ** 1.7)
            foot = (row - 1.4) * 4.2 * math.sqrt(max(1 - part * part, 0)) + rng.uniform(-2, 2)
            text += blade(x, foot, high, x * 0.26 + rng.uniform(-11, 11), 3.3 - row * 0.3, colour)
    for _ in range(44):
        turn = rng.uniform(-0.2, math.pi + 0.2)
        text += blade(98 * math.cos(turn) * rng.uniform(0.75, 1), 11 * math.sin(turn) + rng.uniform(-3, 2), rng.uniform(7, 17), rng.uniform(-7, 7), 2, rng.choice((GRASS[0], GRASS[1], GRASS[2])))
    return text


def floor():
    """The ground below a thicket: shade, old leaves and grass that thins out on all sides."""
    rng = random.Random(411)
    wide, high = 236, 40
    text = blob(0, 0, wide, high, "url(#shade)")
    for _ in range(420):
        turn, far = rng.uniform(0, 2 * math.pi), rng.random() ** 0.6
        x, y = math.cos(turn) * far * wide, math.sin(turn) * far * high
        if rng.random() < 0.3:
            text += leaf(x, y, rng.uniform(5, 9), rng.uniform(-20, 200), rng.choice((EARTH[2], GOLD[1], LEAF[3])))
        else:
            text += blade(x, y, rng.uniform(6, 16) * (1.2 - far * 0.5), rng.uniform(-5, 5), 1.5, rng.choice(LEAF[:3]))
    return text


def burst(i):
    """Somebody breaks out: a few leaves fly up and to the right, turn, and sink."""
    rng, part, text = random.Random(1789), (i + 0.6) / BURST, ""
    see = min(1, (1 - part) / 0.35)
    for number in range(8):
        start, push, aside, spin = rng.uniform(-44, 30), rng.uniform(36, 104), rng.uniform(8, 52), rng.uniform(-240, 240)
        x = start + aside * (1 - (1 - part) ** 2)
        y = -34 - push * (3.1 * part - 2.5 * part * part)
        long, turn = rng.uniform(12, 18), number * 40 + spin * part
        text += leaf(x - 1, y + 1, long * 1.15, turn, LEAF[0]) + leaf(x, y, long, turn, LEAF[2 + number % 2])
    return f'<g opacity="{see:.2f}">{text}</g>'


def mist_bank(seed):
    """A bank of river mist: heads with painted scrolls, drawn in one line, over long flat streaks."""
    rng = random.Random(seed)
    light, line = mix(MIST, PARCHMENT[2], 0.5), mix(mix(WATER[1], BRONZE[2], 0.5), MIST, 0.18)
    text = ""
    for row, (foot, count, most) in enumerate(((-34, 6, 44), (-12, 7, 36), (6, 6, 26))):
        wide = 190 - row * 6 + rng.uniform(-8, 8)
        heads, x = [], -wide
        for number in range(count):
            dome = 1 - abs(2 * (number + 0.5) / count - 1) ** 2 * 0.6
            r = wide / count * rng.uniform(0.95, 1.2)
            heads.append((x + r, r, most * dome * rng.uniform(0.85, 1.2)))
            x += 2 * r * 0.96
        wide = x / 2 + wide / 2
        shift = -(x - wide) / 2 + rng.uniform(-14, 14)
        start = heads[0][0] - heads[0][1]
        outline = f"M{start - 26:.1f} {foot:.1f}Q{start - 8:.1f} {foot - 2:.1f} {start:.1f} {foot - 6:.1f}"
        for cx, r, high in heads:
            outline += f"C{cx - r * 0.95:.1f} {foot - 8 - high * 1.25:.1f} {cx + r * 0.85:.1f} {foot - 8 - high * 1.3:.1f} {cx + r * 0.92:.1f} {foot - 6:.1f}"
        end = heads[-1][0] + heads[-1][1]
        outline += f"Q{end + 12:.1f} {foot - 3:.1f} {end + 30:.1f} {foot:.1f}"
        body = outline + f"Q{end:.1f} {foot + 15:.1f} {(start + end) / 2:.1f} {foot + 15:.1f}Q{start:.1f} {foot + 15:.1f} {start - 26:.1f} {foot:.1f}Z"
        text_row = path(body, mix(mix(light, WATER[2], 0.28), light, row / 2), line, 2)
        for cx, r, high in heads:
            if rng.random() < 0.3:
                continue
            k, cy = min(r, high) * 0.3, foot - 6 - high * 0.52
            text_row += path(f"M{cx - k * 2:.1f} {cy + k * 1.3:.1f}C{cx - k * 2.1:.1f} {cy - k * 1.2:.1f} {cx + k * 1.2:.1f} {cy - k * 1.5:.1f} {cx + k * 1.1:.1f} {cy:.1f}C{cx + k:.1f} {cy + k:.1f} {cx - k * 0.6:.1f} {cy + k:.1f} {cx - k * 0.4:.1f} {cy:.1f}",
                             "none", line, 1.5, opacity=0.8)
        streaks = "".join(f"M{sx:.0f} {foot + rng.uniform(1, 8):.0f}h{rng.uniform(24, 70):.0f}" for sx in (rng.uniform(start, end - 70) for _ in range(4)))
        text += group(text_row + path(streaks, "none", line, 1.2, opacity=0.55), shift, 0)
    return text


def drawing(body, size, foot):
    return svg(*size, group(body, *foot), SHADE)


def add_to(atlas, density):
    """Everything but the burst, which is a strip."""
    for name, kind, bodies in (("reeds", REEDS, [reeds(seed) for seed in (5, 17, 29)]),
                               ("thicket-floor", FLOOR, [floor()]), ("mist", MIST_BANK, [mist_bank(seed) for seed in (2, 6)])):
        (wide, high), (x, y) = kind["size"], kind["foot"]
        for number, body in enumerate(bodies):
            atlas.add(f"{name}-{number}", drawing(body, **kind), round(wide * density), pivot=(x / wide, y / high))


def burst_strip():
    return svg(BURST_SIZE * BURST, BURST_SIZE, "".join(group(burst(i), (i + 0.5) * BURST_SIZE, BURST_FOOT) for i in range(BURST)))
