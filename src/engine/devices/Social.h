#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace engine {

/// The access token of the player who has signed in.
struct SocialToken {
  std::string user;
  std::string text;     // secret, so never log it
  int64_t expires = 0;  // Unix seconds, by the device's clock
  std::vector<std::string> permissions;
};

struct SocialAnswer {
  std::string error;
  bool cancelled = false;
  std::string raw;  // the answer of the service, as JSON
  std::optional<SocialToken> token;
};

/// The social network in which players find their friends.
///
/// This is a stub. It has one account with its friends, from "Devices/social.json" in the persistent folder, or else
/// from "social.json" in the package. A player stays signed in for 60 days, even after a restart. A window asks the
/// player before signing in, sharing and inviting.
class Social {
 public:
  using AnswerCallback = Callback<void(const SocialAnswer&)>;

  /// Calls `done` after a success and after a failure, so check IsSetUp() then. `onVisibilityChanged` gets false when a
  /// window of the service hides the game, and true when the window is closed.
  static void SetUp(Callback<void()> done, Callback<void(bool)> onVisibilityChanged = {});
  static bool IsSetUp();
  /// Tells the service that the game is in use.
  static void ReportActive();

  static std::optional<SocialToken> Token();
  static void SignIn(const std::vector<std::string>& permissions, AnswerCallback answered);
  static void SignOut();
  /// Asks for data. An example of `path` is "me?fields=id,name,email".
  static void Ask(const std::string& path, AnswerCallback answered);

  struct Link {
    std::string address, title, description, picture;
  };
  static void Share(const Link& link, AnswerCallback answered);
  /// Lets the player invite friends who don't play yet.
  static void Invite(const std::string& message, AnswerCallback answered);

  /// The beginning of the URLs of all players' pictures. If it's empty, players have no pictures.
  static inline std::string PictureAddress;
  /// Resets everything. Called when the application ends.
  static void Reset();
};

}  // namespace engine
