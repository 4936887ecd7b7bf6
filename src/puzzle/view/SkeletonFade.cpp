#include "puzzle/view/SkeletonFade.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Image.h"

void SkeletonFade::OnLateFrame() { Anim->SetAlpha(Invisible->Alpha()); }
