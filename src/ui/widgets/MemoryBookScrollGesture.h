#pragma once
#include "engine/ui/Pointers.h"

namespace engine {
class Animator;
class ScrollView;
class Toggle;
}  // namespace engine

/// Beside a scroll view whose pages lie side by side: after a drag it glides to the nearest page, after a flick to the
/// next one. The title on the content hides meanwhile.
class MemoryBookScrollGesture : public Component, public TakesPointer {
 public:
  /// Page 0 lies at the left.
  void SwapeToPage(int pageNo) { SetTargetIndex(pageNo); }
  void SetTargetIndex(int index);
  void SetToggles(int index);

  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  std::vector<Ref<Toggle>> Toggles;  // one for each page
  float Smooting = 4;                // of the remaining way in a second
  float SpeedLimit = 5;              // pixels in 1/60 s on a screen of 1080 lines; a faster drag is a flick
  float onShowStart = 0.6f;          // so near to the page its title comes back
  bool CanUpdate = true;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  int PageCount() const { return static_cast<int>(Toggles.size()); }
  float PositionOf(int page) const { return PageCount() > 1 ? page / (PageCount() - 1.f) : 0; }
  int NearestPage() const;
  void BeginDrag();
  void EndDrag();

  Ref<ScrollView> _rect;
  Ref<Animator> _animator;
  float _targethorizontal = 0;
  float _way = 0;                     // pixels to the right since the drag began,
  float _lastWay = 0, _lastTime = 0;  // and of its last moments, which fade
  double _seenAt = 0;
  int _targetIndex = 0;
  bool _isDrag = false;
  bool _isPlayAnimIn = false;
};
