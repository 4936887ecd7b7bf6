"""Breaks spoken lines into rows. Breaking by width alone would often separate words that belong together."""
import re
import unicodedata

BUBBLE, COMIC = {"EN": 32, "FA": 37}, {"EN": 42, "FA": 46}  # letters per row
OPENERS = "و", "که", "تا", "ولی", "یا", "and", "but", "that", "to"
FOLLOWERS = "رو", "هم"  # these words must stay in the same row as the word before them
LEADERS = "از", "به", "با", "توی", "روی", "واسه", "یه", "دو", "سه", "چند", "این", "اون", "هر", "a", "the", *OPENERS
# A text may be too long for a row if it would leave at most UNSURE letters free. It is then broken into two rows, but
# only if there is a good place for the break: one that costs less than FAIR, see break_text().
UNSURE, FAIR = 4, 24
NO_BREAK = "\u00a0"


def _width(text):
    return sum(unicodedata.category(letter) not in ("Mn", "Cf") for letter in text)


def _break_penalty(before, after):
    """Returns how bad a break between two words is, as the number of letters by which the rows may differ to avoid it."""
    if re.search("[.!?؟…:؛][»\"]?$", before):
        return 0
    if before[-1] in ",،":
        return 10
    # signs of an ezafe, which connects a word to the next one
    if before in LEADERS or after in FOLLOWERS or before[-1] in "\u0650\u0654":
        return 60
    return 20 if after in OPENERS else 30


def break_text(text, room):
    """Breaks the text into two rows if it doesn't fit into one. The label itself breaks longer texts."""
    words, choices = re.split(" +", text), []
    if _width(text) <= room - UNSURE:
        return text
    for at in range(1, len(words)):
        first, second = " ".join(words[:at]), " ".join(words[at:])
        if max(_width(first), _width(second)) <= room:
            choices.append((_break_penalty(words[at - 1], words[at]) + abs(_width(first) - _width(second)), f"{first}\\n{second}"))
    if _width(text) <= room:
        choices.append((FAIR, text))
    return min(choices)[1] if choices else text


def bind_short_words(title):
    """Adds non-breaking spaces, for labels of different widths that break their text themselves."""
    return re.sub(f" (?=({'|'.join(FOLLOWERS)}) )", NO_BREAK, title)
