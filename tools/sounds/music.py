"""Loops for the background. Notes ring on from the end into the beginning, so that nobody hears where a loop begins."""
import copy
import functools

from instruments import air, bass, chirp, count, drum, kalimba, marimba, pad, pitch, santur, wood

ECHOES = [(0.031, 0.20), (0.047, 0.17), (0.071, 0.14), (0.109, 0.11), (0.163, 0.08), (0.241, 0.05)]  # a small room
WALLS = [(0.09, 0.16), (0.21, 0.14), (0.36, 0.12), (0.54, 0.07)]  # a courtyard


class Loop:
    def __init__(self, beats, per_minute):
        self.beat, self.bars = 60 / per_minute, beats // 4
        self.length = count(beats * self.beat)
        self.ears = [[0.0] * self.length, [0.0] * self.length]
        self.known = {}

    def play(self, player, note, beat, loudness, side=0.5, *more):
        key = (player, note, *more)
        if key not in self.known:
            self.known[key] = player(pitch(note), *more)
        self.add(self.known[key], beat, loudness, side)

    def add(self, samples, beat, loudness, side=0.5):
        start = count(beat * self.beat)
        for ear, share in zip(self.ears, (1 - side, side)):
            loud = 2 * share * loudness
            fits = self.length - start
            for at, part in ((start, samples[:fits]), (0, samples[fits:])):
                ear[at:at + len(part)] = [old + loud * new for old, new in zip(ear[at:at + len(part)], part)]

    def again(self):
        """The same so far, to be played on in another way."""
        other = copy.copy(self)
        other.ears = [list(ear) for ear in self.ears]
        return other

    def rhythm(self, samples, strokes, side=0.5):
        """In every bar: (beat, loudness)."""
        for bar in range(self.bars):
            for beat, loudness in strokes:
                self.add(samples, 4 * bar + beat, loudness, side)

    def picking(self, player, bars, order, loudness, side):
        """Each bar's chord as eighths, its notes in that order; "-" rests."""
        for bar, notes in enumerate(bars):
            for step, place in enumerate(order):
                if place != "-":
                    self.play(player, notes.split()[int(place)], 4 * bar + step / 2, loudness, side)

    def basses(self, roots, strokes):
        for bar, root in enumerate(roots.split()):
            for beat, loudness in strokes:
                self.play(bass, root, 4 * bar + beat, loudness)

    def tune(self, player, notes, loudness, side=0.5):
        """"E5/1.5 -/.5": note or pause, and its beats."""
        at = 0
        for word in notes.split():
            note, beats = word.split("/")
            if note != "-":
                self.play(player, note, at, loudness, side)
            at += float(beats)

    def chords(self, bars, loudness):
        for bar, notes in enumerate(bars):
            for place, note in enumerate(notes.split()):
                self.play(pad, note, 4 * bar, loudness, 0.3 + 0.2 * place, 5 * self.beat)

    def finish(self, peak, echoes=ECHOES):
        wet = []
        for ear, late in zip(self.ears, (0, 0.007)):
            out = ear
            for seconds, loudness in echoes:
                back = count(seconds + late)
                out = [a + loudness * b for a, b in zip(out, ear[-back:] + ear[:-back])]
            wet.append(out)
        highest = max(max(map(abs, ear)) for ear in wet)
        return [[sample * peak / highest for sample in ear] for ear in wet]


CALM = ["E4 G4 C4", "E4 A4 C4", "F4 A4 C4", "D4 G4 B3", "E4 G4 C4", "E4 G4 B3", "F4 A4 C4", "F4 G4 B3",
        "F4 A4 C4", "E4 G4 C4", "D4 F4 A3", "E4 A4 C4", "F4 A4 C4", "E4 G4 C4", "D4 F4 A3", "D4 G4 B3"]
TENSE = ["E4 A4 C4", "F4 A4 C4", "D4 F4 A3", "E4 G4 B3", "E4 A4 C4", "E4 G4 C4", "D4 F4 A3", "E4 G4 B3"] * 2


def board(chords, roots):
    """What every level's music stands on. All of them are equally long, so that one can blend into another."""
    loop = Loop(64, 112)
    loop.chords(chords, 0.035)
    loop.basses(roots, ((0, 0.5), (1.5, 0.3), (2, 0.4), (3.5, 0.25)))
    loop.rhythm(air(0.07, 0.45, 0.2, seed=9), [(step / 2, 0.04 if step % 2 else 0.02) for step in range(8)], 0.65)
    return loop


@functools.cache
def usual():
    """Light and busy, for thinking and swapping. Its second half leaves more room."""
    loop = board(CALM, "C3 A2 F2 G2 C3 E3 F2 G2 F2 C3 D3 A2 F2 C3 D3 G2")
    loop.tune(marimba, "E5/.5 G5/.5 C6/1 A5/.5 G5/.5 E5/1  C5/.5 E5/.5 A5/1 G5/1.5 -/.5 "
                       "F5/.5 A5/.5 C6/1 A5/.5 G5/.5 F5/1  D5/.5 G5/.5 B5/1 D6/1 -/1 "
                       "E5/.5 G5/.5 C6/1 E6/.5 D6/.5 C6/1  B5/.5 G5/.5 E5/1 G5/1.5 -/.5 "
                       "A5/.5 C6/.5 A5/.5 F5/.5 A5/1 C6/1  B5/.5 A5/.5 G5/.5 D5/.5 G5/1 -/1", 0.38, 0.42)
    loop.tune(kalimba, "-/2 E5/1 -/3 C5/1 -/3 A4/1 -/3 B4/1 -/3 G5/1 -/3 E5/1 -/3 C5/1 -/3 D5/1 -/1", 0.2, 0.7)
    loop.tune(kalimba, "-/32 A5/1.5 G5/.5 F5/2  G5/1.5 E5/.5 C5/2  D5/.5 E5/.5 F5/1 A5/2  E5/4 "
                       "A5/1.5 C6/.5 A5/2  G5/1.5 E5/.5 G5/2  F5/.5 E5/.5 D5/1 F5/2  D5/2 B4/1 D5/1", 0.38, 0.45)
    return loop


@functools.cache
def hard():
    """The same pace in minor: it furrows its brow, and no more."""
    loop = board(TENSE, "A2 F2 D3 E3 A2 C3 D3 E3 " * 2)
    loop.tune(marimba, "A4/.5 C5/.5 E5/1 -/.5 E5/.5 D5/.5 C5/.5  F5/1 E5/.5 C5/.5 A4/2 "
                       "D5/.5 F5/.5 A5/1 -/.5 A5/.5 G5/.5 F5/.5  E5/1.5 G5/.5 B4/2 "
                       "A4/.5 C5/.5 E5/1 A5/1 G5/1  E5/1 G5/.5 E5/.5 C5/2 "
                       "D5/.5 E5/.5 F5/1 E5/.5 D5/.5 A4/1  B4/1 E5/3", 0.38, 0.42)
    loop.tune(santur, "-/32 E5/1.5 A5/.5 E5/2  F5/1.5 A5/.5 C5/2  D5/1 F5/1 A5/2  G5/2 E5/2 "
                      "C6/1.5 B5/.5 A5/2  G5/1.5 E5/.5 C5/2  F5/1 E5/1 D5/2  E5/2 B4/2", 0.32, 0.55)
    return loop


def lively(loop, chords):
    """When much pops, drums and strings join in."""
    loop = loop.again()
    loop.rhythm(drum(150), ((0, 0.3), (1.5, 0.2), (2, 0.26)), 0.45)
    loop.rhythm(wood(760, 0.08), ((1, 0.14), (2.75, 0.07), (3, 0.14), (3.5, 0.08)), 0.62)
    loop.picking(santur, chords, "20102010", 0.12, 0.3)
    return loop


@functools.cache
def home():
    """Calm and warm: plucked strings, and a tune that the kalimba hands to the santur."""
    loop = Loop(64, 84)
    chords = ["F4 A4 C4", "E4 G4 C4", "D4 F4 A3", "D4 F4 A#3", "F4 A4 C4", "E4 A4 C4", "D4 G4 A#3", "E4 G4 C4",
              "D4 F4 A#3", "F4 A4 C4", "D4 G4 A#3", "D4 F4 A3", "D4 F4 A#3", "F4 A4 C4", "D4 G4 A#3", "E4 G4 C4"]
    loop.chords(chords, 0.04)
    loop.basses("F2 C3 D3 A#2 F2 A2 G2 C3 A#2 F2 G2 D3 A#2 F2 G2 C3", ((0, 0.4), (2.5, 0.2)))
    loop.picking(kalimba, chords, "2010-010", 0.18, 0.35)
    loop.tune(kalimba, "A5/1.5 G5/.5 F5/2  G5/1 E5/1 C5/2  F5/1.5 G5/.5 A5/1 F5/1  D5/3 -/1 "
                       "C6/1.5 A5/.5 F5/2  E5/1 A5/1 C6/2  A#5/1.5 A5/.5 G5/1 D5/1  E5/1 G5/1 C5/2", 0.36, 0.58)
    loop.tune(santur, "-/32 D5/1 F5/.5 G5/.5 F5/2  A4/1 C5/.5 D5/.5 C5/2  A#4/1 D5/1 G5/1.5 F5/.5  D5/3 -/1 "
                      "F5/1 G5/.5 A5/.5 A#5/2  A5/1 G5/.5 F5/.5 C5/2  D5/1 G5/1 F5/.5 E5/.5 D5/1  E5/2 G5/2", 0.32, 0.6)
    return loop


def garden():
    """The same under the sky."""
    loop = home().again()
    for beat, frequency, side in ((6.3, 2400, 0.8), (14.6, 2900, 0.2), (27.2, 2600, 0.75), (46.4, 2300, 0.25),
                                  (47.1, 2800, 0.3), (58.5, 2500, 0.8)):
        loop.add(chirp(frequency), beat, 0.05, side)
    return loop.finish(0.45, WALLS)


def trip():
    """A stroll by the sea."""
    loop = Loop(32, 100)
    chords = ["G4 B4 D4", "G4 C5 E4", "G4 B4 D4", "F#4 A4 D4", "G4 B4 E4", "G4 C5 E4", "F#4 A4 D4", "G4 B4 D4"]
    loop.basses("G2 C3 G2 D3 E3 C3 D3 G2", ((0, 0.45), (2, 0.35)))
    for order in ("-0-00-0-", "-1-11-1-", "-2-22-2-"):
        loop.picking(santur, chords, order, 0.09, 0.35)
    loop.rhythm(drum(190), ((1, 0.12), (2.5, 0.1), (3, 0.14)), 0.65)
    loop.tune(marimba, "B4/.5 D5/1 G5/2.5  E5/.5 G5/1 E5/2.5  D5/.5 B4/1 D5/1.5 G5/1  A5/3 -/1 "
                       "B5/.5 G5/1 E5/2.5  G5/.5 E5/1 C5/2.5  D5/1 F#5/1 A5/1 F#5/1  G5/4", 0.4, 0.55)
    return loop.finish(0.45)


MUSIC = {
    "Match/theme.wav": lambda: usual().finish(0.46),
    "Match/theme_high.wav": lambda: lively(usual(), CALM).finish(0.56),
    "Match/hard.wav": lambda: hard().finish(0.46),
    "Match/hard_high.wav": lambda: lively(hard(), TENSE).finish(0.56),
    "Main/theme.wav": lambda: home().finish(0.45),
    "Main/theme_garden.wav": garden,
    "HawaiiTrip/theme.wav": trip,
}
