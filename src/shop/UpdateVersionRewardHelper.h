#pragma once
#include "shop/MailManager.h"

namespace engine {
class HttpTransfer;
}

/// Shows the announcements one after another when the player returns to the home scene. If a picture can't be loaded,
/// the other announcements are shown first.
class UpdateVersionRewardHelper {
 public:
  /// Shows the first announcement whose picture is loaded. Returns false if there is none; the others are shown when
  /// their pictures have arrived.
  static bool CheckShowUpdateVerisonPanel();
  /// Loads the picture first, then shows the announcement.
  static void ShowUpdateVersionRewardPanel(MailManager::Mail mail);
  /// Shows the announcement with its picture. After an error it isn't shown; the next check loads the picture again.
  static void OnGetPhotoResponse(Ref<HttpTransfer> response, const std::string& error, MailManager::Mail mail);
  /// Shows the next announcement. If there is none, continues with the other pop-ups.
  static void CheckReadNextAnnouncement();
};
