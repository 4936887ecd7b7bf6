#include "player/cloud/KeptSave.h"

#include "LoginAccount.pb.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"
#include "framework/ciphers/DigestUtility.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructDataManager.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"
#include "player/cloud/UploadMark.h"
#include "shop/UnhandledOrders.h"

using namespace Tessel::Construct;
using TamberUtils::StoredValue;

namespace {

const StoredValue<std::string> Played{"UserInfo__KeptPlayed"}, Held{"UserInfo__KeptHeld"};
/// What is here is a copy, for the account keeps its save: which one, and the last upload that it got from here. A
/// guest's own is lost once the device has another.
const StoredValue<Table<std::string, int>> Left{"UserInfo__KeptInAccount"};

std::string Digest(const std::string& text) { return DigestUtility::MD5(Bytes(text.begin(), text.end())); }

/// Levels, those of live events too, rooms, purchases, and his name.
std::string AllPlayed(const UserInfo& info) {
  std::vector<std::string> styles;
  for (Ref<RepairData> repair : ConstructDataManager::Instance()->RepairDataHolder().GetRepairDatas().Values())
    styles.push_back(repair->ToString());
  std::ranges::sort(styles);  // each start reads them in another order
  const QuestData& quests = QuestManager::Instance()->Data();
  const std::string wins = ToJson(UserInfoManager::Instance()->LocalUserData.Last10PassLevelTime()).Write();
  return Format("{0}\n{1}\n{2} {3} {4} {5} {6}\n", info.UserName, info.BirthDate, info.StoredLevel(), info.Chapter,
                info.Day, info.PaymentRecordList->size(), wins) +
         quests.ToStringQuestFinished() + quests.ToStringMemoryPiece() + Join(styles, "");
}

/// Lives come back by themselves.
std::string AllHeld(const UserInfo& info) {
  std::string items;
  for (const UserItemData& item : info.ItemDataList)
    if (item.itemId != UserInfoManager::ItemLife) items += Format("{0} {1}\n", item.itemId, item.quantity);
  return items;
}

/// Whoever has pressed the wrong save on one device still finds the right one on the other: nobody is set back unasked.
bool SetsBack(const UserInfo& info, const Protocol::ProtoUserData& copy) {
  const auto isInCopy = [&](const UserPaymentRecord& paid) {
    return std::ranges::any_of(copy.purchaseinfos(), [&](const Protocol::PurchaseInfo& theirs) {
      return theirs.purchasetime() == paid.payTime && theirs.commodityname() == paid.commodityName;
    });
  };
  return copy.level() < info.StoredLevel() || !std::ranges::all_of(*info.PaymentRecordList, isInCopy);
}

}  // namespace

KeptSave::KeptSave() {
  const Ref<UserInfoManager> player = UserInfoManager::Instance();
  _played = Digest(AllPlayed(player->Info));
  _held = Digest(AllHeld(player->Info));
  if (player->HasBindFacebook() || player->HasBindApple()) _account = player->Info.LoginId;
  _purchases = UnhandledOrders::OnlyHere();
  _upload = UploadMark::LastSent();
}

void KeptSave::Note(bool isLeft) const {
  UnhandledOrders::ForgetSent(_purchases);
  if (!isLeft && _account.empty() && !Left.Read().Empty() && _played == Played.Read()) return;  // it is still a copy
  Played.Save(_played);
  Held.Save(_held);
  Table<std::string, int> left;
  if (isLeft) left.Set(_account, _upload);
  Left.Save(left);
}

void KeptSave::Forget() { Played.Delete(); }

/// The day's letter that came to a copy is worth no question.
bool KeptSave::IsSafeFrom(const Protocol::LoginResponse& copy) {
  const UserInfo& info = UserInfoManager::Instance()->Info;
  const KeptSave now;
  if (now._played != Played.Read()) return false;
  const UploadMark mark(copy);
  if (copy.udid() == info.UDID())
    return now._held == Held.Read() && mark.GoesOnFromHere() && !SetsBack(info, copy.udata());
  const auto left = Left.Read();
  if (left.Has(copy.loginid())) return mark.GoesOnFrom(left.Get(copy.loginid())) && !SetsBack(info, copy.udata());
  return !left.Empty();
}
