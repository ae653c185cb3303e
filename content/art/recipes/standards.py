"""The standards of the troops, by army: a pole, and a cloth in the wind whose round seal is left free for a hero's face."""
import math

from brush import group, star, svg
from joints import ARMIES, BAY, Figure, Joint, dot, tones

CELL, GROUND, POLE = (176, 176), 168, 150     # (0, 0) is the foot of the pole, GROUND from the top
FOOT = 132                                    # from the left
COUNT = 8
SEAL, RADIUS = (-31, -113), 23                # where the face comes


def wave(x, turn):
    """How far the cloth is out of line, `x` behind the pole."""
    return 6 * math.sin(turn - x * 0.055) * min(1, x / 60)


def outline(points, turn, inset=0):
    """A cloth's edge through these points behind the pole and below its top, bent by the wind."""
    middle = (-SEAL[0], POLE + SEAL[1] - 6)
    moved = []
    for x, y in points:
        x, y = x + (middle[0] - x) * inset, y + (middle[1] - y) * inset
        moved.append((-x, y + wave(x, turn)))
    return "M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in moved) + "Z"


FLAME = ((0, 0), (18, -1), (36, -1), (54, 0), (74, 1), (94, -2), (116, -8), (98, 9), (84, 15), (104, 17), (124, 27), (102, 31), (84, 32),
         (96, 40), (106, 52), (84, 50), (66, 49), (70, 58), (74, 68), (54, 63), (36, 62), (18, 62), (0, 62))
SQUARE = ((0, 0), (16, 0), (32, 0), (48, 0), (64, 0), (64, 16), (64, 32), (64, 48), (64, 64), (48, 64), (32, 64), (16, 64), (0, 64))


def standard(army, index):
    livery, figure, turn = ARMIES[army], Figure(1.5), 2 * math.pi * index / COUNT
    cloth, trim = livery["coat"], livery["trim"]
    figure.rod(f"M0 0L0 {-POLE}", BAY, 4.4, Joint(0, 0))
    top = Joint(0, -POLE + 6)
    edge = FLAME if livery["banner"] == "flame" else SQUARE
    figure.part(outline(edge, turn), trim, top, line=0.7)
    figure.part(outline(edge, turn, 0.14), cloth, top, line=0)
    if edge is FLAME:
        figure.mark(star(8, 8, 3.6), trim[2], joint=top.child(-82, 24 + wave(82, turn)))
    figure.mark(dot(*SEAL, RADIUS), trim[1])
    figure.mark(dot(*SEAL, RADIUS - 3), cloth[0])
    figure.part("M-3.4-1L0-15L3.4-1Z", trim, Joint(0, -POLE))
    return figure.draw()


def strip(army):
    cells = [group(standard(army, index), index * CELL[0] + FOOT, GROUND) for index in range(COUNT)]
    return svg(CELL[0] * COUNT, CELL[1], "".join(cells), tones())
