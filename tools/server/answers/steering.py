"""For whoever tries the game: "state" shows all that the server knows, and changes it by the JSON that is posted.

    curl ADDRESS/state -d '{"clock_shift": 86400, "faults": {"saveUserData": "code=14"}}'

Objects are merged, null takes an entry away, anything else replaces. What does not fit is refused whole, with the reason. With
an entry "expected" nothing changes unless the state still holds that: an upload may have come since it was read.
"""
import copy
import json

import world
from answers import Reply, answer, events


def _holds(known, expected):
    if not isinstance(expected, dict):
        return known == expected
    return isinstance(known, dict) and all(_holds(known.get(name), value) for name, value in expected.items())


@answer("state")
def state(request):
    if "Origin" in request.headers:
        return Reply(b"not for pages in a browser", 403)
    if request.body:
        try:
            with world.changing():
                changes = world.read(request.body)
                if _holds(world.state, changes.pop("expected", {})):
                    before = copy.deepcopy(world.state["events"])
                    world.merge(changes)
                    events.keep_runs(before)
        except ValueError as reason:
            return Reply(f"{reason}\n".encode(), 400)
    with world.lock:
        return json.dumps(world.state, indent=1, ensure_ascii=False).encode()
