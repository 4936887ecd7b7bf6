#include "events/tower/elements/ScenePerspectiveElementBase.h"

#include "config/sheets/events/PocketSceneElementsInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"

void ScenePerspectiveElementBase::Init(const PocketSceneElementsInfoData& row, float lastCurLayerToTopOffset) {
  AlphaCanvasGroup->SetAlpha(0);
  Place()->SetLocalScale({row.SizeX, row.SizeY, 1});
  _x = row.PosX;
  _offsetY = row.PosY;
  _speed = row.PersSpeedX;
  FadeIn();
  if (Animator && !row.AnimState.empty()) Animator->PlayState(row.AnimState);
  OnScroll(lastCurLayerToTopOffset);
}

void ScenePerspectiveElementBase::OnScroll(float curLayerToTopOffset) {
  Object()->Get<Rectangle>()->SetAnchoredPosition({_x, -_offsetY - _speed * curLayerToTopOffset});
}

void ScenePerspectiveElementBase::ReUseInit(float curLayerToTopOffset) {
  FadeIn();
  OnScroll(curLayerToTopOffset);
}

void ScenePerspectiveElementBase::FadeIn() {
  if (Animator) Animator->SetEnabled(true);
  _alphaTween.Stop();
  _alphaTween = tweens::FadeTo(AlphaCanvasGroup, 1, AlphaInDuration);
}

void ScenePerspectiveElementBase::Outing() {
  _alphaTween.Stop();
  _alphaTween = tweens::FadeTo(AlphaCanvasGroup, 0, AlphaOutDuration).WhenComplete([element = Ref(this)] {
    if (element && element->Animator) element->Animator->SetEnabled(false);
  });
}
