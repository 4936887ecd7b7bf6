#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace engine {

/// Proves who has signed in.
struct SocialToken {
  std::string user;
  std::string text;     // a secret: never logged
  int64_t expires = 0;  // by the device's clock, in Unix seconds
  std::vector<std::string> permissions;
};

struct SocialAnswer {
  std::string error;
  bool cancelled = false;
  std::string raw;  // JSON
  std::optional<SocialToken> token;
};

/// The service through which players find their friends.
///
/// This stand-in knows one account and its friends from "Devices/social.json" among the player's data, or else from
/// "social.json" of the package. It stays signed in over a restart, but for 60 days, and asks in a window before it
/// signs in or shares.
class Social {
 public:
  using Answered = Callback<void(const SocialAnswer&)>;

  /// `done` comes on failure too; IsSetUp tells. `shown` hears false when a window of the service hides the game, and
  /// true when it is gone.
  static void SetUp(Callback<void()> done, Callback<void(bool)> shown = {});
  static bool IsSetUp();
  /// Tells the service that the game is in use.
  static void TellActive();

  static std::optional<SocialToken> Token();
  static void SignIn(const std::vector<std::string>& permissions, Answered answered);
  static void SignOut();
  /// A question such as "me?fields=id,name,email".
  static void Ask(const std::string& path, Answered answered);

  struct Link {
    std::string address, title, description, picture;
  };
  static void Share(const Link& link, Answered answered);
  /// Lets the player choose friends who do not play yet.
  static void Invite(const std::string& message, Answered answered);

  /// Where the pictures of players lie; without it there are none.
  static inline std::string PictureAddress;
  /// Forgets everything with the application.
  static void Clear();
};

}  // namespace engine
