/*
 * Places one piece of scenery, fades it in and out, and moves it as the tower scrolls. Init()
 * stores the position and speed from the sheet row, and OnScroll() computes the place from them
 * afresh each time, so no error builds up.
 */
#include "events/tower/elements/ScenePerspectiveElementBase.h"

#include "config/sheets/events/PocketSceneElementsInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"

void ScenePerspectiveElementBase::Init(const PocketSceneElementsInfoData& row, float lastCurLayerToTopOffset) {
  AlphaCanvasGroup->SetAlpha(0);
  FadeIn();
  InitTransform(row);
  InitAnim(row.AnimState);
  // Has to follow InitTransform(), which sets the position and speed used here.
  OnScroll(lastCurLayerToTopOffset);
}

void ScenePerspectiveElementBase::InitTransform(const PocketSceneElementsInfoData& row) {
  GetTransform()->SetLocalScale({row.SizeX, row.SizeY, 1});
  _x = row.PosX;
  _offsetY = row.PosY;
  _speed = row.PersSpeedX;
}

void ScenePerspectiveElementBase::InitAnim(const std::string& state) {
  if (!Animator || state.empty()) return;
  Animator->SetEnabled(true);
  Animator->PlayState(state);
}

void ScenePerspectiveElementBase::OnScroll(float curLayerToTopOffset) {
  // With an offset of 50 and a speed of 0.5, a floor 200 below the top edge puts the element at y
  // = -150. At speed 1 it would keep pace with the tower.
  Object()->Get<Rectangle>()->SetAnchoredPosition({_x, -_offsetY - _speed * curLayerToTopOffset});
}

void ScenePerspectiveElementBase::ReUseInit(float curLayerToTopOffset) {
  FadeIn();
  // Outing() switches the animator off once its fade has finished.
  if (Animator) Animator->SetEnabled(true);
  OnScroll(curLayerToTopOffset);
}

void ScenePerspectiveElementBase::FadeIn() {
  _alphaTween.Stop();
  _alphaTween = tweens::FadeTo(AlphaCanvasGroup, 1, AlphaInDuration);
}

void ScenePerspectiveElementBase::Outing() {
  _alphaTween.Stop();
  // The animator runs until the element is invisible, so it doesn't freeze in view. The element
  // may be destroyed before the fade ends, hence the check of the captured reference.
  _alphaTween = tweens::FadeTo(AlphaCanvasGroup, 0, AlphaOutDuration).WhenComplete([element = Ref(this)] {
    if (element && element->Animator) element->Animator->SetEnabled(false);
  });
}
