"""What all sounds are made of: wood, soft bells, warm basses and a little air. Samples are numbers between -1 and 1."""
import cmath
import math
import random

RATE = 22050  # nothing here is sharp enough to need more
NOTES = {name: at for at, name in enumerate("C C# D D# E F F# G G# A A# B".split())}


def pitch(note):
    """Hertz of "A4"."""
    return 440 * 2 ** ((NOTES[note[:-1]] - 9) / 12 + int(note[-1]) - 4)


def count(seconds):
    return int(seconds * RATE)


def struck(frequency, seconds, partials):
    """Something that is hit and rings out: partials are (ratio, loudness, seconds until it has nearly faded)."""
    out = [0.0] * count(seconds)
    for ratio, loudness, fades in partials:
        if frequency * ratio > 0.4 * RATE:
            continue
        turn = cmath.exp(complex(-4 / fades, 2 * math.pi * frequency * ratio) / RATE)
        at = complex(loudness, 0)
        for i in range(len(out)):
            out[i] += at.imag
            at *= turn
    return tail(out)


def marimba(frequency):
    return struck(frequency, 0.9, [(1, 0.8, 0.8), (2, 0.08, 0.4), (3.93, 0.24, 0.25), (9.5, 0.06, 0.06)])


def kalimba(frequency):
    return struck(frequency, 1.6, [(1, 0.7, 1.5), (2, 0.12, 0.7), (5.4, 0.07, 0.15)])


def bell(frequency):
    return struck(frequency, 1.1, [(1, 0.5, 1.0), (2.01, 0.22, 0.7), (3.02, 0.08, 0.4)])


def bass(frequency):
    """More overtones than ground, for a phone has no room for long waves."""
    return struck(frequency, 0.8, [(1, 0.5, 0.8), (2, 0.4, 0.6), (3, 0.2, 0.4), (4, 0.08, 0.2)])


def glide(start, end, seconds, bend=1.0):
    """A soft tone that slides from one pitch to another and fades."""
    out, phase, total = [], 0.0, count(seconds)
    for i in range(total):
        share = i / total
        phase += 2 * math.pi * (start + (end - start) * share ** bend) / RATE
        out.append(math.sin(phase) * math.exp(-4.5 * share))
    return tail(soften(out))


def air(seconds, dark, swell=0.0, seed=1):
    """Noise without its sharp part: dark is near 1. It swells up to that share of its length, then fades."""
    source, out, near, far, total = random.Random(seed), [], 0.0, 0.0, count(seconds)
    for i in range(total):
        near += (1 - dark) * (source.uniform(-1, 1) - near)
        far += (1 - dark) * (near - far)
        share = i / total
        loud = (share / swell) ** 2 if share < swell else math.exp(-5 * (share - swell) / (1 - swell))
        out.append(far * loud)
    return level(tail(soften(out)), 0.7)


def pad(frequency, seconds):
    """A chord's tone in the background, without beginning or end."""
    out, total = [], count(seconds)
    for i in range(total):
        turn = 2 * math.pi * frequency * i / RATE
        loud = math.sin(math.pi * i / total) ** 0.7
        out.append(loud * (math.sin(turn) + 0.35 * math.sin(1.003 * turn)))
    return out


def soften(samples, seconds=0.003):
    """No hard beginning."""
    for i in range(min(count(seconds), len(samples))):
        samples[i] *= i / count(seconds)
    return samples


def tail(samples, seconds=0.05):
    """No hard end."""
    length = min(count(seconds), len(samples))
    for i in range(length):
        samples[-1 - i] *= i / length
    return samples


def trimmed(samples, quiet):
    """Without the ringing that nobody hears: it would only take memory."""
    last = max(at for at, sample in enumerate(samples) if abs(sample) > quiet)
    return tail(samples[:last + count(0.05)], 0.04)


def level(samples, peak):
    highest = max(map(abs, samples))
    return [sample * peak / highest for sample in samples]


def mix(*parts):
    """Parts are (seconds from the beginning, loudness, samples)."""
    out = [0.0] * max(count(at) + len(samples) for at, _, samples in parts)
    for at, loudness, samples in parts:
        start = count(at)
        for i, sample in enumerate(samples, start):
            out[i] += loudness * sample
    return out


def santur(frequency):
    """A few strings to a note, never quite in tune with each other: that is the shimmer."""
    return struck(frequency, 1.4, [(1, 0.45, 1.3), (1.003, 0.3, 1.1), (2.002, 0.22, 0.8), (3.004, 0.1, 0.45),
                                   (4.01, 0.05, 0.25), (5.02, 0.02, 0.12)])


def glass(frequency):
    return struck(frequency, 0.5, [(1, 0.6, 0.45), (2.32, 0.2, 0.2), (4.25, 0.06, 0.08)])


def wood(frequency, seconds=0.12):
    return struck(frequency, seconds, [(1, 0.8, 0.5 * seconds), (2.4, 0.3, 0.25 * seconds), (4.1, 0.1, 0.1 * seconds)])


def drum(frequency):
    """A hand on a goblet drum."""
    return mix((0, 0.9, glide(1.6 * frequency, frequency, 0.22, 0.3)), (0, 0.1, air(0.04, 0.8)))


def drop(frequency):
    return glide(frequency, 2.2 * frequency, 0.09, 2)


def chirp(frequency):
    return mix(*((0.09 * at, 1, glide(frequency, 1.3 * frequency, 0.07, 0.6)) for at in range(3)))


def breeze(seconds, dark, seed=1):
    """Air that swells once and ends as it began, so that it can go round."""
    source, out, near, far, total = random.Random(seed), [], 0.0, 0.0, count(seconds)
    for i in range(total):
        near += (1 - dark) * (source.uniform(-1, 1) - near)
        far += (1 - dark) * (near - far)
        out.append(far * (0.35 + 0.65 * math.sin(math.pi * i / total) ** 2))
    return level(tail(soften(out, 0.02), 0.02), 0.7)


def scatter(player, low, high, times, seconds, seed=1):
    """So many small things within that time, each at a pitch of its own."""
    source = random.Random(seed)
    return mix(*((seconds * (at + source.random()) / times, source.uniform(0.4, 1), player(source.uniform(low, high)))
                 for at in range(times)))


def lasting(samples, seconds):
    return tail((samples + [0.0] * count(seconds))[:count(seconds)])
