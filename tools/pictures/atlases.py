"""All that lies on a board shares one atlas, so that it is drawn in one call however it is mixed. Panels get a small one."""
import blockers
import board
import covers
import pieces
from targets import TARGETS

BOARD = dict(**pieces.PICTURES, **board.PICTURES, **blockers.PICTURES, **covers.PICTURES)  # refuses a name that comes twice
ATLASES = {"Pictures/Board": BOARD, "Pictures/Pieces": {name: BOARD[name] for name in (*pieces.PICTURES, *TARGETS.values())}}
