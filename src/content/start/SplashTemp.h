#pragma once
#include "shop/platform/LoginHelper.h"

/// Stands in the first scene, and leaves it when the platform's login has ended, however that went.
class SplashTemp : public Component {
 public:
  void LoginEndResult(const Tessel::Vesmer::LoginHelper::LoginEndEvent& e);
  void ShowInitFailedDialog();
  void InitFailedCallback();

  Ref<SceneObject> InitFailed;

 protected:
  void OnFirstFrame() override;
};
