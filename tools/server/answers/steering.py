"""Lets testers change the server while it runs. "state" returns everything that the server knows. JSON that is posted to it
changes the state:

    curl ADDRESS/state -d '{"clock_shift": 86400, "faults": {"saveUserData": "code=14"}}'

Objects are merged, null deletes an entry, and anything else replaces the old value. Invalid changes are rejected completely,
with the reason. If the JSON has an entry "expected", the change is only made if the state still contains that: an upload may
have changed it since it was read."""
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
                    events.adjust_runs(before)
        except ValueError as reason:
            return Reply(f"{reason}\n".encode(), 400)
    with world.lock:
        return json.dumps(world.state, indent=1, ensure_ascii=False).encode()
