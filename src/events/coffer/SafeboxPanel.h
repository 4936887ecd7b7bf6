#pragma once
#include "events/widgets/ScopedSound.h"
#include "ui/panels/PopPanelPureCSBase.h"

class SafeboxActivity;
namespace engine {
class SkeletonImage;
}

/// Base of the safebox panels: plays their background sound, and sells the safebox.
class SafeboxPanel : public PopPanelPureCSBase {
 public:
  using EventType = WwiseAudioManager::EventType;

  /// Returns null if the event doesn't exist.
  PROPERTY static Ref<SafeboxActivity> ActIns();
  void UiOnExitStart() override;
  void StopPanelBgm();

  Ref<SkeletonImage> BoxSpineAnimation;
  std::vector<Ref<SceneObject>> GoneWhenPaid;  // hidden after the purchase: the offer, and the amount of gold

 protected:
  void PlayPanelBgm(EventType play, EventType stop);
  /// Buys the safebox through the store. After the payment the coins spray out, the panel closes, and the gold is
  /// shown.
  void BuySafebox(Callback<void()> onFail);
  virtual void CloseAfterPurchase() { DoUiExit(); }
  /// Opens the main panel of the safebox event. Does nothing if the safebox is no longer on offer.
  static void OpenMainPanelIfOnOffer();

 private:
  void PlayCoinSprayAndClose(Callback<void()> showGold);

  ScopedSound _bgm;
};
