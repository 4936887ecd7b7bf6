"""Pictures for mail and news, and the faces of invented friends."""
import functools
import io
import zlib
from pathlib import Path

from answers import Reply, answer

FOLDER = Path(__file__).resolve().parents[1] / "pictures"
SKIN = ("#f2c7a0", "#e0a878", "#c98c5e")
HAIR = ("#3b2418", "#1f1a1c", "#7a4a24", "#a8672c")
WOMEN = ("face-shirin.jpg", "face-parisa.jpg", "face-leila.jpg")
BEHIND = ("#7fc8c2", "#f6b85a", "#e98a8a", "#9db7e8", "#a6cf7c", "#c7a0e0")


@functools.cache
def face(name):
    """Draws a face. The same name always gives the same face."""
    from PIL import Image, ImageDraw

    look = zlib.crc32(name.encode())
    skin, hair, behind = SKIN[look % 3], HAIR[look // 3 % 4], BEHIND[look // 12 % 6]
    picture = Image.new("RGB", (800, 800), behind)
    draw = ImageDraw.Draw(picture)
    if name in WOMEN:  # long hair
        draw.rounded_rectangle((190, 150, 610, 700), 200, hair)
    draw.ellipse((150, 610, 650, 1100), "#fff4e0")
    draw.ellipse((220, 190, 580, 640), skin)
    draw.pieslice((205, 130, 595, 520), 180, 360, hair)
    for eye in (320, 480):
        draw.ellipse((eye - 22, 380, eye + 22, 436), "#2a1a2e")
        draw.ellipse((eye - 2, 388, eye + 12, 404), "white")
        draw.ellipse((eye - 48, 450, eye + 34, 500), "#f09a86")
    draw.chord((340, 440, 460, 560), 15, 165, "#b8434a")
    data = io.BytesIO()
    picture.resize((200, 200), Image.LANCZOS).save(data, "JPEG", quality=90)
    return data.getvalue()


@answer("pictures/")
def picture(request):
    name = request.path.removeprefix("pictures/")
    if name.startswith("face-"):
        return face(name)
    files = {file.name: file for file in FOLDER.iterdir()}
    return files[name].read_bytes() if name in files else Reply(b"no such picture", 404)
