"""look.py FOLDER ROOM…: makes pictures of these rooms in every style, for people who furnish them. Without rooms, shows the
whole home."""
import pathlib
import sys

sys.path[0] = str(pathlib.Path(__file__).resolve().parents[1])
from house import layout, sprites  # noqa: E402


def main(folder, *names):
    pathlib.Path(folder).mkdir(parents=True, exist_ok=True)
    rooms = [layout.room(name) for name in names] or sprites.all_rooms()
    drawn = sprites.draw_all(rooms)
    xs, ys = zip(*[point for room in rooms for point in room.outline])
    left, right, bottom, top = (min(xs) - 2, max(xs) + 2, min(ys) - 1, max(ys) + 5.5) if names else layout.VIEW
    pixels = min(2000 / (right - left), 1300 / (top - bottom))
    for style in (*"0123", "Yalda", "Wind"):
        view = sprites.compose(drawn, rooms, style, ((left + right) / 2, (bottom + top) / 2), (int((right - left) * pixels), int((top - bottom) * pixels)), pixels)
        view.save(f"{folder}/{'-'.join(names) or 'House'}{style}.jpg", quality=90)


if len(sys.argv) < 2:
    sys.exit("Usage: look.py FOLDER [ROOM…], such as: look.py /tmp/rooms Lobby")
main(*sys.argv[1:])
