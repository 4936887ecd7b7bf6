"""Everything on a board shares one atlas, so that any mix of it is drawn in one draw call. Panels have a smaller atlas."""
import blockers
import board
import covers
import pieces
from targets import TARGETS

# dict() fails if two modules use the same name
BOARD = dict(**pieces.PICTURES, **board.PICTURES, **blockers.PICTURES, **covers.PICTURES)
ATLASES = {"Pictures/Board": BOARD, "Pictures/Pieces": {name: BOARD[name] for name in (*pieces.PICTURES, *TARGETS.values())}}
