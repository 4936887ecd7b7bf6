#pragma once
#include "framework/SimpleSingleton.h"
#include "player/LocalUserData.h"
#include "player/UserInfo.h"

namespace Tessel::Construct {

/// The door to everything that is known of the player.
class UserInfoManager : public SimpleSingleton<UserInfoManager> {
 public:
  UserInfo Info;
  ::LocalUserData LocalUserData;
};

}  // namespace Tessel::Construct
