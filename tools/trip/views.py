"""Makes pictures from parts of the finished map: blurred backgrounds for levels, and sharp ones for comics."""
from PIL import Image

from baking import write
from house.render import backdrop, png
from trip import ground, places, things

BEHIND_COMICS = 1400, 600
DUSK = "#232a60"
LEVELS = ["Gate", "Caravanserai", "Orchard", "Spring", "Flock", "Volcano", "Bridge", "Forest", "Village"]
# middle of the picture (x, y), and the number of the stop where the car stands
COMICS = {"Home": (16.4, -3, 0), "Pass": (-0.3, 0.9, 5), "Sea": (-14.6, -2, 9)}


def on_picture(x, y):
    return (x + places.WIDE / 2) * places.PIXELS, (places.TALL / 2 - y) * places.PIXELS


def paste(view, sprite, left, top, scale=1.0):
    """Draws a sprite that stands at this pixel."""
    picture = sprite.picture.resize([round(side * scale) for side in sprite.picture.size], Image.LANCZOS) if scale != 1 else sprite.picture
    layer = Image.new("RGBA", view.size)
    layer.paste(picture, (round(left - sprite.joint[0] * scale), round(top + sprite.joint[1] * scale - picture.height)))
    view.alpha_composite(layer)


def stand(view, sprites, figure, x, y, look):
    """Draws a skeleton as it looks at the beginning of this animation."""
    bones = {bone["name"]: bone for bone in figure["bones"]}
    for slot in figure["slots"]:
        shown = figure["animations"][look]["slots"].get(slot["name"], {})
        picture = shown["picture"][0][1] if "picture" in shown else slot.get("picture")
        if picture and shown.get("colour", [[0, 1]])[0][-1]:
            right, up = bones[slot["bone"]].get("at", (0, 0))
            paste(view, sprites[picture], *on_picture(x + right / places.PIXELS, y + up / places.PIXELS), bones[slot["bone"]].get("scale", [1])[0])


def cut(view, x, y, wide):
    """Returns a part of the map with the ratio 21:9. Moves it if it would extend beyond the map."""
    high = wide * 3 / 7
    x = min(max(x, (wide - places.WIDE) / 2), (places.WIDE - wide) / 2)
    y = min(max(y, (high - places.TALL) / 2), (places.TALL - high) / 2)
    (left, top), (right, bottom) = on_picture(x - wide / 2, y + high / 2), on_picture(x + wide / 2, y - high / 2)
    return view.crop((round(left), round(top), round(right), round(bottom)))


def make(folder):
    sprites, view = things.sprites(), ground.draw().convert("RGBA")
    for one in sorted(places.ELEMENTS, key=lambda one: -one["at"][1]):
        stand(view, sprites, things.SKELETONS[one["name"]](), *one["at"], "idle2")
    at = {one["name"]: one["at"] for one in places.ELEMENTS}
    for number, name in enumerate(LEVELS, 1):
        x, y = at[name]
        write(folder / f"Resources/Backdrops/Trip{number}.png", backdrop(cut(view, x, y + 0.7, 9), DUSK, 0.36))
    for name, (x, y, stop) in COMICS.items():
        scene = view.copy()
        stand(scene, sprites, things.SKELETONS["Car"](), *places.STOPS[stop], "idle1")
        write(folder / f"Resources/Pictures/Trip/Comic{name}.png", png(cut(scene, x, y, 10.5).resize(BEHIND_COMICS, Image.LANCZOS).convert("RGB")))
