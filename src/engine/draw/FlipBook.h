#pragma once
#include "engine/draw/Drawing.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {

/// Shows the cells of a sprite one after the other, row by row from the upper left.
class FlipBook : public Drawing {
 public:
  void Restart() { _time = 0; }
  /// One that has played once shows nothing any more.
  bool Playing() const;
  int Cell() const;

  Asset<Sprite> sprite;
  int columns = 1;
  int rows = 1;
  float rate = 24;  // cells a second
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
