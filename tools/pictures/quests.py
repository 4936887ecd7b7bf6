"""Draws pictures for the list of quests, its prizes and the choice of a style."""
from panels import gold, sliced, tile_star
from studio import PALETTE, blur, body, box, circle, ellipse, glow, gradient, path, picture, ring, rounded, shine


def solid(shape, colour, **more):
    return body(shape, colour, **more)[0]


def stroke(d, colour, width, opacity=1):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", opacity=opacity)


def icon(*content):
    return picture(160, 160, *content)


def star(x, y, r):
    return solid(path(rounded(ring(x, y, 5, r, r * 0.5), r * 0.25)), "yellow", scale=0.5, shadow=False, line=2)


def sheet():
    cloth = "M42 30Q80 16 118 30Q126 34 126 70Q144 70 144 88L148 128Q134 138 120 129Q100 141 80 130Q60 141 40 129Q26 138 12 128L16 88Q16 70 34 70Q34 34 42 30Z"
    return icon(box(28, 124, 12, 22, 4)(fill="#96592f"), box(120, 124, 12, 22, 4)(fill="#96592f"), solid(path(cloth), "white"),
                stroke("M36 72Q46 92 41 124M124 72Q114 92 119 124M50 88Q80 98 110 88M80 98V124", "#c3cfe2", 4))


def broom():
    return icon('<g transform="rotate(32 80 80)">', solid(box(73, 2, 14, 88, 7), "wood"), solid(path("M64 82H96Q112 112 116 146Q80 156 44 146Q48 112 64 82Z"), "yellow"),
                stroke("M68 108L60 142M80 108V145M92 108L100 142", "#e09410", 4), solid(box(58, 84, 44, 15, 6), "red", shadow=False, scale=0.6), "</g>")


def cobweb():
    spokes = stroke("M18 16L146 22M18 16L126 78M18 16L78 124M18 16L22 144", "#8796b4", 4)
    rounds = "".join(f'<g transform="translate(18 16) scale({s})">{stroke("M116 5Q88 26 98 56Q62 62 54 98Q26 88 4 116", "#8796b4", 3.4 / s)}</g>' for s in (0.38, 0.68, 1))
    legs = stroke("M104 112Q88 102 84 116M104 122Q88 120 88 136M132 112Q148 102 152 116M132 122Q148 120 148 136", "#2b3166", 5)
    eyes = "".join(circle(x, 117, 6.5)(fill="#fff") + circle(x, 119, 3)(fill="#1a1e45") for x in (110, 126))
    return icon(spokes, rounds, stroke("M118 72V100", "#8796b4", 3), legs, solid(circle(118, 118, 21), "night"), eyes)


def moon():
    return icon(solid(circle(80, 80, 64), "night"), solid(path("M76 34A46 46 0 1 0 122 98A42 42 0 0 1 76 34Z"), "yellow", scale=0.7, shadow=False),
                star(108, 56, 15), circle(126, 78, 3)(fill="#fff"), circle(94, 32, 2.5)(fill="#fff"))


def carton():
    return icon(solid(box(18, 74, 124, 68, 9), "wood"), box(70, 76, 20, 30, 2)(fill="#fbeed3"), '<g transform="rotate(-7 80 50)">',
                solid(box(42, 22, 76, 54, 8), "wood"), box(72, 24, 16, 22, 2)(fill="#fbeed3"), "</g>", stroke("M32 126H58M32 116H48", "#96592f", 4))


def weeds():
    blades = [solid(path(f"M{x - 12} 132Q{x - 12} {y + 30} {tip} {y}Q{x + 14} {y + 44} {x + 12} 132Z"), "green", scale=0.7, shadow=False)
              for x, tip, y in ((54, 18, 62), (106, 144, 58), (68, 52, 24), (92, 110, 20), (80, 82, 56))]
    return icon(*blades, solid(path("M26 142Q36 118 80 118Q124 118 134 142Z"), "wood"))


def snowman():
    coals = "".join(circle(x, y, 3.6)(fill="#2b3166") for x, y in ((70, 50), (90, 50), (80, 106), (80, 122)))
    return icon(stroke("M48 102L20 82M112 102L140 82", "#96592f", 6), solid(circle(80, 110, 38), "white"), solid(circle(80, 54, 28), "white"), coals,
                path("M79 56L104 62L79 66Z")(fill="#ff8e2b"), solid(box(54, 74, 52, 13, 6), "red", scale=0.5, shadow=False),
                solid(path("M54 38Q56 10 80 10Q104 10 106 38Z"), "teal", scale=0.6, shadow=False))


def suitcase():
    straps = "".join(box(x, 48, 12, 88, 2)(fill="#96592f") + box(x - 2, 82, 16, 14, 3)(fill="#ffcd2e") for x in (38, 110))
    return icon(stroke("M60 48V36Q60 26 70 26H90Q100 26 100 36V48", "#5f341a", 9), solid(box(14, 46, 132, 92, 16), "red"), straps, tile_star(80, 94, 17, "#fffdf4", "#3cc4b0"))


def tea():
    glass = "M50 46H110Q110 70 100 84Q112 104 104 128H56Q48 104 60 84Q50 70 50 46Z"
    return icon(solid(ellipse(80, 130, 62, 16), "teal"), solid(path(glass), "orange", shadow=False), box(49, 42, 62, 11, 5)(fill="#fff6d8", stroke="#955a06", stroke_width=2.5),
                stroke("M68 32Q60 22 70 10M90 32Q82 22 92 10", "#c3cfe2", 5))


def scrap():
    torn = path("M20 34L128 14L134 52L120 72L142 96L134 134L98 128L74 146L30 138L36 96Z")
    image = path("M34 46L116 30L120 50L106 72L126 98L120 118L96 114L72 130L44 124L50 94Z")
    return icon(solid(torn, "white"), image(fill="#e2c595"), circle(84, 66, 17)(fill="#7d4a24"), path("M54 124Q56 88 84 88Q110 88 112 116L96 114L72 130Z")(fill="#a8502c"))


def photograph():
    """Draws the old photograph of the courtyard. The family in it comes from tools/figures."""
    sky_def, sky = gradient([(0, "#f6e7c6"), (1, "#e2c595")], 0.5, 0, 0.5, 1)
    edge_def, edge = glow([(0.55, "#5f341a", 0), (1, "#5f341a", 0.5)], r=0.75)
    arches = "".join(path(f"M{x} 200V128Q{x} 102 {x + 27} 88Q{x + 54} 102 {x + 54} 128V200Z")(fill="#8a6238", stroke="#f3e2bd", stroke_width=5)
                     + stroke(f"M{x + 27} 92V198M{x + 2} 134H{x + 52}", "#dcbd8a", 3) for x in (44, 124, 204))
    crown = "".join(circle(x, y, r)(fill=fill) for x, y, r, fill in ((384, 108, 62, "#7d6034"), (338, 128, 38, "#8d7040"), (428, 136, 40, "#8d7040"), (376, 84, 40, "#9c804c")))
    fruit = "".join(circle(x, y, 8)(fill="#a8502c") for x, y in ((346, 120), (388, 74), (420, 126), (378, 138), (360, 86)))
    return picture(480, 360, f"<defs>{sky_def}{edge_def}</defs>", box(0, 0, 480, 360, 0)(fill=sky), box(14, 62, 274, 170, 0)(fill="#cfab76"), box(4, 50, 294, 16, 4)(fill="#8a6238"),
                   arches, box(0, 226, 480, 134, 0)(fill="#c9a673"), stroke("M386 150Q380 200 388 246", "#5a3c20", 15), crown, fruit,
                   ellipse(440, 312, 104, 36)(fill="#ead4a8"), ellipse(440, 310, 88, 26)(fill="#9a8660"), stroke("M378 306Q398 300 418 306M420 320Q440 314 460 320", "#ead4a8", 3),
                   ellipse(184, 334, 160, 14)(fill="#5f341a", opacity=0.22),
                   box(0, 0, 480, 360, 0)(fill=edge))


def gap():
    """Draws the place of a missing piece of the photograph."""
    return picture(160, 180, box(0, 0, 160, 180, 0)(fill="#e9d3a9"), box(7, 7, 146, 166, 12)(fill="#dfc495", stroke="#b98f5a", stroke_width=2.6, stroke_dasharray="9 8"),
                   tile_star(80, 90, 30, "#ecd8b0", "#dfc495"))


def mount():
    """Draws the photograph's frame."""
    gold_def, trim = gold()
    return sliced(96, 96, 40, f"<defs>{gold_def}</defs>", solid(box(6, 4, 84, 84, 12), "wood", scale=0.6), box(20, 18, 56, 56, 4)(fill="#fffdf4", stroke=trim, stroke_width=4))


def tray():
    """Draws the background of the choice of styles."""
    soft_def, soft = blur(4)
    paper_def, paper = gradient([(0, "#fffdf4"), (1, "#f6dfb4")], 0.5, 0, 0.5, 1)
    gold_def, trim = gold()
    return sliced(160, 160, 68, f"<defs>{soft_def}{paper_def}{gold_def}</defs>", box(9, 15, 142, 137, 50)(fill="#120826", opacity=0.45, filter=soft),
                  box(6, 4, 148, 144, 54)(fill="#35bdb0", stroke="#0b4f56", stroke_width=4), box(18, 16, 124, 120, 42)(fill=paper, stroke=trim, stroke_width=5))


def card(colour, rim):
    def draw():
        light, base, deep, _ = PALETTE[colour]
        face_def, face = glow([(0, "#fff"), (1, light)], r=0.7)
        return sliced(120, 120, 48, f"<defs>{face_def}</defs>", box(4, 8, 112, 110, 32)(fill=deep), box(4, 3, 112, 110, 32)(fill=base, stroke=deep, stroke_width=2),
                      box(4 + rim, 3 + rim, 112 - 2 * rim, 110 - 2 * rim, 32 - rim)(fill=face))
    return draw


def tag():
    """Draws a pendant with a tassel, which marks new styles. It isn't a price tag, because the choice is free."""
    return picture(64, 112, stroke("M32 4V84", "#955a06", 3.4), solid(path("M27 78H37L44 104Q32 109 20 104Z"), "yellow", scale=0.4),
                   stroke("M29 88L27 102M35 88L37 102", "#e09410", 2), solid(circle(32, 76, 6), "teal", scale=0.35),
                   solid(path(rounded(ring(32, 42, 8, 29, 22), 3)), "teal", scale=0.6), path(rounded(ring(32, 42, 4, 20, 6), 1.5))(fill="#fffdf4"))


def tail():
    return picture(48, 28, path("M4 0L24 24L44 0")(fill="#241d4d", opacity=0.78))


def parcel():
    dots = "".join(tile_star(x, y, 13, "#d5fff5") for x in (52, 106, 214, 268) for y in range(60 + 34 * (x in (106, 214)), 262, 68))
    return picture(320, 300, solid(box(12, 8, 296, 276, 22), "teal", scale=1.3), dots, box(136, 10, 48, 272, 0)(fill="#f2474f"), box(136, 10, 10, 272, 0)(fill="#ff8f8a"))


def lid():
    return picture(350, 90, solid(box(10, 6, 330, 68, 18), "teal"), box(149, 8, 52, 64, 0)(fill="#f2474f"), box(149, 8, 10, 64, 0)(fill="#ff8f8a"))


def bow():
    loops = [solid(path(f"M110 96C{110 + s * 50} 108 {110 + s * 112} 72 {110 + s * 90} 28C{110 + s * 68} -6 {110 + s * 14} 40 110 96Z"), "red", shadow=False) for s in (-1, 1)]
    return picture(220, 120, *loops, solid(box(88, 72, 44, 38, 15), "red", scale=0.7), shine(48, 38, 13, 7, -35))


SINGLES = {f"UIIcons/Quests/{name}": drawer for name, drawer in {
    "Sheet": sheet, "Broom": broom, "Cobweb": cobweb, "Moon": moon, "Box": carton, "Weeds": weeds, "Snowman": snowman, "Suitcase": suitcase, "Tea": tea, "Scrap": scrap}.items()}
ATLASES = {"Pictures/Quests": {
    "Photograph": photograph, "Gap": gap, "Mount": mount, "Tray": tray, "Card": card("cream", 4), "CardBlue": card("blue", 5), "CardChosen": card("green", 9),
    "Tag": tag, "Tail": tail, "Parcel": parcel, "Lid": lid, "Bow": bow}}
