#include "services/reports/SensorsAnalysisManager.h"
#include "engine/files/text/Text.h"
#include "player/UserInfoManager.h"
#include "player/UserPaymentManager.h"
#include "services/reports/SensorRewardDatas.h"

using Tessel::Construct::UserInfoManager;

namespace {

constexpr int MoreMoves = 5;  // id of the item "more moves", and also of its bonus

int SandboxFlag() { return UserInfoManager::Instance()->LocalUserData.IsSandBoxPayAccount() ? 1 : 0; }

}  // namespace

int SensorsAnalysisManager::ChangeItemIdToBonusId(int itemId) {
  static const Table<int, int> bonuses = {{MoreMoves, MoreMoves}, {99, 99},        {10001, 100004}, {10006, 100005},
                                          {10007, 100006},        {60004, 200008}, {60005, 200007}, {60010, 200009}};
  return bonuses.Get(itemId, -1);
}

// ---- Levels.

void SensorsAnalysisManager::LevelStart(int useItem60005, int useItem60004, int useItem60010) {
  Json own;
  FillLevelCommon(own);
  FillLevelSeqInfo(own);
  own.Set("int1", useItem60005).Set("int2", useItem60004).Set("int3", useItem60010);
  FillInfiniteLevelInfo(own);
  Send(Constants::EVENT_LEVEL_START, own);
}

void SensorsAnalysisManager::LevelQuit(const std::string& goal_left, const std::string& goal_left_hp, int have_moved,
                                       int plus_five, int preitem, int item) {
  Send(Constants::EVENT_LEVEL_QUIT, LevelExitProperties(goal_left, goal_left_hp, have_moved, plus_five, preitem, item));
}

void SensorsAnalysisManager::LevelRetry(const std::string& goal_left, const std::string& goal_left_hp, int have_moved,
                                        int plus_five, int preitem, int item) {
  Send(Constants::EVENT_LEVEL_RETRY,
       LevelExitProperties(goal_left, goal_left_hp, have_moved, plus_five, preitem, item));
}

void SensorsAnalysisManager::LevelFail(const std::string& goal_left, const std::string& goal_left_hp, int plus_five,
                                       int preitem, int item) {
  Json own;
  FillLevelCommon(own);
  FillSubLevelInfo(own);
  FillLevelSeqInfo(own);
  own.Set("str4", goal_left).Set("str5", goal_left_hp);
  Send(Constants::EVENT_LEVEL_FAIL, own.Set("int4", plus_five).Set("int5", preitem).Set("int6", item));
}

void SensorsAnalysisManager::LevelSuccess(int move_left, int reward_money, int plus_five, int preitem, int item) {
  Json own;
  FillLevelCommon(own);
  FillSubLevelInfo(own);
  FillLevelSeqInfo(own);
  own.Set("int1", move_left).Set("int3", reward_money).Set("int4", plus_five).Set("int5", preitem).Set("int6", item);
  FillSafeboxAddCoin(own);
  Send(Constants::EVENT_LEVEL_SUCCESS, own);
}

void SensorsAnalysisManager::LevelNoMoves() {
  Json own;
  FillLevelCommon(own);
  Send(Constants::EVENT_LEVEL_NO_MOVES, own);
}

// ---- Items and rewards.

void SensorsAnalysisManager::ResUseItem(int itemid) {
  const int bonusId = ChangeItemIdToBonusId(itemid);
  if (bonusId == -1) return;
  Json own = Attempt().Set("int1", bonusId).Set("str0", LevelName());
  FillConstructActivityInfo(own);
  FillEventStages(own, true);
  Send(Constants::EVENT_RES_USE_ITEM, own);
}

void SensorsAnalysisManager::ResBuyItem(int bonus_id, int coinCost) {
  UserInfoManager::Instance()->AddBuyItemTimes(bonus_id);
  Json own = Attempt()
                 .Set("int1", bonus_id)
                 .Set("int2", UserInfoManager::Instance()->LocalUserData.BuyItemTimes())
                 .Set("int3", coinCost);
  if (bonus_id == MoreMoves) own.Set("str0", LevelName());
  FillConstructActivityInfo(own);
  FillEventStages(own, false);
  Send(Constants::EVENT_RES_BUY_ITEM, own);
}

void SensorsAnalysisManager::ResTaskStart(const std::string& questId) {
  Send(Constants::EVENT_RES_TASK_START, Json().Set("str0", questId));
}

void SensorsAnalysisManager::ResTaskDone(const std::string& questId) {
  Send(Constants::EVENT_RES_TASK_DONE, Json().Set("str0", questId));
}

void SensorsAnalysisManager::ResBuyFacility(const std::string& facility_id, const std::string& facility_type,
                                            int cost_coin, int cost_trophy) {
  Send(Constants::EVENT_RES_BUY_FACILITY,
       Json().Set("str0", facility_id).Set("str1", facility_type).Set("int1", cost_coin).Set("int2", cost_trophy));
}

void SensorsAnalysisManager::ResBuyActivityFacility(const std::string& groupId, const std::string& fromActivity,
                                                    int cost) {
  Send(Constants::EVENT_RES_BUY_ACTIVITY_FACILITY,
       Json().Set("str0", groupId).Set("str2", fromActivity).Set("int2", cost));
}

void SensorsAnalysisManager::ResBuyActivityFacilitySubline(const std::string& groupId, const std::string& fromActivity,
                                                           int unlockButNotBuilt, int builtCount) {
  Send(Constants::EVENT_RES_BUY_ACTIVITY_FACILITY,
       Json().Set("str0", groupId).Set("str2", fromActivity).Set("int0", unlockButNotBuilt).Set("int1", builtCount));
}

void SensorsAnalysisManager::GetOtherCoins(int itemId, int quantity) {
  Send(Constants::EVENT_GET_OTHER_COINS, Json().Set("str0", ToText(itemId)).Set("int8", quantity));
}

void SensorsAnalysisManager::SafeboxFull(int maxValueNum) {
  Send(Constants::EVENT_ACTIVITY_SAFEBOX_FULL, Json().Set("int0", maxValueNum));
}

void SensorsAnalysisManager::RewardGet(SensorsConstant::RewardType reward_source, int rewardType) {
  Send(Constants::EVENT_REWARDGET, Json().Set("str0", ToText(reward_source)).Set("int0", rewardType));
}

void SensorsAnalysisManager::RewardGet(SensorsConstant::RewardType reward_source, int int0, int int1) {
  Send(Constants::EVENT_REWARDGET, Json().Set("str0", ToText(reward_source)).Set("int0", int0).Set("int1", int1));
}

void SensorsAnalysisManager::RewardGet(SensorsConstant::RewardType reward_source, const SensorRewardDatas& data,
                                       const std::string& res_purchase) {
  RewardGet(reward_source, data.coins, data.preitem1, data.preitem2, data.preitem3, data.item1, data.item2, data.item3,
            data.heart, data.unlimitheart, res_purchase);
}

void SensorsAnalysisManager::RewardGet(SensorsConstant::RewardType reward_source, int coins, int preitem1, int preitem2,
                                       int preitem3, int item1, int item2, int item3, int heart, int unlimitheart,
                                       const std::string& res_purchase) {
  Json own = Json().Set("str0", ToText(reward_source));
  for (int key = 1; int count : {coins, preitem1, preitem2, preitem3, item1, item2, item3, heart, unlimitheart})
    own.Set(Format("int{0}", key++), count);
  if (reward_source == Constants::RewardType::res_purchase) own.Set("str1", res_purchase);
  Send(Constants::EVENT_REWARDGET, own);
}

// ---- Live events.

void SensorsAnalysisManager::ColorActivity(int hoursLeft, int active_progress) {
  Send(Constants::EVENT_COLOR_ACTIVITY, Json()
                                            .Set("int0", AnalysisConstant::FailedTime())
                                            .Set("int1", hoursLeft)
                                            .Set("int2", active_progress)
                                            .Set("int11", LevelVersion()));
}

void SensorsAnalysisManager::ActivityUiClick(SensorsConstant::EActUiClick target,
                                             const std::optional<std::string>& targetMsg) {
  Json own = Json().Set("int1", static_cast<int>(target));
  if (targetMsg) own.Set("str0", *targetMsg);
  Send(Constants::EVENT_ACT_CLICK_UI, own);
}

void SensorsAnalysisManager::Pvp(int hoursLeft, int collect_num, int leagueIndex, int) {
  Send(Constants::EVENT_PVP,
       Json().Set("int1", hoursLeft).Set("int2", collect_num).Set("int3", leagueIndex).Set("int4", 0));
}

void SensorsAnalysisManager::PvpEnd(int collect_num, int join_times, int leagueIndex, int rank) {
  Send(Constants::EVENT_PVP_END,
       Json().Set("int1", collect_num).Set("int2", join_times).Set("int3", leagueIndex).Set("int0", rank));
}

void SensorsAnalysisManager::JoinAct(const std::string& activityId, uint32_t activitySn, const std::string& actType) {
  Send(Constants::EVENT_JOIN_ACT,
       Json().Set("str0", activityId).Set("int0", static_cast<int>(activitySn)).Set("str1", actType));
}

// ---- The store and its offers.

void SensorsAnalysisManager::PayRecharge(const std::string& pay_orderid, const std::string& pay_itemid,
                                         double pay_money) {
  Json own = Json().Set("str0", pay_orderid).Set("str1", pay_itemid);
  own.Set("int1", std::ssize(UserPaymentManager::Instance()->GetRecordInTime(-1)));
  own.Set("double0", pay_money).Set("str2", ToText(_paySource));
  if (_paySource == Constants::PaySource::plus_five || _paySource == Constants::PaySource::buy_items)
    own.Set("str3", LevelName());
  if (_paySource == Constants::PaySource::hawaii_times) own.Set("str3", TripLevelName());
  Send(Constants::EVENT_PAY_RECHARGE, own.Set("int9", SandboxFlag()));
}

void SensorsAnalysisManager::PlayerPurchase(const std::string& purchase_id,
                                            SensorsConstant::PurchaseResult purchase_result) {
  Send(Constants::EVENT_PLAYER_PURCHASE,
       Json().Set("str0", purchase_id).Set("int1", static_cast<int>(purchase_result)).Set("int9", SandboxFlag()));
}

void SensorsAnalysisManager::StartChannelVerify(const std::string& pay_orderid, const std::string& pay_productid) {
  Send(Constants::EVENT_PAY_CHANNEL_VERIFY,
       Json().Set("str0", pay_orderid).Set("str1", pay_productid).Set("int9", SandboxFlag()));
}

void SensorsAnalysisManager::StartChannelVerifyResult(const std::string& pay_orderid, const std::string& pay_productid,
                                                      const std::string& errorMsg, bool isPaySuccess,
                                                      SensorsConstant::VPayFailReason faile_reason) {
  Json own = Json()
                 .Set("str0", pay_orderid)
                 .Set("str1", pay_productid)
                 .Set("int1", isPaySuccess ? 1 : 0)
                 .Set("int9", SandboxFlag());
  if (!isPaySuccess) own.Set("str2", errorMsg).Set("int2", static_cast<int>(faile_reason));
  Send(Constants::EVENT_PAY_CHANNEL_VERIFY_RESULT, own);
}

void SensorsAnalysisManager::SysPushPack(const std::string& pack_id) {
  Send(Constants::EVENT_SYS_PUSHPACK, Json().Set("str0", pack_id));
}

void SensorsAnalysisManager::SysPushItem(int item_id, int push_result) {
  Send(Constants::EVENT_SYS_PUSHITEM, Attempt().Set("int1", item_id).Set("int2", push_result));
}

void SensorsAnalysisManager::PlayerShop(int shop_result) {
  Send(Constants::EVENT_PLAYER_SHOP, Json().Set("int1", shop_result));
}

void SensorsAnalysisManager::PlayerPack(const std::string& pack_id, int pack_result) {
  Send(Constants::EVENT_PLAYER_PACK, Json().Set("str0", pack_id).Set("int1", pack_result));
}

void SensorsAnalysisManager::SysBundle(const std::string&, int) {}

// ---- The tutorial and the story.

void SensorsAnalysisManager::Tutorial(int tutorial_id, bool isStart) {
  Send(Constants::EVENT_TUTORIAL, Json().Set("int1", tutorial_id).Set("int2", isStart ? 0 : 1));
}

void SensorsAnalysisManager::ScreenPlay(const std::string& screenplay_id, int screenplay_state) {
  for (const char* ambient : {"intrct", "sceneAuto", "onSceneSwitch"})
    if (screenplay_id.find(ambient) != std::string::npos) return;
  Send(Constants::EVENT_SCREEN_PLAY, Json().Set("str0", screenplay_id).Set("int1", screenplay_state));
}

void SensorsAnalysisManager::ComicPlay(const std::string& comic_id, SensorsConstant::E_ComicState comicState) {
  Send(Constants::EVENT_COMIC_STATE, Json().Set("str0", comic_id).Set("int1", static_cast<int>(comicState)));
}
