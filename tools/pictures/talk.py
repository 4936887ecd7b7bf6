"""Draws what covers the home scene while characters talk: speech bubbles, the comic's plate, the arrow of a long press, and
the iris."""
from panels import gold, plate, sliced, tile_star
from studio import blur, body, box, circle, glow, gradient, path, picture, rounded

INK, PAPER, PAPER_LOW = "#8a5230", "#fffefa", "#fff1d8"


def bubble():
    paper_def, paper = gradient([(0, PAPER), (0.6, PAPER), (0.9, PAPER_LOW)], 0.5, 0, 0.5, 1)
    soft_def, soft = blur(4)
    return sliced(128, 128, 52, f"<defs>{paper_def}{soft_def}</defs>", box(12, 18, 104, 102, 38)(fill="#1a0e30", opacity=0.36, filter=soft),
                  box(12, 12, 104, 104, 38)(fill=paper, stroke=INK, stroke_width=4))


def tail(paper):
    """Returns a drawer of a speech bubble's tail. Its upper end covers the bubble's outline."""
    side = "M14 10Q18 30 4 46Q34 42 48 10"
    return lambda: picture(56, 52, f'<path d="M12 0H50V8L48 10Q34 42 4 46Q18 30 14 10L12 8Z" fill="{paper}"/>'
                                   f'<path d="{side}" fill="none" stroke="{INK}" stroke-width="4" stroke-linejoin="round" stroke-linecap="round"/>')


def arrow(colour):
    shape = path(rounded([(64, 10), (116, 72), (86, 72), (86, 146), (42, 146), (42, 72), (12, 72)], 9))
    return lambda: picture(128, 164, body(shape, colour, scale=1.2)[0])


def iris():
    """Draws a white mask with a round hole, which is tinted by the game."""
    hole_def, hole = glow([(0, "#fff", 0), (0.93, "#fff", 0), (0.98, "#fff", 1)])
    return picture(384, 384, f'<defs>{hole_def}</defs><rect width="384" height="384" fill="{hole}"/>')


def speech():
    """Draws the background of a comic's text."""
    paper_def, paper = gradient([(0, PAPER), (0.6, "#fff8e6"), (1, "#f8e4bf")], 0.5, 0, 0.5, 1)
    gold_def, trim = gold()
    studs = "".join(tile_star(x, y, 11, trim, "#d6456f") for x in (34, 190) for y in (30, 162))
    return sliced(224, 208, 84, f"<defs>{paper_def}{gold_def}</defs>", plate(box(12, 10, 200, 172, 48), "teal", 4),
                  box(26, 24, 172, 144, 36)(fill=paper, stroke="#0e6168", stroke_width=3), studs)


def name_tag():
    return picture(128, 92, plate(box(10, 10, 108, 64, 32), "red", 4)), (48, 0, 48, 0)


def more():
    return picture(72, 64, body(path(rounded([(10, 12), (62, 12), (36, 50)], 8)), "green", scale=0.8)[0])


def medal():
    return picture(144, 152, plate(circle(72, 70, 58), "cream", 5))


def hole():
    """Draws the white middle of a tutorial's dark overlay, which is tinted by the game. It extends 2 pixels beyond its sprite;
    otherwise a thin line would be visible around it."""
    return *sliced(100, 100, 46, '<path d="M0 0H100V100H0ZM50 14A36 36 0 0 0 50 86A36 36 0 0 0 50 14Z" fill="#fff" fill-rule="evenodd"/>'), 2


def rim():
    soft_def, soft = blur(3)
    return sliced(96, 96, 46, f"<defs>{soft_def}</defs>", circle(48, 48, 37)(fill="none", stroke="#ffcd2e", stroke_width=8, filter=soft),
                  circle(48, 48, 36)(fill="none", stroke="#fff3c0", stroke_width=4))


def hand():
    """Draws a pointing hand. The tip of its finger is at (49, 10) in units of 1/112."""
    palm = path("M40 62V20Q40 10 49 10Q58 10 58 20V42Q66 37 71 45Q79 42 83 50Q94 48 94 60V74Q94 90 82 94H50Q40 88 24 68Q18 58 26 55Q33 53 40 62Z")
    fingers = path("M58 44V58M71 47V59M83 52V61")(fill="none", stroke="#b4c0d6", stroke_width=2, stroke_linecap="round")
    return picture(224, 224, '<g transform="scale(2)">', body(palm, "white", scale=0.7)[0], fingers,
                   body(box(46, 89, 42, 15, 6), "teal", scale=0.6)[0], "</g>")


ATLASES = {"Pictures/Talk": {
    "Bubble": bubble, "TailDown": tail(PAPER_LOW), "TailUp": tail(PAPER), "ArrowEmpty": arrow("white"), "ArrowFull": arrow("green"),
    "Speech": speech, "NameTag": name_tag, "More": more, "Medal": medal, "Hole": hole, "Rim": rim, "Hand": hand,
}}
SINGLES = {"Pictures/Iris": iris}
