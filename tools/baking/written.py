"""What people write, whatever program has saved it."""
import codecs
import json
import re
import sys

# What is a spreadsheet's own file, by its first bytes.
FOREIGN = {
    b"PK\3\4": "this is a workbook. Save the sheet as CSV, in UTF-8",
    b"\xd0\xcf\x11\xe0": "this is a workbook. Save the sheet as CSV, in UTF-8",
    codecs.BOM_UTF16_LE: "this is UTF-16. Save it as UTF-8",
    codecs.BOM_UTF16_BE: "this is UTF-16. Save it as UTF-8",
}
CONFLICT = re.compile("^(<<<<<<<|>>>>>>>) ", re.M)

# Letters are replaced, or UTF-8 was taken for a Windows alphabet: "Ø§" and "ط§" were an alef then, and "â€" begins dashes
# and quotes. Beside other letters, "???" is somebody speechless. The content builder knows them alike.
LOST = re.compile("\ufffd|Ø§|ط§|â€|\0")
ARABIC = {"ي": "ی", "ى": "ی", "ك": "ک"}  # they look almost alike, and Iranians see it
ALL_LOST = re.compile(f"{LOST.pattern}|\\?{{3}}")


def text(file):
    written = file.read_bytes()
    for start, fault in FOREIGN.items():
        if written.startswith(start):
            sys.exit(f"{file}:1: {fault}")
    content = written.removeprefix(codecs.BOM_UTF8).decode(errors="replace").replace("\r\n", "\n")

    def stop(found, fault):
        sys.exit(f"{file}:{content.count(chr(10), 0, found.start()) + 1}: {fault}")
    if conflict := CONFLICT.search(content):
        stop(conflict, "two people have changed this. Leave one text of both, without the lines <<<<<<<, ======= and >>>>>>>")
    if lost := (ALL_LOST if content.isascii() else LOST).search(content):
        stop(lost, "letters are lost here. Save it as UTF-8; if they are gone, take it from the last commit")
    for letter, persian in ARABIC.items():
        if found := re.search(letter, content):
            stop(found, f"{letter} is an Arabic letter. Replace it by {persian} everywhere")
    return content


def facts(file):
    """Of JSON."""
    try:
        return json.loads(text(file))
    except json.JSONDecodeError as fault:
        sys.exit(f"{file}:{fault.lineno}: {fault.msg}")
