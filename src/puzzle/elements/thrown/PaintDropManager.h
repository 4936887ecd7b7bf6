#pragma once

class GameStatePaintDrop;

/// The drops of paint that are under way on a board. The turn waits for them.
class PaintDropManager : public Tracked {
 public:
  void AddFlyingDrop(Ref<GameStatePaintDrop> view);
  void RemoveFlyingDrop(Ref<GameStatePaintDrop> view);
  bool HaveFlyingDrop() const { return !_flyingDrops.empty(); }

 private:
  std::vector<Ref<GameStatePaintDrop>> _flyingDrops;
};
