#pragma once
#include "framework/Singleton.h"

/// The back key: it closes what is open, else asks whether to leave; pressed quickly several times, it quits.
class KeypadManager : public MarlowFramework::Singleton<KeypadManager> {
 public:
  /// While it is set the key does nothing.
  PROPERTY static bool IsLock();
  static void SetIsLock(bool value);

  void ProcessBackLogic();
  bool CanPressBack() const;
  void ShowExit();
  /// Without a way to say no.
  void ShowOnlyExit();

  float DelayTime = 1;  // seconds in which presses are counted
  int QuitTrigger = 3;

 protected:
  void OnFrame() override;

 private:
  /// Whether something that is open or running takes the press.
  bool IsPressTaken();
  Routine CountPresses();
  void AskToLeave();
  Routine crLock();

  int _clickCount = -1;  // while no presses are counted
  bool _isLocked = false;
};
