"""Panels, buttons and icons of the interface. Borders (left, bottom, right, top) say what stays unstretched."""
import math

from studio import PALETTE, blur, body, box, circle, ellipse, glow, gradient, path, picture, polygon, ring, rounded, shine


def sliced(width, height, border, *content):
    return picture(width, height, *content), (border,) * 4


def panel():
    """Cream paper on a wooden board."""
    soft_def, soft = blur(5)
    board_def, board = gradient([(0, "#d99a62"), (0.5, "#bb7a46"), (1, "#8d5430")], 0.5, 0, 0.5, 1)
    paper_def, paper = gradient([(0, "#fffcf2"), (1, "#f7e7c8")], 0.5, 0, 0.5, 1)
    return sliced(160, 160, 56, f"<defs>{soft_def}{board_def}{paper_def}</defs>",
                  f'<g filter="{soft}" opacity="0.4">{box(10, 14, 140, 138, 34)(fill="#1a0e30")}</g>',
                  box(8, 6, 144, 142, 36)(fill="#6b3a1c"), box(11, 8, 138, 137, 33)(fill=board),
                  '<path d="M14 42Q14 11 46 11H114Q146 11 146 42" stroke="#ffd9ab" stroke-width="3" fill="none" opacity="0.85"/>',
                  box(20, 18, 120, 118, 25)(fill="#7a4622", opacity=0.75), box(21, 21, 118, 115, 24)(fill=paper),
                  '<path d="M25 46Q25 25 46 25H114Q135 25 135 46" stroke="#fff" stroke-width="3" fill="none"/>')


def ribbon():
    """The head of a panel."""
    tail_def, tail = gradient([(0, "#9b3a72"), (1, "#6d1f52")], 0.5, 0, 0.5, 1)
    front, clip, light = body(box(38, 8, 244, 76, 20), "pink", line=2.6)
    ends = "".join(f'<path d="M{a} 24H{b}L{c} 60L{b} 98H{a}Z" fill="{tail}" stroke="#5a1842" stroke-width="3.5" stroke-linejoin="round"/>'
                   for a, b, c in ((62, 6, 22), (258, 314, 298)))
    stitches = box(47, 16, 226, 60, 14)(fill="none", stroke="#fff", stroke_width=2.2, stroke_dasharray="7 6", opacity=0.5)
    return picture(320, 104, f"<defs>{tail_def}</defs>", ends, front,
                   f'<g clip-path="url(#{clip})">{box(38, 8, 244, 32, 16)(fill=light, opacity=0.6)}</g>', stitches), (74, 30, 74, 30)


def button(colour):
    def draw():
        light, base, deep, rim = PALETTE[colour]
        face_def, face = gradient([(0, light), (0.35, base), (1, base)], 0.5, 0, 0.5, 1)
        soft_def, soft = blur(3)
        gloss_def, gloss = gradient([(0, "#fff", 0.62), (1, "#fff", 0.08)], 0.5, 0, 0.5, 1)
        return sliced(120, 104, 40, f"<defs>{face_def}{soft_def}{gloss_def}</defs>",
                      f'<g filter="{soft}" opacity="0.4">{box(6, 12, 108, 86, 30)(fill="#1a0e30")}</g>',
                      box(5, 4, 110, 92, 32)(fill=rim), box(8, 8, 104, 85, 29)(fill=deep), box(8, 7, 104, 76, 29)(fill=face),
                      box(15, 11, 90, 32, 20)(fill=gloss),
                      '<path d="M12 38Q13 10 40 10H80Q107 10 108 38" stroke="#fff" stroke-width="2.4" fill="none" opacity="0.75"/>')
    return draw


def round_button():
    ball, clip, light = body(circle(56, 55, 44), "blue", line=3.4)
    return picture(112, 112, ball, f'<g clip-path="url(#{clip})">{ellipse(56, 27, 36, 22)(fill=light)}</g>')


def slot():
    """A field pressed into the paper."""
    fill_def, fill = gradient([(0, "#d9bd8d"), (0.25, "#e9d3a9"), (1, "#f0dfbd")], 0.5, 0, 0.5, 1)
    return sliced(80, 80, 28, f"<defs>{fill_def}</defs>", box(3, 3, 74, 74, 20)(fill=fill, stroke="#b98f5a", stroke_width=2.6),
                  '<path d="M7 24Q7 7 24 7H56Q73 7 73 24" stroke="#8d6233" stroke-width="3" fill="none" opacity="0.45"/>')


def row():
    """One entry of a list."""
    fill_def, fill = gradient([(0, "#ffffff"), (1, "#fbecd0")], 0.5, 0, 0.5, 1)
    return sliced(80, 80, 28, f"<defs>{fill_def}</defs>", box(3, 6, 74, 72, 20)(fill="#c79c63", opacity=0.65),
                  box(3, 3, 74, 72, 20)(fill=fill, stroke="#dcb885", stroke_width=2.2))


def bar_back():
    return sliced(64, 44, 21, box(2, 2, 60, 40, 20)(fill="#2b2456", stroke="#15102f", stroke_width=3),
                  '<path d="M8 17Q11 7 22 7H42Q53 7 56 17" stroke="#0c0820" stroke-width="4" fill="none" opacity="0.5"/>')


def bar_fill():
    fill_def, fill = gradient([(0, "#d8ff9a"), (0.4, "#86dc3f"), (1, "#3a9c2e")], 0.5, 0, 0.5, 1)
    return sliced(48, 32, 15, f"<defs>{fill_def}</defs>", box(1, 1, 46, 30, 15)(fill=fill),
                  box(9, 4, 30, 8, 4)(fill="#fff", opacity=0.55))


def chip():
    """Behind the numbers at the top of the screen."""
    return sliced(72, 56, 26, box(2, 2, 68, 52, 26)(fill="#241d4d", opacity=0.78),
                  box(2, 2, 68, 52, 26)(fill="none", stroke="#8f86d6", stroke_width=2.6, opacity=0.8))


def coin():
    edge, _, _ = body(circle(48, 48, 36), "orange", scale=0.85)
    face, clip, light = body(circle(48, 46, 28), "yellow", scale=0.6, shadow=False)
    return picture(96, 96, edge, face, f'<g clip-path="url(#{clip})">{ellipse(48, 26, 24, 14)(fill=light)}</g>',
                   f'<path d="{rounded(ring(48, 48, 5, 16, 8), 4)}" fill="#e09410"/><path d="{rounded(ring(48, 46, 5, 16, 8), 4)}" fill="#fff3b8"/>',
                   shine(31, 29, 6, 3.6, -40))


def star():
    d = rounded(ring(48, 51, 5, 40, 21), 11)
    whole, clip, light = body(path(d), "yellow", scale=0.9)
    return picture(96, 96, whole, f'<g clip-path="url(#{clip})">{ellipse(48, 23, 36, 18)(fill=light)}</g>', shine(41, 30, 6, 3.4, -50))


def life():
    d = "M48 84C34 74 10 59 10 37C10 23 20 14 32 14C39 14 44 18 48 23C52 18 57 14 64 14C76 14 86 23 86 37C86 59 62 74 48 84Z"
    whole, clip, light = body(path(d), "red", scale=0.9)
    return picture(96, 96, whole, f'<g clip-path="url(#{clip})">{ellipse(48, 19, 38, 17)(fill=light)}</g>', shine(26, 28, 7, 4.4, -38))


def white_icon(*strokes):
    """A white sign with a soft dark edge, to lie on any button."""
    def draw():
        marks = "".join(strokes)
        return picture(96, 96, f'<g fill="none" stroke="#24123f" stroke-opacity="0.5" stroke-width="19" stroke-linecap="round" stroke-linejoin="round" '
                               f'transform="translate(0,2)">{marks}</g><g fill="none" stroke="#fff" stroke-width="12" stroke-linecap="round" '
                               f'stroke-linejoin="round">{marks}</g>')
    return draw


def gear():
    teeth = "".join(f'<path d="M48 48m-7 -36h14l3 12h-20Z" transform="rotate({i * 45} 48 48)"/>' for i in range(8))
    return picture(96, 96, f'<g fill="#24123f" stroke="#24123f" stroke-width="7" stroke-linejoin="round" opacity="0.5" transform="translate(0,2)">{teeth}'
                           f'<circle cx="48" cy="48" r="26"/></g><g fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round">{teeth}</g>'
                           '<circle cx="48" cy="48" r="20" fill="none" stroke="#fff" stroke-width="13"/>')


def gift():
    lower, clip, light = body(box(14, 40, 68, 44, 8), "pink", scale=0.85)
    lid, _, _ = body(box(9, 28, 78, 18, 7), "pink", scale=0.75, shadow=False)
    band = '<rect x="40" y="29" width="16" height="54" fill="#ffcd2e"/><rect x="40" y="29" width="4" height="54" fill="#fff0a0"/>'
    bow = ('<path d="M48 28C30 30 20 18 28 12C36 7 46 16 48 28C50 16 60 7 68 12C76 18 66 30 48 28Z" fill="#ffcd2e" stroke="#955a06" stroke-width="4" stroke-linejoin="round"/>'
           '<path d="M31 17Q37 13 44 23M65 17Q59 13 52 23" stroke="#fff0a0" stroke-width="3" fill="none" stroke-linecap="round"/>')
    return picture(96, 96, lower, lid, band, bow)


def soft_light():
    ray_def, ray = glow([(0, "#fff", 1), (0.25, "#fff", 0.55), (0.6, "#fff", 0.14), (1, "#fff", 0)])
    return picture(128, 128, f'<defs>{ray_def}</defs><circle cx="64" cy="64" r="64" fill="{ray}"/>')


def sparkle():
    halo_def, halo = glow([(0, "#fff", 0.8), (0.5, "#fff", 0.2), (1, "#fff", 0)])
    return picture(64, 64, f'<defs>{halo_def}</defs><circle cx="32" cy="32" r="22" fill="{halo}"/>'
                           '<path d="M32 2Q34 29 62 32Q34 35 32 62Q30 35 2 32Q30 29 32 2Z" fill="#fff"/>')


def petal():
    """White and grey, like all that particles tint: the greys become the deeper tones of the tint."""
    fill_def, fill = gradient([(0, "#fff"), (0.55, "#f6f6f6"), (1, "#bcbcbc")], 0.5, 0, 0.5, 1)
    edge = "M24 46C16 44 4 30 5 17C6 7 16 2 22 6C23.5 7 24.5 7 26 6C32 2 42 7 43 17C44 30 32 44 24 46Z"
    return picture(48, 48, f'<defs>{fill_def}</defs><path d="{edge}" fill="{fill}" stroke="#b8b8b8" stroke-width="2"/>'
                           '<path d="M12 20C12 14 15 11 19 11" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none"/>')


def confetti():
    """Four tiles: a piece of paper, a curl, a dot and a star."""
    fold_def, fold = gradient([(0, "#fff"), (0.55, "#f2f2f2"), (0.56, "#cfcfcf"), (1, "#dedede")], 0, 0.2, 1, 0.8)
    shade_def, shade = gradient([(0, "#fff"), (0.5, "#f4f4f4"), (1, "#c2c2c2")])
    rim = 'stroke="#b0b0b0" stroke-width="2" stroke-linejoin="round"'
    wave_def, wave = gradient([(0.1, "#fff"), (0.45, "#c4c4c4"), (0.55, "#d8d8d8"), (0.75, "#fff")], 0, 0, 1, 0)
    curl = "".join(f'<path d="M76 44C78 24 88 18 94 30S108 46 116 20" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>'
                   for colour, width in (("#b0b0b0", 13), (wave, 9)))
    return picture(256, 64, f"<defs>{fold_def}{shade_def}{wave_def}</defs>", f'<rect x="14" y="8" width="36" height="48" rx="5" fill="{fold}" {rim}/>', curl,
                   f'<circle cx="160" cy="32" r="18" fill="{shade}" {rim}/>',
                   f'<path d="{rounded(ring(224, 34, 5, 27, 13), 6)}" fill="{shade}" {rim}/>')


PICTURES = {
    "Panel": panel, "Ribbon": ribbon, "ButtonGreen": button("green"), "ButtonBlue": button("blue"), "ButtonOrange": button("orange"),
    "ButtonRed": button("red"), "ButtonOff": button("steel"), "RoundButton": round_button, "Slot": slot, "Row": row, "BarBack": bar_back,
    "BarFill": bar_fill, "Chip": chip, "Coin": coin, "Star": star, "Life": life, "Gear": gear, "Gift": gift,
    "Close": white_icon('<path d="M28 28L68 68M68 28L28 68"/>'), "Tick": white_icon('<path d="M22 50L41 68L74 28"/>'),
    "Plus": white_icon('<path d="M48 24V72M24 48H72"/>'), "Pause": white_icon('<path d="M35 26V70M61 26V70"/>'),
    "Back": white_icon('<path d="M58 24L34 48L58 72"/>'), "Home": white_icon('<path d="M18 48L48 20L78 48M29 44V74H67V44"/>'),
    "Light": soft_light, "Sparkle": sparkle, "Petal": petal, "Confetti": confetti,
}
ATLASES = {"Pictures/Panels": PICTURES}
