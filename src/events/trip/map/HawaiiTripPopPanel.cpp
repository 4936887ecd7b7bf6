#include "events/trip/map/HawaiiTripPopPanel.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/TextGraphic.h"

void HawaiiTripPopPanel::OnWake() {
  SpriteRenderers = CloudHandle->FindAllInTree<SpriteDrawing>(In::WholeTree);
  TextRenders = CloudHandle->FindAllInTree<RichText>(In::WholeTree);
  CloudHandle->SetActive(false);
}

void HawaiiTripPopPanel::PopPanel() {
  ClosePre([this] {
    SetNewPopData();
    RenderCloud();
  });
}

void HawaiiTripPopPanel::ClosePre(Callback<void()> onComplete) {
  SetAlpha(0, TimeToQuickHide, 0, std::move(onComplete));
}

void HawaiiTripPopPanel::RenderCloud() {
  CloudHandle->SetActive(true);
  SetAlpha(1, TimeToShow, 0, [this] { SetAlpha(0, TimeToHide, TimeShowing, nullptr); });
}

std::vector<Tween> HawaiiTripPopPanel::FadeAll(float alpha, float time) {
  std::vector<Tween> fades;
  for (const auto& picture : SpriteRenderers) fades.push_back(tweens::FadeTo(picture, alpha, time));
  for (const auto& text : TextRenders) fades.push_back(tweens::FadeTo(text, alpha, time));
  return fades;
}

void HawaiiTripPopPanel::SetAlpha(float alpha, float time, float delay, Callback<void()> onComplete) {
  KillAllTween();
  tweeners = FadeAll(alpha, time);
  if (tweeners.empty()) return onComplete();
  for (Tween& fade : tweeners) fade.Delayed(delay);
  tweeners.back().WhenComplete(std::move(onComplete));
}

void HawaiiTripPopPanel::SetAlpha(float alpha) {
  KillAllTween();
  FadeAll(alpha, 0);
}

void HawaiiTripPopPanel::KillAllTween() {
  for (Tween& fade : std::exchange(tweeners, {})) fade.Stop();
}
