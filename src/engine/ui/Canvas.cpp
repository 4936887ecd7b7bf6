#include "engine/ui/Canvas.h"

#include "engine/draw/Camera.h"

namespace engine {

void Canvas::OnWake() {
  Object()->Ensure<Rectangle>();
  Fit();
}
void Canvas::OnEnabled() {
  Visual::OnEnabled();
  SceneObject::TreeChanged();
}

void Canvas::SetCamera(Ref<Camera> camera) { _camera = camera, Fit(); }
void Canvas::SetDistance(float distance) { _distance = distance, Fit(); }
void Canvas::SetOwnSorting(bool own) {
  _ownSorting = own;
  SceneObject::TreeChanged();
}

Ref<Canvas> Canvas::Outermost() const {
  Ref<SceneObject> parent = Object()->Parent();
  Ref<Canvas> above = parent ? parent->GetAbove<Canvas>() : nullptr;
  return above ? above->Outermost() : Object()->Get<Canvas>();
}
Ref<Camera> Canvas::Viewer() const { return Outermost()->_camera; }

bool Canvas::StandsAlone() const { return _ownSorting || Outermost().Get() == this; }

void Canvas::FitAll() {
  for (Visual* visual : All())
    if (visual->IsCanvas() && !visual->Forgotten()) static_cast<Canvas*>(visual)->Fit();
}

void Canvas::Fit() {
  if (!_camera || Outermost().Get() != this) return;
  Vector2 pixels(static_cast<float>(_camera->PixelWidth()), static_cast<float>(_camera->PixelHeight()));
  Ref<CanvasScaler> scaler = Object()->Get<CanvasScaler>();
  Vector2 size = scaler ? scaler->SizeFor(pixels) : pixels;
  float scale = 2 * _camera->HalfHeight() / size.y;

  Ref<Transform> place = Place(), eye = _camera->Place();
  place->SetLocalScale({scale, scale, scale});
  place->SetRotation(eye->Rotation());
  Ref<Rectangle> area = Object()->Get<Rectangle>();
  area->SetSize(size);
  Vector2 middle(size.x * (area->Pivot().x - 0.5f), size.y * (area->Pivot().y - 0.5f));
  place->SetPosition(eye->Position() + eye->Rotation() * Vector3(middle.x * scale, middle.y * scale, _distance));
}

const std::vector<Canvas::Step>& Canvas::Steps() {
  if (std::exchange(_gathered, SceneObject::TreeState()) != SceneObject::TreeState()) {
    _steps.clear();
    EnterAbove();
    size_t above = _steps.size();
    Gather(*Object());
    for (size_t i = above; i-- > 0;)  // leaves what it entered, the innermost first
      _steps.push_back({_steps[i].kind == Step::EnterGroup ? Step::LeaveGroup : Step::LeaveMask, _steps[i].what});
  }
  return _steps;
}

/// Groups and masks above a canvas hold in it too, whatever its sorting.
void Canvas::EnterAbove() {
  for (Ref<SceneObject> above = Object()->Parent(); above; above = above->Parent()) {
    if (Ref<RectangleMask> mask = above->Get<RectangleMask>(); mask && mask->ActiveAndEnabled())
      _steps.push_back({Step::EnterMask, mask.Get()});
    if (Ref<CanvasGroup> group = above->Get<CanvasGroup>()) _steps.push_back({Step::EnterGroup, group.Get()});
  }
  std::ranges::reverse(_steps);
}

void Canvas::Gather(SceneObject& object) {
  CanvasGroup* group = object.Get<CanvasGroup>().Get();
  RectangleMask* mask = object.Get<RectangleMask>().Get();
  if (mask && !mask->ActiveAndEnabled()) mask = nullptr;
  if (group) _steps.push_back({Step::EnterGroup, group});
  if (Ref<Graphic> graphic = object.Get<Graphic>()) _steps.push_back({Step::Draw, graphic.Get()});
  if (mask) _steps.push_back({Step::EnterMask, mask});
  for (int i = 0; i < object.ChildCount(); ++i) {
    Ref<SceneObject> child = object.Child(i);
    if (!child || !child->Active()) continue;
    Ref<Canvas> nested = child->Get<Canvas>();
    if (!nested || !nested->OwnSorting()) Gather(*child);
  }
  if (mask) _steps.push_back({Step::LeaveMask, mask});
  if (group) _steps.push_back({Step::LeaveGroup, group});
}

/// Graphics are chosen by layer one by one; the canvas itself takes part when it is an entry of its own.
bool Canvas::SeenBy(const Camera&) const { return StandsAlone(); }

void Canvas::Fill(DrawList& list, const Camera& camera) {
  static std::vector<float> alphas;  // of the groups around, each with those outside it
  alphas.assign(1, 1);
  for (const Step& step : Steps()) {
    switch (step.kind) {
      case Step::EnterGroup:
        alphas.push_back(alphas.back() * static_cast<CanvasGroup*>(step.what)->Alpha());
        break;
      case Step::LeaveGroup:
        alphas.pop_back();
        break;
      case Step::EnterMask:
        list.PushClip(step.what->Object()->Get<Rectangle>()->WorldCorners());
        break;
      case Step::LeaveMask:
        list.PopClip();
        break;
      case Step::Draw:
        if (step.what->Enabled() && camera.Mask() >> step.what->Object()->Layer() & 1)
          static_cast<Graphic*>(step.what)->Draw(list, alphas.back());
    }
  }
}

void CanvasScaler::OnWake() {
  if (Ref<Canvas> canvas = Object()->Get<Canvas>()) canvas->Fit();
}
void CanvasScaler::SetReference(Vector2 size) { _reference = size, OnWake(); }
void CanvasScaler::SetMatch(float match) { _match = match, OnWake(); }

Vector2 CanvasScaler::SizeFor(Vector2 pixels) const {
  float across = std::log2(pixels.x / _reference.x), down = std::log2(pixels.y / _reference.y);
  float pixelsPerUnit = std::exp2(across + (down - across) * std::clamp(_match, 0.0f, 1.0f));
  return pixels / pixelsPerUnit;
}

bool CanvasGroup::AllInteractable(const SceneObject& object) {
  for (const SceneObject* at = &object; at; at = at->Parent().Get())
    if (Ref<CanvasGroup> group = at->Get<CanvasGroup>(); group && !group->Interactable()) return false;
  return true;
}

bool RectangleMask::Covers(Vector3 world) const {
  Vector2 local = Place()->PointToLocal(world);
  Rect area = Object()->Get<Rectangle>()->Local();
  return local.x >= area.x && local.x <= area.Right() && local.y >= area.y && local.y <= area.Top();
}
void RectangleMask::OnEnabled() { SceneObject::TreeChanged(); }
void RectangleMask::OnDisabled() { SceneObject::TreeChanged(); }

}  // namespace engine
