#pragma once
#include "shop/platform/LoginHelper.h"

/// Starts the platform's login in the first scene. Loads the next scene when the login has ended, even if it failed.
class SplashTemp : public Component {
 public:
  void LoginEndResult(const Tessel::Vesmer::LoginHelper::LoginEndEvent& e);
  void ShowInitFailedDialog();
  /// Quits the game.
  void InitFailedCallback();

  Ref<SceneObject> InitFailed;

 protected:
  void OnFirstFrame() override;
};
