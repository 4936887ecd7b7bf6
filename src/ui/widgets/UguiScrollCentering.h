#pragma once
#include "engine/ui/Pointers.h"

namespace engine {
class ScrollView;
}

/// Makes the vertical scroll view on the same object stop at a page, and enlarges that page. Indexes without a page are
/// ignored.
class UguiScrollCentering : public Component, public PointerListener {
 public:
  /// Updates the list of pages. Call this again when pages were added or removed.
  void InitPageArray();
  void SetCurrentPosition(int index, bool withMove);
  void SetCurrentPageIndex(int index);
  void SetGridScale(int index);
  int CalculateCurrentPageIndex() const;
  void ToPrevious();
  void ToNext();
  void OnBeginDrag();
  void OnEndDrag();
  int GetCurrentPageIndex() const { return currentPage; }
  int GetTotalPages() const { return static_cast<int>(gridElement.size()); }
  /// Sets the page that is shown first. Has no effect after the first frame.
  void SetInitialPage(int index) { initialPage = index; }

  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  float scrollSpeed = 8;
  Ref<SceneObject> uUIGrid;  // its children are the pages
  int inactiveChild = 0;     // number of children at the start that aren't pages
  bool NeedPlayScrollSound = false;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  bool IsValidPage(int index) const;
  float PositionOf(int page) const;
  void Glide();

  AUTHORED Vector3 centeringScale{1.1f, 1.1f, 1.1f};
  Ref<ScrollView> scrollRect;
  std::vector<Ref<SceneObject>> gridElement;
  std::optional<float> targetPagePosition;  // only set while the view moves to a page
  int currentPage = 0;
  int initialPage = 0;
};
