"""Defines the structure of the server's state. Error messages say what is wrong, and where."""
import faults
import messages


def _need(holds, at, what):
    if not holds:
        raise ValueError(f"{at} must be {what}")


def _text(value, at):
    _need(isinstance(value, str), at, "a text")


def _flag(value, at):
    _need(isinstance(value, bool), at, "true or false")


def _anything(value, at):
    pass


def _whole(least=-(2**31)):
    """Checks a whole number that fits into an int32 field."""
    what = f"a whole number from {least} to {2**31 - 1}"
    return lambda value, at: _need(type(value) is int and least <= value < 2**31, at, what)


def _each(fits):
    def all_fit(value, at):
        _need(isinstance(value, list), at, "a list")
        for number, one in enumerate(value):
            fits(one, f"{at}[{number}]")

    return all_fit


def _named(fits):
    def all_fit(value, at):
        _need(isinstance(value, dict), at, "an object")
        for name, one in value.items():
            fits(one, f'{at}."{name}"')

    return all_fit


def _entry(needs, may_have):
    def all_fit(value, at):
        _need(isinstance(value, dict), at, "an object")
        for name in needs.keys() - value.keys():
            raise ValueError(f"{at} needs {name}")
        for name, one in value.items():
            if name not in needs | may_have:
                raise ValueError(f"{at} has an unknown member {name}")
            (needs | may_have)[name](one, f"{at}.{name}")

    return all_fit


def _message(kind, needs={}, may_have={}):
    """Checks a message of proto/ that may have additional entries for the server."""

    def fits(value, at):
        _need(isinstance(value, dict), at, "an object")
        own = needs.keys() | may_have.keys()
        _entry(needs, may_have)({name: one for name, one in value.items() if name in own}, at)
        try:
            messages.fill(getattr(messages, kind)(), {name: one for name, one in value.items() if name not in may_have})
        except ValueError as reason:
            raise ValueError(f"{at}: {reason}") from None

    return fits


def _faults(value, at):
    _text(value, at)
    try:
        faults.read([value])
    except ValueError as reason:
        raise ValueError(f"{at}: {reason}") from None


def _periods(value, at):
    _each(_whole(0))(value, at)
    _need(len(value) == 4 and sum(value) > 0, at, "the lengths of four periods")


def _day(value, at):
    _need(isinstance(value, list) and [*map(type, value)] == [str, int], at, "a chapter and a day")


MAIL = _message("MailData", {"Id": _whole()}, {"from_level": _whole(), "from_day": _day})

PLAYER = _entry({}, {
    "device": _text,
    "proved": _each(_text),
    "names": _each(_text),
    "shown_to": _each(_text),  # only in files of older servers
    "mails_read": _each(_whole()),
    "copy_of": _text,
    "force": _flag,
    "rename": _text,
    "record": _message("LoginResponse"),
    "social": _message("SocialInfo"),
    "ab_tests": _each(_message("ABTestInfo")),
    "mails": _each(MAIL),
    "daily_reward": _message("ProtoDailyRewardData"),
    "rewarded_login": _text,
    "league": _entry({"id": _text, "run": _whole(), "score": _whole(0)}, {"next": _text}),
})

FRIEND = _entry({}, {
    "lives_from": _each(_text),
    "asked_by": _each(_text),
    "shared_photos": _each(_text),
    "shared_on_days": _each(_whole()),
})

EVENT = _entry({"start": _whole(), "seconds": _periods},
               {"number": _whole(1), "lengths": _periods, "open_for": _whole(0), "told": _message("ActivityBaseInfo"),
                "finished": _named(_anything), "brings": _named(_text)})

STATE = _entry({
    "clock": _whole(0),
    "clock_shift": _whole(),
    "devices": _named(_whole(0)),
    "faults": _named(_faults),
    "settings": _message("SetGeneralSettingResponse"),
    "versions": _entry({"least": _text, "latest": _text, "cool_down": _whole(0)}, {}),
    "logins": _named(_text),
    "social_tokens": _named(_text),
    "players": _named(PLAYER),
    "chapters": _each(_text),
    "mails": _each(MAIL),
    "friends": _named(FRIEND),
    "events": _named(EVENT),
    "league": _entry({
        "ids": _each(_text),
        "promoted": _whole(0),
        "tables": _named(_named(_entry({"Name": _text, "Score": _whole(0)}, {}))),
        "best_rival": _whole(1),
        "rivals": _each(_text),
    }, {}),
    "coins_per_token": _whole(0),
    "questions": _each(_message("UserQuestionData")),
    "payments": _each(_message("PaymentCallbackRequest")),
}, {})
