#pragma once

enum class PuzzlePowerType { None = -1, NormalHammer, SuperHammer, ExchangeGlove };

/// In use: its first cell is being chosen. On change: its swap is under way.
enum class ExchangeGloveStatus { Idle = -1, OnChange, InUse };
