#pragma once
#include "framework/Singleton.h"

/// Ticks the home's effects, and hosts the routines that must outlive a change of scene.
class UpdateManager : public MarlowFramework::Singleton<UpdateManager> {
 public:
  static void CheckInstanceExist();

 protected:
  void OnFixedStep() override;

 private:
  static constexpr int FixedUpdateMax = 3;
  int _fixedUpdateIndex = 0;
};
