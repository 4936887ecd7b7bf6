"""Draws the paper lanterns of the lane, and the lane at night."""
from panels import gold
from studio import PALETTE, body, box, circle, ellipse, glow, gradient, name, path, picture, shine

COLOURS = "red", "orange", "pink", "yellow", "purple"
# Colours of white paper at night: light, body, deep, line. They are visible against the dark blue sky.
MOONLIT = "#f4f0ff", "#c3bfe6", "#8580ba", "#37336b"
LANE = 900, 400


def solid(shape, colour, **more):
    return body(shape, colour, **{"shadow": False, "scale": 0.6, **more})[0]


def line(d, colour, width, **more):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", **more)


def lantern(colour, is_lit):
    """Returns a drawer of a round paper lantern with a tassel. It hangs from the middle of its upper edge."""
    def draw():
        light, base, deep, rim = PALETTE[colour] if is_lit else MOONLIT
        halo_def, halo = glow([(0, "#fff6c8", 0.95), (0.45, light, 0.5), (1, light, 0)])
        paper_def, paper = glow([(0, "#fffbe0"), (0.34, light), (0.8, base), (1, deep)] if is_lit else [(0, light), (0.6, base), (1, deep)], 0.5, 0.58, 0.62)
        folds = "".join(line(f"M100 62Q{100 + x} 110 100 158", deep, 2.6, opacity=0.5 if is_lit else 0.8) for x in (-92, -56, -20, 20, 56, 92))
        hoops = "".join(line(f"M{100 - w} {y}Q100 {y + 9} {100 + w} {y}", deep, 2, opacity=0.35) for y, w in ((84, 42), (106, 52), (130, 46)))
        glowing = circle(100, 112, 98)(fill=halo) if is_lit else ""
        caps = solid(box(76, 54, 48, 15, 7), "yellow" if is_lit else "steel", scale=0.5) + solid(box(78, 152, 44, 14, 7), "yellow" if is_lit else "steel", scale=0.5)
        tassel = "".join(line(f"M100 168Q{100 + x / 2} 186 {100 + x} 206", base, 4) for x in (-9, -3, 3, 9)) + circle(100, 172, 6)(fill=deep)
        return picture(200, 220, f"<defs>{halo_def}{paper_def}</defs>", glowing, line("M100 0V56", "#5f341a", 4), tassel,
                       ellipse(100, 110, 54, 50)(fill=paper, stroke=rim, stroke_width=3.6), folds, hoops, caps, shine(78, 84, 9, 5) if is_lit else "")
    return draw


def house(x, width, top, colour, windows=()):
    wall = box(x, top, width, 300 - top, 3)(fill=colour)
    ledge = box(x - 6, top - 9, width + 12, 14, 4)(fill="#3a3f7c")
    panes = "".join(path(f"M{wx} {wy + 46}V{wy + 16}Q{wx} {wy} {wx + 16} {wy - 6}Q{wx + 32} {wy} {wx + 32} {wy + 16}V{wy + 46}Z")(fill="#ffcf6a" if lit else "#20265a", stroke="#151a40", stroke_width=3)
                    for wx, wy, lit in windows)
    return wall + ledge + panes


def lane():
    """Draws the lane: mud walls, a gate, and wind towers behind the roofs. The lanterns and their string are separate pictures
    in front of it."""
    width, height = LANE
    clip = name()
    sky_def, sky = gradient([(0, "#141a4a"), (0.6, "#333a86"), (1, "#7a5aa8")], 0.5, 0, 0.5, 1)
    ground_def, ground = gradient([(0, "#8a6f9c"), (1, "#4a3f74")], 0.5, 0, 0.5, 1)
    wall_def, wall = gradient([(0, "#a98aa0"), (1, "#6f5a8a")], 0.5, 0, 0.5, 1)
    moon_def, moon = glow([(0, "#fff6d0", 0.6), (1, "#fff6d0", 0)])
    stars = "".join(circle((i * 137) % width, 14 + (i * 61) % 130, 1.3 + i % 3 * 0.7)(fill="#fff", opacity=0.5 + i % 4 * 0.12) for i in range(46))
    tower = "".join(box(x, 84, 62, 130, 3)(fill="#5a4d8c") + box(x - 5, 76, 72, 12, 4)(fill="#443a74") + "".join(box(x + 8 + 16 * i, 96, 8, 48, 4)(fill="#2b2a5e") for i in range(3)) for x in (96, 700))
    houses = house(-10, 200, 168, "#544a8a", ((30, 204, True), (96, 204, False))) + house(230, 180, 186, "#4b4484", ((262, 216, False), (334, 216, True))) + house(640, 290, 160, "#574c8c", ((680, 200, True), (760, 200, True), (836, 200, False)))
    cypress = "".join(path(f"M{x} 300Q{x - 30} 210 {x} 120Q{x + 30} 210 {x} 300Z")(fill="#23305e") for x in (214, 602, 440))
    bricks = "".join(line(f"M{x} {y}H{x + 38}", "#5a4a7c", 2.4, opacity=0.7) for y in (276, 292, 308) for x in range((y % 32) * 2 - 30, width, 92))
    gate = (path("M392 330V264Q392 226 450 206Q508 226 508 264V330Z")(fill="#3a2c5c", stroke="#c9a0a8", stroke_width=8) + line("M450 212V330", "#221a40", 5)
            + "".join(circle(x, 282, 6)(fill="#ffcd4a") for x in (436, 464)))
    stones = "".join(ellipse(x + (y % 3) * 22, y, 24, 6)(fill="#a58cb4", opacity=0.4) for y in (346, 362, 380) for x in range(-10, width, 74))
    rim_def, trim = gold()
    return picture(width, height, f'<defs>{sky_def}{ground_def}{wall_def}{moon_def}{rim_def}<clipPath id="{clip}">{box(4, 4, width - 8, height - 8, 40)()}</clipPath></defs>',
                   f'<g clip-path="url(#{clip})">', box(0, 0, width, height, 0)(fill=sky), stars, circle(560, 70, 90)(fill=moon), circle(560, 70, 27)(fill="#fff3c4"), tower, houses, cypress,
                   box(0, 256, width, 76, 0)(fill=wall), box(0, 248, width, 13, 4)(fill="#c9a0a8"), bricks, gate, box(0, 330, width, 80, 0)(fill=ground), stones, "</g>",
                   box(4, 4, width - 8, height - 8, 40)(fill="none", stroke=trim, stroke_width=7))


def string():
    """Draws the string from wall to wall, for five lanterns."""
    return picture(880, 70, line("M4 10Q440 112 876 10", "#2a1a30", 6) + line("M4 8Q440 110 876 8", "#b98f5a", 3))


PICTURES = {f"Lit{number}": lantern(colour, True) for number, colour in enumerate(COLOURS, 1)} | {"Dark": lantern("", False), "String": string}
ATLASES = {"Pictures/Lanterns": PICTURES}
SINGLES = {"Pictures/Lane": lane}
