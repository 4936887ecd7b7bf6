"""Draws the bars around the board, and the panels before and after a level."""
import panels
from panels import GLAZE, GOLD, enlarged, gold, sliced, stretchable, tile_star
from studio import PALETTE, blur, body, box, circle, ellipse, path, picture, ring, rounded, shine
from tiles import corner_tiles, outline


def shadow(shape):
    soft_def, soft = blur(4)
    return f'<defs>{soft_def}</defs><g transform="translate(0,6)" filter="{soft}" opacity="0.45">{shape(fill="#120826")}</g>'


def framed(*inside):
    """Returns a drawer of a narrow turquoise and golden frame, in the style of the panels."""
    def draw():
        glaze_def, glaze = stretchable(*GLAZE)
        fill_def, fill = stretchable(*inside)
        gold_def, trim = stretchable(*GOLD)
        whole = box(6, 4, 148, 144, 50)
        return sliced(160, 160, 64, f"<defs>{glaze_def}{fill_def}{gold_def}</defs>", shadow(whole), whole(fill="#0b4f56"),
                      box(9, 7, 142, 136, 47)(fill=glaze), box(18, 16, 124, 118, 39)(fill=trim, stroke="#0e6168", stroke_width=2),
                      box(23, 21, 114, 108, 34)(fill=fill, stroke="#b9772a", stroke_width=2))
    return draw


def medal(colour):
    """Returns a drawer of a round medal with a golden edge."""
    def draw():
        gold_def, trim = gold()
        rosette = path(rounded(ring(122, 118, 16, 116, 101), 9))
        face, clip, light = body(circle(122, 118, 86), colour, scale=1.6, shadow=False, line=1.6)
        return picture(244, 244, f"<defs>{gold_def}</defs>", shadow(rosette), rosette(fill=trim, stroke="#7d4708", stroke_width=3.5),
                       circle(122, 118, 94)(fill="none", stroke="#fff3b8", stroke_width=3, opacity=0.8), face,
                       f'<g clip-path="url(#{clip})" opacity="0.6">{ellipse(122, 58, 74, 42)(fill=light)}</g>')
    return draw


def dish():
    """Draws the plate below a booster or tool."""
    gold_def, trim = gold()
    face, _, _ = body(circle(88, 84, 69), "cream", scale=1.3, shadow=False, line=1.4)
    return picture(176, 176, f"<defs>{gold_def}</defs>", shadow(circle(88, 84, 78)), circle(88, 84, 79)(fill=trim, stroke="#7d4708", stroke_width=3), face)


def dish_chosen():
    soft_def, soft = blur(7)
    face, _, _ = body(circle(110, 106, 69), "green", scale=1.3, shadow=False, line=1.4)
    return picture(220, 220, f"<defs>{soft_def}</defs>", circle(110, 106, 87)(fill="none", stroke="#fff0a0", stroke_width=14, filter=soft), face,
                   f'<g opacity="0.4">{tile_star(110, 106, 58, "#e2ffc4")}</g>')


def lock():
    bow = "".join(path("M31 46V32A17 17 0 0 1 65 32V46")(fill="none", stroke=colour, stroke_width=width)
                  for colour, width in ((PALETTE["steel"][3], 14), (PALETTE["steel"][1], 8)))
    case, _, _ = body(box(18, 42, 60, 44, 11), "steel", scale=0.8)
    return picture(96, 96, bow, case, circle(48, 60, 6.5)(fill="#4f5d7c"), box(45, 62, 6, 13, 3)(fill="#4f5d7c"), shine(29, 51, 5, 3))


def broken_heart():
    crack = "M48 20L41 38L54 49L43 62L48 88"
    halves = (f'<clipPath id="half{x}"><path d="{crack}H{x}V0H48Z"/></clipPath>'
              f'<g transform="rotate({turn} 48 86)"><g clip-path="url(#half{x})">{panels.life()}</g></g>' for x, turn in ((0, -6), (96, 6)))
    return picture(96, 96, *halves)


def lit(colour, veil):
    """Returns a drawer of tiles that outline cells with light."""
    def draw(index):
        soft_def, soft = blur(5)
        shape = outline(index, 2, 18)
        return (f"<defs>{soft_def}</defs>" + shape(fill=colour, opacity=veil) + shape(fill="none", stroke=colour, stroke_width=16, filter=soft)
                + shape(fill="none", stroke="#fff", stroke_width=5))
    return draw


ATLASES = {
    "Pictures/Level": {
        "Card": framed("#fffdf4", "#fff3de", "#f8e4bf"),
        "Rack": framed("#1c2152", "#343c7c", "#3b4588"),
        "Medal": medal("blue"), "MedalHard": medal("purple"), "Dish": dish, "DishChosen": dish_chosen, "Lock": lock,
        "Star": enlarged(panels.star, 3.5), "BrokenHeart": enlarged(broken_heart, 2.5),
    },
    "Pictures/Frames": {**corner_tiles("Power", lit("#ffe27a", 0.1)), **corner_tiles("Lesson", lit("#8ff5e6", 0.12))},
}
