"""Packs several pictures into one, with as little empty space as possible: empty pixels need as much memory as others."""
import itertools

LONGEST = 4096  # pixels; the largest texture that all devices support
BLOCK = 4  # pixels; textures are compressed in blocks of this size, and two pictures must not share a block
SHAPES = [0.4 + 0.07 * step for step in range(24)]  # widths to try, relative to the side of a square with the same area


def _stacked(cells, wide):
    """Places each picture as far up as possible, and then as far left as possible. Returns the corners and the total
    height."""
    corners, ground = {}, [(0, wide, 0)]  # `ground`: lower edge of what is placed so far, as (from x, to x, y)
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
    """Returns the upper left corner of each picture, and the size of the whole. `gap`: pixels that stay empty around each
    picture."""
    cells = {name: [-(-(side + gap) // BLOCK) for side in size] for name, size in sizes.items()}
    cells = dict(sorted(cells.items(), key=lambda one: [-one[1][1], -one[1][0]]))
    least, most = max(wide for wide, _ in cells.values()), LONGEST // BLOCK - 1
    square = sum(wide * high for wide, high in cells.values()) ** 0.5
    widths = {min(max(round(square * shape), least), most) for shape in SHAPES}
    tried = [(*_stacked(cells, wide), wide) for wide in sorted(widths)]
    fitting = [one for one in tried if one[1] <= most]
    if not fitting:
        raise ValueError(f"{len(sizes)} pictures are too many for one of {LONGEST} × {LONGEST} pixels: put them into several atlases")
    corners, high, wide = min(fitting, key=lambda one: (one[1] + 1) * (one[2] + 1))
    return {name: tuple(BLOCK * (side + 1) for side in corner) for name, corner in corners.items()}, (BLOCK * (wide + 1), BLOCK * (high + 1))
