"""What heroes are good at: one thing each, painted on a lacquered plaque with cut corners.

The ground tells what it is good for: red in the fight, plum for the mind, indigo for those he leads, green at home.
"""
from functools import partial

from brush import BRONZE, INDIGO, INK, JADE, LACQUER
from cast import GILT, STEEL, fitted, mix, place, plain, solid
from emblems import ATTRIBUTES, ambush, curved_sword, spade, spears, spy
from equipment import SETS, helmet
from items import CHESTS, bow, chest, drum, elephant, horse, lotus, open_scroll, rice, shield
from parts import PLUM, coin
from symbols import anvil, banner, boat, book, crossed_swords, handshake_knot, heart, moon, mountains, search, tower

DUSK = plain(INK)
FIGHT, MIND, TROOPS, HOME = (mix(ramp, DUSK, share)
                             for ramp, share in ((LACQUER, .5), (PLUM, .2), (INDIGO, .1), (mix(JADE, BRONZE, .5), .2)))


def cut(half, corner):
    far = half - corner
    return (f"M{-far} {-half}L{far} {-half}L{half} {-far}L{half} {far}L{far} {half}L{-far} {half}L{-half} {far}"
            f"L{-half} {-far}Z")


def plaque(ground, thing):
    return [solid(cut(236, 62), GILT, 15), solid(cut(206, 52), ground, 20), *place(fitted(place(thing(), scale=2)), scale=.72)]


ABILITIES = {
    "charge": (FIGHT, crossed_swords),
    "might": (FIGHT, lambda: curved_sword(0, 0, 1, 36)),
    "schemes": (MIND, open_scroll),
    "caution": (MIND, ATTRIBUTES["wisdom"]),
    "calm": (FIGHT, shield),
    "sharp-eyes": (FIGHT, bow),
    "nimble": (FIGHT, ATTRIBUTES["speed"]),
    "endurance": (FIGHT, heart),
    "rivers": (FIGHT, boat),
    "peaks": (FIGHT, mountains),
    "spearmen": (TROOPS, lambda: spears((-56, -16, -16), (56, -16, 16)) + place(shield(), 0, 66, .56)),
    "archers": (TROOPS, lambda: place(helmet(*SETS["militia"]), 0, -60, .8) + place(bow(), 0, 40, .8)),
    "elephants": (TROOPS, elephant),
    "riders": (TROOPS, horse),
    "swordsmen": (TROOPS, lambda: curved_sword(0, 0, 1, 36) + place(shield(STEEL), -60, 70, .56)),
    "ambush": (MIND, ambush),
    "night-raid": (MIND, lambda: place(moon(), -40, -50, .78) + curved_sword(40, 30, 1.02, 40)),
    "walls": (FIGHT, tower),
    "care": (MIND, partial(heart, True)),
    "fields": (HOME, rice),
    "trade": (HOME, lambda: coin(-80, 60, 120) + coin(90, -50, 130)),
    "peace": (HOME, handshake_knot),
    "ears": (HOME, spy),
    "learning": (HOME, book),
    "drill": (HOME, lambda: helmet(*SETS["garrison"])),
    "camps": (HOME, banner),
    "stores": (HOME, partial(chest, *CHESTS["wood"])),
    "craft": (HOME, anvil),
    "quarries": (HOME, spade),
    "teaching": (HOME, drum),
    "secrets": (HOME, search),
    "rites": (HOME, lotus),
}
