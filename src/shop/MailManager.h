#pragma once
#include "framework/SimpleSingleton.h"

namespace Protocol {
class MailData;
}

/// The mail that the server holds for the player.
class MailManager : public SimpleSingleton<MailManager> {
 public:
  // TODO: with the mail. The merge skips what GameDataManager's IsMailRead knows.
  void FetchMail() {}
  void UpdateMailDataList(const std::vector<Protocol::MailData>&) {}
};
