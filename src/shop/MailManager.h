#pragma once
#include "framework/SimpleSingleton.h"
#include "net/NetworkManager.h"

namespace Protocol {
class MailData;
class MailLangData;
class UserItem;
}  // namespace Protocol

/// The player's mail, and the announcements that are shown in the home scene. Both are only stored in memory: the
/// server sends them again until it knows that they were read.
class MailManager : public SimpleSingleton<MailManager> {
 public:
  using Mail = Shared<const Protocol::MailData>;

  void FetchMail();
  void OnResponseFetchMail(PostResponseType responseType, const Bytes& data);
  /// Adds mails that are new and unread. Skips those with items that need an update of the game.
  void UpdateMailDataList(const std::vector<Protocol::MailData>& mails);
  /// Removes all mails. Called when another save is loaded, because that save may already have received these mails.
  void Clear();

  /// Returns false if the server hasn't answered the last request. Then there may be mails that the game doesn't know.
  PROPERTY bool IsUpToDate() const { return _isUpToDate; }
  /// Returns the ids of all mails in the order in which they arrived, without announcements.
  PROPERTY const std::vector<int>& MailDataKeys() const { return _mailDataKeys; }
  /// Returns null if there is no such mail.
  Mail GetMailById(int mailId) const;
  /// Returns the text of the mail in the player's language, or null if there is none.
  Shared<const Protocol::MailLangData> GetMailLanguageData(Mail mail) const;

  /// Grants the items of the mail and removes it from the list.
  void ReadMail(int mailId, bool updateGoldAndStars);
  /// Grants the items of the mail once, and keeps it in the list.
  void ReceiveItems(int mailId, bool updateGoldAndStars);
  void ReceiveAllItems();
  void SendSensorsRewardData(const std::vector<Protocol::UserItem>& items);
  /// Returns true if the mail has items that the player hasn't received yet.
  bool HasItemBonus(int mailId) const;
  void ReadNextMail();
  /// Returns all unread announcements.
  std::vector<Mail> UnreadAnnouncements() const;
  /// Returns the first unread announcement, or null.
  Mail ReadNextAnnouncement() const;
  /// Sets `mail` to the first unread announcement, or to null. Returns true if there is one.
  bool CheckUpdateVersionRewardMail(Mail& mail) const;

  void InitDebugTool();
  bool CheatDeleteAnnouncementMail = true;

 private:
  void MarkAsRead(int mailId);

  std::vector<Mail> _mailDataList;
  std::vector<int> _mailDataKeys;
  bool _isUpToDate = false;
};
