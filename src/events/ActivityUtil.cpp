#include "events/ActivityUtil.h"

#include "Activity.pb.h"
#include "config/ConfManager.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityFailConditionInfoSheet.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/ui/Pointers.h"
#include "events/ActivityFactory.h"
#include "events/goals/ActivityGoalFactory.h"
#include "events/stages/ActivityStageBase.h"
#include "net/NetworkManager.h"
#include "player/UserInfoManager.h"
#include "ui/panels/PopPanelCSDefine.h"

// ---- The server.
Protocol::RequestHeader ActivityUtil::GetRequestHeader() {
  Protocol::RequestHeader header;
  NetworkManager::FillRequestHeader(header);
  return header;
}

// TODO: posts it, and hands the answer to the parser.
void ActivityUtil::ActNetRequestSender(const std::string&, const google::protobuf::Message&,
                                       Callback<int(const Bytes&)>) {}

// ---- Panels and screenplays.
// TODO: each opens what it is given.
bool ActivityUtil::OpenPanel(const std::string&, const std::string&, const std::string&) { return false; }
bool ActivityUtil::OpenPopPanel(Ref<ActivityBase>, const std::string&, const ScriptTable&) { return false; }
bool ActivityUtil::OpenPopPanel(const std::string&, const std::string&, const ScriptTable&) { return false; }
bool ActivityUtil::StartScreenPlay(const std::string&, const std::string&, const std::string&, const std::string&,
                                   Callback<void(bool, const std::string&)>) {
  return false;
}
void ActivityUtil::SwitchScene(const std::string&, Callback<void()>) {}
void ActivityUtil::LockSceneUi(bool) {}
void ActivityUtil::ActCloseTimeWriteTmp(const std::string&, Ref<TextGraphic>) {}

void ActivityUtil::TryOpenStartLevel() {
  const bool hasLife = Tessel::Construct::UserInfoManager::Instance()->HasLife();
  Tessel::Lua::LuaManager::OpenLuaPanel(hasLife ? PopPanelCSDefine::PStartLevel : PopPanelCSDefine::PLifeBuy);
}

// ---- Rows and records.
Shared<const ActivityBaseInfoData> ActivityUtil::GetActBaseConfig(const std::string& activityId) {
  return ConfManager::Instance()->LoadActivityBaseInfoSheet()->GetActivityBaseInfoData(activityId);
}

Shared<const ActivityContentInfoData> ActivityUtil::GetActContentConfig(const std::string& activityId) {
  return ConfManager::Instance()->LoadActivityContentInfoSheet()->GetActivityContentInfoData(activityId);
}

Shared<std::vector<Shared<const ActivityStageInfoData>>> ActivityUtil::GetActStageConfig(
    const std::string& activityId) {
  return ConfManager::Instance()->LoadActivityStageInfoSheet()->GetActivityStageInfoDataList(activityId);
}

Shared<const ActivityFailConditionInfoData> ActivityUtil::GetActFailConditionConfig(const std::string& activityId) {
  return ConfManager::Instance()->LoadActivityFailConditionInfoSheet()->GetActivityFailConditionInfoData(activityId);
}

Shared<const ActivityStageInfoData> ActivityUtil::GetActivityStageInfoConfig(const std::string& activityId,
                                                                             int stageId) {
  auto rows = GetActStageConfig(activityId);
  if (!rows) return nullptr;
  auto row = std::ranges::find(*rows, stageId, [](const auto& stage) { return stage->StageId; });
  return row == rows->end() ? nullptr : *row;
}

Shared<const ActivityStageInfoData> ActivityUtil::GetConfigData(const ActivityStageBase& stage) {
  return GetActivityStageInfoConfig(stage.ActivityId, stage.StageId);
}

// TODO: the lines of its bonus
Shared<std::vector<Shared<const BonusItemInfoData>>> ActivityUtil::GetBonusItemInfos(const ActivityStageInfoData&) {
  return nullptr;
}

std::unique_ptr<ActivityGoalBase> ActivityUtil::GetPrerequisite(const std::string& goal,
                                                                const std::string& activityId) {
  if (goal.empty()) return nullptr;
  return ActivityGoalFactory::CreateTest(goal, {activityId, GoalInfo::Prerequisite});
}

Shared<const Protocol::ActivityData> ActivityUtil::GetActivityUserInfoData(const std::string& activityId) {
  auto all = Tessel::Construct::UserInfoManager::Instance()->Info.ActivityData();
  if (!all) return nullptr;
  auto found = all->activitydatamap().find(activityId);
  if (found == all->activitydatamap().end()) return nullptr;
  return std::make_shared<Protocol::ActivityData>(found->second);
}

// TODO: puts the data into the record
void ActivityUtil::ModifyMiscActivityData(const std::string&, const IActivityMiscData&) {}

// ---- Small things.
bool ActivityUtil::IsLevelFromSublineConstruct(const std::string& id) {
  return ActivityFactory::IsActSublineConstruct(id);
}

Colour ActivityUtil::HexStrToColor(const std::string&) { return {}; }  // TODO: what it says

bool ActivityUtil::IsPointerOverGameObject(const std::vector<std::string>&) {  // TODO: but for those of these names
  return Pointers::Held() && !Pointers::Hits(Pointers::Position()).empty();
}

// TODO: reads the time by its cycle
int ActivityUtil::GetTimestampOfCycleType(TimeCycleType, const std::string&, int, Date) { return 0; }
