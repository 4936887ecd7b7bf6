"""Answers that say nothing of the game; tests of the transport ask for them."""
from urllib.parse import unquote

from answers import Reply, answer


@answer("echo")
def echo(request):
    """The request itself: method, headers, an empty line, body."""
    lines = [request.method, *(f"{name}: {value}" for name, value in request.headers.items()), "", ""]
    return "\n".join(lines).encode() + request.body


@answer("bytes/")
def so_many(request):
    """bytes/N: the numbers 0 to 250 in turn."""
    count = int(request.path.removeprefix("bytes/"))
    return (bytes(range(251)) * (count // 251 + 1))[:count]


@answer("redirect/")
def redirect(request):
    """redirect/STATUS?ADDRESS"""
    return Reply(b"elsewhere", int(request.path.removeprefix("redirect/")), {"Location": unquote(request.query)})
