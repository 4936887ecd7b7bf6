#pragma once

/// The state of a level. The board is updated in all states except None and GameOver. The player can only move in
/// Running.
enum class GameState { None = -1, Starting, Prepare, Running, Ending, LastBonus, GameOver, ReStarting };
