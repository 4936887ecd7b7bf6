#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/FastVector2Int.h"

/// A simple image that can stretch towards another cell.
class MorphImage : public Image {
 public:
  static SwitchConfiguration::TwistDirection GetDirection(FastVector2Int nodeCoord, FastVector2Int triggerCoord);
  /// Calls back when the piece may begin to move, and stays bent until it is stopped. False while another one runs.
  bool StartTwist(FastVector2Int nodeCoord, FastVector2Int triggerCoord, Callback<void()> cb = {});
  void StopTwist();
  PROPERTY bool IsBent() const { return _morphProcess > 0; }

 protected:
  void Fill(VertexBuffer& mesh) override;

 private:
  void DoTwist(float seconds);

  Tween _twist;
  Callback<void()> _unmoved;
  float _morphProcess = 0;  // the share of the whole twist
  std::array<Vector2, 6> _targets;
};
