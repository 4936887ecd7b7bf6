#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/LayoutGroups.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"

namespace PocketBuilding {

using Cell = PocketCustomLoopScrollCellBase;

void PocketCustomVerticalScrollRect::Init(Ref<Cell> cellPrefabSource, int count, int currentFloor, int stayCellCount,
                                          int preReadItemNum, OutMoveAction outMoveAction) {
  prefabSource = cellPrefabSource;
  TotalCount = count;
  _stayItemNum = stayCellCount;
  _preReadItemNum = preReadItemNum;
  _outMoveAction = std::move(outMoveAction);
  RefillCellsFromCenter(currentFloor);
}

// ---- Sizes

Ref<Rectangle> PocketCustomVerticalScrollRect::viewRect() const {
  return viewport ? viewport : Object()->Get<Rectangle>();
}

float PocketCustomVerticalScrollRect::contentSpacing() const {
  if (m_ContentSpacing < 0) {
    const auto column = content ? content->Object()->Get<LineLayout>() : nullptr;
    m_ContentSpacing = column ? column->Spacing() : 0;
  }
  return m_ContentSpacing;
}

float PocketCustomVerticalScrollRect::CellHeight() const {
  if (_cellHeight < 0) _cellHeight = contentSpacing() + prefabSource->Object()->Get<Rectangle>()->Size().y;
  return _cellHeight;
}

float PocketCustomVerticalScrollRect::BottomFromMidOffset() const {
  return CellHeight() * static_cast<float>(_stayItemNum - MidItemIndex() - 1);
}

float PocketCustomVerticalScrollRect::GetSize(const Cell& cell) const {
  return contentSpacing() + layout::PreferredSize(cell.Object()->Get<Rectangle>(), 1);
}

Rect PocketCustomVerticalScrollRect::GetBounds() const {
  if (!content) return {};
  Rect box = content->Local();
  const Vector2 at = content->PositionInParent();
  box.x += at.x;
  box.y += at.y;
  return box;
}

Rect PocketCustomVerticalScrollRect::GetBounds4Item(int index) const {
  if (!content || index < itemTypeStart || index >= itemTypeEnd) return {};
  const auto cell = CellAtChildIndex(index - itemTypeStart)->Object()->Get<Rectangle>();
  Rect box = cell->Local();
  const Vector2 at = cell->PositionInParent() + content->PositionInParent();
  box.x += at.x;
  box.y += at.y;
  return box;
}

void PocketCustomVerticalScrollRect::UpdateBounds(bool updateItems) {
  const auto measure = [this] {
    const Rect view = viewRect()->Local(), own = GetBounds();
    m_ViewBounds = {view.y, view.Top()};
    // If the content is lower than the viewport, treat it as if it were as high.
    m_ContentBounds = {std::min(own.y, own.Top() - view.height), own.Top()};
  };
  if (!content) return;
  measure();
  if (!updateItems || !UpdateItems()) return;
  layout::Now(content);
  measure();
}

// ---- Cells

Ref<Cell> PocketCustomVerticalScrollRect::CellAtChildIndex(int place) const {
  return content->Object()->Child(place)->Get<Cell>();
}

Ref<Cell> PocketCustomVerticalScrollRect::InstantiateNextItem(int entry) {
  const auto made = prefabSource->Object()->Copy(content->Object());
  made->SetActive(true);
  const auto cell = made->Get<Cell>();
  cell->InitCell(entry);
  return cell;
}

float PocketCustomVerticalScrollRect::NewItemAtStart() {
  if (TotalCount >= 0 && itemTypeStart < 1) return 0;
  const auto cell = InstantiateNextItem(--itemTypeStart);
  cell->Object()->SetIndex(0);
  const float size = GetSize(*cell);
  ShiftContent(size);
  return size;
}

float PocketCustomVerticalScrollRect::NewItemAtEnd() {
  if (TotalCount >= 0 && itemTypeEnd >= TotalCount) return 0;
  return GetSize(*InstantiateNextItem(itemTypeEnd++));
}

void PocketCustomVerticalScrollRect::RemoveAllCells() {
  for (int place = content->Object()->ChildCount(); place-- > 0;) {
    const auto cell = CellAtChildIndex(place);
    cell->OnRecycle();
    cell->Object()->DestroyNow();
  }
}

void PocketCustomVerticalScrollRect::RefreshCells() {
  if (!ActiveAndEnabled()) return;
  const int count = content->Object()->ChildCount();
  const int kept = TotalCount < 0 ? count : std::clamp(TotalCount - itemTypeStart, 0, count);
  itemTypeEnd = itemTypeStart + kept;
  for (int place = 0; place < kept; ++place) CellAtChildIndex(place)->InitCell(itemTypeStart + place);
  for (int place = count; place-- > kept;) {
    const auto cell = CellAtChildIndex(place);
    cell->OnRecycle();
    cell->Object()->DestroyNow();
  }
}

// ---- Jumps

void PocketCustomVerticalScrollRect::StopScrolling() {
  StopMovement();
  _scrollTweener.Stop();
}

bool PocketCustomVerticalScrollRect::ClearForRefill(int floor) {
  if (!prefabSource) return false;
  StopScrolling();
  itemTypeStart = itemTypeEnd = TotalCount - floor;
  RemoveAllCells();
  return true;
}

/// Moves the content so that the lower edge of the target floor is at the viewport's lower edge. `total` is the height
/// of all cells, `below` that of the cells below the target floor.
void PocketCustomVerticalScrollRect::AlignTargetFloorAtBottom(float total, float below) {
  SetContentY(std::max(0.0f, total - viewRect()->Size().y) - below);
  layout::Now(content);
}

void PocketCustomVerticalScrollRect::RefillCellsFromCenter(int offset) {
  if (!ClearForRefill(offset)) return;
  float below = 0, total = 0;
  for (int made = 0; made < _stayItemNum;) {
    const float up = NewItemAtStart();
    made += up > 0;
    const float down = made < _stayItemNum ? NewItemAtEnd() : 0;
    made += down > 0;
    if (up + down <= 0) break;
    below += down;
    total += up + down;
  }
  AlignTargetFloorAtBottom(total, below);
  NotifyMove();
  CallScrollEndAction();
}

void PocketCustomVerticalScrollRect::RefillCellsFromEnd(int offset) {
  if (!ClearForRefill(offset)) return;
  float total = 0;
  for (int made = 0; made < _stayItemNum; ++made) {
    const float size = NewItemAtStart();
    if (size <= 0) break;
    total += size;
  }
  AlignTargetFloorAtBottom(total, 0);
  CallScrollEndAction();
}

void PocketCustomVerticalScrollRect::SetCellCenter(int floor) {
  if (!content || content->Object()->ChildCount() != _stayItemNum) return RefillCellsFromCenter(floor);
  StopScrolling();
  itemTypeStart = TotalCount - 1 - floor;
  itemTypeEnd = itemTypeStart + 1;
  int below = 0;
  for (int more = _stayItemNum - 1; more > 0;) {
    const int before = more;
    if (itemTypeStart >= 1) {
      --itemTypeStart;
      --more;
    }
    if (more > 0 && itemTypeEnd < TotalCount) {
      ++itemTypeEnd;
      ++below;
      --more;
    }
    if (more == before) break;
  }
  AlignTargetFloorAtBottom(CellHeight() * static_cast<float>(itemTypeEnd - itemTypeStart),
                           CellHeight() * static_cast<float>(below));
  for (int place = 0; place < _stayItemNum; ++place) {
    const auto cell = CellAtChildIndex(place);
    cell->OnRecycle();
    cell->InitCell(itemTypeStart + place);
  }
  CallScrollEndAction();
}

// ---- Moving cells from one end to the other

void PocketCustomVerticalScrollRect::ShiftContent(float up) {
  SetContentY(ContentY() + up);
  m_PrevPosition += up;
  m_ContentStartPosition += up;
}

float PocketCustomVerticalScrollRect::MoveItemFromStartToEnd() {
  const int count = content->Object()->ChildCount();
  if (count == 0 || (TotalCount >= 0 && itemTypeEnd >= TotalCount)) return 0;
  const auto cell = CellAtChildIndex(0);
  cell->OnRecycle();
  cell->InitCell(itemTypeEnd);
  cell->Object()->SetIndex(count - 1);
  ++itemTypeStart;
  ++itemTypeEnd;
  const float size = GetSize(*cell);
  ShiftContent(-size);
  Log::Info("MoveItemFromStartToEnd [{},{}] size: {}", itemTypeStart, itemTypeEnd, size);
  return size;
}

float PocketCustomVerticalScrollRect::MoveItemFromEndToStart() {
  const int count = content->Object()->ChildCount();
  if (count == 0 || (TotalCount >= 0 && itemTypeStart <= 0)) return 0;
  const auto cell = CellAtChildIndex(count - 1);
  cell->OnRecycle();
  cell->InitCell(--itemTypeStart);
  cell->Object()->SetIndex(0);
  --itemTypeEnd;
  const float size = GetSize(*cell);
  ShiftContent(size);
  Log::Info("MoveItemFromEndToStart [{},{}] size: {}", itemTypeStart, itemTypeEnd, size);
  return size;
}

/// If there are too few cells beyond one edge of the viewport, moves cells there from the other end. Returns true if
/// any cell was moved.
bool PocketCustomVerticalScrollRect::UpdateItems() {
  float moved = 0, last = 0;
  if (m_ContentBounds.bottom > m_ViewBounds.bottom - PreReadOffset()) {
    do moved += last = MoveItemFromStartToEnd();
    while (last > 0 && m_ContentBounds.bottom - moved > m_ViewBounds.bottom - BottomFromMidOffset());
  } else if (m_ContentBounds.top < m_ViewBounds.top + PreReadOffset()) {
    do moved += last = MoveItemFromEndToStart();
    while (last > 0 && m_ContentBounds.top + moved < m_ViewBounds.top + UpToMidOffset());
  }
  return moved > 0;
}

void PocketCustomVerticalScrollRect::SetContentY(float y) {
  content->SetAnchoredPosition({content->AnchoredPosition().x, y});
}

void PocketCustomVerticalScrollRect::SetContentAnchoredPosition(Vector2 position) {
  if (!vertical || position.y == ContentY()) return;
  SetContentY(position.y);
  UpdateBounds(true);
  NotifyMove();
}

void PocketCustomVerticalScrollRect::NotifyMove() {
  UpdateBounds(false);
  if (_outMoveAction) _outMoveAction(itemTypeStart, itemTypeEnd, CellHeight(), m_ContentBounds.top - m_ViewBounds.top);
}

// ---- Animated scrolling

void PocketCustomVerticalScrollRect::ScrollToCellFromEnd(int indexFromEnd, float time, Callback<void()> endAction) {
  if (TotalCount >= 0 && (indexFromEnd < 0 || indexFromEnd >= TotalCount)) return;
  if (time <= 0) return SetCellCenter(indexFromEnd);
  ScrollToCellCoroutine(TotalCount - 1 - indexFromEnd, time, std::move(endAction));
}

/// Calls the end action of the last scroll. Clears the member first, because the action may start the next scroll.
void PocketCustomVerticalScrollRect::CallScrollEndAction() {
  if (const auto action = std::exchange(_scrollEndAction, nullptr)) action();
}

void PocketCustomVerticalScrollRect::ScrollToCellCoroutine(int index, float time, Callback<void()> endAction) {
  CallScrollEndAction();
  _scrollTweener.Stop();
  _scrollEndAction = std::move(endAction);
  UpdateBounds(false);
  const float above = m_ContentBounds.top - m_ViewBounds.top;
  _tweenedDistance = 0;
  _scrollTweener = tweens::Change(
                       Object(), [view = this] { return view->_tweenedDistance; },
                       {this, &PocketCustomVerticalScrollRect::ApplyScrollTween},
                       CellHeight() * static_cast<float>(index - itemTypeStart) - above, time)
                       .Eased(EaseKind::QuadOut)
                       .WhenComplete({this, &PocketCustomVerticalScrollRect::OnScrollFinished});
}

void PocketCustomVerticalScrollRect::ApplyScrollTween(float tweenedDistance) {
  ShiftContent(tweenedDistance - std::exchange(_tweenedDistance, tweenedDistance));
  UpdateBounds(true);
  NotifyMove();
}

void PocketCustomVerticalScrollRect::OnScrollFinished() {
  StopMovement();
  UpdatePrevData();
  CallScrollEndAction();
}

}  // namespace PocketBuilding
