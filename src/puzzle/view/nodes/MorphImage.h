#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/FastVector2Int.h"

/// An image that can bend towards another cell.
class MorphImage : public Image {
 public:
  static SwitchConfiguration::TwistDirection GetDirection(FastVector2Int nodeCoord, FastVector2Int triggerCoord);
  /// Bends the image towards `triggerCoord`, until StopTwist(). Calls back when the piece may start to move. Returns
  /// false if the image is already bending.
  bool StartTwist(FastVector2Int nodeCoord, FastVector2Int triggerCoord, Callback<void()> cb = {});
  void StopTwist();
  PROPERTY bool IsBent() const { return _morphProcess > 0; }

 protected:
  void Fill(VertexBuffer& mesh) override;

 private:
  /// Shows the bend as it is `seconds` after its start.
  void DoTwist(float seconds);

  Tween _twist;
  Callback<void()> _onUnMoveTime;
  float _morphProcess = 0;  // progress of the bend, 0 to 1
  std::array<Vector2, 6> _targets;
};
