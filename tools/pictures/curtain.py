"""Draws the curtain between two scenes: turquoise cloth, a golden hem, and a medallion with a pomegranate."""
from panels import gold, plate, tile_star
from studio import body, box, circle, ellipse, gradient, path, picture, ring, rounded, shine

HEIGHT = 1500


def fold():
    """Draws a strip of cloth. Its pattern repeats every 300 pixels. It overlaps the next strip a little."""
    shade_def, shade = gradient([(0, "#06323f", 0.5), (0.2, "#06323f", 0.1), (0.5, "#b5fff0", 0.2), (0.8, "#06323f", 0.1), (1, "#06323f", 0.5)], 0, 0, 1, 0)
    cloth_def, cloth = gradient([(0, "#137583"), (0.5, "#22a9a6"), (1, "#116b7c")], 0.5, 0, 0.5, 1)
    stars = "".join(tile_star(x, y, 46, "#8ff0dd") + tile_star(x, y, 38, "#1b949a", "#ffd56a")
                    for row, y in enumerate(range(0, HEIGHT + 1, 150)) for x in ((0, 300) if row % 2 else (150,)))
    lattice = "".join(f'<path d="M0 {y + 150}L150 {y}L300 {y + 150}L150 {y + 300}Z" fill="none" stroke="#8ff0dd" stroke-width="3"/>' for y in range(0, HEIGHT, 300))
    return picture(304, HEIGHT, f"<defs>{shade_def}{cloth_def}</defs>", box(0, 0, 304, HEIGHT, 0)(fill=cloth),
                   f'<g opacity="0.45">{lattice}{stars}</g>', box(0, 0, 304, HEIGHT, 0)(fill=shade))


def hem():
    band_def, band = gradient([(0, "#8e1631"), (0.5, "#d6364b"), (1, "#8e1631")], 0, 0, 1, 0)
    cord_def, cord = gradient([(0, "#c98416"), (0.5, "#ffe9a0"), (1, "#c98416")], 0, 0, 1, 0)
    stars = "".join(tile_star(56, y, 24, "#ffd56a", "#1b949a") + circle(56, y + 50, 6)(fill="#ffe9c4") for y in range(50, HEIGHT, 100))
    return picture(112, HEIGHT, f"<defs>{band_def}{cord_def}</defs>", box(0, 0, 112, HEIGHT, 0)(fill=band), stars,
                   box(0, 0, 16, HEIGHT, 0)(fill=cord), box(96, 0, 16, HEIGHT, 0)(fill=cord))


def fruit(x, y, r):
    """Draws a pomegranate."""
    def at(*points):
        return " ".join(f"{x + a * r:.1f} {y + b * r:.1f}" for a, b in points)
    skin = path(f"M{at((-0.2, -0.88))}L{at((-0.38, -1.3), (-0.14, -1.16), (0, -1.4), (0.14, -1.16), (0.38, -1.3), (0.2, -0.88))}"
                f"C{at((0.7, -0.82), (1.02, -0.45), (1.02, 0.05))}C{at((1.02, 0.62), (0.55, 0.96), (0, 0.96))}"
                f"C{at((-0.55, 0.96), (-1.02, 0.62), (-1.02, 0.05))}C{at((-1.02, -0.45), (-0.7, -0.82), (-0.2, -0.88))}Z")
    whole, clip, light = body(skin, "red", scale=r / 60)
    return (whole + f'<g clip-path="url(#{clip})">{ellipse(x, y - r * 0.5, r * 0.8, r * 0.42)(fill=light, opacity=0.7)}</g>'
            + shine(x - r * 0.5, y - r * 0.38, r * 0.2, r * 0.11, -42))


def pomegranate(x, y, r):
    """Draws the home's emblem: a pomegranate with leaves."""
    def leaf(d):
        return path(f"M{x + d * 0.5 * r:.1f} {y + 0.6 * r:.1f}Q{x + d * r:.1f} {y - 0.3 * r:.1f} {x + d * 1.75 * r:.1f} {y - 0.1 * r:.1f}"
                    f"Q{x + d * 1.55 * r:.1f} {y + 0.85 * r:.1f} {x + d * 0.5 * r:.1f} {y + 0.6 * r:.1f}Z")
    return "".join(body(leaf(d), "green", scale=r / 70)[0] for d in (-1, 1)) + fruit(x, y, r)


def steering_wheel(x, y, r):
    """Draws a steering wheel, for the curtain before the trip to the sea."""
    rim = circle(x, y, r)(fill="none", stroke="#5f341a", stroke_width=r * 0.32) + circle(x, y, r)(fill="none", stroke="#c98a55", stroke_width=r * 0.2)
    spokes = "".join(f'<g transform="rotate({turn} {x} {y})">{body(box(x - r * 0.1, y, r * 0.2, r * 0.94, 4), "steel", shadow=False, scale=0.8)[0]}</g>' for turn in (0, 105, 255))
    return spokes + rim + body(circle(x, y, r * 0.3), "red", scale=0.9)[0] + shine(x - r * 0.68, y - r * 0.72, r * 0.2, r * 0.07, -44)


def medallion(sign, plate_colour="night"):
    """Draws a medallion. In the atlas, two of them fit side by side below the folds. If they were wider, the atlas would be
    half as large again."""
    gold_def, trim = gold()
    return picture(507, 520, '<g transform="translate(-6.5 0)">',
                   plate(path(rounded(ring(260, 254, 8, 236, 180), 22)), plate_colour, 11), f"<defs>{gold_def}</defs>",
                   circle(260, 254, 152)(fill="#fff6df", stroke=trim, stroke_width=10), sign, "</g>")


ATLASES = {"Pictures/Curtain": {"Fold": fold, "Hem": hem, "Medallion": lambda: medallion(pomegranate(260, 268, 78)),
                                "MedallionHard": lambda: medallion(pomegranate(260, 268, 78), "purple"),
                                "MedallionWheel": lambda: medallion(steering_wheel(260, 254, 96))}}
