#pragma once
#include "framework/Singleton.h"

/// Updates the effects of the home scene, and runs coroutines that must survive a scene change.
class UpdateManager : public MarlowFramework::Singleton<UpdateManager> {
 public:
  /// Creates the manager if it doesn't exist.
  static void CheckInstanceExist();

 protected:
  void OnFixedStep() override;

 private:
  static constexpr int FixedUpdateMax = 3;
  int _fixedUpdateIndex = 0;
};
