#pragma once
#include "framework/SimpleSingleton.h"
#include "net/NetworkManager.h"

namespace Protocol {
class MailData;
class MailLangData;
class UserItem;
}  // namespace Protocol

/// The player's letters, and the news that greet him at home. They live in memory: the server sends them again until it
/// knows that they were read.
class MailManager : public SimpleSingleton<MailManager> {
 public:
  using Mail = Shared<const Protocol::MailData>;

  void FetchMail();
  void OnResponseFetchMail(PostResponseType responseType, const Bytes& data);
  /// Takes only what is neither known nor read, and whose gift can be given.
  void UpdateMailDataList(const std::vector<Protocol::MailData>& mails);
  /// For another save, which may have had them.
  void Clear();

  /// The server was heard when it was last asked. Else there may be letters that nobody here knows of.
  PROPERTY bool IsUpToDate() const { return _isUpToDate; }
  /// The letters without the news, by id, in the order in which they came.
  PROPERTY const std::vector<int>& MailDataKeys() const { return _mailDataKeys; }
  Mail GetMailById(int mailId) const;
  /// What it says in the player's language; none when it has no such words.
  Shared<const Protocol::MailLangData> GetMailLanguageData(Mail mail) const;

  /// Gives the gift and takes the letter out of the box.
  void ReadMail(int mailId, bool onMainInfoChanged);
  /// The letter stays; its gift is given once.
  void ReceiveItems(int mailId, bool onMainInfoChanged);
  void ReceiveAllItems();
  void SendSensorsRewardData(const std::vector<Protocol::UserItem>& items);
  /// False once they were received.
  bool HasItemBonus(int mailId) const;
  void ReadNextMail();
  /// All that are not read.
  std::vector<Mail> Announcements() const;
  /// None when all news are read.
  Mail ReadNextAnnouncement() const;
  /// The same, and whether there is one.
  bool CheckUpdateVersionRewardMail(Mail& mail) const;

  void InitDebugTool();
  bool CheatDeleteAnnouncementMail = true;

 private:
  void MarkAsRead(int mailId);

  std::vector<Mail> _mailDataList;
  std::vector<int> _mailDataKeys;
  bool _isUpToDate = false;
};
