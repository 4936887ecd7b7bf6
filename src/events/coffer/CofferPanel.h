#pragma once
#include "events/widgets/LastingSound.h"
#include "ui/panels/PopPanelPureCSBase.h"

class SafeboxActivity;
namespace engine {
class SkeletonImage;
}

/// Base of the panels with the coffer: the sound that it makes as long as they are open, and its sale.
class CofferPanel : public PopPanelPureCSBase {
 public:
  using EventType = WwiseAudioManager::EventType;

  /// None when there is no such event.
  PROPERTY static Ref<SafeboxActivity> ActIns();
  void UiOnExitStart() override;
  void StopPanelBgm();

  Ref<SkeletonImage> BoxSpineAnimation;
  std::vector<Ref<SceneObject>> GoneWhenPaid;  // what offers it, or tells how much lies in it

 protected:
  void PlayPanelBgm(EventType play, EventType stop);
  /// Once it is paid, the coins spray. The panel closes, and the gold is shown.
  void Sell(Callback<void()> onFail);
  virtual void CloseSold() { DoUiExit(); }
  /// As long as there is something to see.
  static void OpenMainPanel();

 private:
  void Spray(Callback<void()> showGold);

  LastingSound _bgm;
};
