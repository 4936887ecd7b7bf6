"""Makes the pictures for the road trip's panels: cooling water, baskets, and the car at a larger size."""
import io
import json

from PIL import Image, ImageDraw, ImageFilter

from baking import write
from baking.drawing import render_svg
from house.render import png
from house.solids import put
from pictures import studio
from trip import ground, models, people, places, things, views
from trip.draw import Sprite, sprite

CLOSE = 2.6  # scale relative to the map
INVITATION = 980, 460


def drop(colour):
    """Draws a drop of cooling water. An empty one is only an outline."""
    shape = studio.path("M100 16C122 56 160 88 160 126A60 60 0 0 1 40 126C40 88 78 56 100 16Z")
    whole, clip, light = studio.body(shape, colour, scale=1.8)
    svg = studio.picture(200, 200, whole, f'<g clip-path="url(#{clip})">{studio.ellipse(92, 74, 44, 46)(fill=light, opacity=0.6)}</g>',
                         studio.shine(72, 118, 9, 20, 24))
    return Sprite(Image.open(io.BytesIO(render_svg(svg))), (0, 0))


def car(glad="_happy"):
    """Draws the car, composed like the one on the map."""
    pixels = round(places.PIXELS * CLOSE)
    close = {"CarFar": sprite(models.car_far(), False, pixels), "CarNear": sprite(models.car_near(), True, pixels),
             "Luggage": sprite(models.luggage(), False, pixels), "Samovar": sprite(models.samovar(), False, pixels),
             "Wheel": sprite(models.wheel(), False, pixels), "Wanda": people.wanda(glad, round(150 * CLOSE)), "Ansel": people.ansel(glad, round(150 * CLOSE))}
    picture, made = Image.new("RGBA", (round(360 * CLOSE), round(300 * CLOSE))), things.car()
    foot = picture.width * 0.55, picture.height * 0.8
    bones = {bone["name"]: bone for bone in made["bones"]}
    for slot in made["slots"]:
        if slot["picture"] in close:
            bone = bones[slot["bone"]]
            (x, y), one, size = bone["at"], close[slot["picture"]], bone.get("scale", [1])[0]
            views.paste(picture, one, foot[0] + x * CLOSE, foot[1] - y * CLOSE, size)
    left, top, right, bottom = picture.getchannel("A").point(lambda alpha: alpha > 2 and 255).getbbox()
    return Sprite(picture.crop((left, top, right, bottom)), (foot[0] - left, bottom - foot[1]))


def basket(wide):
    """Draws an open basket with its contents."""
    lid = put(models.basket_lid(wide), (0.06, 0.6 + wide * 0.2, 0.12), (-14, 0, -16), 0.92)
    return sprite([models.basket(wide), put(models.picnic(wide), (0, 0.27, 0)), lid], False, round(places.PIXELS * 3))


def invitation(one):
    """Draws the picture of the invitation: the car in front of the town's gate."""
    view = ground.draw().convert("RGBA")
    for element in places.ELEMENTS[:2]:
        views.stand(view, things.sprites(), things.SKELETONS[element["name"]](), *element["at"], "idle2")
    left, top = views.on_picture(12.2, -0.7)
    piece = view.crop((round(left), round(top), round(left + 780), round(top + 780 * INVITATION[1] / INVITATION[0])))
    scene = piece.resize(INVITATION, Image.LANCZOS).filter(ImageFilter.GaussianBlur(1.6))
    views.paste(scene, one, INVITATION[0] * 0.47, INVITATION[1] * 0.87, 0.72)
    mask = Image.new("L", [4 * side for side in INVITATION])
    ImageDraw.Draw(mask).rounded_rectangle((0, 0, mask.width - 1, mask.height - 1), 4 * 36, 255)
    scene.putalpha(mask.resize(INVITATION, Image.LANCZOS))
    return scene


def make(folder):
    close = car()
    icon = close.picture.resize([round(side * 0.42) for side in close.picture.size], Image.LANCZOS)
    sprites = {"TripDrop": drop("blue"), "TripDropEmpty": drop("steel"), "TripCar": Sprite(icon, (0, 0)), "TripBasket": basket(0.72),
               "TripBasketLarge": basket(1.05)}
    sheet, entries = things.atlas({name: Sprite(one.picture, (one.picture.width / 2, one.picture.height / 2)) for name, one in sprites.items()})
    write(folder / "Resources/Pictures/TripPanels.png", png(sheet))
    write(folder / "Resources/Pictures/TripPanels.json", json.dumps(entries))
    write(folder / "Resources/Pictures/TripInvitation.png", png(invitation(close)))
