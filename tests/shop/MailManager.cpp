#include "shop/MailManager.h"

#include "LoginAccount.pb.h"
#include "net/NetworkManager.h"
#include "player/Player.h"

namespace {

struct Letters : WithPlayer<AssetsTest> {
  static Ref<MailManager> Box() { return MailManager::Instance(); }
  static Protocol::MailData Letter(int id, int gold, Protocol::MailType type = Protocol::MAIL) {
    Protocol::MailData mail;
    mail.set_id(id);
    mail.set_mailtype(type);
    if (gold > 0) {
      Protocol::UserItem* item = mail.add_items();
      item->set_itemid(20001);
      item->set_quantity(gold);
    }
    return mail;
  }
  static void Answer(Protocol::Code code, std::vector<Protocol::MailData> mails) {
    Protocol::ResponseMail answer;
    answer.set_returncode(code);
    for (const auto& mail : mails) *answer.add_mails() = mail;
    Box()->OnResponseFetchMail(PostResponseType::Success, MessageBytes(answer));
  }
};

TEST_F(Letters, OnlyNewMailFromSuccessfulAnswerIsAdded) {
  Answer(Protocol::SUCCESS_NO_DATA, {Letter(1, 5)});
  EXPECT_TRUE(Box()->MailDataKeys().empty());
  Answer(Protocol::SUCCESS_WITH_DATA, {Letter(1, 5), Letter(2, 0, Protocol::ANNOUNCEMENT), Letter(3, 0)});
  EXPECT_EQ(Box()->MailDataKeys(), (std::vector{1, 3}));
  EXPECT_EQ(Box()->ReadNextAnnouncement()->id(), 2);
  Box()->ReadMail(2, false);
  Box()->ReadMail(1, false);
  Answer(Protocol::SUCCESS_WITH_DATA, {Letter(1, 9), Letter(2, 0, Protocol::ANNOUNCEMENT), Letter(3, 9)});
  EXPECT_EQ(Box()->MailDataKeys(), std::vector{3});
  EXPECT_FALSE(Box()->ReadNextAnnouncement());
  EXPECT_FALSE(Box()->HasItemBonus(3)) << "known mail was replaced";
}

TEST_F(Letters, MailWithUnknownItemsWaitsForGameUpdate) {
  Protocol::MailData letter = Letter(1, 5);
  letter.mutable_items(0)->set_itemid(77777);
  Protocol::MailData other = Letter(2, 5);
  other.add_items();  // an empty item, as if the support staff had left a line blank
  Answer(Protocol::SUCCESS_WITH_DATA, {letter, other});
  EXPECT_EQ(Box()->MailDataKeys(), std::vector{2});
  Answer(Protocol::SUCCESS_WITH_DATA, {Letter(1, 5)});
  EXPECT_EQ(Box()->MailDataKeys(), (std::vector{2, 1})) << "mail with new items was not accepted after the update";
}

TEST_F(Letters, MailboxIsUpToDateOnlyAfterSuccessfulAnswer) {
  for (const auto& [code, isTold] : {std::pair(Protocol::SUCCESS_NO_DATA, true), {Protocol::READ_ERR, false}}) {
    Answer(code, {});
    EXPECT_EQ(Box()->IsUpToDate(), isTold) << code;
  }
}

TEST_F(Letters, MailGiftIsPaidOnceEvenAfterServerRestore) {
  const int before = Player()->Gold();
  Box()->UpdateMailDataList({Letter(1, 5), Letter(2, 7)});
  Box()->ReceiveAllItems();
  Box()->ReceiveAllItems();
  EXPECT_EQ(Box()->MailDataKeys().size(), 2u) << "mail disappeared before it was read";
  EXPECT_EQ(Player()->Gold(), before + 12);
  KillAndStart();
  // The player has read two mails, and the server has stored this. So the game has cleared its own list of read mails.
  // Then the server is restored from an older backup, and sends both mails again. The player must not get their gifts a
  // second time.
  Player()->Info.MailReadList.clear();
  Box()->UpdateMailDataList({Letter(1, 5), Letter(2, 7)});
  EXPECT_TRUE(Box()->MailDataKeys().empty());
  EXPECT_EQ(Player()->Gold(), before + 12);
}

}  // namespace
