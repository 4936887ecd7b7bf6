"""Short sounds, by file and in one scale, so that they please together and beside the music."""
from instruments import air, bell, glide, kalimba, level, marimba, mix, pitch, struck

SCALE = "C5 D5 E5 G5 A5 C6 D6 E6".split()  # each further match of a chain is a step higher


def tap():
    return mix((0, 1, struck(620, 0.09, [(1, 0.7, 0.05), (2.7, 0.2, 0.02)])), (0, 0.12, air(0.03, 0.5)))


def run(player, notes, step, loudness=0.8):
    return mix(*((at * step, loudness, player(pitch(note))) for at, note in enumerate(notes.split())))


def match(note):
    return mix((0, 0.9, marimba(pitch(note))), (0, 0.3, glide(300, 620, 0.07)))


def crack():
    wood = struck(330, 0.2, [(1, 0.6, 0.09), (2.3, 0.4, 0.05), (4.1, 0.2, 0.03)])
    return mix((0, 0.7, wood), (0.015, 0.5, air(0.16, 0.7, seed=5)))


SOUNDS = {  # loudest point, and how it is made
    "Global/click.wav": (0.45, tap),
    "Global/open.wav": (0.4, lambda: mix((0, 0.5, air(0.22, 0.86, 0.5)), (0.05, 0.5, run(marimba, "G4 C5", 0.06)))),
    "Global/close.wav": (0.4, lambda: mix((0, 0.5, air(0.2, 0.9, 0.2)), (0, 0.5, run(marimba, "C5 G4", 0.06)))),
    "Global/coin.wav": (0.4, lambda: run(bell, "E6 A6", 0.07)),
    "Global/star.wav": (0.45, lambda: run(bell, "C6 E6 G6 C7", 0.06)),
    **{f"Match/match{at}.wav": (0.5, lambda note=note: match(note)) for at, note in enumerate(SCALE, 1)},
    "Match/nope.wav": (0.4, lambda: run(marimba, "E4 C4", 0.09)),
    "Match/land.wav": (0.22, lambda: struck(410, 0.12, [(1, 0.8, 0.07), (2.4, 0.3, 0.03)])),
    "Match/pop.wav": (0.5, lambda: mix((0, 0.9, glide(380, 900, 0.09, 2)), (0, 0.15, air(0.04, 0.6)))),
    "Match/crack.wav": (0.5, crack),
    "Match/rocket.wav": (0.5, lambda: mix((0, 0.8, air(0.55, 0.8, 0.35, seed=7)), (0, 0.3, glide(260, 980, 0.4)))),
    "Match/burst.wav": (0.6, lambda: mix((0, 0.7, glide(420, 90, 0.5, 0.5)), (0, 0.9, air(0.6, 0.82, seed=3)))),
    "Match/begin.wav": (0.5, lambda: run(kalimba, "C5 E5 G5 C6", 0.11)),
    "Match/win.wav": (0.55, lambda: mix((0, 0.7, run(marimba, "C5 E5 G5 C6 G5 C6 E6", 0.11)),
                                        (0.77, 0.5, run(bell, "C6 E6 G6", 0.02)))),
    "Match/lose.wav": (0.45, lambda: run(kalimba, "G4 E4 D4 C4", 0.22)),
}


def make(name):
    peak, maker = SOUNDS[name]
    return [level(maker(), peak)]
