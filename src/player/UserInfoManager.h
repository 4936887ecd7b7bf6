#pragma once
#include "framework/SimpleSingleton.h"
#include "player/UserInfo.h"

class UserInfoManager : public SimpleSingleton<UserInfoManager> {
 public:
  UserInfo Info;
};
