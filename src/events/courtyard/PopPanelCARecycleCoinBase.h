#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

class BonusItemInfoData;
namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// Shown after the event: exchanges the unused tokens for a reward.
class PopPanelCARecycleCoinBase : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnBack() override;
  /// Starts the exchange. After the animation, the player gets the reward, and the panel closes.
  void PlayProgressingAnim();
  /// Grants the reward, shows it, and closes this panel.
  void EndProgressingAnim();
  virtual void PlayRecycleSound() {}
  /// Called if there is nothing to exchange.
  virtual void ForceExit();

  Ref<Button> ContinueButton;
  Ref<Animator> RootAnimator;
  Ref<RichText> CoinValueText;
  std::string AnimRecyclingState;

 private:
  Callback<void()> _applyAction;
  Shared<std::vector<Shared<BonusItemInfoData>>> _recycleData;
  bool _isExchanging = false;
};

/// The exchange panel of the courtyard event. When it closes, the event's summary follows.
class PPCAConstructRecycleCoin : public PopPanelCARecycleCoinBase {
 public:
  void UiOnExitComplete() override;
  void PlayRecycleSound() override;
};
