#pragma once

/// Where a level stands. The board moves in all but None and GameOver; the player only in Running.
enum class GameState { None = -1, Starting, Prepare, Running, Ending, LastBonus, GameOver, ReStarting };
