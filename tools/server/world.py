"""All that the game server knows. It begins as sample.json, and is kept in a file when one is named."""
import json
import os
import threading
import time
from pathlib import Path

lock = threading.Lock()  # held by whoever reads or changes the state
state = json.loads(Path(__file__).with_name("sample.json").read_text())
_file = None


def keep_in(file):
    """What the file does not name stays as in the sample."""
    global _file
    _file = Path(file)
    if _file.exists():
        state.update(json.loads(_file.read_text()))


def save():
    if not _file:
        return
    _file.parent.mkdir(parents=True, exist_ok=True)
    fresh = _file.with_name(f"{_file.name}.{os.getpid()}")
    fresh.write_text(json.dumps(state, indent=1, ensure_ascii=False))
    fresh.replace(_file)


def now():
    return int(time.time()) + state["clock_shift"]


def player(udid):
    """One whom the server has forgotten is taken in again."""
    return state["players"].setdefault(udid, {})


def udid_of(login_id):
    """A new account for a login that is unknown."""
    if login_id not in state["logins"]:
        state["logins"][login_id] = udid = str(int(os.urandom(5).hex(), 16) + 10**12)
        player(udid)
    return state["logins"][login_id]
