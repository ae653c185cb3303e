"""The seal with the turtle that gave and took back the king's sword, as large as a window or a painting shows it.

The small one is `equipment.seal`. Here the turtle's shell is a dome in space, and each of its plates takes the light by itself.
"""
import math

from brush import GOLD, INK, JADE, LACQUER, PARCHMENT, blend, group, path, smooth, star

SIDE = 512
LONG, DEEP, TALL = 132, 96, 92    # half axes of the shell
MIDDLE = 240, 232                 # of its foot, in the picture
GOLDEN = blend(GOLD[0], INK, 0.25), GOLD[1], GOLD[2], GOLD[3]
JADEN = blend(JADE[0], INK, 0.35), JADE[1], JADE[2], blend(JADE[2], PARCHMENT[2], 0.7)
SKYLINE = 112                     # degrees up from the near rim: what lies beyond is hidden
THIN, FINE = 2.6, 1.5


def seen(x, y, z):
    """y is up, z towards the eye."""
    return MIDDLE[0] + x + 0.24 * z, MIDDLE[1] - 0.94 * y + 0.36 * z


def on_shell(s, t, out=1.0):
    """s from tail (-1) to neck (1), t from the near rim (0) over the ridge (90) to the far one."""
    along, around = math.radians(s * 90), math.radians(t)
    ring = math.cos(along) * out
    return LONG * math.sin(along) * out, TALL * ring * math.sin(around), DEEP * ring * math.cos(around)


def lit(tones, x, y, z):
    """The tone of a place on the shell, as the sun on the left meets it."""
    normal = x / LONG ** 2, y / TALL ** 2, z / DEEP ** 2
    size = math.hypot(*normal) or 1
    light = max(0, (-0.46 * normal[0] + 0.78 * normal[1] + 0.42 * normal[2]) / size)
    level = min(2.99, 0.35 + light * 2.35)
    return blend(tones[int(level)], tones[int(level) + 1], level % 1)


def centre(corners):
    return [sum(corner[i] for corner in corners) / len(corners) for i in (0, 1)]


def edge(corners, share=1.0):
    """Around a plate of the shell, or around a share of it; corners are (s, t)."""
    inner = [[m + (c - m) * share for m, c in zip(centre(corners), corner)] for corner in corners]
    walk = [[a + (b - a) * k / 5 for a, b in zip(one, other)] for one, other in zip(inner, inner[1:] + inner[:1]) for k in range(5)]
    return "M" + "L".join("{:.1f} {:.1f}".format(*seen(*on_shell(*spot))) for spot in walk) + "Z"


def plate(corners, tones, rings=3):
    """Horn, with the lines in which it grew."""
    tone = lit(tones, *on_shell(*centre(corners)))
    body = path(edge(corners), blend(tone, tones[0], 0.3), INK, THIN)
    for ring in range(rings):
        share = 0.86 - ring * 0.23
        body += path(edge(corners, share), blend(tone, tones[3], 0.08 + ring * 0.13), blend(tone, tones[0], 0.6), FINE)
    return body


def shell(tones):
    rim = [seen(*on_shell(math.sin(math.radians(a)), 0 if math.cos(math.radians(a)) > 0 else 180, 1.07)) for a in range(0, 360, 12)]
    under = [(x, y + 13) for x, y in rim]
    body = path(smooth(under, True), tones[0], INK, 4) + path(smooth(rim, True), tones[1], INK, THIN)
    seams, tips = (-0.98, -0.69, -0.35, 0, 0.35, 0.69, 0.98), (-0.835, -0.52, -0.175, 0.175, 0.52, 0.835)
    ends = [[(side * 0.98, 18), (side * 0.98, SKYLINE), (side * 0.835, SKYLINE), (side * 0.835, 70)] for side in (-1, 1)]
    near = [[(a, 18), (b, 18), (b, 56), ((a + b) / 2, 70), (a, 56)] for a, b in zip(seams, seams[1:])]
    ridge = [[(a, 70), ((a + b) / 2, 56), (b, 70), (b, SKYLINE), (a, SKYLINE)] for a, b in zip(tips, tips[1:])]
    margin = [[(a, 0), (a + 0.163, 0), (a + 0.163, 18), (a, 18)] for a in [-0.98 + 0.163 * k for k in range(12)]]
    plates = [(corners, rings) for row, rings in ((ends, 1), (ridge, 3), (near, 3), (margin, 1)) for corners in row]
    return body + "".join(path(edge(corners), INK, INK, 7) for corners, _ in plates[:-len(margin)]) + "".join(plate(corners, tones, rings) for corners, rings in plates)


def limb(d, tones, marks):
    """A leg, the neck or the tail, with its scales."""
    name = f"limb{len(d)}{tones[1][1:]}"
    shade = f'<linearGradient id="{name}" x1="0" y1="0" x2=".6" y2="1"><stop offset="0" stop-color="{tones[3]}"/><stop offset=".45" stop-color="{tones[2]}"/><stop offset="1" stop-color="{tones[0]}"/></linearGradient>'
    scales = "".join(path(f"M{x - r} {y}q{r} {r * 1.3:.1f} {2 * r} 0", "none", blend(tones[0], tones[1], 0.35), FINE) for x, y, r in marks)
    return shade + path(d, INK, INK, 6) + path(d, f"url(#{name})", INK, 1.4) + scales


def head(tones):
    neck = "M340 236C362 220 366 186 372 160C376 126 402 104 430 108C456 112 476 132 474 150C472 166 452 172 430 172C420 196 414 236 384 262C364 270 340 262 340 236Z"
    rows = [(372 + 9 * k - row * 4, 186 + row * 17, 5) for row in range(4) for k in range(5 - (row > 2))]
    body = limb(neck, tones, rows)
    body += path("M475 146C470 156 464 152 456 151C444 150 432 152 422 146", "none", INK, THIN) + path("M462 130l4 3", "none", INK, 3)                  # mouth, nostril
    body += path("M412 131L442 129C438 139 419 142 412 131Z", tones[3], INK, THIN) + f'<circle cx="429" cy="132" r="4.6" fill="{INK}"/><circle cx="427.4" cy="130.6" r="1.4" fill="{PARCHMENT[2]}"/>'
    body += path("M405 130C414 119 434 118 449 126", "none", INK, 3.2) + path("M396 116C408 106 424 108 436 112", "none", tones[3], 3)
    return body + path("M388 150q8 8 4 18M398 150q8 8 5 18", "none", blend(tones[0], tones[1], 0.4), FINE)


def legs(tones):
    claws = lambda x, y: "".join(path(f"M{x + k * 10} {y}q5 9 10 0", tones[3], INK, 1.6) for k in range(4))
    back = limb("M118 246C96 262 88 284 92 304L138 306C140 286 152 276 166 268Z", tones, [(110 + k * 12, 272 + k % 2 * 9, 5) for k in range(3)]) + claws(94, 303)
    front = limb("M290 262C304 276 310 292 308 316L356 318C362 294 356 268 342 252Z", tones, [(318 + k * 11, 280 + k % 2 * 10, 5) for k in range(3)]) + claws(311, 315)
    dark = (tones[0], blend(tones[0], tones[1], 0.5), tones[1], tones[1])
    beyond = limb("M346 240C374 252 388 270 388 300L424 302C426 276 410 250 380 236Z", dark, [(398, 280, 5), (408, 288, 4)])
    tail = limb("M112 232C90 232 72 244 56 262C80 264 100 262 120 254Z", tones, [(88, 246, 4), (100, 244, 4)])
    return beyond + tail + back + front


def block(tones, stone):
    """The body of the seal, seen from its left front corner."""
    front, side = "matrix(1 .05 0 1 62 314)", "matrix(1 -.36 0 1 364 329.1)"
    shade = lambda name, one, other: f'<linearGradient id="{name}{tones[1][1:]}" x1="0" y1="0" x2=".5" y2="1"><stop offset="0" stop-color="{one}"/><stop offset="1" stop-color="{other}"/></linearGradient>'
    fill = lambda name: f"url(#{name}{tones[1][1:]})"
    body = shade("face", blend(tones[2], tones[3], 0.35), tones[1]) + shade("turned", tones[1], tones[0]) + shade("above", tones[3], tones[2])
    whole = "M62 314L150 282L452 297.4L452 431L364 463L62 448Z"
    body += path(whole, INK, INK, 9) + path("M62 314L150 282L452 297.4L364 329.1Z", fill("above"), INK, THIN) + path("M82 313L154 288L430 301L360 323Z", "none", blend(tones[1], tones[0], 0.4), FINE)
    key = lambda x, y: f"M{x} {y + 12}v-12h14v9h-7v-4"
    meander = lambda wide, y: path("".join(key(x, y) for x in range(14, wide - 16, 19)), "none", blend(tones[0], tones[1], 0.2), 1.9)
    curl = "M0 0c-18 -2 -24 -20 -10 -26c11 -4 18 8 9 13M-2 0c-26 4 -44 -4 -48 -20c-1 -10 12 -13 14 -4M-50 -18c-18 2 -26 12 -40 12"
    scroll = lambda x, y, mirror=False: group(path(curl, "none", blend(tones[0], INK, 0.2), 4.4) + group(path(curl, "none", tones[3], 1.7), -0.8, -1.2), x, y, 1, mirror=mirror)
    medal = (f'<circle r="33" fill="{tones[0]}" stroke="{INK}" stroke-width="{THIN}"/><circle r="28" fill="{stone[1]}" stroke="{tones[3]}" stroke-width="2"/>'
             f'<circle r="21" fill="none" stroke="{stone[2]}" stroke-width="1.4" stroke-dasharray="2 3"/>' + path(star(12, 17, 6), stone[3], stone[0], 1) + path("M-20 -15A25 25 0 0 1 2 -25", "none", PARCHMENT[2], 2.6, opacity=0.7))
    on_front = (path("M0 0H302V112H0Z", fill("face"), INK, THIN) + path("M7 6H295V106H7Z", "none", blend(tones[1], tones[0], 0.55), FINE) + path("M0 1.8H302", "none", tones[3], 2) + meander(302, 10) + meander(302, 90)
                + path("M7 27H295M7 85H295", "none", blend(tones[1], tones[0], 0.55), FINE) + scroll(112, 70) + scroll(190, 70, True) + group(medal, 151, 56))
    on_side = path("M0 0H88V112H0Z", fill("turned"), INK, THIN) + path("M7 8H81V104H7Z", "none", tones[0], FINE) + meander(88, 12) + meander(88, 88) + group(path(curl, "none", tones[0], 4) + group(path(curl, "none", tones[2], 1.5), -0.8, -1), 72, 66, 0.66)
    paste = path("M0 112H302V134H0Z", LACQUER[1], INK, THIN) + path("M2 116H300", "none", LACQUER[2], 3)
    return body + f'<g transform="{side}">{on_side}{path("M0 112H88V134H0Z", LACQUER[0], INK, THIN)}</g><g transform="{front}">{on_front}{paste}</g>'


def turtle_seal(golden=True):
    """On a grid of 512; it stands on y 463."""
    tones, stone = (GOLDEN, JADEN) if golden else (JADEN, GOLDEN)
    shade = f'<ellipse cx="246" cy="300" rx="150" ry="17" fill="{INK}" opacity=".4"/>'
    return block(tones, stone) + shade + legs(tones) + head(tones) + shell(tones)
