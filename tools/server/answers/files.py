"""Serves the files of a folder, completely or in ranges. "fetched" returns all requests since the last call, one per
line."""
import collections
import os
import re

from answers import Reply, answer

_requests = collections.deque(maxlen=1000)


@answer("fetched")
def fetched(_):
    return "".join(_requests.popleft() + "\n" for _ in range(len(_requests))).encode()


@answer("files/")
def file(request):
    _requests.append(f"{request.method} {os.path.basename(request.path)} {request.headers.get('Range', '')}".strip())
    if not request.files:
        return Reply(b"no files are served", 404)
    path = os.path.realpath(os.path.join(request.files, request.path.removeprefix("files/")))
    if os.path.commonpath([path, request.files]) != request.files or not os.path.isfile(path):
        return Reply(b"no such file", 404)
    size = os.path.getsize(path)
    first, last, status, headers = 0, size - 1, 200, {} if "noranges" in request.faults else {"Accept-Ranges": "bytes"}
    asked = re.fullmatch(r"bytes=(\d+)-(\d*)", request.headers.get("Range", ""))
    if asked and not request.faults.keys() & {"noranges", "whole"}:
        first, last = int(asked[1]), min(int(asked[2] or last), last)
        if first > last:
            return Reply(b"", 416, headers | {"Content-Range": f"bytes */{size}"})
        status, headers["Content-Range"] = 206, f"bytes {first}-{last}/{size}"
    with open(path, "rb") as source:
        source.seek(first)
        return Reply(source.read(last - first + 1), status, headers)
