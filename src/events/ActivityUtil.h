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

/// How often a live event repeats, and the format of its times in ActivityBaseInfo. All times are in UTC, except those
/// of OneTime.
enum class TimeCycleType {
  OneTime = 0,         // yyyyMMddHHmm, in the device's time zone
  Daily = 1,           // HHmm
  Weekly = 2,          // d/HHmm; Monday is 1
  MultipleWeekly = 3,  // w/d/HHmm; w is the week of the cycle, from 1
  Monthly = 4,         // day/HHmm
  SelfRefresh = 10     // always open
};

class ActivityUtil {
 public:
  static constexpr const char* LOG_TAG = "[ActivityUtil]";
  static constexpr const char* LuaTableActIdKey = "actId";  // key of the event's id in the data of a panel

  // ---- Requests to the server.
  static Protocol::RequestHeader GetRequestHeader();
  /// Sends a request. `parser` gets the bytes of the answer, and returns the result code in it. It isn't called if
  /// there is no answer.
  static void ActNetRequestSender(const std::string& requestName, const google::protobuf::Message& message,
                                  Callback<int(const Bytes&)> parser);
  /// Sends a request from a script. Scripts pass their message directly, and it is converted to bytes.
  static void ActNetRequestSender(const std::string& requestName, const Bytes& message,
                                  Callback<int(const Bytes&)> parser);

  // ---- Panels and scenes. These functions return false if there is nothing to open.
  static bool OpenPanel(const std::string& panelName, const std::string& activityId, const std::string& panelType = "");
  static bool OpenPopPanel(Ref<ActivityBase> activity, const std::string& panelName, const ScriptTable& data = {});
  static bool OpenPopPanel(const std::string& activityId, const std::string& panelName, const ScriptTable& data = {});
  /// Plays a scene, then opens the panel and calls callback(false, scene). If the scene is interrupted, does neither.
  static bool StartScreenPlay(const std::string& screenplayName, const std::string& panelName,
                              const std::string& activityId, const std::string& panelType,
                              Callback<void(bool, const std::string&)> callback = {});
  /// Opens the panel before the next level, or the offer of lives if the player has none. After the last level, opens
  /// the panel of the endless levels, or a message if they are closed.
  static void TryOpenStartLevel();
  static void SwitchScene(const std::string& sceneName, Callback<void()> onEnd = {});
  /// Hides the bars of the home scene, or shows them again.
  static void LockSceneUi(bool lock);
  /// Shows the time until the event closes in `label`.
  static void ActCloseTimeWriteTmp(const std::string& activityId, Ref<TextGraphic> label);

  // ---- Config rows and saved data, or null.
  static Shared<const ActivityBaseInfoData> GetActBaseConfig(const std::string& activityId);
  static Shared<const ActivityContentInfoData> GetActContentConfig(const std::string& activityId);
  static Shared<std::vector<Shared<const ActivityStageInfoData>>> GetActStageConfig(const std::string& activityId);
  /// Returns the rules for the lives that the player has in the event.
  static Shared<const ActivityFailConditionInfoData> GetActFailConditionConfig(const std::string& activityId);
  static Shared<const ActivityStageInfoData> GetActivityStageInfoConfig(const std::string& activityId, int stageId);
  static Shared<const ActivityStageInfoData> GetConfigData(const ActivityStageBase& stage);
  static Shared<std::vector<Shared<const BonusItemInfoData>>> GetBonusItemInfos(const ActivityStageInfoData& stage);
  static Owned<ActivityGoalBase> GetPrerequisite(const std::string& goal, const std::string& activityId);
  /// Returns a copy of the event's saved data.
  static Shared<const Protocol::ActivityData> GetActivityUserInfoData(const std::string& activityId);
  /// Changes the event's data in the player record, but not in the event itself. If the event exists, its next save
  /// overwrites this change.
  static void ModifyMiscActivityData(const std::string& activityId, const IActivityMiscData& data);

  // ---- Where a level comes from. `id` is the live event that the level belongs to, or empty for a main level. Endless
  // levels count as main levels, too.
  static bool IsLevelFromMainline(const std::string& id);
  static bool IsLevelFromInfinite(const std::string& id);
  static bool IsLevelFromHawaii(const std::string& id);
  static bool IsLevelFromSublineConstruct(const std::string& id);

  // ---- Miscellaneous.
  /// Returns the object as JSON, with spaces instead of commas, because analytics reports split their texts at commas.
  template <class T>
  static std::string ObjectToJsonBySpace(const T* object) {
    if (!object) return "";
    std::string json = ToJson(*object).Write();
    std::ranges::replace(json, ',', ' ');
    return json;
  }
  /// For scripts: returns the data that an event stores for itself as JSON, with spaces instead of commas.
  static std::string ObjectToJsonBySpace(const IActivityMiscData* data = nullptr);
  /// Converts a text such as "FF8000" to a colour. Returns transparent black if the text isn't a number.
  static Colour HexStrToColor(const std::string& text);
  /// True if the player is touching a UI element, except those with a name in `except`.
  static bool IsPointerOverGameObject(const std::vector<std::string>& except = {});
  /// Returns the index for a new child of `rootNode`, whose children are sorted by a value: the index of the first
  /// child whose value fails the test.
  static int GetCurrentSiblingIndex(Ref<SceneObject> rootNode, const Callback<float(Ref<SceneObject>)>& getValue,
                                    const Callback<bool(float)>& testFunc);
  /// Returns the index for a new child of `rootNode`, whose children are sorted by a value of their component T.
  /// `getValue` gets null for a child without a T.
  template <class T, class Value, class Test>
  static int GetCurrentSiblingIndex(Ref<SceneObject> rootNode, Value getValue, Test testFunc) {
    return GetCurrentSiblingIndex(
        rootNode, [getValue](Ref<SceneObject> child) { return getValue(child->Get<T>()); }, testFunc);
  }
  /// Returns the Unix time of `time` in the current cycle, or 0 for SelfRefresh. Throws if `time` doesn't have the
  /// format of its cycle type.
  static int GetTimestampOfCycleType(TimeCycleType cycleType, const std::string& time, int period, Date baseDateTime);
};
