"""The server's answers. Each module in this folder adds answers for paths:

    @answer("fetchUserData")
    def fetch_user_data(request):
        return b"..."          # or a Reply with status and headers

A path that ends with "/" matches everything below it. If several match, the longest one is used. All modules in this
folder are loaded automatically."""
import functools
import importlib
import pkgutil
import sys
import traceback
from typing import NamedTuple


class Request(NamedTuple):
    method: str
    path: str  # without the leading "/"
    query: str
    headers: object  # names are not case-sensitive
    body: bytes
    files: str  # folder of the files to serve, or None
    faults: dict  # requested faults and their values


class Reply(NamedTuple):
    body: bytes = b""
    status: int = 200
    headers: dict = {}


_answers = {}


def answer(path):
    def add(function):
        _answers[path] = function
        return function

    return add


@functools.cache
def tell_once(line):
    print(line, file=sys.stderr)


def find(request):
    fits = [path for path in _answers if request.path == path or path.endswith("/") and request.path.startswith(path)]
    if not fits:
        return Reply(b"no such path", 404)
    try:
        reply = _answers[max(fits, key=len)](request)
    except Exception as reason:
        if isinstance(reason, OSError):
            tell_once(f"The sample server cannot keep its players: {reason.strerror}")
        else:
            traceback.print_exc()
        return Reply(f"the sample server has failed, as its log tells: {reason}\n".encode(), 500)
    return reply if isinstance(reply, Reply) else Reply(reply)


for module in pkgutil.iter_modules(__path__):
    importlib.import_module(f"{__name__}.{module.name}")
