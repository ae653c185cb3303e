"""What leads a newcomer: a hand that points, and the frame around what he must touch."""
from brush import GOLD, INK, LACQUER, SKIN, group, path
from cast import GILT, fitted, painted, place, solid
from ui import border, drawing

HAND, FRAME, ROOM = 112, 72, 8


def hand():
    """Points to the left, out of a red cuff between two golden hems."""
    sleeve = solid("M104 -92C140 -102 172 -110 204 -114Q222 8 204 130C172 126 140 118 104 106Z", LACQUER, 13)
    end = solid("M196 -124Q224 -130 234 -112Q254 8 234 128Q224 146 196 140Q214 8 196 -124Z", GILT, 8)
    hem = solid("M84 -92Q100 -98 122 -98L122 110Q100 112 84 104Q92 6 84 -92Z", GILT, 8)
    palm = solid("M-196 -88L-20 -90C20 -106 60 -100 100 -84L100 96C40 114 -10 112 -44 92L-50 -24L-196 -28"
                 "C-238 -30 -238 -86 -196 -88Z", SKIN, 12)
    curled = [solid(f"M{x + 74} {y}L{x + 22} {y}C{x - 8} {y} {x - 8} {y + h} {x + 22} {y + h}L{x + 74} {y + h}"
                    f"C{x + 100} {y + h} {x + 100} {y} {x + 74} {y}Z", SKIN, 8)
              for x, y, h in ((-66, 64, 38), (-82, 22, 44), (-90, -22, 46))]
    thumb = solid("M96 -66C40 -72 10 -66 -30 -46C-64 -28 -52 8 -16 2C20 -6 50 6 96 18Z", SKIN, 9)
    return [sleeve, end, palm, *curled, thumb, hem]


def pointing(**turned):
    forms = fitted(place(hand(), **turned))
    return drawing(HAND, HAND, group(painted(forms), HAND / 2, HAND / 2, (HAND - 8) / 512))


def frame(side=FRAME):
    """A thin golden line with broad corners."""
    low, high = 6, side - 6
    corners = "".join(f"M{x} {y + down * 15}V{y + down * 12}Q{x} {y} {x + right * 12} {y}H{x + right * 15}"
                      for x, right in ((low, 1), (high, -1)) for y, down in ((low, 1), (high, -1)))
    line = border(low, low, high - low, high - low, 12)
    body = path(line, line=INK, width=6) + path(corners, line=INK, width=12) + path(line, line=GOLD[2], width=3)
    body += path(corners, line=GOLD[2], width=7.5) + path(corners, line=GOLD[3], width=3.5, transform="translate(-.8 -.8)")
    return drawing(side + 2 * ROOM, side + 2 * ROOM, group(body, ROOM, ROOM))


def add_to(atlas):
    for name, turned in (("left", {}), ("right", {"mirror": True}), ("up", {"turn": 60})):
        atlas.add(f"finger-{name}", pointing(**turned), HAND * atlas.scale)
    atlas.add("guide-frame", frame(), (FRAME + 2 * ROOM) * atlas.scale, border=[(ROOM + 32) * atlas.scale] * 4,
              outside=[ROOM * atlas.scale] * 4)
