#pragma once

/// The drops of paint that fly over a board.
class PaintDropManager : public Tracked {
 public:
  // TODO: drops of paint
  bool HaveFlyingDrop() const { return false; }
};
