"""Draws a garden that tests use as a background."""
import math
import random

from baking import TRIALS
from studio import PALETTE, glow, gradient, picture, rounded

WIDTH, HEIGHT = 2400, 1080


def hill(points, top, bottom):
    """Draws a hill through these points, with light along its ridge."""
    fill_def, fill = gradient([(0, top), (1, bottom)], 0.5, 0, 0.5, 1)
    d = f"M0 {points[0][1]}"
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        middle = (ax + bx) / 2
        d += f"C{middle} {ay} {middle} {by} {bx} {by}"
    return (f'<defs>{fill_def}</defs><path d="{d}V{HEIGHT}H0Z" fill="{fill}"/>'
            f'<path d="{d}" stroke="#fff" stroke-width="5" fill="none" opacity="0.16"/>')


def cloud(x, y, size, opacity):
    lumps = ((0, 0, 1), (-1.1, 0.28, 0.72), (1.15, 0.24, 0.8), (-2, 0.52, 0.46), (2.1, 0.5, 0.5), (0.55, 0.3, 0.7))
    fill_def, fill = gradient([(0, "#fff"), (1, "#ffd9e6")], 0.5, 0, 0.5, 1)
    return (f'<defs>{fill_def}</defs><g opacity="{opacity}">' + "".join(
        f'<circle cx="{x + a * size}" cy="{y + b * size}" r="{r * size}" fill="{fill}"/>' for a, b, r in lumps)
        + f'<rect x="{x - 2.4 * size}" y="{y + 0.5 * size}" width="{4.9 * size}" height="{0.5 * size}" rx="{0.25 * size}" fill="#ffdfe9"/></g>')


def tree(x, y, size, colour, seed):
    dice = random.Random(seed)
    light, base, deep, rim = PALETTE[colour]
    crown = [(0, -2.6, 1.25), (-1.05, -1.9, 1.0), (1.1, -1.85, 1.05), (-0.4, -1.25, 1.1), (0.75, -1.1, 0.95)]
    balls = "".join(f'<circle cx="{x + a * size}" cy="{y + b * size}" r="{r * size}" fill="{deep}"/>' for a, b, r in crown)
    balls += "".join(f'<circle cx="{x + (a - 0.12) * size}" cy="{y + (b - 0.14) * size}" r="{r * size * 0.88}" fill="{base}"/>' for a, b, r in crown)
    balls += "".join(f'<ellipse cx="{x + (a - 0.3) * size}" cy="{y + (b - 0.4) * size}" rx="{r * size * 0.48}" ry="{r * size * 0.36}" fill="{light}" opacity="0.75"/>'
                     for a, b, r in crown[:4])
    fruit = "".join(f'<circle cx="{x + dice.uniform(-1.3, 1.4) * size:.0f}" cy="{y + dice.uniform(-2.9, -0.8) * size:.0f}" r="{size * 0.12:.1f}" fill="#ffe3ef"/>'
                    for _ in range(9)) if colour == "pink" else ""
    return (f'<ellipse cx="{x}" cy="{y + 0.92 * size}" rx="{1.5 * size}" ry="{0.26 * size}" fill="#123a3a" opacity="0.25"/>'
            f'<path d="M{x - 0.2 * size} {y + size}Q{x - 0.1 * size} {y - 0.4 * size} {x - 0.5 * size} {y - 1.2 * size}H{x + 0.5 * size}'
            f'Q{x + 0.14 * size} {y - 0.4 * size} {x + 0.28 * size} {y + size}Z" fill="#7d4a2c"/>{balls}{fruit}')


def house(x, y):
    wall_def, wall = gradient([(0, "#fff3d9"), (1, "#f2cf9e")], 0.5, 0, 0.5, 1)
    roof_def, roof = gradient([(0, "#f58a6b"), (1, "#c2455a")], 0.5, 0, 0.5, 1)
    warm_def, warm = glow([(0, "#fffbe0"), (0.6, "#ffdf86"), (1, "#ffb651")], 0.5, 0.6, 0.7)
    halo_def, halo = glow([(0, "#ffd97a", 0.55), (1, "#ffd97a", 0)])

    def window(wx, wy, w, h):
        return (f'<circle cx="{wx + w / 2}" cy="{wy + h / 2}" r="{w * 1.25}" fill="{halo}"/>'
                f'<rect x="{wx - 7}" y="{wy - 7}" width="{w + 14}" height="{h + 14}" rx="12" fill="#fff"/>'
                f'<rect x="{wx}" y="{wy}" width="{w}" height="{h}" rx="7" fill="{warm}"/>'
                f'<path d="M{wx + w / 2} {wy}V{wy + h}M{wx} {wy + h * 0.45}H{wx + w}" stroke="#fff" stroke-width="6"/>'
                f'<rect x="{wx - 11}" y="{wy + h + 5}" width="{w + 22}" height="12" rx="5" fill="#c98a55"/>'
                + "".join(f'<circle cx="{wx + i * w / 4}" cy="{wy + h + 2}" r="8" fill="{c}"/>' for i, c in enumerate(("#ff85b2", "#fff", "#ff5f7e", "#fff", "#ff85b2"))))

    tiles = "".join(f'<path d="M{x - 30 + r * 26} {y - 172 + r * -42}h{460 - r * 52}" stroke="#8f2c4a" stroke-width="4" opacity="0.28"/>' for r in range(4))
    return (f'<defs>{wall_def}{roof_def}{warm_def}{halo_def}</defs>'
            f'<ellipse cx="{x + 200}" cy="{y + 8}" rx="270" ry="26" fill="#123a3a" opacity="0.28"/>'
            f'<rect x="{x + 290}" y="{y - 380}" width="52" height="120" rx="6" fill="#d98b73"/><rect x="{x + 282}" y="{y - 388}" width="68" height="20" rx="8" fill="#fff3d9"/>'
            f'<rect x="{x}" y="{y - 190}" width="400" height="196" rx="12" fill="{wall}"/>'
            f'<path d="{rounded([(x - 44, y - 160), (x + 70, y - 340), (x + 330, y - 340), (x + 444, y - 160)], 26)}" fill="{roof}"/>{tiles}'
            f'<path d="M{x - 26} {y - 160}H{x + 426}" stroke="#fff" stroke-width="11" stroke-linecap="round" opacity="0.9"/>'
            f'<path d="M{x + 160} {y + 4}V{y - 92}Q{x + 200} {y - 138} {x + 240} {y - 92}V{y + 4}Z" fill="#3cc4b0" stroke="#fff" stroke-width="8"/>'
            f'<circle cx="{x + 226}" cy="{y - 46}" r="6" fill="#fff0a0"/>'
            + window(x + 44, y - 116, 74, 68) + window(x + 282, y - 116, 74, 68)
            + f'<path d="M{x + 146} {y + 6}H{x + 254}L{x + 270} {y + 24}H{x + 130}Z" fill="#e3c79a"/>')


def fence(x, y, count):
    posts = "".join(f'<path d="M{x + i * 46} {y + 60}V{y + 10}L{x + i * 46 + 13} {y - 6}L{x + i * 46 + 26} {y + 10}V{y + 60}Z" fill="#fffaf0" stroke="#d8c3ab" stroke-width="3"/>'
                    for i in range(count))
    return f'<path d="M{x - 8} {y + 22}H{x + count * 46}M{x - 8} {y + 44}H{x + count * 46}" stroke="#efe0c8" stroke-width="9"/>{posts}'


def flowers(count, seed, top, bottom):
    dice, out = random.Random(seed), []
    for _ in range(count):
        x, y = dice.uniform(0, WIDTH), dice.uniform(top, bottom)
        size = 3 + (y - top) / (bottom - top) * 5
        colour = dice.choice(("#fff", "#ffd1e3", "#ffe98a", "#d9c2ff"))
        out.append(f'<g fill="{colour}">' + "".join(
            f'<circle cx="{x + size * math.cos(a):.1f}" cy="{y + size * 0.7 * math.sin(a):.1f}" r="{size * 0.62:.1f}"/>' for a in (0.3, 1.56, 2.8, 4.1, 5.3))
            + f'</g><circle cx="{x:.1f}" cy="{y:.1f}" r="{size * 0.45:.1f}" fill="#ffb52e"/>')
    return "".join(out)


def garden():
    sky_def, sky = gradient([(0, "#5566d6"), (0.34, "#9c84e2"), (0.6, "#f5a8c8"), (0.8, "#ffd9b0")], 0.5, 0, 0.5, 0.75)
    sun_def, sun = glow([(0, "#fffbe6"), (0.16, "#fff1b8"), (0.18, "#ffe3a0", 0.6), (0.5, "#ffd0a0", 0.22), (1, "#ffd0a0", 0)])
    dice = random.Random(4)
    stars = "".join(f'<circle cx="{dice.uniform(0, WIDTH):.0f}" cy="{dice.uniform(0, 300):.0f}" r="{dice.uniform(1, 2.8):.1f}" fill="#fff" opacity="{dice.uniform(0.25, 0.9):.2f}"/>'
                    for _ in range(90))
    return picture(
        WIDTH, HEIGHT, f'<defs>{sky_def}{sun_def}</defs><rect width="{WIDTH}" height="{HEIGHT}" fill="{sky}"/>', stars,
        f'<circle cx="1640" cy="560" r="420" fill="{sun}"/>',
        cloud(420, 250, 54, 0.75), cloud(1900, 210, 66, 0.7), cloud(1180, 150, 40, 0.5), cloud(2280, 400, 44, 0.55), cloud(90, 430, 46, 0.5),
        hill([(0, 610), (300, 540), (700, 640), (1100, 560), (1500, 650), (1950, 545), (2400, 620)], "#9d8fe0", "#7f9fd8"),
        hill([(0, 700), (420, 640), (900, 720), (1400, 650), (1900, 725), (2400, 660)], "#6fb6c4", "#4a9a9c"),
        tree(80, 690, 46, "teal", 1), tree(700, 715, 34, "teal", 2), tree(1330, 690, 36, "teal", 3), tree(2330, 690, 48, "teal", 4),
        hill([(0, 800), (500, 745), (1000, 800), (1500, 770), (2000, 745), (2400, 800)], "#8fd66a", "#3f9f57"),
        house(1830, 790), fence(1350, 775, 9), fence(2290, 770, 3), tree(1740, 790, 52, "pink", 5), tree(330, 780, 74, "pink", 6), tree(120, 815, 56, "green", 7),
        tree(2330, 815, 58, "green", 8), fence(430, 770, 8),
        hill([(0, 880), (600, 925), (1200, 890), (1800, 930), (2400, 880)], "#5fbf5b", "#236f4a"), flowers(150, 9, 940, 1075))


SINGLES = {"Pictures/Garden": garden} if TRIALS else {}
