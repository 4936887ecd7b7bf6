#pragma once
#include "shop/MailManager.h"

namespace engine {
class HttpTransfer;
}

/// Shows the news, one at a time, when the player comes home. One whose picture cannot be had lets the others go first.
class UpdateVersionRewardHelper {
 public:
  /// True when it shows one. What has no picture yet comes as soon as it has.
  static bool CheckShowUpdateVerisonPanel();
  /// Asks for its picture first.
  static void ShowUpdateVersionRewardPanel(MailManager::Mail mail);
  static void OnGetPhotoResponse(Ref<HttpTransfer> response, const std::string& error, MailManager::Mail mail);
  /// The next news, or else the pop-ups go on.
  static void CheckReadNextAnnouncement();
};
