#include "player/cloud/KeptSave.h"

#include "LoginAccount.pb.h"
#include "engine/files/text/Text.h"
#include "framework/ciphers/DigestUtility.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructDataManager.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"
#include "player/cloud/UploadMark.h"

using namespace Tessel::Construct;
using TamberUtils::StoredValue;

namespace {

const StoredValue<std::string> Played{"UserInfo__KeptPlayed"}, Held{"UserInfo__KeptHeld"};
/// An account keeps its save when this device signs out. A guest's is lost once the device has another.
const StoredValue<bool> InAccount{"UserInfo__KeptInAccount"};

std::string Digest(const std::string& text) { return DigestUtility::MD5(Bytes(text.begin(), text.end())); }

/// Levels, rooms, purchases, and his name.
std::string AllPlayed(const UserInfo& info) {
  std::vector<std::string> styles;
  for (Ref<RepairData> repair : ConstructDataManager::Instance()->RepairDataHolder().GetRepairDatas().Values())
    styles.push_back(repair->ToString());
  std::ranges::sort(styles);  // each start reads them in another order
  const QuestData& quests = QuestManager::Instance()->Data();
  return Format("{0}\n{1}\n{2} {3} {4} {5}\n", info.UserName, info.BirthDate, info.StoredLevel(), info.Chapter,
                info.Day, info.PaymentRecordList->size()) +
         quests.ToStringQuestFinished() + quests.ToStringMemoryPiece() + Join(styles, "");
}

/// Lives come back by themselves.
std::string AllHeld(const UserInfo& info) {
  std::string items;
  for (const UserItemData& item : info.ItemDataList)
    if (item.itemId != UserInfoManager::ItemLife) items += Format("{0} {1}\n", item.itemId, item.quantity);
  return items;
}

}  // namespace

KeptSave::KeptSave() {
  const Ref<UserInfoManager> player = UserInfoManager::Instance();
  _played = Digest(AllPlayed(player->Info));
  _held = Digest(AllHeld(player->Info));
  _isInAccount = player->HasBindFacebook() || player->HasBindApple();
}

void KeptSave::Note() const {
  if (!_isInAccount && InAccount.Read() && _played == Played.Read()) return;  // a guest's copy of what an account keeps
  Played.Save(_played);
  Held.Save(_held);
  InAccount.Save(_isInAccount);
}

void KeptSave::Forget() { Played.Delete(); }

/// What a signed-out account has left here is a copy. The day's letter that came to it is worth no question.
bool KeptSave::IsSafeFrom(const Protocol::LoginResponse& copy) {
  const KeptSave now;
  if (now._played != Played.Read()) return false;
  if (copy.udid() != UserInfoManager::Instance()->Info.UDID()) return InAccount.Read();
  return now._held == Held.Read() && UploadMark(copy).GoesOnFromHere();
}
