#pragma once
#include "framework/platform/ZELQualityGetting.h"

/// Removes its object on devices of this tier and below.
class DestroyByQuality : public Component {
 public:
  ZELQualityGetting::GameQuality qualityRef = ZELQualityGetting::GameQuality::LOW;

 protected:
  void OnWake() override;
};

/// Removes its object, which is there for authors only.
class DestroyOnPlay : public Component {
 protected:
  void OnWake() override;
};

/// For a button that ends the program.
class TestQuit : public Component {
 public:
  void QuitApplication();
};
