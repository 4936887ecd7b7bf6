#include "ui/behaviours/UICanvasGroupSPFadeHelper.h"

#include "engine/motion/skeletons/SkeletonSprite.h"
#include "engine/ui/Canvas.h"

void UICanvasGroupSPFadeHelper::OnFrame() {
  if (!FadeCanvasGroup) return;
  for (const Ref<SkeletonSprite>& skeleton : SPAnimation)
    if (skeleton && skeleton->Object()->Active() && skeleton->IsInitialised())
      skeleton->SetAlpha(FadeCanvasGroup->Alpha());
}
