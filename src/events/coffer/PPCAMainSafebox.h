#pragma once
#include "events/coffer/CofferPanel.h"

class PPCWSimpleProgressbar;
namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// The coffer, how full it is, and what it costs. A tap on it is answered.
class PPCAMainSafebox : public CofferPanel {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiStart() override;
  void UiSlowUpdate() override;

  static std::string GetBoxSpineIdleState(Ref<SafeboxActivity> coffer);
  static std::string GetBoxSpineHitState(Ref<SafeboxActivity> coffer);
  void SetPanelSoundBgm(Ref<SafeboxActivity> coffer);
  void SpineHitAction();
  void PlayHitSoundFx(Ref<SafeboxActivity> coffer);
  void ApplyClickAction();
  void InsClickAction();

  Ref<Button> ApplyButton;  // as long as it holds too little
  Ref<Button> ApplyButtonCanBuy;
  Ref<Button> InsButton;
  Ref<Button> BoxClickButton;
  Ref<Animator> PanelNodeAnimator;  // for the first opening
  Ref<RichText> CoinValueText;
  Ref<RichText> CoinPriceText;
  Ref<RichText> CoinPriceCanBuyText;
  Ref<RichText> CountDownTimeText;
  Ref<PPCWSimpleProgressbar> Progressbar;
  Ref<SceneObject> CountDownNode;
  Ref<Transform> FullSpineTransformNode;  // where a full one stands
  Ref<RichText> TipText;
  // Ids of the tip's words; "%d%" in them is what is still missing.
  std::string TipCannotBuyText;
  std::string TipCanBuyText;
  std::string TipFullText;
  std::string TipLastText;  // nothing more comes into it, and soon it is gone

 private:
  void ShowFigures(SafeboxActivity& coffer);
  void ShowTip(SafeboxActivity& coffer);
  void Arrange(SafeboxActivity& coffer);
  void Appear(SafeboxActivity& coffer);
};
