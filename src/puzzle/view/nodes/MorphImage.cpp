#include "puzzle/view/nodes/MorphImage.h"

#include "engine/motion/tweens/Tweens.h"

SwitchConfiguration::TwistDirection MorphImage::GetDirection(FastVector2Int nodeCoord, FastVector2Int triggerCoord) {
  using enum SwitchConfiguration::TwistDirection;
  FastVector2Int off = nodeCoord - triggerCoord;
  if (off.x == 0) return off.y == 0 ? Center : UpDown;
  if (off.y == 0) return LeftRight;
  if (off.x < 0) return off.y < 0 ? LeftDown : LeftUp;
  return off.y < 0 ? RightDown : RightUp;
}

bool MorphImage::StartTwist(FastVector2Int nodeCoord, FastVector2Int triggerCoord, Callback<void()> cb) {
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  const auto* pull = settings.GetTwistProperty(GetDirection(nodeCoord, triggerCoord));
  if (!pull || !_twist.Done()) {
    Log::Warning("start twist fail");
    return false;
  }
  _targets = {pull->leftDown, pull->leftTop, pull->rightTop, pull->rightTop, pull->rightDown, pull->leftDown};
  _onUnMoveTime = std::move(cb);
  float seconds = settings.TwistTotalTime;
  _twist = tweens::Change(Object(), [] { return 0.f; }, {this, &MorphImage::DoTwist}, seconds, seconds);
  _twist.Eased(EaseKind::Linear);
  return true;
}

void MorphImage::DoTwist(float seconds) {
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  _morphProcess = seconds / settings.TwistTotalTime;
  MarkVerticesChanged();
  if (seconds >= settings.TwistUnMoveTime) std::exchange(_onUnMoveTime, nullptr)();
}

void MorphImage::StopTwist() {
  _twist.Stop();
  if (std::exchange(_morphProcess, 0) > 0) MarkVerticesChanged();
}

void MorphImage::Fill(VertexBuffer& mesh) {
  Image::Fill(mesh);
  if (!IsBent() || mesh.corners.size() != _targets.size()) return;
  mesh.Clear();
  // Image::Fill() has made a quad without the transparent edges of the picture. Replace it with a quad for the whole
  // picture, because the bend is defined for the picture's corners.
  mesh.AddQuad(Area()->Local(), SpriteOf() ? SpriteOf()->UvRect() : Rect{0, 0, 1, 1});
  for (size_t i = 0; i < _targets.size(); ++i) {
    Vector3& corner = mesh.corners[i].position;
    corner.x *= std::lerp(1.f, std::abs(_targets[i].x), _morphProcess);
    corner.y *= std::lerp(1.f, std::abs(_targets[i].y), _morphProcess);
  }
}
