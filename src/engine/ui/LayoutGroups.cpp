#include "engine/ui/LayoutGroups.h"

namespace engine {
namespace {

float AlongAxis(Vector2 size, int axis) { return axis ? size.y : size.x; }

void GetActiveChildren(const SceneObject& group, std::vector<Ref<Rectangle>>& children) {
  children.clear();
  for (int i = 0; i < group.ChildCount(); ++i) {
    Ref<SceneObject> child = group.Child(i);
    if (Ref<Rectangle> area = child && child->Active() ? child->Get<Rectangle>() : nullptr) children.push_back(area);
  }
}

}  // namespace

void LayoutGroup::OnWake() { Rectangle::GetOrAddOn(*this); }
void LayoutGroup::OnEnabled() {
  layout::Join(*this);
  Mark();
}
void LayoutGroup::OnDisabled() {
  layout::Leave(*this);
  Mark();
}

/// There is no event for children that were added, removed or reordered. So this compares the children if anything in
/// the scene tree has changed.
void LayoutGroup::OnLayoutStage(LayoutStage stage) {
  if (stage != LayoutStage::BeforeLayout || IsDestroyed() ||
      std::exchange(_lastTreeState, SceneObject::TreeVersion()) == SceneObject::TreeVersion())
    return;
  static std::vector<Ref<Rectangle>> now;
  GetActiveChildren(*Object(), now);
  if (now != _children) Mark();
}

void LayoutGroup::Mirror() {
  std::swap(_padding.left, _padding.right);
  SetAlignment({1 - _alignment.x, _alignment.y});
}

void LayoutGroup::Mark() {
  if (Ref<SceneObject> object = Object()) layout::Mark(object->Get<Rectangle>());  // null if it is being destroyed
}

const std::vector<Ref<Rectangle>>& LayoutGroup::Children() {
  GetActiveChildren(*Object(), _children);
  return _children;
}

float LayoutGroup::InnerSize(int axis) const {
  return AlongAxis(Object()->Get<Rectangle>()->Size(), axis) - TotalMargin(axis);
}

/// Returns where the first child starts if all children together need `used` units.
float LayoutGroup::Start(int axis, float used) const {
  float rest = InnerSize(axis) - used;
  return axis ? _padding.top + rest * (1 - _alignment.y) : _padding.left + rest * _alignment.x;
}

void LayoutGroup::Put(Rectangle& child, int axis, float from, float size) const {
  Vector2 low = child.AnchorMin(), high = child.AnchorMax(), delta = child.SizeDelta(),
          place = child.AnchoredPosition();
  if (axis) {
    low.y = high.y = 1;
    delta.y = size;
    place.y = -from - size * (1 - child.Pivot().y);
  } else {
    low.x = high.x = 0;
    delta.x = size;
    place.x = from + size * child.Pivot().x;
  }
  if (child.AnchorMin() != low) child.SetAnchorMin(low);
  if (child.AnchorMax() != high) child.SetAnchorMax(high);
  if (child.SizeDelta() != delta) child.SetSizeDelta(delta);
  if (child.AnchoredPosition() != place) child.SetAnchoredPosition(place);
}

float LineLayout::SizeOf(Ref<Rectangle> child, int axis) const {
  if (_fillAcross && axis != MainAxis()) return InnerSize(axis);
  return _fitChildren ? layout::PreferredSize(child, axis) : AlongAxis(child->Size(), axis);
}

void LineLayout::ComputePreferredSize(int axis) {
  float sum = 0, most = 0;
  const auto& children = Children();
  for (Ref<Rectangle> child : children) {
    float size = _fitChildren ? layout::PreferredSize(child, axis) : AlongAxis(child->Size(), axis);
    sum += size;
    most = std::max(most, size);
  }
  if (!children.empty()) sum += _spacing * static_cast<float>(children.size() - 1);
  _preferredSize[axis] = TotalMargin(axis) + (axis == MainAxis() ? sum : most);
}

void LineLayout::Arrange(int axis) {
  if (!Enabled()) return;
  const auto& children = Children();
  if (axis != MainAxis()) {
    for (Ref<Rectangle> child : children) {
      float size = SizeOf(child, axis);
      Put(*child, axis, Start(axis, size), size);
    }
    return;
  }
  float at = Start(axis, _preferredSize[axis] - TotalMargin(axis));
  for (size_t place = 0; place < children.size(); ++place) {
    Ref<Rectangle> child = children[_lastFirst ? children.size() - 1 - place : place];
    float size = SizeOf(child, axis);
    Put(*child, axis, at, size);
    at += size + _spacing;
  }
}

void GridLayout::Mirror() {
  const Corner others[] = {Corner::UpperRight, Corner::UpperLeft, Corner::LowerRight, Corner::LowerLeft};
  _startCorner = others[static_cast<int>(_startCorner)];
  LayoutGroup::Mirror();
}

float GridLayout::Extent(int axis, int cells) const {
  return static_cast<float>(cells) * AlongAxis(_cellSize, axis) +
         static_cast<float>(std::max(cells - 1, 0)) * AlongAxis(_spacing, axis);
}

GridLayout::Cells GridLayout::CountColumnsAndRows() {
  int all = static_cast<int>(Children().size());
  int limit = _limit == Limit::None ? 0 : std::max(_count, 1);
  if (!limit) {  // no limit: as many as fit
    int axis = _rowsFirst ? 0 : 1;
    float step = AlongAxis(_cellSize, axis) + AlongAxis(_spacing, axis);
    limit = step > 0 ? std::max(1, ToInt((InnerSize(axis) + AlongAxis(_spacing, axis) + 0.001f) / step)) : 1;
  }
  int others = (all + limit - 1) / limit;
  bool columns = _limit == Limit::Columns || (_limit == Limit::None && _rowsFirst);
  return columns ? Cells{std::min(limit, std::max(all, 1)), others} : Cells{others, std::min(limit, std::max(all, 1))};
}

void GridLayout::ComputeWidth() { _preferredSize[0] = TotalMargin(0) + Extent(0, CountColumnsAndRows().columns); }
void GridLayout::ComputeHeight() { _preferredSize[1] = TotalMargin(1) + Extent(1, CountColumnsAndRows().rows); }

void GridLayout::Arrange(int axis) {
  if (!Enabled()) return;
  Cells cells = CountColumnsAndRows();
  int count = axis ? cells.rows : cells.columns, line = _rowsFirst ? cells.columns : cells.rows;
  bool back = axis ? _startCorner >= Corner::LowerLeft
                   : _startCorner == Corner::UpperRight || _startCorner == Corner::LowerRight;
  float start = Start(axis, Extent(axis, count)), step = AlongAxis(_cellSize, axis) + AlongAxis(_spacing, axis);
  const auto& children = Children();
  for (int i = 0; i < static_cast<int>(children.size()); ++i) {
    int place = _rowsFirst == (axis == 0) ? i % line : i / line;
    if (back) place = count - 1 - place;
    Put(*children[i], axis, start + static_cast<float>(place) * step, AlongAxis(_cellSize, axis));
  }
}

void SizeFitter::OnWake() { Rectangle::GetOrAddOn(*this); }
void SizeFitter::OnEnabled() { layout::Mark(Object()->Get<Rectangle>()); }
void SizeFitter::SetFit(bool across, bool down) {
  _fitWidth = across;
  _fitHeight = down;
  OnEnabled();
}
void SizeFitter::Fit(int axis, bool fits) {
  if (!fits || !Enabled()) return;
  Ref<Rectangle> area = Object()->Get<Rectangle>();
  Vector2 size = area->Size();
  (axis ? size.y : size.x) = layout::PreferredSize(area, axis);
  area->SetSize(size);
}

}  // namespace engine
