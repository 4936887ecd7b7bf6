#pragma once
#include "events/courtyard/DecorationCell.h"

class SublineConstructAct;
namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine

/// Cell of a decoration that is the reward of a level. When the player sees the cell for the first time after winning
/// that level, it plays an unlock animation.
class PPCWSublineConstructPreviewNode : public DecorationCell {
 public:
  /// `index`: 0 if the decoration is the reward for the player's next level, 1 for the level after that, and so on.
  /// Negative if the player has already won the level.
  void Init(Ref<SublineConstructAct> actIns, Shared<const RepairGroupInfoData> groupConfig, int index, bool bought,
            bool isUnlock, bool needToUnlock, Callback<void()> onCloseAction);
  static void SetTextToTranslated(Ref<RichText> text, const std::string& key);
  /// Returns false if there was nothing to unlock.
  bool OnPlayAnimToUnlock();

  Ref<RichText> FacLockStateText;
  Ref<RichText> FacUnlockStateText;
  Ref<Animator> ChangeSkinAnimator;
  std::string ChangeSkinAnimName;
  Ref<CanvasGroup> BrightBgNode;
  Ref<CanvasGroup> DarkBgNode;
  Ref<Image> ConnerMarkLock;
  Ref<Image> ConnerMarkUnlock;
  std::string LockedText;  // "{0}" is replaced by the number of levels still to be won
  std::string UnlockedText;

 protected:
  void OnWake() override;

 private:
  void UpdateLockState();

  bool _bought = false;
  bool _isUnlock = false;
  bool _needToUnlock = false;
};
