"""Draws the event at the sea: bamboo, straw, rope, and what the tide leaves on the beach."""
import math

from courtyard import card, line
from items import SIZE, coconut_heart
from panels import enlarged, gold, sliced, stretchable
from studio import PALETTE, body, box, circle, ellipse, gradient, path, picture, ring, rounded, shine


def solid(shape, colour, scale=0.8, **more):
    return body(shape, colour, **{"shadow": False, "scale": scale, **more})[0]


def placed(content, x, y, turn=0, size=1.0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">{content}</g>'


def cane(length, joints):
    """Draws a horizontal bamboo cane. Only the parts between its joints are stretched."""
    face_def, face = gradient([(0, "#fbe3a6"), (0.4, "#eec274"), (1, "#b97c35")], 0, 0, 0, 1)
    marks = "".join(box(x - 4, -1.5, 8, 31, 4)(fill="#cf9648", stroke="#8f5a1c", stroke_width=1.8) for x in joints)
    return f"<defs>{face_def}</defs>" + box(0, 0, length, 28, 13)(fill=face, stroke="#7d4a14", stroke_width=3) + marks


def knot():
    """Draws rope around two crossed canes."""
    return "".join(line(f"M{-17 + i} {-17 - i}L{17 + i} {17 - i}", colour, width) + line(f"M{17 + i} {-17 + i}L{-17 + i} {17 + i}", colour, width)
                    for colour, width in (("#8d6233", 8.5), ("#fff3d6", 5)) for i in (-6, 0, 6))


def starfish(colour="orange"):
    return solid(path(rounded(ring(0, 0, 5, 30, 12), 7)), colour) + "".join(circle(r * math.cos(a), r * math.sin(a), 2.4)(fill=PALETTE[colour][0]) for i in range(5) for a in [math.radians(i * 72 - 90)] for r in (6, 13, 20))


def shell():
    ribs = "".join(line(f"M0 19L{x} {y}", "#d64a84", 2.4, opacity=0.55) for x, y in ((-22, -4), (-13, -17), (0, -22), (13, -17), (22, -4)))
    return solid(path("M0 24Q-8 22 -10 16Q-32 8 -28 -8Q-24 -26 0 -27Q24 -26 28 -8Q32 8 10 16Q8 22 0 24Z"), "pink") + ribs


def frame():
    """Draws paper in a bamboo frame. Only plain parts of the canes are stretched."""
    paper_def, paper = stretchable("#fffdf4", "#fff3de", "#f8e4bf")
    upright = f'<g transform="translate({{}} 4) rotate(90) scale(1 -1)">{cane(312, (62, 250))}</g>'
    sides = upright.format(10) + upright.format(282)
    lying = placed(cane(312, (66, 246)), 4, 12) + placed(cane(312, (72, 240)), 4, 276)
    knots = "".join(placed(knot(), x, y, size=0.86) for x in (24, 296) for y in (26, 290))
    return sliced(320, 320, 108, f"<defs>{paper_def}</defs>", box(12, 22, 298, 294, 18)(fill="#120826", opacity=0.4), box(22, 24, 276, 268, 10)(fill=paper, stroke="#c98a3c", stroke_width=3),
                  sides, lying, knots, placed(starfish(), 44, 262, 14, 0.9), placed(shell(), 276, 258, -18, 0.85))


def strands(left, right, low, high, tip):
    """Draws straw that hangs from a point down to an edge."""
    return "".join(line(f"M{tip + (x - tip) * 0.12} {high}Q{tip + (x - tip) * 0.6} {(high + low) / 2 - 4} {x} {low}", colour, 3, opacity=0.8)
                   for i in range(11) for x in [left + (right - left) * i / 10] for colour in [("#fff0a0", "#b9772a")[i % 2]])


def palm(x, y):
    leaves = "".join(placed(solid(path("M0 0Q22 -20 48 4Q24 -5 0 0Z"), "green", 0.5), x, y, turn, size) for turn, size in ((-150, 0.9), (178, 0.9), (-95, 0.8), (-45, 0.9), (0, 1), (35, 0.8)))
    return line(f"M{x - 12} 132Q{x - 10} {y + 40} {x} {y}", "#5f341a", 12) + line(f"M{x - 12} 132Q{x - 10} {y + 40} {x} {y}", "#c98a55", 7) + leaves


def hut():
    sand = solid(ellipse(80, 134, 72, 17), "cream", shadow=True)
    wall = solid(path("M44 78H116L112 134H48Z"), "wood") + "".join(line(f"M{x} 84V130", "#96592f", 2.4, opacity=0.7) for x in (54, 63, 99, 108))
    door = path("M68 134V106Q68 94 80 94Q92 94 92 106V134Z")(fill="#4a2412", stroke="#2f1408", stroke_width=2.5)
    roof = path("M80 20Q92 56 132 84Q136 92 126 92H34Q24 92 28 84Q68 56 80 20Z")
    whole, clip, _ = body(roof, "yellow", shadow=False, scale=0.9)
    return picture(160, 160, palm(124, 46), sand, wall, door, whole, f'<g clip-path="url(#{clip})">{strands(26, 134, 92, 22, 80)}</g>', placed(starfish("red"), 118, 136, 10, 0.42), shine(72, 50, 6, 3, -60))


def key():
    """Draws a key on a string with a float."""
    bow = path("M52 22a30 30 0 1 0 .1 0ZM52 39a13 13 0 1 1 -.1 0Z")
    whole = solid(path("M70 44H136Q142 44 142 50V76Q142 80 138 80H130Q126 80 126 76V62H118V70Q118 74 114 74H107Q103 74 103 70V62H70Z"), "yellow") + solid(bow, "yellow", shadow=True)
    ring_of = lambda colour, width, **more: circle(0, 0, 19)(fill="none", stroke=colour, stroke_width=width, **more)
    float_ = ring_of("#7c0f28", 21) + ring_of("#ef4452", 15.5) + ring_of("#fffdf4", 15.5, stroke_dasharray="14.9 14.95")
    return picture(160, 160, '<g transform="translate(-29 -24) scale(1.16)">', line("M40 62Q22 92 46 116", "#8d6233", 8) + line("M40 62Q22 92 46 116", "#fff3d6", 4.5), placed(float_, 60, 118, 22), placed(whole, -2, 26, -14), shine(36, 48, 6, 3.4, -50), "</g>")


def mark(colour, bow):
    """Returns a drawer of a round sign with a padlock."""
    lock = line(bow, PALETTE[colour][3], 10) + line(bow, "#fff", 5.5) + box(18, 28, 28, 21, 6)(fill="#fff", stroke=PALETTE[colour][3], stroke_width=2.4) + circle(32, 38, 3.6)(fill=PALETTE[colour][3])
    return lambda: picture(64, 64, body(circle(32, 31, 27), colour, scale=0.7)[0], lock)


ATLASES = {"Pictures/Seaside": {
    "Straw": frame, "Cell": card("#fffdf4", "#ffeccb", "#f5cf94", "#1f9aa8"), "CellDark": card("#e6f0f2", "#c6d8dd", "#9db6bf", "#56727d"),
    "CellBought": card("#e6fff0", "#bdeccb", "#86cfa4", "#2b8a56"), "Key": key, "Hut": hut, "Heart": enlarged(coconut_heart, 200 / SIZE),
    "Lock": mark("steel", "M24 29V22Q24 14 32 14Q40 14 40 22V29"), "Open": mark("green", "M24 29V20Q24 11 32 11Q39 11 40 17")}}
SINGLES = {"DecSourceIcon/source_Act_SublineConstruct_Hawaii_2020": hut}
