#pragma once
#include "events/courtyard/DecorationCell.h"

class SublineConstructAct;
namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine

/// One that a level brings. It opens before the player's eyes when he sees it for the first time after that win.
class PPCWSublineConstructPreviewNode : public DecorationCell {
 public:
  /// index: levels still to be won before the one that brings it; below 0 for those behind him.
  void Init(Ref<SublineConstructAct> actIns, Shared<const RepairGroupInfoData> groupConfig, int index, bool bought,
            bool isUnlock, bool needToUnlock, Callback<void()> onCloseAction);
  static void SetTextToTranslated(Ref<RichText> text, const std::string& key);
  /// Whether there was something to open.
  bool OnPlayAnimToUnlock();

  Ref<RichText> FacLockStateText;
  Ref<RichText> FacUnlockStateText;
  Ref<Animator> ChangeSkinAnimator;
  std::string ChangeSkinAnimName;
  Ref<CanvasGroup> BrightBgNode;
  Ref<CanvasGroup> DarkBgNode;
  Ref<Image> ConnerMarkLock;
  Ref<Image> ConnerMarkUnlock;
  std::string LockedText;  // "{0}" is how many levels are still to be won
  std::string UnlockedText;

 protected:
  void OnWake() override;

 private:
  void ShowLock();

  bool _bought = false;
  bool _isUnlock = false;
  bool _needToUnlock = false;
};
