#pragma once

class GameStatePaintDrop;

/// The flying paint drops of a board. The turn doesn't end before all of them have landed.
class PaintDropManager : public Tracked {
 public:
  void AddFlyingDrop(Ref<GameStatePaintDrop> view);
  void RemoveFlyingDrop(Ref<GameStatePaintDrop> view);
  bool HaveFlyingDrop() const { return !_flyingDrops.empty(); }

 private:
  std::vector<Ref<GameStatePaintDrop>> _flyingDrops;
};
