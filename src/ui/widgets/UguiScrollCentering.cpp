#include "ui/widgets/UguiScrollCentering.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/ScrollView.h"

void UguiScrollCentering::OnWake() { scrollRect = Object()->Get<ScrollView>(); }

void UguiScrollCentering::OnFirstFrame() {
  InitPageArray();
  SetCurrentPosition(initialPage, false);
}

/// Moves to the nearest page, because a disabled component doesn't notice the end of a drag.
void UguiScrollCentering::OnEnabled() {
  if (!gridElement.empty()) SetCurrentPosition(CalculateCurrentPageIndex(), false);
}

void UguiScrollCentering::InitPageArray() {
  gridElement.clear();
  for (int i = std::max(inactiveChild, 0); i < uUIGrid->ChildCount(); ++i) gridElement.push_back(uUIGrid->Child(i));
}

bool UguiScrollCentering::IsValidPage(int index) const { return index >= 0 && index < GetTotalPages(); }

float UguiScrollCentering::PositionOf(int page) const { return 1 - page / std::max(GetTotalPages() - 1.f, 1.f); }

void UguiScrollCentering::SetCurrentPosition(int index, bool withMove) {
  if (!IsValidPage(index)) return;
  SetCurrentPageIndex(index);
  if (!withMove) scrollRect->SetNormalizedPosition({scrollRect->NormalizedPosition().x, PositionOf(index)});
}

void UguiScrollCentering::SetCurrentPageIndex(int index) {
  if (!IsValidPage(index)) return;
  currentPage = index;
  targetPagePosition = PositionOf(index);
  SetGridScale(index);
}

void UguiScrollCentering::SetGridScale(int index) {
  if (!IsValidPage(index)) return;
  for (int page = 0; page < GetTotalPages(); ++page)
    tweens::ScaleTo(gridElement[page], page == index ? centeringScale : Vector3(1, 1, 1), 0.3f).Replacing();
}

int UguiScrollCentering::CalculateCurrentPageIndex() const {
  auto gap = [&, at = scrollRect->NormalizedPosition().y](int page) { return std::abs(PositionOf(page) - at); };
  int nearest = 0;
  for (int page = 1; page < GetTotalPages(); ++page)
    if (gap(page) < gap(nearest)) nearest = page;
  return nearest;
}

void UguiScrollCentering::OnFrame() {
  if (targetPagePosition) return Glide();
  int nearest = CalculateCurrentPageIndex();
  if (std::exchange(currentPage, nearest) != nearest) SetGridScale(nearest);
}

void UguiScrollCentering::Glide() {
  Vector2 at = scrollRect->NormalizedPosition();
  at.y = DecayTowards(at.y, *targetPagePosition, scrollSpeed, Clock::Delta());
  if (std::abs(at.y - *targetPagePosition) < 0.001f) at.y = *std::exchange(targetPagePosition, std::nullopt);
  scrollRect->Stop();
  scrollRect->SetNormalizedPosition(at);
}

void UguiScrollCentering::ToPrevious() { SetCurrentPageIndex(currentPage - 1); }

void UguiScrollCentering::ToNext() { SetCurrentPageIndex(currentPage + 1); }

void UguiScrollCentering::OnBeginDrag() { targetPagePosition.reset(); }

void UguiScrollCentering::OnEndDrag() { SetCurrentPageIndex(CalculateCurrentPageIndex()); }

PointerKinds UguiScrollCentering::HandledKinds() const { return Kinds(PointerKind::DragBegin, PointerKind::DragEnd); }

void UguiScrollCentering::OnPointer(PointerKind kind, PointerEvent&) {
  if (kind == PointerKind::DragBegin) return OnBeginDrag();
  OnEndDrag();
}
