/*
 * Clears the colour after the base constructor has run, whatever the key contained, and refuses
 * matches and key changes.
 */
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

PuzzleNodeBasic::PuzzleNodeBasic(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeInstance(key, block) {
  Value = NodeValue::None;
}

bool PuzzleNodeBasic::CanMatch() const { return false; }

bool PuzzleNodeBasic::CanChangeKey() const { return false; }
