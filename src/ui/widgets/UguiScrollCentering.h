#pragma once
#include "engine/ui/Pointers.h"

namespace engine {
class ScrollView;
}

/// Beside a vertical scroll view: enlarges the page that the view is nearest to, and glides to the chosen one.
/// An index outside the pages does nothing.
class UguiScrollCentering : public Component, public TakesPointer {
 public:
  /// Again when pages have come or gone.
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
  /// Before its first frame.
  void SetInitialPage(int index) { initialPage = index; }

  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  float scrollSpeed = 8;
  Ref<SceneObject> uUIGrid;  // its children are the pages,
  int inactiveChild = 0;     // but for so many at the front
  bool NeedPlayScrollSound = false;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  bool IsPage(int index) const;
  float PositionOf(int page) const;
  void Glide();

  AUTHORED Vector3 centeringScale{1.1f, 1.1f, 1.1f};
  Ref<ScrollView> scrollRect;
  std::vector<Ref<SceneObject>> gridElement;
  std::optional<float> targetPagePosition;  // while it glides
  int currentPage = 0;
  int initialPage = 0;
};
