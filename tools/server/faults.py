"""How an answer is spoilt: by the first parts of the path, so that a base address can ask for it, by a header, or
under "faults" in the server's state, for the paths that begin so ("" for all).

    /~slow=200/~cut=10/fetchUserData        Fault: slow=200, cut=10        {"fetchUserData": "slow=200, cut=10"}

late=MS    the server takes the request so many milliseconds later
slow=MS    each tenth of the body comes MS milliseconds later
rate=N     the body comes at N bytes a second
status=N   this status instead of the answer
code=N     the message carries this return code; when that refuses, nothing is changed
bare       a message that says OK comes without its header, as other servers may send it
page       a sign-in page comes instead, as on a public network
wrong      every byte of the body is another one
unsized    the length is not told
sized=N    the length is told as N
cut=N      the connection ends after N bytes of the body
stall=N    nothing more comes after N bytes of the body
silent     nothing ever comes
noranges   files come whole, and no ranges are offered
whole      files come whole, though ranges are offered

A game without a window waits its frames, not our time, for what is late, slow or silent.
"""
import re
import time

import world
from answers import Reply

# By the list above: whether it takes a number.
_KNOWN = {name: bool(number) for name, number in re.findall(r"^(\w+)(=\w+)?  +", __doc__, re.MULTILINE)}


def read(texts):
    """{name: value} of what they ask for, commas between."""
    asked = {}
    for one in ",".join(texts).split(","):
        name, _, value = one.strip().partition("=")
        if not name:
            continue
        if name not in _KNOWN:
            raise ValueError(f"there is no fault {name}, but {', '.join(_KNOWN)}")
        if _KNOWN[name] != (value.isdecimal() and len(value) < 19) or (name, value) == ("rate", "0"):
            raise ValueError(f"{name} takes {'a number' if _KNOWN[name] else 'nothing'}")
        asked[name] = value
    return asked


def split(path, header):
    """The path without its faults, and all faults asked for."""
    parts = path.lstrip("/").split("/")
    asked = [header]
    while parts and parts[0].startswith("~"):
        asked.append(parts.pop(0)[1:])
    path = "/".join(parts)
    with world.lock:
        asked += [standing for start, standing in world.state["faults"].items() if path.startswith(start) and path != "state"]
    return path, read(asked)


def take_pauses(asked):
    """Out of what was asked for: the seconds before such a game hears anything, and those that the body takes then."""
    return int(asked.pop("late", 0)) / 1000, int(asked.pop("slow", 0)) / 100


def _fall_silent(handler):
    handler.close_connection = True
    handler.rfile.read(1)  # until the other end leaves


def send(handler, reply, asked, pause=None):
    """pause: what take_pauses gave, or none if the other end waits our time."""
    if "silent" in asked and pause is None:
        return _fall_silent(handler)
    if "page" in asked:
        reply = Reply(b"<html><body>Sign in to use this network</body></html>")
    if "status" in asked:
        reply = Reply(b"as asked", int(asked["status"]))
    body = reply.body
    if "wrong" in asked:
        body = bytes(byte ^ 0xFF for byte in body)
    seconds = len(body) / int(asked["rate"]) if "rate" in asked and handler.command != "HEAD" else 0
    most = 0 if "silent" in asked else int(asked.get("stall", len(body)))
    stalls = "silent" in asked or len(body) > most
    handler.send_response(reply.status)
    for name, value in reply.headers.items():
        handler.send_header(name, value)
    if pause is not None:
        late, slow = pause
        late, slow, seconds = "inf" if "silent" in asked else late, "inf" if stalls else slow + seconds, 0
        handler.send_header("Frames-Pause", f"{late} {slow}")
    if "unsized" in asked:
        handler.send_header("Connection", "close")
    elif "Content-Length" not in reply.headers:
        handler.send_header("Content-Length", asked.get("sized", str(len(body))))
    handler.end_headers()
    if handler.command == "HEAD":
        return
    if "cut" in asked:
        body = body[: int(asked["cut"])]
        handler.close_connection = True
    if stalls:
        body = body[:most]
        handler.close_connection = True
    gap = int(asked.get("slow", 0)) / 1000 + seconds / 10
    step = max(1, -(-len(body) // 10)) if gap else max(1, len(body))
    for start in range(0, len(body), step):
        time.sleep(gap)
        handler.wfile.write(body[start : start + step])
    if stalls and pause is None:
        _fall_silent(handler)
