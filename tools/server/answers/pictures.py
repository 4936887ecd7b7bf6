"""Pictures for letters and news: those of the README."""
from pathlib import Path

from answers import Reply, answer

FOLDER = Path(__file__).resolve().parents[3] / "docs"


@answer("pictures/")
def picture(request):
    name = request.path.removeprefix("pictures/")
    files = {file.name: file for file in FOLDER.iterdir()}
    return files[name].read_bytes() if name in files else Reply(b"no such picture", 404)
