#pragma once
#include "shop/MailManager.h"

namespace engine {
class HttpTransfer;
}

/// Shows the news, one at a time, when the player comes home.
class UpdateVersionRewardHelper {
 public:
  /// True: the other pop-ups wait for this one.
  static bool CheckShowUpdateVerisonPanel();
  static void ShowUpdateVersionRewardPanel(MailManager::Mail mail);
  static void OnGetPhotoResponse(Ref<HttpTransfer> response, const std::string& error, MailManager::Mail mail);
  /// The next news, or else the pop-ups go on.
  static void CheckReadNextAnnouncement();

 private:
  static inline int _asked = 0;  // how often a picture was asked for: only the last one counts
};
