#!/usr/bin/env python3
"""bake.py PROJECT FOLDER: makes every sound that the project names, as files built in or in packages, one a bank."""
import array
import io
import json
import pathlib
import shutil
import sys
import wave
import zipfile

import effects
import music
from instruments import RATE

BUILT_IN = "Global"
FULL = 32767


def maker(name):
    return music.MUSIC.get(name) or (lambda: effects.make(name))


def check(name, ears, loops):
    """A click, or a sound that is cut off at full volume, must not reach anybody's ears."""
    for ear in ears:
        steps = [abs(b - a) for a, b in zip(ear, ear[1:])]
        seam = abs(ear[0] - ear[-1]) if loops else max(abs(ear[0]), abs(ear[-1]))
        if max(map(abs, ear)) > 0.9:
            sys.exit(f"{name} is too loud")
        if seam > (max(steps) if loops else 0.01):
            sys.exit(f"{name} clicks")


def wav(ears):
    samples = array.array("h", (round(sample * FULL) for frame in zip(*ears) for sample in frame))
    if sys.byteorder == "big":
        samples.byteswap()
    out = io.BytesIO()
    with wave.open(out, "wb") as file:
        file.setnchannels(len(ears))
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(samples.tobytes())
    return out.getvalue()


def check_events(project):
    known = set(project["sounds"]) | {sound["kind"] for sound in project["sounds"].values()}
    for event, actions in project["events"].items():
        for target in actions.values():
            if target not in known:
                sys.exit(f"{event} means {target}, which is no sound and no kind of sounds")


def main():
    project, folder = json.loads(pathlib.Path(sys.argv[1]).read_text()), pathlib.Path(sys.argv[2])
    check_events(project)
    banks = {}
    for name, facts in project["sounds"].items():
        ears = maker(name)()
        check(name, ears, facts.get("loops"))
        banks.setdefault(name.split("/")[0], {})[name] = wav(ears)
    built_in, packages = folder / "Streaming/Sounds", folder / "Packs/StreamingAssets"
    for place in built_in / BUILT_IN, packages:
        shutil.rmtree(place, ignore_errors=True)  # sounds that are no longer named
        place.mkdir(parents=True)
    for name, content in banks.pop(BUILT_IN).items():
        (built_in / name).write_bytes(content)
    for bank, files in banks.items():
        with zipfile.ZipFile(packages / f"{bank}.pck", "w") as package:
            for name, content in files.items():
                package.writestr(zipfile.ZipInfo(name), content)


main()
