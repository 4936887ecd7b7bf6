"""bake.py FOLDER: makes the wind tower's pictures, skeletons and templates. This live event is inactive, so a release doesn't
contain them."""
import os
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor

from baking import PROJECT, TRIALS

if not TRIALS:
    sys.exit()
sys.path.append(str(PROJECT / "tools/figures"))  # modules in this folder import each other without the folder's name
import around  # noqa: E402
import floors  # noqa: E402
import tenants  # noqa: E402

OUT = pathlib.Path(sys.argv[1]) / "Resources"
with ThreadPoolExecutor(int(os.environ.get("TOWER_THREADS", os.cpu_count()))) as pool:
    for done in [pool.submit(work, *given) for work, *given in (*around.works(OUT), *floors.works(OUT), *tenants.works(OUT))]:
        done.result()
