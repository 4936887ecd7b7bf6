"""Reads files that people write, in any format that their programs save."""
import codecs
import json
import re
import sys

# File formats that can't be read, by their first bytes.
FOREIGN = {
    b"PK\3\4": "this is a workbook. Save the sheet as CSV, in UTF-8",
    b"\xd0\xcf\x11\xe0": "this is a workbook. Save the sheet as CSV, in UTF-8",
    codecs.BOM_UTF16_LE: "this is UTF-16. Save it as UTF-8",
    codecs.BOM_UTF16_BE: "this is UTF-16. Save it as UTF-8",
}
CONFLICT = re.compile("^(<<<<<<<|>>>>>>>) ", re.M)

# Signs of lost letters: they were replaced, or UTF-8 was read as a Windows encoding. "Ø§" and "ط§" were an alef, and "â€"
# begins dashes and quotes. "???" only counts if the text has no other letters. The content builder uses the same rules.
LOST = re.compile("\ufffd|Ø§|ط§|â€|\0")
# these Arabic letters look almost like Persian ones, but Persian readers notice the difference
ARABIC = {"ي": "ی", "ى": "ی", "ك": "ک"}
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
        stop(conflict, "merge conflict. Combine the two versions, and delete the lines <<<<<<<, ======= and >>>>>>>")
    if lost := (ALL_LOST if content.isascii() else LOST).search(content):
        stop(lost, "some letters are damaged. Save the file as UTF-8. If they are lost, restore the file from the last commit")
    for letter, persian in ARABIC.items():
        if found := re.search(letter, content):
            stop(found, f"{letter} is an Arabic letter. Replace it with the Persian {persian} everywhere")
    return content


def read_json(file):
    """Reads a JSON file."""
    try:
        return json.loads(text(file))
    except json.JSONDecodeError as fault:
        sys.exit(f"{file}:{fault.lineno}: {fault.msg}")
