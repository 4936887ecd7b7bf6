"""Draws panels, buttons and icons of the user interface. The borders (left, bottom, right, top) of a sliced sprite are not
stretched."""
from studio import PALETTE, blur, body, box, circle, ellipse, glow, gradient, path, picture, ring, rounded, shine

GLAZE, GOLD = ("#6fe3d2", "#30b4aa", "#157a80"), ("#fff3b8", "#ffcd4a", "#d9901c")


def sliced(width, height, border, *content):
    return picture(width, height, *content), (border,) * 4


def enlarged(drawer, factor):
    """Returns a drawer of the same picture with more pixels."""
    def draw():
        made = drawer()
        svg, border = made if isinstance(made, tuple) else (made, None)
        width, height = (round(int(side) * factor) for side in svg.split('"')[3:6:2])
        larger = picture(width, height, f'<g transform="scale({factor})">{svg}</g>')
        return (larger, tuple(round(side * factor) for side in border)) if border else larger
    return draw


def gold():
    return gradient([(0, "#fff3b8"), (0.45, "#ffcd4a"), (1, "#d9901c")], 0.5, 0, 0.5, 1)


def stretchable(top, middle, bottom):
    """Returns a gradient for sliced sprites. It has one colour in the part that is stretched: otherwise compression would
    cause visible bands there."""
    return gradient([(0, top), (0.34, middle), (0.75, middle), (1, bottom)], 0.5, 0, 0.5, 1)


def tile_star(x, y, r, fill, heart=None):
    """Draws an eight-pointed star, as on old Persian tiles."""
    star = path(rounded(ring(x, y, 8, r, r * 0.74), r * 0.1))(fill=fill)
    return star + (circle(x, y, r * 0.36)(fill=heart) if heart else "")


def panel():
    """Draws cream-coloured paper in a frame of turquoise and gold."""
    soft_def, soft = blur(7)
    inner_def, inner = blur(5)
    glaze_def, glaze = stretchable(*GLAZE)
    paper_def, paper = stretchable("#fffdf4", "#fff3de", "#f8e4bf")
    gold_def, trim = stretchable(*GOLD)
    sheet = box(48, 42, 224, 222, 38)
    # leaves and dots for each corner
    spray = ('<path d="M0 40Q0 0 40 0M8 52Q8 22 22 22Q22 8 52 8" fill="none" stroke="#e7c58c" stroke-width="3" stroke-linecap="round"/>'
             '<path d="M29 29Q46 28 47 47Q28 46 29 29Z" fill="#ecd2a2"/><circle cx="48" cy="0" r="2.6" fill="#e7c58c"/><circle cx="0" cy="48" r="2.6" fill="#e7c58c"/>')
    corners = "".join(f'<g transform="translate({x},{y}) scale({sx},{sy})">{spray}</g>'
                      for x, sx in ((64, 1), (256, -1)) for y, sy in ((58, 1), (248, -1)))
    studs = "".join(tile_star(x, y + 2, 17, "#0b4f56") + tile_star(x, y, 16, trim, "#d6456f") for x in (46, 274) for y in (40, 266))
    return sliced(320, 320, 132, f'<defs>{soft_def}{inner_def}{glaze_def}{paper_def}{gold_def}<clipPath id="paper">{sheet()}</clipPath></defs>',
                  f'<g filter="{soft}" opacity="0.45">{box(16, 24, 288, 280, 66)(fill="#120826")}</g>',
                  box(12, 6, 296, 298, 70)(fill="#0b4f56"), box(16, 10, 288, 286, 66)(fill=glaze),
                  '<path d="M22 84Q22 15 88 15H232Q298 15 298 84" stroke="#d5fff5" stroke-width="4" stroke-linecap="round" fill="none" opacity="0.75"/>',
                  box(38, 32, 244, 243, 47)(fill="#0e6168"), box(41, 35, 238, 236, 44)(fill=trim), sheet(fill=paper, stroke="#b9772a", stroke_width=2),
                  f'<g clip-path="url(#paper)">{sheet(fill="none", stroke="#d9a860", stroke_width=12, opacity=0.45, filter=inner)}</g>', corners, studs)


def cartouche(left, top, right, bottom, tip):
    """Returns the outline of a band with pointed ends, like that around an inscription above a door."""
    middle, shoulder = (top + bottom) / 2, (bottom - top) * 0.2
    def end(x, d, a, b):
        sign = 1 if b > a else -1
        return (f"Q{x + d * tip * 0.45} {a} {x + d * tip * 0.45} {a + sign * shoulder}C{x + d * tip * 0.85} {a + sign * shoulder} "
                f"{x + d * tip * 0.7} {middle - sign * shoulder * 0.4} {x + d * tip} {middle}C{x + d * tip * 0.7} {middle + sign * shoulder * 0.4} "
                f"{x + d * tip * 0.85} {b - sign * shoulder} {x + d * tip * 0.45} {b - sign * shoulder}Q{x + d * tip * 0.45} {b} {x} {b}")
    return path(f"M{left} {top}H{right}{end(right, 1, top, bottom)}H{left}{end(left, -1, bottom, top)}Z")


def plate(shape, colour, rim=8):
    """Draws a shiny surface with a golden edge."""
    light, base, deep, _ = PALETTE[colour]
    soft_def, soft = blur(rim * 0.55)
    gold_def, trim = gold()
    face_def, face = gradient([(0, light), (0.2, base), (1, deep)], 0.5, 0, 0.5, 1)
    join = {"stroke_linejoin": "round"}
    return (f'<defs>{soft_def}{gold_def}{face_def}</defs><g transform="translate(0,{rim})" filter="{soft}" opacity="0.45">'
            + shape(fill="#120826", stroke="#120826", stroke_width=rim * 2, **join) + "</g>"
            + shape(stroke="#7d4708", stroke_width=rim * 2.7, **join) + shape(stroke=trim, stroke_width=rim * 2, **join)
            + shape(fill=face, stroke="#7d4708", stroke_width=rim * 0.3, **join))


def ribbon():
    """Draws the ribbon at the top of a panel."""
    stars = "".join(tile_star(x, 74, 13, "#ffe08a", "#b81f3c") for x in (62, 298))
    return picture(360, 160, plate(cartouche(86, 16, 274, 132, 68), "red"), box(84, 23, 192, 40, 20)(fill="#fff", opacity=0.16), stars), (112, 0, 112, 0)


def button(colour):
    def draw():
        light, base, deep, rim = PALETTE[colour]
        face_def, face = gradient([(0, light), (0.35, base), (1, base)], 0.5, 0, 0.5, 1)
        soft_def, soft = blur(3)
        gloss_def, gloss = gradient([(0, "#fff", 0.6), (1, "#fff", 0)], 0.5, 0, 0.5, 1)
        return sliced(160, 136, 62, f"<defs>{face_def}{soft_def}{gloss_def}</defs>",
                      f'<g filter="{soft}" opacity="0.38">{box(7, 14, 146, 115, 46)(fill="#1a0e30")}</g>',
                      box(4, 3, 152, 122, 48)(fill=rim), box(8, 8, 144, 113, 44)(fill=deep), box(8, 7, 144, 102, 44)(fill=face),
                      box(18, 12, 124, 48, 30)(fill=gloss), shine(34, 25, 11, 5, -32),
                      '<path d="M17 80Q26 104 58 104H102Q134 104 143 80" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none" opacity="0.22"/>')
    return draw


def round_button(colour):
    def draw():
        gold_def, trim = gold()
        soft_def, soft = blur(2.5)
        ball, clip, light = body(circle(64, 61, 47), colour, shadow=False, line=1.6)
        return picture(128, 128, f"<defs>{gold_def}{soft_def}</defs>", circle(64, 66, 56)(fill="#1a0e30", opacity=0.4, filter=soft),
                       circle(64, 61, 56)(fill=trim, stroke="#7d4708", stroke_width=3), ball,
                       f'<g clip-path="url(#{clip})">{ellipse(64, 31, 38, 23)(fill=light)}</g>')
    return draw


def slot():
    """Draws an input field that is sunk into the paper."""
    fill_def, fill = gradient([(0, "#d9bd8d"), (0.25, "#efdbb5")], 0.5, 0, 0.5, 1)
    return sliced(80, 80, 28, f"<defs>{fill_def}</defs>", box(3, 3, 74, 74, 20)(fill=fill, stroke="#b98f5a", stroke_width=2.6),
                  '<path d="M7 24Q7 7 24 7H56Q73 7 73 24" stroke="#8d6233" stroke-width="3" fill="none" opacity="0.45"/>')


def row():
    """Draws the background of one entry in a list."""
    fill_def, fill = gradient([(0, "#ffffff"), (1, "#fbecd0")], 0.5, 0, 0.5, 1)
    return sliced(80, 80, 28, f"<defs>{fill_def}</defs>", box(3, 6, 74, 72, 20)(fill="#c79c63", opacity=0.65),
                  box(3, 3, 74, 72, 20)(fill=fill, stroke="#dcb885", stroke_width=2.2))


def bar_back():
    gold_def, trim = gold()
    well_def, well = gradient([(0, "#14103a"), (1, "#39337a")], 0.5, 0, 0.5, 1)
    return picture(96, 72, f"<defs>{gold_def}{well_def}</defs>", box(2, 2, 92, 68, 34)(fill=trim, stroke="#7d4708", stroke_width=3),
                   box(9, 9, 78, 54, 27)(fill=well, stroke="#7d4708", stroke_width=2)), (38, 0, 38, 0)


def bar_fill():
    fill_def, fill = gradient([(0, "#d8ff9a"), (0.4, "#86dc3f"), (1, "#3a9c2e")], 0.5, 0, 0.5, 1)
    return picture(64, 48, f"<defs>{fill_def}</defs>", box(0, 0, 64, 48, 24)(fill=fill), box(13, 6, 38, 11, 5.5)(fill="#fff", opacity=0.5)), (24, 0, 24, 0)


def counter():
    """Draws the background of the numbers that show what the player owns."""
    paper_def, paper = gradient([(0, "#fffdf4"), (1, "#f6dfb4")], 0.5, 0, 0.5, 1)
    soft_def, soft = blur(2)
    return picture(112, 88, f"<defs>{paper_def}{soft_def}</defs>", box(5, 9, 102, 75, 37)(fill="#1a0e30", opacity=0.38, filter=soft),
                   box(3, 3, 106, 76, 38)(fill="#35bdb0", stroke="#0b4f56", stroke_width=3), box(10, 10, 92, 62, 31)(fill=paper)), (46, 0, 46, 0)


def rays():
    """Draws white rays, which are tinted by the game."""
    fade_def, fade = glow([(0, "#fff", 0.95), (0.55, "#fff", 0.5), (1, "#fff", 0)])
    beams = "".join(f'<path d="M192 192L168 0H216Z" transform="rotate({i * 30} 192 192)"/>' for i in range(12))
    soft_def, soft = blur(2.2)  # the game enlarges and rotates this picture: sharp edges would flicker
    return picture(384, 384, f'<defs>{fade_def}{soft_def}<clipPath id="beams">{beams}</clipPath></defs>', circle(192, 192, 150)(fill=fade, opacity=0.6),
                   f'<g filter="{soft}"><g clip-path="url(#beams)">{circle(192, 192, 188)(fill=fade)}</g></g>')


def quests():
    """Draws a list on a wooden board."""
    board, _, _ = body(box(26, 20, 108, 124, 16), "wood")
    lines = "".join(f'<path d="M48 {y}H88" stroke="#c9a877" stroke-width="7" stroke-linecap="round"/>'
                    f'<path d="M98 {y}l6 7l10 -14" stroke="{colour}" stroke-width="6" fill="none" stroke-linecap="round" stroke-linejoin="round"/>'
                    for y, colour in ((62, "#3fae3a"), (87, "#3fae3a"), (112, "#e3cfa8")))
    clip, _, _ = body(box(58, 12, 44, 24, 9), "teal", scale=0.7)
    return picture(160, 160, '<g transform="rotate(7 80 80)">', board, box(37, 34, 86, 98, 8)(fill="#fffaea"), lines, clip, "</g>")


def solid_icon(shapes):
    """Returns a drawer of a white icon that consists of filled shapes."""
    marks = 'stroke-linecap="round" stroke-linejoin="round"'
    return lambda: picture(96, 96, f'<g fill="#24123f" stroke="#24123f" stroke-width="14" {marks} opacity="0.5" transform="translate(0,2)">{shapes}</g>',
                           f'<g fill="#fff" stroke="#fff" stroke-width="7" {marks}>{shapes}</g>')


def crossed():
    return picture(128, 128, *(f'<path d="M24 104L104 24" stroke="{colour}" stroke-width="{width}" stroke-linecap="round"/>'
                               for colour, width in (("#fff", 22), ("#f2474f", 13))))


def chip():
    """Draws the background of a white number or a few white words."""
    return sliced(72, 56, 26, box(2, 2, 68, 52, 26)(fill="#3b4588", stroke="#1c2152", stroke_width=3))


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
    """Returns a drawer of a white icon with a soft dark outline, which is visible on any button."""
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
    """Draws a petal in white and grey. Particles tint it, and the greys become darker tones of that colour."""
    fill_def, fill = gradient([(0, "#fff"), (0.55, "#f6f6f6"), (1, "#bcbcbc")], 0.5, 0, 0.5, 1)
    edge = "M24 46C16 44 4 30 5 17C6 7 16 2 22 6C23.5 7 24.5 7 26 6C32 2 42 7 43 17C44 30 32 44 24 46Z"
    return picture(48, 48, f'<defs>{fill_def}</defs><path d="{edge}" fill="{fill}" stroke="#b8b8b8" stroke-width="2"/>'
                           '<path d="M12 20C12 14 15 11 19 11" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none"/>')


def film():
    """Draws a piece of film with a play button, for video ads."""
    holes = "".join(box(x, y, 9, 9, 2.5)(fill="#f4f8ff") for x in (15, 31, 56, 72) for y in (19, 68))
    return picture(96, 96, '<g transform="rotate(-8 48 48)">', body(box(7, 13, 82, 70, 10), "night", scale=0.7)[0], holes, box(15, 33, 66, 30, 5)(fill="#8fdcff"),
                   path("M41 37L60 48L41 59Z")(fill="#fff", stroke="#0f3f80", stroke_width=3, stroke_linejoin="round"), "</g>")


PICTURES = {
    "Panel": panel, "Ribbon": ribbon, "ButtonGreen": button("green"), "ButtonBlue": button("blue"), "ButtonOrange": button("orange"),
    "ButtonRed": button("red"), "ButtonTeal": button("teal"), "ButtonOff": button("steel"),
    "RoundButton": round_button("blue"), "RoundButtonRed": round_button("red"), "RoundButtonTeal": round_button("teal"),
    "Slot": slot, "Row": row, "BarBack": bar_back, "BarFill": bar_fill, "Chip": chip, "Counter": counter, "Rays": rays,
    "Coin": coin, "Star": star, "Life": life, "Gear": gear, "Gift": gift, "Quests": quests, "Crossed": crossed,
    "CoinLarge": enlarged(coin, 2), "StarLarge": enlarged(star, 2), "LifeLarge": enlarged(life, 2.5), "GiftLarge": enlarged(gift, 2.5),
    "Play": solid_icon('<path d="M28 20L78 48L28 76Z"/>'),
    "Music": solid_icon('<path d="M38 68V24L74 16V60" fill="none"/><path d="M38 24L74 16V28L38 36Z"/><circle cx="28" cy="70" r="10"/><circle cx="64" cy="62" r="10"/>'),
    "Speaker": solid_icon('<path d="M14 38H27L45 22V74L27 58H14Z"/><path d="M60 37Q68 48 60 59M72 26Q89 48 72 70" fill="none"/>'),
    "Bell": solid_icon('<path d="M20 66Q28 58 28 42Q28 20 48 20Q68 20 68 42Q68 58 76 66Z"/><path d="M48 20V13M42 79Q48 84 54 79Z"/>'),
    "Friends": solid_icon('<circle cx="36" cy="34" r="12"/><path d="M14 72Q14 50 36 50Q58 50 58 72Z"/><circle cx="66" cy="40" r="9"/><path d="M64 70H84Q84 53 68 53Z"/>'),
    "Mail": white_icon('<path d="M20 30H76V68H20ZM21 32L48 54L75 32"/>'),
    "Close": white_icon('<path d="M28 28L68 68M68 28L28 68"/>'), "Tick": white_icon('<path d="M22 50L41 68L74 28"/>'),
    "Plus": white_icon('<path d="M48 24V72M24 48H72"/>'), "Pause": white_icon('<path d="M35 26V70M61 26V70"/>'),
    "Back": white_icon('<path d="M58 24L34 48L58 72"/>'), "Home": white_icon('<path d="M18 48L48 20L78 48M29 44V74H67V44"/>'),
    "Film": film, "Light": soft_light, "Sparkle": sparkle, "Petal": petal,
}
ATLASES = {"Pictures/Panels": PICTURES}
