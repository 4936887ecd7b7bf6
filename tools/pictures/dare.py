"""Draws Fenn's challenge: envelopes that are tied with string, and the wax seals that players get for won levels."""
import math

from studio import PALETTE, blur, body, box, circle, ellipse, gradient, path, picture, rounded, shine

STRING = "#b9772a"


def line(d, colour, width, **more):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", **more)


def wax(x, y, r, colour="red"):
    """Draws a wax seal with a post horn."""
    edge = [(x + (r + (r * 0.1 if i % 2 else -r * 0.03)) * math.cos(i * math.tau / 18), y + (r + (r * 0.1 if i % 2 else -r * 0.03)) * math.sin(i * math.tau / 18)) for i in range(18)]
    light, _, deep, _ = PALETTE[colour]
    horn = f"M{x - r * 0.34} {y + r * 0.06}A{r * 0.34} {r * 0.34} 0 1 1 {x} {y + r * 0.4}H{x - r * 0.46}M{x - r * 0.46} {y + r * 0.24}V{y + r * 0.56}"
    return (body(path(rounded(edge, r * 0.2)), colour, scale=r / 46, shadow=False)[0] + circle(x, y, r * 0.7)(fill=deep, opacity=0.35)
            + f'<g transform="translate(0 {r * 0.05})">{line(horn, deep, r * 0.12)}</g>' + line(horn, light, r * 0.12) + shine(x - r * 0.4, y - r * 0.52, r * 0.2, r * 0.1))


def seal():
    return picture(110, 110, wax(55, 55, 44))


def seal_empty():
    """Draws the place for a seal that isn't won yet."""
    return picture(110, 110, circle(55, 55, 43)(fill="#c9a06a", opacity=0.35), circle(55, 55, 43)(fill="none", stroke="#a9743c", stroke_width=5, stroke_dasharray="13 10"))


def paper(x, y, width, height, turn=0):
    paper_def, sheet = gradient([(0, "#fffaf0"), (1, "#f3dcb2")], 0.5, 0, 0.5, 1)
    flap_def, flap = gradient([(0, "#fff6e2"), (1, "#ecd0a0")], 0.5, 0, 0.5, 1)
    middle = x + width / 2
    stripes = "".join(path(f"M{x + 14 + i * 34} {y + height - 14}h18l-8 10h-18z")(fill=("#d6456f", "#2fa4f0")[i % 2]) for i in range(int((width - 12) / 34)))
    return (f'<g transform="rotate({turn} {middle} {y + height / 2})"><defs>{paper_def}{flap_def}</defs>' + box(x, y, width, height, 12)(fill=sheet, stroke="#a98152", stroke_width=4) + stripes
            + path(f"M{x + 4} {y + 10}Q{x + 4} {y + 3} {x + 14} {y + 3}H{x + width - 14}Q{x + width - 4} {y + 3} {x + width - 4} {y + 10}L{middle + 14} {y + height * 0.55}Q{middle} {y + height * 0.62} {middle - 14} {y + height * 0.55}Z")(
                fill=flap, stroke="#a98152", stroke_width=4, stroke_linejoin="round") + "</g>")


def envelope():
    """Draws an envelope that is tied crosswise. The seal covers the knot."""
    soft_def, soft = blur(4)
    string = line("M20 128H360M190 28V240", "#7d4a18", 9) + line("M20 126H360M190 26V238", "#d9a860", 5)
    bow = "".join(line(f"M190 126C{190 + s * 40} {86} {190 + s * 86} {100} {190 + s * 60} {132}C{190 + s * 46} 150 {190 + s * 14} 136 190 126", colour, width) for s in (-1, 1) for colour, width in (("#7d4a18", 9), ("#d9a860", 5)))
    return picture(380, 270, f"<defs>{soft_def}</defs>", box(24, 38, 336, 216, 14)(fill="#2a1440", opacity=0.32, filter=soft), paper(20, 26, 340, 212), string, bow, wax(190, 130, 34))


def bag():
    """Draws a bag with letters, for the icon and the end of a round."""
    leather, deep = "wood", PALETTE["wood"][3]
    strap = line("M60 130C60 10 300 10 300 130", deep, 22) + line("M60 130C60 10 300 10 300 130", PALETTE["wood"][1], 14)
    letters = paper(76, 66, 130, 100, -12) + paper(168, 58, 126, 100, 10)
    pouch = body(path("M34 128Q34 112 52 112H308Q326 112 326 128L314 282Q312 304 290 304H70Q48 304 46 282Z"), leather, scale=1.5)[0]
    flap = body(path("M28 122Q28 108 46 108H314Q332 108 332 122L320 186Q312 216 280 218H80Q48 216 40 186Z"), "orange", scale=1.3, shadow=False)[0]
    seam = line("M50 178Q58 204 84 206H276Q302 204 310 178", "#ffe2b0", 3.5, stroke_dasharray="10 8")
    return picture(360, 320, strap, letters, pouch, flap, seam, wax(180, 214, 34, "yellow"), ellipse(180, 312, 130, 5)(fill="#2a1440", opacity=0.25))


def knot(colour):
    """Returns a drawer of one of the five knots that show a level's difficulty."""
    return lambda: picture(56, 56, body(circle(28, 27, 19), colour, scale=0.6)[0], shine(21, 18, 5, 3))


ATLASES = {"Pictures/Dare": {"Seal": seal, "SealEmpty": seal_empty, "Envelope": envelope, "Bag": bag, "Knot": knot("orange"), "KnotEmpty": knot("cream")}}
