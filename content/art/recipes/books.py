"""Books that teach: what each teaches is painted on its cover."""
from functools import partial

from brush import BRONZE, INDIGO, LACQUER
from cast import behind, box, place, solid
from emblems import SOLDIERS, STRATEGIES
from items import book
from parts import PLUM

COVERS = {1: BRONZE, 2: INDIGO, 3: LACQUER}
TAUGHT = {           # how much a book teaches
    1: ("falling-rocks", "healing", "shield-wall", "arrow-rain", "war-drums", "trench"),
    2: ("relief-army", "false-retreat", "poison", "fog", "elephant-charge", "ambush", "cut-supplies", "iron-chain"),
    3: ("flood", "oath", "night-raid", "river-stakes", "thunder", "empty-fort", "fire-attack", "surrender-call", "spies", "bribe"),
}


def about(ground, scene, stars, cover=None):
    label = box(-66, -172, 190, 232, 6)
    return book(cover or COVERS[stars], stars) + [solid(label, ground, 9)] + behind(label, place(scene, 29, -56, .4))


BOOKS = {f"book-{name}": partial(about, *STRATEGIES[name], stars) for stars, names in TAUGHT.items() for name in names}
BOOKS |= {f"book-{name}": partial(about, *row, 2, PLUM) for name, row in SOLDIERS.items()}
