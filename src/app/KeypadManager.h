#pragma once
#include "framework/Singleton.h"

/// Handles the back key. It closes the top panel, or asks whether to quit. Pressing it several times quickly quits the
/// game.
class KeypadManager : public MarlowFramework::Singleton<KeypadManager> {
 public:
  /// While this is true, the back key does nothing.
  PROPERTY static bool IsLock();
  static void SetIsLock(bool value);

  void ProcessBackLogic();
  /// False while the back key or the whole UI is locked. During a tutorial this is true, but the key has no effect.
  bool CanPressBack() const;
  void ShowExit();
  /// Asks whether to quit, without a button to cancel.
  void ShowOnlyExit();

  float DelayTime = 1;  // time in which presses are counted, in seconds
  int QuitTrigger = 3;

 protected:
  void OnFrame() override;

 private:
  /// True if an open panel or a running scene uses the key press.
  bool HandleBackPress();
  Routine QuitOrAskAfterPresses();
  void AskToLeave();
  /// Disables the back key for one second.
  Routine crLock();

  int _clickCount = -1;  // -1 while no presses are counted
  bool _isLocked = false;
};
