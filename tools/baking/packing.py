"""Places pictures in one, so that little of it stays empty: empty pixels take as much memory as others."""
import itertools

LONGEST = 4096  # no device shows more
BLOCK = 4  # devices compress so many pixels a side together, and no two pictures may share them
SHAPES = [0.4 + 0.07 * step for step in range(24)]  # how wide it may become, in sides of a square that would do


def _stacked(cells, wide):
    """Each as high up as it can lie below the others, and as far to the left. The corners, and the height of all."""
    corners, ground = {}, [(0, wide, 0)]  # what lies lowest so far: from x to x, and down to y
    for name, (across, down) in cells.items():
        places = []
        for at, (x, *_) in enumerate(ground):
            if x + across > wide:
                break
            below = itertools.takewhile(lambda step: step[0] < x + across, ground[at:])
            places.append((max(low for *_, low in below), x))
        y, x = min(places)
        corners[name], end = (x, y), x + across
        ground = [step for start, stop, low in ground for step in ((start, min(stop, x), low), (max(start, end), stop, low)) if step[0] < step[1]]
        ground = sorted([*ground, (x, end, y + down)])
    return corners, max(low for *_, low in ground)


def packed(sizes, gap):
    """The corner of each from the upper left, and the size of all. At least so many pixels around each stay empty."""
    cells = {name: [-(-(side + gap) // BLOCK) for side in size] for name, size in sizes.items()}
    cells = dict(sorted(cells.items(), key=lambda one: [-one[1][1], -one[1][0]]))
    least, most = max(wide for wide, _ in cells.values()), LONGEST // BLOCK - 1
    square = sum(wide * high for wide, high in cells.values()) ** 0.5
    widths = {min(max(round(square * shape), least), most) for shape in SHAPES}
    tried = [(*_stacked(cells, wide), wide) for wide in sorted(widths)]
    fitting = [one for one in tried if one[1] <= most]
    if not fitting:
        raise ValueError(f"{len(sizes)} pictures are too many for one of {LONGEST} × {LONGEST} pixels: part them")
    corners, high, wide = min(fitting, key=lambda one: (one[1] + 1) * (one[2] + 1))
    return {name: tuple(BLOCK * (side + 1) for side in corner) for name, corner in corners.items()}, (BLOCK * (wide + 1), BLOCK * (high + 1))
