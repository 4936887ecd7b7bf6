"""Draws pictures that only the home's construction effects use."""
import math

from studio import box, circle, gradient, picture


def wipe():
    """Draws a mask: transparent on the left, opaque on the right."""
    definition, fill = gradient([(0.1, "#fff", 0), (0.9, "#fff", 1)], 0, 0, 1, 0)
    return picture(64, 8, f"<defs>{definition}</defs>", box(0, 0, 64, 8, 0)(fill=fill))


def poof():
    """Draws an animation of 4 × 3 frames: a cloud that grows, opens and disappears."""
    def cell(number):
        age, x, y = (number + 1) / 12.5, 96 + 192 * (number % 4), 96 + 192 * (number // 4)
        reach, size = 56 * (1 - (1 - age) ** 2), 32 * math.sin(math.pi * age ** 0.55)
        tufts = [(x + reach * far * math.cos(turn), y + 0.8 * reach * far * math.sin(turn), size * large)
                 for turn, far, large in zip((0, 1, 2, 3.1, 4.1, 5.2, 2.5, 5.7), (1, 0.8, 0.95, 0.75, 1, 0.85, 0.55, 0.5), (0.8, 0.65, 0.9, 0.6, 0.75, 0.85, 0.5, 0.45))]
        balls = [(x + dx * r, y + dy * r, r * share) for x, y, r in tufts for dx, dy, share in ((0, -0.15, 1), (-0.8, 0.25, 0.65), (0.75, 0.3, 0.6))]
        balls.append((x, y, max(0, 44 * math.sin(math.pi * min(age * 1.7, 1)))))
        return ("".join(circle(x, y, r)(fill="#e8d9c4") for x, y, r in balls)
                + "".join(circle(x - r / 10, y - r / 7, r * 0.86)(fill="#fffdf4") for x, y, r in balls))
    return picture(768, 576, *map(cell, range(12)))


SINGLES = {"Pictures/Construct/Wipe": wipe, "Pictures/Construct/Poof": poof}
