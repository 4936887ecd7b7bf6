"""Loops for the background. Notes ring on from the end into the beginning, so that nobody hears where a loop begins."""
from instruments import RATE, air, bass, count, kalimba, level, marimba, pad, pitch

ECHOES = [(0.031, 0.20), (0.047, 0.17), (0.071, 0.14), (0.109, 0.11), (0.163, 0.08), (0.241, 0.05)]  # a small room


class Loop:
    def __init__(self, beats, per_minute):
        self.beat = 60 / per_minute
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
            for i, sample in enumerate(samples, start):
                ear[i % self.length] += loud * sample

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

    def finish(self, peak):
        wet = []
        for ear, late in zip(self.ears, (0, 0.007)):
            out = ear
            for seconds, loudness in ECHOES:
                back = count(seconds + late)
                out = [a + loudness * b for a, b in zip(out, ear[-back:] + ear[:-back])]
            wet.append(out)
        highest = max(max(map(abs, ear)) for ear in wet)
        return [[sample * peak / highest for sample in ear] for ear in wet]


def match():
    """Light and busy, for thinking and swapping."""
    loop = Loop(32, 112)
    roots = "C3 A2 F2 G2 C3 E3 F2 G2".split()
    loop.chords(["E4 G4 C4", "E4 A4 C4", "F4 A4 C4", "D4 G4 B3", "E4 G4 C4", "E4 G4 B3", "F4 A4 C4", "F4 G4 B3"], 0.035)
    for bar, root in enumerate(roots):
        for beat, loudness in ((0, 0.5), (1.5, 0.3), (2, 0.4), (3.5, 0.25)):
            loop.play(bass, root, 4 * bar + beat, loudness)
    shaker = air(0.07, 0.25, 0.2, seed=9)
    for step in range(64):
        loop.add(shaker, step / 2, 0.05 if step % 2 else 0.025, 0.65)
    loop.tune(marimba, "E5/.5 G5/.5 C6/1 A5/.5 G5/.5 E5/1  C5/.5 E5/.5 A5/1 G5/1.5 -/.5 "
                       "F5/.5 A5/.5 C6/1 A5/.5 G5/.5 F5/1  D5/.5 G5/.5 B5/1 D6/1 -/1 "
                       "E5/.5 G5/.5 C6/1 E6/.5 D6/.5 C6/1  B5/.5 G5/.5 E5/1 G5/1.5 -/.5 "
                       "A5/.5 C6/.5 A5/.5 F5/.5 A5/1 C6/1  B5/.5 A5/.5 G5/.5 D5/.5 G5/1 -/1", 0.42, 0.42)
    loop.tune(kalimba, "-/2 E5/1 -/3 C5/1 -/3 A4/1 -/3 B4/1 -/3 G5/1 -/3 E5/1 -/3 C5/1 -/3 D5/1 -/1", 0.2, 0.7)
    return loop.finish(0.5)


def home():
    """Calm and warm, for the garden and the rooms."""
    loop = Loop(32, 84)
    loop.chords(["F4 A4 C4", "E4 G4 C4", "D4 F4 A3", "D4 F4 A#3",
                 "F4 A4 C4", "E4 A4 C4", "D4 G4 A#3", "E4 G4 C4"], 0.05)
    for bar, root in enumerate("F2 C3 D3 A#2 F2 A2 G2 C3".split()):
        loop.play(bass, root, 4 * bar, 0.45)
        loop.play(bass, root, 4 * bar + 2.5, 0.25)
    for bar, notes in enumerate(("F4 C5 A4 C5", "E4 C5 G4 C5", "D4 A4 F4 A4", "D4 A#4 F4 A#4",
                                 "F4 C5 A4 C5", "E4 C5 A4 C5", "D4 A#4 G4 A#4", "E4 C5 G4 A#4")):
        for step, note in enumerate(notes.split() * 2):
            loop.play(kalimba, note, 4 * bar + step / 2, 0.2, 0.35)
    loop.tune(kalimba, "A5/1.5 G5/.5 F5/2  G5/1 E5/1 C5/2  F5/1.5 G5/.5 A5/1 F5/1  D5/3 -/1 "
                       "C6/1.5 A5/.5 F5/2  E5/1 A5/1 C6/2  A#5/1.5 A5/.5 G5/1 D5/1  E5/1 G5/1 C5/2", 0.4, 0.58)
    return loop.finish(0.45)


MUSIC = {"Match/theme.wav": match, "Main/theme.wav": home}
