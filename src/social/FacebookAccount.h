#pragma once
#include "social/ISocialAccount.h"

class FacebookAccount : public ISocialAccount {
 public:
  // TODO: sign in and bind the save, and undo that, once the service is there.
  void Login(Callback<void(bool)> onFinish) override { onFinish(false); }
  void Logout(Callback<void(bool)> onFinish) override { onFinish(false); }
};
