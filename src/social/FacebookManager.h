#pragma once
#include "engine/draw/pictures/Texture.h"
#include "framework/SimpleSingleton.h"

/// The player's account with the social network.
class FacebookManager : public SimpleSingleton<FacebookManager> {
 public:
  void TryLoadFriendsDataAgain() {}  // TODO: once one can sign in.
  // TODO: starts the service, and knows the player who has signed in, once one can.
  void FbInit() {}
  PROPERTY Asset<Texture> FacePic() { return {}; }
  PROPERTY std::string FacebookId() const { return FaceId; }
  PROPERTY bool IsLoginFBing() const { return false; }  // TODO: while its dialog is open.
  std::string FaceId;
  std::string FaceName;
  std::string FaceEmail;

  std::string RewardId;  // the account for which the bonus for connecting was taken
};
