#pragma once
#include "engine/ui/Pointers.h"

namespace engine {
class Animator;
class ScrollView;
class Toggle;
}  // namespace engine

/// Makes the horizontal scroll view on the same object stop at a page: at the nearest page after a drag, and at the
/// next page after a flick. The title on the content is hidden while it moves.
class MemoryBookScrollGesture : public Component, public PointerListener {
 public:
  /// Page 0 is the leftmost page.
  void SwapeToPage(int pageNo) { SetTargetIndex(pageNo); }
  void SetTargetIndex(int index);
  void SetToggles(int index);

  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  std::vector<Ref<Toggle>> Toggles;  // one for each page
  float Smooting = 4;                // higher values move the view to its page faster
  float SpeedLimit = 5;              // pixels per 1/60 s on a screen with a height of 1080; a faster drag is a flick
  float onShowStart = 0.6f;  // the title appears when the scroll position (0 to 1) is nearer to the page than this
  bool CanUpdate = true;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  int PageCount() const { return static_cast<int>(Toggles.size()); }
  float PositionOf(int page) const { return PageCount() > 1 ? page / (PageCount() - 1.f) : 0; }
  int NearestPage() const;
  void BeginDrag();
  void EndDragAndTurnPage();

  Ref<ScrollView> _rect;
  Ref<Animator> _animator;
  float _targethorizontal = 0;
  float _dragDistance = 0;  // distance since the start of the drag, in pixels to the right
  float _recentDistance = 0,
        _lastTime = 0;  // distance and duration of the last part of the drag; older values fade out
  double _lastUpdateTime = 0;
  int _targetIndex = 0;
  bool _isDrag = false;
  bool _isPlayAnimIn = false;
};
