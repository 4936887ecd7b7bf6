#pragma once
#include "events/coffer/SafeboxPanel.h"

class PPCWSimpleProgressbar;
namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// Main panel of the safebox event. Shows how full the safebox is, and what it costs. A tap on the safebox plays an
/// animation.
class PPCAMainSafebox : public SafeboxPanel {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiStart() override;
  void UiSlowUpdate() override;

  static std::string GetBoxSpineIdleState(Ref<SafeboxActivity> coffer);
  static std::string GetBoxSpineHitState(Ref<SafeboxActivity> coffer);
  void SetPanelSoundBgm(Ref<SafeboxActivity> coffer);
  void SpineHitAction();
  void PlayHitSoundFx(Ref<SafeboxActivity> coffer);
  /// Asks whether to buy the safebox, or says that it needs more gold. If the safebox can't collect more, buys it at
  /// once, without asking.
  void ApplyClickAction();
  void InsClickAction();

  Ref<Button> ApplyButton;  // shown while the safebox doesn't hold enough to be bought
  Ref<Button> ApplyButtonCanBuy;
  Ref<Button> InsButton;
  Ref<Button> BoxClickButton;
  Ref<Animator> PanelNodeAnimator;  // plays only when the panel opens for the first time
  Ref<RichText> CoinValueText;
  Ref<RichText> CoinPriceText;
  Ref<RichText> CoinPriceCanBuyText;
  Ref<RichText> CountDownTimeText;
  Ref<PPCWSimpleProgressbar> Progressbar;
  Ref<SceneObject> CountDownNode;
  Ref<Transform> FullSpineTransformNode;  // parent of the safebox picture if the safebox is full
  Ref<RichText> TipText;
  // Text ids of the tips. "%d%" is replaced by the gold that is missing until the safebox can be bought.
  std::string TipCannotBuyText;
  std::string TipCanBuyText;
  std::string TipFullText;
  std::string TipLastText;  // the safebox can be bought, but it has stopped filling

 private:
  void ShowPriceAndProgress(SafeboxActivity& coffer);
  void ShowTip(SafeboxActivity& coffer);
  void UpdateVisibleParts(SafeboxActivity& coffer);
  void StartAnimations(SafeboxActivity& coffer);
};
