"""For whoever tries the game: "state" shows all that the server knows, and changes it by the JSON that is posted.

    curl ADDRESS/state -d '{"clock_shift": 86400, "faults": {"saveUserData": "code=14"}}'

Objects are merged, null takes an entry away, anything else replaces.
"""
import json

import world
from answers import Reply, answer


@answer("state")
def state(request):
    if "Origin" in request.headers:
        return Reply(b"not for pages in a browser", 403)
    with world.lock:
        if request.body:
            world.merge(world.state, json.loads(request.body))
            world.save()
        return json.dumps(world.state, indent=1, ensure_ascii=False).encode()
