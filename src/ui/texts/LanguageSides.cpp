#include "ui/texts/LanguageSides.h"

#include "engine/ui/LayoutGroups.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"
#include "ui/widgets/PPCWSimpleProgressbar.h"

namespace {

void MirrorPlace(Rectangle& place) {
  const Vector2 low = place.AnchorMin(), high = place.AnchorMax(), pivot = place.Pivot(), at = place.AnchoredPosition();
  place.SetAnchorMin({1 - high.x, low.y});
  place.SetAnchorMax({1 - low.x, high.y});
  place.SetPivot({1 - pivot.x, pivot.y});
  place.SetAnchoredPosition({-at.x, at.y});
}

template <class T>
void MirrorComponent(const SceneObject& object) {
  if (const Ref<T> own = object.Get<T>()) own->Mirror();
}

void MirrorContents(const SceneObject& object) {
  for (int at = 0; at < object.ChildCount(); ++at) {
    const Ref<SceneObject> child = object.Child(at);
    if (const Ref<Rectangle> place = child->Get<Rectangle>()) MirrorPlace(*place);
    if (!child->Get<LanguageSides>()) MirrorContents(*child);
  }
  if (const Ref<TextGraphic> text = object.Get<TextGraphic>())
    text->SetAlignment({1 - text->Alignment().x, text->Alignment().y});
  MirrorComponent<LayoutGroup>(object);
  MirrorComponent<Slider>(object);
  MirrorComponent<PPCWSimpleProgressbar>(object);
}

}  // namespace

void LanguageSides::OnWake() {
  if (Stays || TranslateManager::CurrentLanguage() == LanguageCode::FA || std::exchange(HasTurned, true)) return;
  MirrorContents(*Object());
  for (const Ref<Transform>& picture : Pointing) {
    const Vector3 scale = picture->LocalScale();
    picture->SetLocalScale({-scale.x, scale.y, scale.z});
  }
}
