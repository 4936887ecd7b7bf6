#include "engine/ui/EndlessList.h"

#include "engine/core/time/Clock.h"
#include "engine/core/types/Call.h"

namespace engine {

void EndlessList::OnWake() {
  _view = Object()->Get<ScrollView>();
  _cellHeight = _cell->Get<Rectangle>()->Size().y;
  _cell->SetActive(false);
  _view->Moved.Add({this, &EndlessList::OnMoved});
  FitContent();
  ReloadAndScrollTo();
}

void EndlessList::SetTotalCount(int total) {
  _total = total;
  if (!_view) return;
  FitContent();
  UpdateVisibleCells();
}

void EndlessList::FitContent() {
  const bool endless = _total < 0;
  _view->SetMovement(endless ? ScrollView::Movement::Free : ScrollView::Movement::Elastic);
  Ref<Rectangle> content = _view->Content();
  content->SetSize({content->Size().x, endless ? 0 : std::max(0.0f, _total * RowHeight() - _gap)});
}

void EndlessList::ReloadAndScrollTo(int topEntry) {
  Stop();
  _first = _end = 0;
  for (Cell& cell : _cells) cell.place->Object()->SetActive(false);
  MoveTo(topEntry * RowHeight());
}

int EndlessList::TopEntry() const { return static_cast<int>(std::round(Top() / RowHeight())); }

bool EndlessList::IsAlignedToEntry() const { return std::abs(Top() - TopEntry() * RowHeight()) < 0.5f; }

void EndlessList::Stop() {
  _speed = 0;
  _view->Stop();
}

void EndlessList::ScrollTo(int entry, float speed) {
  _view->Stop();
  _target = entry * RowHeight();
  _speed = speed;
  OnFrame();
}

void EndlessList::OnFrame() {
  if (_speed <= 0) return;
  if (_view->Dragging()) {
    _speed = 0;
    return;
  }
  const float way = _target - Top(), most = _speed * Clock::RealDelta();
  if (_speed >= 1000000 || std::abs(way) <= most) {
    _speed = 0;
    MoveTo(_target);
  } else {
    MoveTo(Top() + std::copysign(most, way));
  }
}

void EndlessList::MoveTo(float top) {
  Ref<Rectangle> content = _view->Content();
  content->SetAnchoredPosition({content->AnchoredPosition().x, top});
  UpdateVisibleCells();
}

/// Shows a cell for each entry in view. Entries that were in view before keep their cells, so only new entries are
/// updated.
void EndlessList::UpdateVisibleCells() {
  int first = static_cast<int>(std::floor(Top() / RowHeight()));
  int end = static_cast<int>(std::ceil((Top() + _view->Window()->Size().y) / RowHeight()));
  if (_total >= 0) {
    first = std::clamp(first, 0, _total);
    end = std::clamp(end, first, _total);
  }
  const int oldFirst = std::exchange(_first, first), oldEnd = std::exchange(_end, end);
  for (Cell& cell : _cells)
    if (cell.entry < first || cell.entry >= end) cell.place->Object()->SetActive(false);
  for (int entry = first; entry < end; ++entry)
    if (entry < oldFirst || entry >= oldEnd) ShowCellFor(entry);
}

void EndlessList::ShowCellFor(int entry) {
  Cell& cell = FindOrAddFreeCell();
  cell.entry = entry;
  cell.place->SetAnchoredPosition({cell.place->AnchoredPosition().x, -entry * RowHeight()});
  Ref<SceneObject> object = cell.place->Object();
  object->SetActive(true);
  Call(object, "ScrollCellIndex", entry);
}

EndlessList::Cell& EndlessList::FindOrAddFreeCell() {
  for (Cell& cell : _cells)
    if (!cell.place->Object()->Active()) return cell;
  Ref<Rectangle> place = _cell->Copy(_view->Content()->Object())->Get<Rectangle>();
  place->SetPivot({place->Pivot().x, 1});
  place->SetAnchorMin({place->AnchorMin().x, 1});
  place->SetAnchorMax({place->AnchorMax().x, 1});
  return _cells.emplace_back(place, 0);
}

}  // namespace engine
