#pragma once

/// The colour of a piece. None: the piece has no colour or, in a NodeInitProp, the colour is still to be picked at
/// random. The numbers are stored in levels and saved puzzles.
enum class NodeValue { None = -1, Cyan, Yellow, Green, Blue, Red, Purple, Count };
