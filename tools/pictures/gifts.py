"""Draws the daily rewards: letters with a wax seal, pegged to a string."""
from panels import gold
from studio import PALETTE, blur, body, box, circle, ellipse, glow, gradient, name, path, picture, ring, rounded, shine

WIDTH, HEIGHT = 184, 226


def solid(shape, colour, **more):
    return body(shape, colour, **{"scale": 0.6} | more)[0]


def line(d, colour, width, **more):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", **more)


def stripes(clip):
    """Draws the striped edge of an airmail letter."""
    bars = "".join(path(f"M{x} 0h13l-{HEIGHT} {HEIGHT}h-13Z")(fill=colour)
                   for x, colour in ((x, ("#e8626a", "#5b9bd8")[x // 26 % 2]) for x in range(0, WIDTH + HEIGHT, 26)))
    return f'<g clip-path="url(#{clip})">{bars}</g>'


def sheet(fill, edge):
    """Draws the letter's paper, with room for its contents."""
    clip = name()
    soft_def, soft = blur(4)
    paper_def, paper = gradient(fill, 0.5, 0, 0.5, 1)
    outer, inner = box(8, 6, WIDTH - 16, HEIGHT - 18, 14), box(20, 18, WIDTH - 40, HEIGHT - 42, 8)
    return (f'<defs>{soft_def}{paper_def}<clipPath id="{clip}">{outer()}</clipPath></defs>'
            + box(8, 14, WIDTH - 16, HEIGHT - 18, 14)(fill="#120826", opacity=0.4, filter=soft) + outer(fill="#fffaf0") + stripes(clip)
            + outer(fill="none", stroke=edge, stroke_width=3) + inner(fill=paper))


def letter():
    flap_def, flap = gradient([(0, "#fff8e4"), (1, "#efd6a8")], 0.5, 0, 0.5, 1)
    return picture(WIDTH, HEIGHT, sheet([(0, "#fffdf4"), (1, "#f8e6c2")], "#a98152"), f"<defs>{flap_def}</defs>",
                   path(f"M20 {HEIGHT - 24}L{WIDTH / 2 - 10} {HEIGHT - 58}Q{WIDTH / 2} {HEIGHT - 66} {WIDTH / 2 + 10} {HEIGHT - 58}L{WIDTH - 20} {HEIGHT - 24}Z")(
                       fill=flap, stroke="#c9a26a", stroke_width=2.4, stroke_linejoin="round"))


def golden_letter():
    trim_def, trim = gold()
    return picture(WIDTH, HEIGHT, letter().split(">", 1)[1].rsplit("</svg>", 1)[0], f"<defs>{trim_def}</defs>",
                   box(8, 6, WIDTH - 16, HEIGHT - 18, 14)(fill="none", stroke="#7d4708", stroke_width=12), box(8, 6, WIDTH - 16, HEIGHT - 18, 14)(fill="none", stroke=trim, stroke_width=8))


def open_letter():
    """Draws a letter that was opened: its flap hangs down, and its paper is faded."""
    return picture(WIDTH, HEIGHT, sheet([(0, "#e4d8c4"), (1, "#cdbb9c")], "#94795a"),
                   path(f"M20 {HEIGHT - 24}H{WIDTH - 20}L{WIDTH / 2 + 12} {HEIGHT - 6}Q{WIDTH / 2} {HEIGHT} {WIDTH / 2 - 12} {HEIGHT - 6}Z")(fill="#d8c6a4", stroke="#94795a", stroke_width=2.4, stroke_linejoin="round"))


def seal(colour):
    """Returns a drawer of the left half of a wax seal with a star. The right half is its mirror image."""
    def draw():
        clip = name()
        blob = path("M60 5H50C38 2 30 9 21 13C10 19 12 29 7 38C1 50 8 59 10 68C13 80 24 80 31 88C38 95 44 92 50 95H60Z")
        whole = body(blob, colour, scale=0.7, line=2.4)[0]
        deep, rim = PALETTE[colour][2:]
        star = rounded(ring(50, 50, 5, 24, 11), 4)
        return picture(50, 100, f'<defs><clipPath id="{clip}"><rect width="50" height="100"/></clipPath></defs><g clip-path="url(#{clip})">', whole,
                       circle(50, 50, 33)(fill="none", stroke=deep, stroke_width=4, opacity=0.7), path(star)(fill=deep, stroke=rim, stroke_width=2, opacity=0.85),
                       shine(24, 27, 7, 4, -42), "</g>")
    return draw


def peg():
    return picture(36, 70, solid(path("M9 6Q18 1 27 6L25 34L29 64Q18 69 7 64L11 34Z"), "wood"), line("M18 8V62", "#7a4a24", 2.4), box(8, 27, 20, 7, 3)(fill="#aab4c8", stroke="#4f5d7c", stroke_width=1.6))


def string():
    """Draws the string for all seven letters, with a nail at each end."""
    curve = "M14 14Q690 84 1366 14"
    nails = "".join(solid(circle(x, 14, 9), "yellow", scale=0.4) for x in (14, 1366))
    return picture(1380, 70, line(curve, "#3a2230", 10), line(curve, "#c79c63", 6), line(curve, "#f0d6a0", 2, stroke_dasharray="5 9"), nails)


def halo():
    """Draws the light behind today's letter."""
    soft_def, soft = blur(12)
    return picture(264, 304, f"<defs>{soft_def}</defs>", box(30, 30, 204, 244, 34)(fill="#ffd95a", filter=soft), box(36, 36, 192, 232, 26)(fill="none", stroke="#fff6c8", stroke_width=6))


def postbag():
    """Draws Fenn's bag with letters that stick out."""
    bag = path("M40 108Q30 96 44 92H216Q230 96 220 108L232 214Q232 238 206 238H54Q28 238 28 214Z")
    flap = path("M34 92H226Q232 150 190 160H70Q28 150 34 92Z")
    strap = line("M52 100Q40 10 130 12Q220 10 208 100", "#5f341a", 20) + line("M52 100Q40 10 130 12Q220 10 208 100", "#b0703c", 12)
    letters = "".join(f'<g transform="rotate({turn} {x} 80)">{box(x - 34, 42, 68, 80, 6)(fill=fill, stroke="#a98152", stroke_width=3)}</g>'
                      for x, turn, fill in ((94, -12, "#fff8e4"), (166, 10, "#ffe6ef"), (130, -2, "#fffdf4")))
    return picture(260, 250, strap, letters, solid(bag, "wood", scale=1), solid(flap, "orange", scale=0.9), solid(box(116, 138, 28, 36, 8), "yellow", scale=0.5), shine(66, 110, 12, 5, -14))


PICTURES = {"Letter": letter, "LetterGold": golden_letter, "LetterOpen": open_letter, "SealRed": seal("red"), "SealGold": seal("yellow"),
            "Peg": peg, "String": string, "Halo": halo, "Postbag": postbag}
ATLASES = {"Pictures/Gifts": PICTURES}
