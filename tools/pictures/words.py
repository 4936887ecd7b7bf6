"""Draws pictures that contain words. There is one for each language, whose name ends with the language."""
import collections

from curtain import pomegranate
from panels import cartouche, plate, tile_star
from studio import PALETTE, attributes, blur, body, gradient, name, path, picture, ring, rounded

FONTS = collections.defaultdict(lambda: ("Noto Sans", "ltr"), FA=("Noto Kufi Arabic", "rtl"))


def line(text, language, x, y, size):
    """Returns a line of text centred at x, which can be drawn like any other shape."""
    font, direction = FONTS[language]
    return lambda **values: (f'<text x="{x}" y="{y}" text-anchor="middle" direction="{direction}" font-family="{font}" '
                             f'font-weight="bold" font-size="{size}" {attributes(values)}>{text}</text>')


def letters(text, language, x, y, size, colour, ground):
    """Draws thick letters. Their outline has the dark shade of the background's colour. Joined letters have no inner outlines,
    because these would make the joints visible."""
    light, base, deep, _ = PALETTE[colour]
    rim = PALETTE[ground][3]
    word, clip, thick = line(text, language, x, y, size), name(), size * 0.065
    soft_def, soft = blur(size * 0.045)
    face_def, face = gradient([(0.1, light), (0.5, base), (0.95, deep)], 0.5, 0, 0.5, 1)
    gloss_def, gloss = gradient([(0, "#fff", 0.85), (1, "#fff", 0.25)], 0.5, 0, 0.5, 1)
    solid = {"stroke_width": size * 0.17, "stroke_linejoin": "round"}
    return "".join([
        f'<defs>{soft_def}{face_def}{gloss_def}<clipPath id="{clip}">{word()}</clipPath></defs>',
        f'<g transform="translate(0,{thick * 2})" filter="{soft}" opacity="0.45">{word(fill="#1a0e30", stroke="#1a0e30", **solid)}</g>',
        f'<g transform="translate(0,{thick})">{word(fill=rim, stroke=rim, **solid)}</g>',
        word(fill=rim, stroke=rim, **solid),
        f'<g transform="translate(0,{thick * 0.6})">{word(fill=deep)}</g>',
        word(fill=face),
        f'<g clip-path="url(#{clip})"><ellipse cx="{x}" cy="{y - size * 0.72}" rx="{size * 3}" ry="{size * 0.34}" fill="{gloss}" opacity="0.6"/></g>',
    ])


def star(x, y, r, turn):
    whole, clip, light = body(path(rounded(ring(x, y, 5, r, r * 0.53, turn - 90), r * 0.27)), "yellow", scale=r / 44)
    return whole + f'<g clip-path="url(#{clip})"><ellipse cx="{x}" cy="{y - r * 0.68}" rx="{r * 0.9}" ry="{r * 0.46}" fill="{light}"/></g>'


def victory(text, language, size, baseline):
    """Draws a ribbon below three stars."""
    tail_def, tail = gradient([(0, "#9b3a72"), (1, "#6d1f52")], 0.5, 0, 0.5, 1)
    ends = "".join(f'<path d="M{a} 148L{b} 136L{c} 182L{b} 232L{a} 226Z" fill="{tail}" stroke="#5a1842" stroke-width="5" stroke-linejoin="round"/>'
                   for a, b, c in ((120, 8, 40), (440, 552, 520)))
    front, clip, light = body(path("M66 122Q280 84 494 122Q504 124 504 134V206Q504 216 494 214Q280 178 66 214Q56 216 56 206V134Q56 124 66 122Z"), "pink", scale=1.3)
    return picture(560, 250, f"<defs>{tail_def}</defs>", ends, star(170, 66, 46, -14), star(390, 66, 46, 14), star(280, 54, 52, 0), front,
                   f'<g clip-path="url(#{clip})"><path d="M40 110Q280 70 520 110V150Q280 110 40 150Z" fill="{light}" opacity="0.5"/></g>',
                   letters(text, language, 280, baseline, size, "yellow", "pink"))


def badge(text, language, size, colour, lettering="white"):
    """Draws a bright badge for the corner of a button."""
    burst, clip, light = body(path(rounded(ring(90, 74, 14, 66, 55), 6)), colour, scale=0.9)
    return picture(180, 148, burst, f'<g clip-path="url(#{clip})"><ellipse cx="90" cy="28" rx="62" ry="32" fill="{light}" opacity="0.8"/></g>',
                   f'<g transform="rotate(-9 90 74)">{letters(text, language, 90, 74 + size * 0.33, size, lettering, colour)}</g>')


def title(text, language, size, baseline):
    """Draws the name of the game, in the form of an inscription above a door."""
    line = cartouche(200, 212, 840, 448, 128)(fill="none", stroke="#c9fff2", stroke_width=3, stroke_dasharray="1 12", stroke_linecap="round", opacity=0.9)
    stars = "".join(tile_star(x, 330, 26, "#ffe08a", "#d6364b") for x in (136, 904))
    return picture(1040, 520, plate(cartouche(196, 192, 844, 468, 160), "teal", 14), line, stars, pomegranate(520, 128, 80),
                   letters(text, language, 520, baseline, size, "cream", "teal"))


WORDS = {
    "FA": {"Title": lambda: title("خانهٔ انار", "FA", 164, 388), "Victory": lambda: victory("پیروز شدی!", "FA", 64, 170), "New": lambda: badge("جدید", "FA", 44, "red")},
    "EN": {"Title": lambda: title("Anar House", "EN", 116, 376), "Victory": lambda: victory("Victory!", "EN", 76, 174), "New": lambda: badge("New!", "EN", 42, "red"),
           "Wow": lambda: badge("Wow!", "EN", 41, "purple", "yellow")},
}


def pictures(language):
    return {f"{name}_{language}": drawer for name, drawer in WORDS[language].items()}


ATLASES = {f"AssetsMultilingual/Multilingual_{language}": pictures(language) for language in WORDS}
ATLASES["Pictures/Badge"] = {language: drawers["New"] for language, drawers in WORDS.items() if "New" in drawers}
