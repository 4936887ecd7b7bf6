"""Draws the two parcels at the gate, in brown paper with string."""
from dare import line, wax
from studio import PALETTE, blur, body, box, circle, ellipse, path, picture


def parcel(x, y, width, height, colour, turn):
    middle, waist = x + width / 2, y + height * 0.46
    light, _, deep, _ = PALETTE[colour]
    whole, clip, _ = body(box(x, y, width, height, 12), "wood", shadow=False, scale=0.9)
    ribbon = box(middle - 11, y, 22, height, 2)(fill=PALETTE[colour][1]) + box(x, waist - 11, width, 22, 2)(fill=PALETTE[colour][1])
    label = box(x + width * 0.6, y + height * 0.66, width * 0.3, height * 0.2, 4)(fill="#fffaf0", stroke="#a98152", stroke_width=2)
    loops = "".join(path(f"M{middle} {y + 4}C{middle + s * 20} {y - 46} {middle + s * 76} {y - 36} {middle + s * 50} {y - 2}C{middle + s * 34} {y + 14} {middle + s * 12} {y + 8} {middle} {y + 4}Z")(
        fill=PALETTE[colour][1], stroke=PALETTE[colour][3], stroke_width=3) for s in (-1, 1))
    shade = line(f"M{middle - 11} {y + 4}V{y + height - 4}M{x + 4} {waist - 11}H{x + width - 4}", light, 2.4, opacity=0.8)
    return f'<g transform="rotate({turn} {middle} {y + height})">{whole}<g clip-path="url(#{clip})">{ribbon}{shade}{label}</g>{loops}{circle(middle, y + 2, 10)(fill=deep)}</g>'


def two():
    soft_def, soft = blur(5)
    return picture(320, 300, f"<defs>{soft_def}</defs>", ellipse(160, 276, 130, 14)(fill="#2a1440", opacity=0.35, filter=soft), parcel(128, 96, 160, 176, "turquoise", 4), parcel(30, 148, 152, 126, "red", -3), wax(106, 206, 20, "yellow"))


ATLASES = {"Pictures/Parcels": {"Two": two}}
