"""Short sounds, by file and in one scale, so that they please together and beside the music."""
from instruments import (air, bell, breeze, chirp, drop, drum, glass, glide, kalimba, lasting, level, marimba, mix,
                         pitch, santur, scatter, struck, trimmed, wood)

SCALE = "C5 D5 E5 G5 A5 C6 D6 E6".split()  # each further match of a chain is a step higher
HEADROOM = 0.75  # a dozen of them sound at once in a cascade, and their sum must not distort


def tap():
    return mix((0, 1, struck(620, 0.09, [(1, 0.7, 0.05), (2.7, 0.2, 0.02)])), (0, 0.12, air(0.03, 0.5)))


def run(player, notes, step, loudness=0.8):
    return mix(*((at * step, loudness, player(pitch(note))) for at, note in enumerate(notes.split())))


def match(note):
    return mix((0, 0.9, marimba(pitch(note))), (0, 0.3, glide(300, 620, 0.07)))


def crack():
    plank = struck(440, 0.2, [(1, 0.6, 0.14), (2.3, 0.5, 0.1), (4.1, 0.2, 0.05)])
    return mix((0, 0.7, plank), (0.015, 0.5, air(0.16, 0.7, seed=5)))


def boom(seconds):
    """Round and low, more a big drum than a bang. A phone plays nothing so low: the puff and the knock are for it."""
    return mix((0, 0.6, glide(520, 110, seconds, 0.6)), (0, 0.35, air(1.2 * seconds, 0.93, seed=3)),
               (0, 0.75, air(seconds, 0.7, seed=6)), (0, 0.45, wood(640, 0.5 * seconds)))


def blast():
    return mix((0, 0.9, boom(0.9)), (0.12, 0.3, run(bell, "G6 E6 C6 G5", 0.07)))


def whoosh():
    return mix((0, 0.8, air(0.55, 0.7, 0.25, seed=7)), (0, 0.4, glide(440, 1300, 0.4)))


def blow(weight):
    return mix((0, 0.5, drum(260 / weight)), (0, 0.9, wood(620, 0.3 * weight)), (0.01, 0.6, air(0.2 * weight, 0.65, seed=5)))


def swing(seconds):
    return air(seconds, 0.75, 0.85, seed=12)


def winding_up(notes, seconds):
    """Ever louder, until something goes off."""
    notes = notes.split()
    return mix(*((seconds * at / len(notes), 0.3 + 0.7 * at / len(notes), glass(pitch(note))) for at, note in enumerate(notes)))


def fanfare(notes, step, chord):
    return mix((0, 0.7, run(marimba, notes, step)), (step * len(notes.split()), 0.5, run(bell, chord, 0.02)))


def ticking(high, low):
    return lasting(mix((0.01, 1, wood(high, 0.06)), (1.01, 0.8, wood(low, 0.06))), 2)


def simmering(low, high, seed):
    return mix((0, 0.25, breeze(3, 0.8, seed)), (0.05, 0.6, scatter(drop, low, high, 16, 2.7, seed)))


# Hammers and pairs of special pieces are heard from their first stir: the strike comes when the picture's does.
SOUNDS = {  # loudest point, and how it is made
    "Global/click.wav": (0.45, tap),
    "Global/open.wav": (0.4, lambda: mix((0, 0.5, air(0.22, 0.86, 0.5)), (0.05, 0.5, run(marimba, "G4 C5", 0.06)))),
    "Global/close.wav": (0.4, lambda: mix((0, 0.5, air(0.2, 0.9, 0.2)), (0, 0.5, run(marimba, "C5 G4", 0.06)))),
    "Global/coin.wav": (0.4, lambda: run(bell, "E6 A6", 0.07)),
    "Global/star.wav": (0.45, lambda: run(bell, "C6 E6 G6 C7", 0.06)),
    "Global/nope.wav": (0.4, lambda: run(marimba, "A4 F4", 0.09)),
    "Global/knock.wav": (0.4, lambda: wood(520)),
    "Global/swish.wav": (0.24, lambda: air(0.32, 0.86, 0.4, seed=2)),
    "Global/page.wav": (0.2, lambda: air(0.16, 0.7, 0.3, seed=4)),
    "Global/note.wav": (0.34, lambda: run(kalimba, "G5 C6", 0.09)),
    "Global/down.wav": (0.34, lambda: run(kalimba, "E5 C5", 0.16)),
    "Global/coins.wav": (0.38, lambda: run(glass, "E6 G6 E6 A6 G6 C7", 0.055)),
    "Global/gift.wav": (0.45, lambda: mix((0, 0.6, drop(330)), (0.08, 0.7, run(santur, "C5 E5 G5 C6 E6 G6", 0.055)))),
    "Global/done.wav": (0.45, lambda: fanfare("G5 A5", 0.1, "C6 E6")),
    "Global/title.wav": (0.45, lambda: run(santur, "F4 A4 C5 F5 G5 A5 C6", 0.15)),
    "Global/twinkle.wav": (0.12, lambda: lasting(run(glass, "C6 G6 E6 A6", 0.22), 1.2)),
    "Global/begin.wav": (0.5, lambda: run(kalimba, "C5 E5 G5 C6", 0.11)),
    "Global/win.wav": (0.55, lambda: fanfare("C5 E5 G5 C6 G5 C6 E6", 0.11, "C6 E6 G6")),
    "Global/lose.wav": (0.45, lambda: run(kalimba, "E5 C5 B4 A4", 0.22)),
    **{f"Match/match{at}.wav": (0.5, lambda note=note: match(note)) for at, note in enumerate(SCALE, 1)},
    "Match/land.wav": (0.22, lambda: struck(410, 0.12, [(1, 0.8, 0.07), (2.4, 0.3, 0.03)])),
    "Match/pop.wav": (0.5, lambda: mix((0, 0.9, glide(560, 1200, 0.09, 2)), (0, 0.15, air(0.04, 0.6)))),
    "Match/crack.wav": (0.5, crack),
    "Match/rocket.wav": (0.55, whoosh),
    "Match/rockets.wav": (0.65, lambda: mix((0, 0.35, swing(0.35)), (0.33, 0.6, boom(0.3)), (0.35, 1, whoosh()))),
    "Match/salvos.wav": (0.65, lambda: mix((0.08, 0.9, boom(0.5)), (0.1, 0.8, whoosh()), (0.58, 0.6, boom(0.3)), (0.6, 0.9, whoosh()))),
    "Match/burst.wav": (0.7, lambda: boom(0.5)),
    "Match/blast.wav": (0.7, blast),
    "Match/bombs.wav": (0.75, lambda: mix((0, 0.3, swing(0.8)), (0, 0.2, winding_up("C5 D5 E5 G5 A5", 0.7)), (0.8, 1, blast()))),
    "Match/rainbows.wav": (0.75, lambda: mix((0, 0.4, winding_up(" ".join(SCALE) + " G6 A6 C7", 1.3)), (1.4, 1, blast()))),
    "Match/plane.wav": (0.36, lambda: mix((0, 0.8, air(0.6, 0.76, 0.5, seed=11)), (0.05, 0.3, glide(660, 990, 0.5)))),
    "Match/spin.wav": (0.35, lambda: winding_up("C5 E5 G5 D5 G5 A5 E5 A5 C6 G5 C6 D6 A5 D6 E6 C6 E6 G6", 1.8)),
    "Match/special.wav": (0.42, lambda: mix((0, 0.5, glide(400, 1200, 0.16)), (0.08, 0.6, run(bell, "G5 C6", 0.06)))),
    **{f"Match/collect{at}.wav": (0.3, lambda note=note: glass(pitch(note))) for at, note in enumerate(SCALE[3:], 1)},
    "Match/ice.wav": (0.38, lambda: mix((0, 0.8, scatter(glass, 1500, 2700, 5, 0.12)), (0, 0.2, air(0.08, 0.5)))),
    "Match/chain.wav": (0.35, lambda: scatter(glass, 900, 1500, 4, 0.16, 2)),
    "Match/clink.wav": (0.25, lambda: glass(pitch("A5"))),
    "Match/squish.wav": (0.4, lambda: mix((0, 0.9, glide(520, 210, 0.14)), (0.07, 0.7, drop(260)))),
    "Match/bubbles.wav": (0.36, lambda: scatter(drop, 380, 720, 5, 0.28, 3)),
    "Match/rustle.wav": (0.26, lambda: scatter(lambda dark: air(0.11, dark), 0.6, 0.8, 3, 0.14)),
    "Match/hammer.wav": (0.7, lambda: mix((0.1, 0.25, swing(0.35)), (0.45, 1, blow(1)))),
    "Match/sledge.wav": (0.75, lambda: mix((0.15, 0.25, swing(0.45)), (0.6, 1, blow(1.5)), (0.62, 0.7, whoosh()))),
    "Match/shuffle.wav": (0.36, lambda: scatter(wood, 420, 900, 14, 0.7, 4)),
    "Match/warp.wav": (0.24, lambda: mix((0, 1, glide(900, 450, 0.12)), (0.09, 1, glide(500, 1100, 0.14)))),
    "Match/box.wav": (0.34, lambda: run(bell, "G6 E6 C6 E6", 0.12)),
    "Match/wind.wav": (0.22, lambda: breeze(1.4, 0.93, 6)),
    "Match/purr.wav": (0.08, lambda: lasting(scatter(drop, 200, 320, 4, 1.3, 5), 1.6)),
    "Main/build.wav": (0.45, lambda: mix((0, 0.7, scatter(wood, 300, 420, 3, 0.42)),
                                         (0.45, 0.7, run(santur, "F5 A5 C6 F6", 0.07)))),
    "Main/locked.wav": (0.35, lambda: mix((0, 1, wood(420, 0.16)), (0.13, 0.8, wood(380, 0.16)))),
    "Main/mail.wav": (0.38, lambda: run(bell, "A5 F5", 0.24)),
    "Main/snow.wav": (0.3, lambda: scatter(glass, 2000, 2900, 9, 0.5, 7)),
    "Main/drone.wav": (0.2, lambda: mix((0, 0.7, air(1.4, 0.9, 0.5, seed=8)), (0.4, 0.25, glide(330, 280, 1)))),
    **{f"Main/wood{at}.wav": (0.16, lambda at=at: wood(190 + 25 * at, 0.1)) for at in (1, 2, 3)},
    **{f"Main/stone{at}.wav": (0.12, lambda at=at: wood(480 + 50 * at, 0.06)) for at in (1, 2)},
    **{f"Main/grass{at}.wav": (0.09, lambda at=at: air(0.13, 0.75, 0.2, at)) for at in (1, 2)},
    "Main/carpet.wav": (0.1, lambda: air(0.1, 0.96, 0.15)),
    "Main/bark.wav": (0.3, lambda: mix(*((at, 1, mix((0, 1, glide(520, 330, 0.13)), (0, 0.4, glide(1040, 660, 0.1))))
                                         for at in (0, 0.19)))),
    "Main/chirp.wav": (0.18, lambda: chirp(2300)),
    "Lobby/clock.wav": (0.1, lambda: ticking(880, 740)),
    "Livingroom/samovar.wav": (0.1, lambda: simmering(300, 520, 1)),
    "Kitchen/pot.wav": (0.1, lambda: simmering(180, 340, 2)),
    "Lounge/fire.wav": (0.1, lambda: mix((0, 0.5, breeze(3, 0.97)),
                                         (0, 0.6, scatter(lambda high: wood(high, 0.06), 900, 2200, 9, 2.8)))),
    "Garden/pool.wav": (0.13, lambda: simmering(520, 1100, 3)),
    "Gym/metronome.wav": (0.1, lambda: ticking(1100, 1100)),
    "HawaiiTrip/car.wav": (0.16, lambda: lasting(scatter(drum, 120, 135, 12, 1.2), 1.3)),
    "HawaiiTrip/horn.wav": (0.36, lambda: run(marimba, "E5 C5 E5 C5", 0.09)),
    "HawaiiTrip/build.wav": (0.45, lambda: mix((0, 0.7, scatter(drum, 160, 260, 4, 0.4)),
                                               (0.45, 0.7, run(kalimba, "G5 B5 D6", 0.08)))),
    "HawaiiTrip/splash.wav": (0.36, lambda: mix((0, 0.5, air(0.5, 0.8, 0.1)), (0, 0.7, scatter(drop, 400, 900, 6, 0.4)))),
    "HawaiiTrip_02/unlock.wav": (0.45, lambda: fanfare("G4 B4 D5 G5", 0.09, "G5 B5 D6")),
    "Rocket/fireworks.wav": (0.42, lambda: mix((0, 0.3, glide(500, 1400, 0.4)), (0.4, 0.7, boom(0.4)),
                                               (0.5, 0.35, scatter(glass, 1600, 2800, 8, 0.7)))),
    "Rocket/truck.wav": (0.2, lambda: scatter(drum, 110, 130, 9, 0.9, 2)),
    "SafeBox/lock.wav": (0.4, lambda: mix((0, 0.7, scatter(wood, 900, 1100, 5, 0.35)), (0.42, 0.7, bell(pitch("C6"))))),
}


def make(name, loops):
    peak, maker = SOUNDS[name]
    return [level(maker(), peak) if loops else level(trimmed(level(maker(), 1), 0.025), peak * HEADROOM)]
