"""A few days by the sea: straw, sand and driftwood."""
from courtyard import card
from studio import body, box, circle, gradient, path, picture


def key():
    bow = body(circle(48, 60, 30), "yellow")[0] + circle(48, 60, 13)(fill="#8f5a10")
    return picture(160, 160, body(box(70, 52, 76, 16, 7), "yellow")[0], body(box(112, 62, 12, 26, 4), "yellow")[0], body(box(132, 62, 12, 20, 4), "yellow")[0], bow)


def hut():
    return picture(160, 160, body(box(38, 70, 84, 70, 8), "orange")[0], body(path("M80 18L150 84H10Z"), "yellow")[0], box(66, 94, 28, 46, 12)(fill="#7a4a1e"))


def heart():
    shape = path("M100 176C20 118 14 76 34 50C56 24 90 32 100 62C110 32 144 24 166 50C186 76 180 118 100 176Z")
    return picture(200, 200, body(shape, "pink")[0])


def mark(colour, *more):
    return lambda: picture(64, 64, body(circle(32, 31, 27), colour)[0], *more)


def sea():
    sky_def, sky = gradient([(0, "#8fdcff"), (0.5, "#e8fbff"), (0.5, "#35b8c9"), (0.75, "#7fe0d6"), (0.75, "#ffe9b0"), (1, "#f5cf94")], 0.5, 0, 0.5, 1)
    return picture(1400, 600, f"<defs>{sky_def}</defs>", box(0, 0, 1400, 600, 40)(fill=sky))


ATLASES = {"Pictures/Seaside": {
    "Straw": card("#fffdf4", "#fff3de", "#f8e4bf", "#c98a3c"), "Cell": card("#fffdf4", "#ffeccb", "#f5cf94", "#1f9aa8"), "CellDark": card("#d9e6ea", "#b9cdd4", "#93adb7", "#56727d"),
    "Key": key, "Hut": hut, "Heart": heart, "Lock": mark("steel", box(20, 28, 24, 18, 4)(fill="#fff")), "Open": mark("green", circle(32, 31, 10)(fill="#fff"))}}
SINGLES = {"Pictures/SeasideView": sea}
