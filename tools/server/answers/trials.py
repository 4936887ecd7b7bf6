"""Answers for tests of the network code. They have nothing to do with the game."""
from urllib.parse import unquote

from answers import Reply, answer


@answer("echo")
def echo(request):
    """Returns the request itself: method, headers, an empty line and the body."""
    lines = [request.method, *(f"{name}: {value}" for name, value in request.headers.items()), "", ""]
    return "\n".join(lines).encode() + request.body


@answer("bytes/")
def counting_bytes(request):
    """bytes/N: returns N bytes, counting from 0 to 250 again and again."""
    count = int(request.path.removeprefix("bytes/"))
    return (bytes(range(251)) * (count // 251 + 1))[:count]


@answer("redirect/")
def redirect(request):
    """redirect/STATUS?ADDRESS: redirects to ADDRESS with this status."""
    return Reply(b"elsewhere", int(request.path.removeprefix("redirect/")), {"Location": unquote(request.query)})
