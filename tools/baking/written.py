"""What people write, whatever program has saved it."""
import codecs
import json
import re
import sys

# Letters are replaced, or UTF-8 was taken for a Windows alphabet: "Ø§" and "ط§" were an alef then, and "â€" begins dashes
# and quotes. Beside other letters, "???" is somebody speechless. The content builder knows them alike.
LOST = re.compile("\ufffd|Ø§|ط§|â€|\0")
ALL_LOST = re.compile(f"{LOST.pattern}|\\?{{3}}")


def text(file):
    content = file.read_bytes().removeprefix(codecs.BOM_UTF8).decode(errors="replace").replace("\r\n", "\n")
    if lost := (ALL_LOST if content.isascii() else LOST).search(content):
        sys.exit(f"{file}:{content.count(chr(10), 0, lost.start()) + 1}: letters are lost here. Save it as UTF-8")
    return content


def facts(file):
    """Of JSON."""
    try:
        return json.loads(text(file))
    except json.JSONDecodeError as fault:
        sys.exit(f"{file}:{fault.lineno}: {fault.msg}")
