"""Makes answers fail on request. Faults can be requested in the first parts of the path (so a base address can contain them),
in a header, or in the server's state under "faults", for all paths with a prefix ("" matches all):

    /~slow=200/~cut=10/fetchUserData        Fault: slow=200, cut=10        {"fetchUserData": "slow=200, cut=10"}

late=MS    the server receives the request MS milliseconds later
slow=MS    each tenth of the body is sent after a delay of MS milliseconds
rate=N     the body is sent at N bytes per second
status=N   this HTTP status in place of the answer
code=N     the message has this return code; if it is an error code, nothing is changed on the server
bare       a message with the code OK has no header, as from some other servers
page       a sign-in page in place of the answer, as in a public network
wrong      every byte of the body is changed
unsized    without the length of the body
sized=N    with N as the length of the body
cut=N      the connection is closed after N bytes of the body
stall=N    nothing more is sent after N bytes of the body
silent     nothing is ever sent
noranges   files are sent completely, and ranges are not offered
whole      files are sent completely, though ranges are offered

The delays of late, slow and silent are in game time if the game runs without a window."""
import re
import time

import world
from answers import Reply

# Names of the faults in the text at the top of this file, and whether each takes a number.
_KNOWN = {name: bool(number) for name, number in re.findall(r"^(\w+)(=\w+)?  +", __doc__, re.MULTILINE)}


def read(texts):
    """Converts texts such as "slow=200, cut=10" to {name: value}."""
    asked = {}
    for one in ",".join(texts).split(","):
        name, _, value = one.strip().partition("=")
        if not name:
            continue
        if name not in _KNOWN:
            raise ValueError(f"unknown fault {name}. Possible faults: {', '.join(_KNOWN)}")
        if _KNOWN[name] != (value.isdecimal() and len(value) < 19) or (name, value) == ("rate", "0"):
            raise ValueError(f"{name} needs {'a number' if _KNOWN[name] else 'no value'}")
        asked[name] = value
    return asked


def split(path, header):
    """Returns the path without its faults, and all requested faults."""
    parts = path.lstrip("/").split("/")
    asked = [header]
    while parts and parts[0].startswith("~"):
        asked.append(parts.pop(0)[1:])
    path = "/".join(parts)
    with world.lock:
        asked += [standing for start, standing in world.state["faults"].items() if path.startswith(start) and path != "state"]
    return path, read(asked)


def take_pauses(asked):
    """Removes the delays from the requested faults. Returns the seconds before the request is received, and the seconds that
    the body takes."""
    return int(asked.pop("late", 0)) / 1000, int(asked.pop("slow", 0)) / 100


def _fall_silent(handler):
    handler.close_connection = True
    handler.rfile.read(1)  # waits until the client closes the connection


def send(handler, reply, asked, pause=None):
    """Sends the answer with its faults. `pause`: result of take_pauses(), or None if the client waits in real time."""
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
