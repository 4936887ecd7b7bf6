#pragma once

/// The colour of a piece. In a request, none is one still to be drawn. The numbers are stored in levels and saved
/// puzzles.
enum class NodeValue { None = -1, Cyan, Yellow, Green, Blue, Red, Purple, Count };
