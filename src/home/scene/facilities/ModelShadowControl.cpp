#include "home/scene/facilities/ModelShadowControl.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/tweens/Tweens.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/regions/RegionManager.h"

using MarlowFramework::MarlowEventManager;

void ModelShadowControl::OnWake() {
  ShadowObj = HasShadow(ShadowIndex) ? ShadowObjs[ShadowIndex] : Object()->Child("Shadow");
  if (ShadowObj) {
    ShadowObj->SetActive(InitialVisible);
    if (Ref<SpriteDrawing> drawing = ShadowObj->Get<SpriteDrawing>(); drawing && alpha < 0) alpha = drawing->Alpha();
  }
  MarlowEventManager::Listen(this, &ModelShadowControl::OnShadowControlEvent);
}

void ModelShadowControl::OnShadowControlEvent(const ShadowControlEvent& e) {
  if (e.ModelName != ModelName) return;
  if (e.IsVisible)
    SetVisible(true);
  else
    Fade(e.FadeDuration);
}

void ModelShadowControl::SetVisible(bool isVisible) {
  if (!ShadowObj) return;
  ShadowObj->SetActive(isVisible);
  if (isVisible) tweens::FadeTo(ShadowObj->Get<SpriteDrawing>(), alpha, 0.01f).Replacing();
}

void ModelShadowControl::Fade(float fadeDuration) {
  if (!ShadowObj) return;
  tweens::FadeTo(ShadowObj->Get<SpriteDrawing>(), 0, std::max(fadeDuration, 0.0f))
      .Replacing()
      .WhenComplete({this, &ModelShadowControl::Hide});
}

void ModelShadowControl::Hide() { SetVisible(false); }

void ModelShadowControl::SetIndex(int index) {
  if (index == ShadowIndex) return;
  if (!HasShadow(index)) return Log::Error(this, "There is no shadow {}", index);
  Hide();
  ShadowIndex = index;
  ShadowObj = ShadowObjs[index];
  ShadowObj->SetActive(InitialVisible);
}

bool ModelShadowControl::HasShadow(int index) const {
  return index >= 0 && index < std::ssize(ShadowObjs) && ShadowObjs[index];
}

void ShadowPositionAdjust::OnFrame() {
  if (!TransTargetFoot) return;
  const Vector3 foot = TransTargetFoot->Position();
  GetTransform()->SetPosition({foot.x, foot.y, RegionManager::CaculateZ(foot) + 0.3f});
}
