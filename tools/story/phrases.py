"""Where a spoken line breaks. Left to the width alone, it would do so in the middle of a phrase."""
import re
import unicodedata

BUBBLE, COMIC = {"EN": 32, "FA": 37}, {"EN": 42, "FA": 46}  # letters that a row holds
OPENERS = "و", "که", "تا", "ولی", "یا", "and", "but", "that", "to"
FOLLOWERS = "رو", "هم"  # they lean on the word before
LEADERS = "از", "به", "با", "توی", "روی", "واسه", "یه", "دو", "سه", "چند", "این", "اون", "هر", "a", "the", *OPENERS
UNSURE, FAIR = 4, 24  # a line so near the limit may not fit: it is broken if that does less harm than this
NO_BREAK = "\u00a0"


def _width(text):
    return sum(unicodedata.category(letter) not in ("Mn", "Cf") for letter in text)


def _harm(before, after):
    """Of a break between two words, in letters by which the rows may differ to avoid it."""
    if re.search("[.!?؟…:؛][»\"]?$", before):
        return 0
    if before[-1] in ",،":
        return 10
    if before in LEADERS or after in FOLLOWERS or before[-1] in "\u0650\u0654":  # the two signs of an ezafe
        return 60
    return 20 if after in OPENERS else 30


def broken(text, room):
    """In two rows where it needs two. What needs more is left to the label."""
    words, choices = re.split(" +", text), []
    if _width(text) <= room - UNSURE:
        return text
    for at in range(1, len(words)):
        first, second = " ".join(words[:at]), " ".join(words[at:])
        if max(_width(first), _width(second)) <= room:
            choices.append((_harm(words[at - 1], words[at]) + abs(_width(first) - _width(second)), f"{first}\\n{second}"))
    if _width(text) <= room:
        choices.append((FAIR, text))
    return min(choices)[1] if choices else text


def bound(title):
    """For labels of several widths, which must break it themselves."""
    return re.sub(f" (?=({'|'.join(FOLLOWERS)}) )", NO_BREAK, title)
