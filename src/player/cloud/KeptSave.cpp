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
/// What is here is a copy, for the account keeps its save. A guest's own is lost once the device has another.
const StoredValue<bool> Left{"UserInfo__KeptSaveLeft"};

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

void KeptSave::Note(bool isLeft) const {
  if (!isLeft && !_isInAccount && Left.Read() && _played == Played.Read()) return;  // it is still a copy
  Played.Save(_played);
  Held.Save(_held);
  Left.Save(isLeft);
}

void KeptSave::Forget() { Played.Delete(); }

/// The day's letter that came to a copy is worth no question. Whoever has pressed the wrong save on one device still
/// finds the right one on the other: nobody is set back unasked.
bool KeptSave::IsSafeFrom(const Protocol::LoginResponse& copy) {
  const UserInfo& info = UserInfoManager::Instance()->Info;
  const KeptSave now;
  if (now._played != Played.Read()) return false;
  if (copy.udid() != info.UDID()) return Left.Read();
  return now._held == Held.Read() && copy.udata().level() >= info.StoredLevel() && UploadMark(copy).GoesOnFromHere();
}
