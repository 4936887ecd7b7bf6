#include "ui/widgets/Fitters.h"

#include "engine/draw/Display.h"
#include "engine/draw/particles/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

namespace {
float ScreenRatio() { return static_cast<float>(Display::Width()) / Display::Height(); }
}  // namespace

void RectTransformFollower::OnFrame() {
  Ref<Rectangle> own = Object()->Get<Rectangle>();
  if (!own || !Target) return SetEnabled(false);
  own->SetAnchoredPosition3D(Target->AnchoredPosition3D());
  own->SetSizeDelta(Target->SizeDelta());
  own->SetAnchorMax(Target->AnchorMax());
  own->SetAnchorMin(Target->AnchorMin());
  own->SetPivot(Target->Pivot());
}

void BackGroundSizeAdjust::OnFirstFrame() { Resize(); }

void BackGroundSizeAdjust::Resize() {
  constexpr float Endless = 10000;  // a side of this length doesn't limit the picture; only the other side does
  if (!BackGround) BackGround = Object()->Get<Image>();
  if (!BackGround) return;
  const Asset<Sprite>& picture = BackGround->SpriteOf();
  const float ratio = picture ? picture->SizeInPixels().x / picture->SizeInPixels().y : ScreenStandard;
  Vector2 size = BackGround->Area()->SizeDelta();
  (ScreenRatio() < ratio ? size.x : size.y) = Endless;
  BackGround->Area()->SetSizeDelta(size);
  BackGround->SetKeepAspect(true);
}

void UIParticleScale::OnFirstFrame() {
  float share = std::min(ScreenRatio() / DESIGN_SCALE, 1.f);
  for (Ref<ParticleSystem> system : Object()->FindAllInTree<ParticleSystem>(In::WholeTree))
    system->GetTransform()->SetLocalScale(system->GetTransform()->LocalScale() * share);
}
