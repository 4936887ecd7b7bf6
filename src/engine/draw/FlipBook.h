#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {

/// Plays an animation from a sprite sheet. The cells are shown row by row, starting at the upper left.
class FlipBook : public Drawing {
 public:
  void Restart() { _time = 0; }
  /// Returns false when a one-shot animation has ended. It is invisible from then on.
  bool Playing() const;
  int CurrentCell() const;

  Asset<Sprite> sprite;
  int columns = 1;
  int rows = 1;
  float rate = 24;  // cells per second
  bool oneShot = true;
  Colour colour;

 protected:
  void OnWake() override;
  void OnFrame() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  float _time = 0;
};

}  // namespace engine
