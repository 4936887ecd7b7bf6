#include "home/scene/facilities/ClickPopTween.h"

#include "engine/motion/tweens/TweenPlayer.h"
#include "home/scene/facilities/FacilityBase.h"

ClickPopTween::ClickPopTween(Ref<SceneObject> popTemplate, Callback<void(Ref<ClickPopTween>)> onFinish)
    : Template(popTemplate), _onFinish(std::move(onFinish)) {
  _tweenScaleGo = popTemplate->Copy(popTemplate->Parent());
  _tweenScaleGo->SetActive(true);
}

Ref<FacilityBase> ClickPopTween::FacilityInUse() const {
  // Returns null if the facility no longer bounces, because an effect or another bounce has moved it to another parent.
  return _currentFacility && _currentFacility->Object()->Parent() == _tweenScaleGo ? _currentFacility : nullptr;
}

bool ClickPopTween::IsIdle() const { return _tweenScaleGo && _tweenScaleGo->ChildCount() == 0; }

void ClickPopTween::DoTween(Ref<FacilityBase> facility) {
  _currentFacility = facility;
  facility->LoadTransformData();
  facility->SaveTransformData();
  Ref<Transform> pivot = _tweenScaleGo->GetTransform();
  pivot->SetLocalScale({1, 1, 1});
  pivot->SetLocalRotation({});
  pivot->SetPosition(facility->FindClickPopPos());
  facility->Object()->SetParent(_tweenScaleGo, Keep::World);
  RePop();
}

void ClickPopTween::RePop() {
  _tweenScaleGo->EachComponent<TweenPlayer>([this](TweenPlayer& player) {
    if (player.Property == TweenedProperty::Position) {
      const Vector3 travel = player.To - player.From;
      player.From = player.GetTransform()->LocalPosition();
      player.To = player.From + travel;
    }
    player.Rewind();
    player.Finished = {this, &ClickPopTween::OnClickPopFinish};
    player.Play();
  });
}

void ClickPopTween::OnClickPopFinish() {
  if (Ref<FacilityBase> facility = FacilityInUse()) facility->LoadTransformData();
  _currentFacility = nullptr;
  _onFinish(this);
}
