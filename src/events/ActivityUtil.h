#pragma once
#include "engine/core/Owned.h"
#include "engine/files/network/Messages.h"
#include "engine/files/text/Date.h"
#include "engine/files/text/Json.h"
#include "engine/script/ScriptTable.h"

class ActivityBase;
class ActivityBaseInfoData;
class ActivityContentInfoData;
class ActivityFailConditionInfoData;
class ActivityGoalBase;
class ActivityStageBase;
class ActivityStageInfoData;
class BonusItemInfoData;
class IActivityMiscData;
namespace Protocol {
class ActivityData;
class RequestHeader;
}  // namespace Protocol
namespace engine {
class TextGraphic;
}

/// How often a live event comes back. Days, weeks and months are those of UTC, but for OneTime.
enum class TimeCycleType {
  OneTime = 0,         // yyyyMMddHHmm, by the device's time zone
  Daily = 1,           // HHmm
  Weekly = 2,          // d/HHmm; Monday is 1
  MultipleWeekly = 3,  // w/d/HHmm; the first week is 1
  Monthly = 4,         // day/HHmm
  SelfRefresh = 10     // always open
};

/// Helpers of the live events.
class ActivityUtil {
 public:
  static constexpr const char* LOG_TAG = "[ActivityUtil]";
  static constexpr const char* LuaTableActIdKey = "actId";  // panels are told their event under it

  // ---- The server.
  static Protocol::RequestHeader GetRequestHeader();
  /// The parser gets the bytes of an answer and gives its code. No answer, no call.
  static void ActNetRequestSender(const std::string& requestName, const google::protobuf::Message& message,
                                  Callback<int(const Bytes&)> parser);
  /// The same for scripts, whose messages are encoded where bytes are wanted.
  static void ActNetRequestSender(const std::string& requestName, const Bytes& message,
                                  Callback<int(const Bytes&)> parser);

  // ---- Panels and screenplays. All tell whether there was one to open.
  static bool OpenPanel(const std::string& panelName, const std::string& activityId, const std::string& panelType = "");
  static bool OpenPopPanel(Ref<ActivityBase> activity, const std::string& panelName, const ScriptTable& data = {});
  static bool OpenPopPanel(const std::string& activityId, const std::string& panelName, const ScriptTable& data = {});
  /// The panel and then the callback come when it has ended, unless it was interrupted.
  static bool StartScreenPlay(const std::string& screenplayName, const std::string& panelName,
                              const std::string& activityId, const std::string& panelType,
                              Callback<void(bool, const std::string&)> callback = {});
  /// The panel before a level, or the offer of lives when there is none left. After the last level, old
  /// ones again, or only a word.
  static void TryOpenStartLevel();
  static void SwitchScene(const std::string& sceneName, Callback<void()> onEnd = {});
  /// Hides the bars, or brings them back.
  static void LockSceneUi(bool lock);
  static void ActCloseTimeWriteTmp(const std::string& activityId, Ref<TextGraphic> label);

  // ---- Rows and records; none where there is none.
  static Shared<const ActivityBaseInfoData> GetActBaseConfig(const std::string& activityId);
  static Shared<const ActivityContentInfoData> GetActContentConfig(const std::string& activityId);
  static Shared<std::vector<Shared<const ActivityStageInfoData>>> GetActStageConfig(const std::string& activityId);
  static Shared<const ActivityFailConditionInfoData> GetActFailConditionConfig(const std::string& activityId);
  static Shared<const ActivityStageInfoData> GetActivityStageInfoConfig(const std::string& activityId, int stageId);
  static Shared<const ActivityStageInfoData> GetConfigData(const ActivityStageBase& stage);
  static Shared<std::vector<Shared<const BonusItemInfoData>>> GetBonusItemInfos(const ActivityStageInfoData& stage);
  static Owned<ActivityGoalBase> GetPrerequisite(const std::string& goal, const std::string& activityId);
  /// A copy of what is saved of the event.
  static Shared<const Protocol::ActivityData> GetActivityUserInfoData(const std::string& activityId);
  /// Into the saved record. The event itself keeps its own.
  static void ModifyMiscActivityData(const std::string& activityId, const IActivityMiscData& data);

  // ---- By the live event that a level was started from. Endless levels count as the main line too.
  static bool IsLevelFromMainline(const std::string& id);
  static bool IsLevelFromInfinite(const std::string& id);
  static bool IsLevelFromHawaii(const std::string& id);
  static bool IsLevelFromSublineConstruct(const std::string& id);

  // ---- Small things.
  /// As JSON, with blanks for commas: reports cut their texts at those.
  template <class T>
  static std::string ObjectToJsonBySpace(const T* object) {
    if (!object) return "";
    std::string json = ToJson(*object).Write();
    std::ranges::replace(json, ',', ' ');
    return json;
  }
  /// For scripts: what an event keeps for itself.
  static std::string ObjectToJsonBySpace(const IActivityMiscData* data = nullptr);
  /// "FF8000"; an empty text is no colour at all.
  static Colour HexStrToColor(const std::string& text);
  /// While something is pressed: whether a canvas lies under it, other than those of these names.
  static bool IsPointerOverGameObject(const std::vector<std::string>& except = {});
  /// Where a thing belongs among children that are ordered by a value: the first child whose value fails the test.
  static int GetCurrentSiblingIndex(Ref<SceneObject> rootNode, const Callback<float(Ref<SceneObject>)>& getValue,
                                    const Callback<bool(float)>& testFunc);
  /// By the value of their T. Children without one are asked, too.
  template <class T, class Value, class Test>
  static int GetCurrentSiblingIndex(Ref<SceneObject> rootNode, Value getValue, Test testFunc) {
    return GetCurrentSiblingIndex(
        rootNode, [getValue](Ref<SceneObject> child) { return getValue(child->Get<T>()); }, testFunc);
  }
  /// That point of the cycle that runs now; 0 for SelfRefresh. Throws for a text of another form.
  static int GetTimestampOfCycleType(TimeCycleType cycleType, const std::string& time, int period, Date baseDateTime);
};
