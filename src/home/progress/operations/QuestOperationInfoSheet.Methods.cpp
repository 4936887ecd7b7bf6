#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "home/progress/operations/QuestUtility.h"

namespace {

using Row = const QuestOperationInfoData&;

/// How many parameters of each type a quest operation (a change to the home) needs at least.
struct Needs {
  size_t texts = 0, ints = 0, floats = 0, bools = 0;
};

/// The keys by which quest operations replace or cancel each other.
struct ConflictKeys {
  std::string own;
  std::vector<std::string> replace = {}, bothRemove = {}, discardNew = {};
};

struct Method {
  Needs needs;
  ConflictKeys (*keys)(Row);
  void (*run)(Row);
};

const std::string& Text(Row row, size_t at = 0) { return row.PStrings[at]; }
int Int(Row row, size_t at = 0) { return (*row.PInts)[at]; }
float Float(Row row, size_t at = 0) { return (*row.PFloats)[at]; }
bool Bool(Row row) { return row.PBools->front(); }

/// Keys of an operation that replaces earlier ones. Of all operations with the key `own`, only the last one is
/// executed. Earlier operations with the key `opposite` are dropped, too.
ConflictKeys KeepLastOnly(const std::string& own) { return {own, {own}}; }
ConflictKeys KeepLastOnly(const std::string& own, const std::string& opposite) { return {own, {own, opposite}}; }
/// Keys of an operation that has no effect if it is repeated. Of all operations with the key `own`, only the first one
/// is executed. Earlier operations with a key in `opposites` are dropped.
ConflictKeys KeepFirstOnly(const std::string& own, std::vector<std::string> opposites = {}) {
  return {own, std::move(opposites), {}, {own}};
}
/// Keys of an operation that undoes earlier ones. The operation and an earlier one with a key in `undone` are both
/// dropped.
ConflictKeys CancelOut(const std::string& own, std::vector<std::string> undone) {
  return {own, {}, std::move(undone), {own}};
}

ConflictKeys VisibleKeys(Row row) {
  const std::string& facility = Text(row);
  const std::string shown = "SetFacilityVisible_" + facility + "_True",
                    hidden = "SetFacilityVisible_" + facility + "_False";
  if (Bool(row)) return KeepFirstOnly(shown, {hidden});
  return CancelOut(hidden, {shown, "SetFacilityTrash_" + facility, "SetFacilityNew_" + facility,
                            "SetFacilitySpineAnimation_" + facility, "NightLampSwitch_" + facility});
}
ConflictKeys KeysByMethodAndTarget(Row row) { return KeepLastOnly(row.MethodName + "_" + Text(row)); }
ConflictKeys StartPositionKeys(Row row) { return KeepLastOnly("SetPersonBornPosition_" + Text(row)); }
std::string KeyOfAddInteraction(Row row) { return "AddFacilityInteractScreenplay_" + Text(row) + "_" + Text(row, 1); }
std::string KeyOfRemoveInteraction(Row row) {
  return "RemoveFacilityInteractScreenplay_" + Text(row) + "_" + Text(row, 1);
}

const Table<std::string, Method> Methods{
    {"SetFacilityVisible",
     {{.texts = 1, .bools = 1}, VisibleKeys, [](Row row) { QuestUtility::SetFacilityVisible(Text(row), Bool(row)); }}},
    {"SetFacilityTrash",
     {{.texts = 1},
      [](Row row) { return KeepFirstOnly("SetFacilityTrash_" + Text(row), {"SetFacilityNew_" + Text(row)}); },
      [](Row row) { QuestUtility::SetFacilityTrash(Text(row)); }}},
    {"SetFacilityNew",
     {{.texts = 1},
      [](Row row) { return KeepFirstOnly("SetFacilityNew_" + Text(row), {"SetFacilityTrash_" + Text(row)}); },
      [](Row row) { QuestUtility::SetFacilityNew(Text(row)); }}},
    {"SetFacilitySpineAnimation",
     {{.texts = 3, .ints = 1},
      KeysByMethodAndTarget,
      [](Row row) {
        QuestUtility::SetFacilitySpineAnimation(Text(row), Text(row, 1), FacilityBase::ELoopOption{Int(row)},
                                                Text(row, 2));
      }}},
    {"SetRegionColor",
     {{.texts = 1, .floats = 1},
      KeysByMethodAndTarget,
      [](Row row) { QuestUtility::SetRegionColor(Text(row), Float(row)); }}},
    {"AddFacilityInteractScreenplay",
     {{.texts = 2, .ints = 1},
      [](Row row) { return KeepLastOnly(KeyOfAddInteraction(row), KeyOfRemoveInteraction(row)); },
      [](Row row) {
        QuestUtility::AddFacilityInteractScreenplay(Text(row), Text(row, 1),
                                                    InteractScreenplay::TriggerState{Int(row)});
      }}},
    {"RemoveFacilityInteractScreenplay",
     {{.texts = 2},
      [](Row row) { return CancelOut(KeyOfRemoveInteraction(row), {KeyOfAddInteraction(row)}); },
      [](Row row) { QuestUtility::RemoveFacilityInteractScreenplay(Text(row), Text(row, 1)); }}},
    {"AddAutoPlot",
     {{.texts = 2, .ints = 3},
      [](Row row) { return KeepLastOnly("AddAutoPlot_" + Text(row, 1), "RemoveAutoPlot_" + Text(row, 1)); },
      [](Row row) { QuestUtility::AddAutoPlot(Text(row), Text(row, 1), Int(row), Int(row, 1), Int(row, 2)); }}},
    {"RemoveAutoPlot",
     {{.texts = 1},
      [](Row row) { return CancelOut("RemoveAutoPlot_" + Text(row), {"AddAutoPlot_" + Text(row)}); },
      [](Row row) { QuestUtility::RemoveAutoPlot(Text(row)); }}},
    {"UnlockRegion",
     {{.texts = 1},
      [](Row row) { return KeepFirstOnly("UnlockRegion_" + Text(row)); },
      [](Row row) { QuestUtility::UnlockRegion(Text(row)); }}},
    {"SetPersonBornPosOld",
     {{.texts = 2}, StartPositionKeys, [](Row row) { QuestUtility::SetPersonBornPos(Text(row), Text(row, 1)); }}},
    {"SetPersonBornPos",
     {{.texts = 1, .floats = 2},
      StartPositionKeys,
      [](Row row) { QuestUtility::SetPersonBornPos(Text(row), Float(row), Float(row, 1)); }}},
    {"NightCloseSetting",
     {{},
      [](Row) { return KeepFirstOnly("NightCloseSetting", {"NightOpenSetting"}); },
      [](Row) { QuestUtility::NightCloseSetting(); }}},
    {"NightOpenSetting",
     {{.ints = 1, .floats = 1},
      [](Row) { return KeepLastOnly("NightOpenSetting", "NightCloseSetting"); },
      [](Row row) { QuestUtility::NightOpenSetting(static_cast<NightControl::ENightDepth>(Int(row)), Float(row)); }}},
    {"NightLampSwitch",
     {{.texts = 1, .bools = 1},
      KeysByMethodAndTarget,
      [](Row row) { QuestUtility::NightLampSwitch(Text(row), Bool(row)); }}},
    {"NightLampClear",
     {{}, [](Row) { return KeepLastOnly("NightLampClear"); }, [](Row) { QuestUtility::NightLampClear(); }}},
    {"SetPersonResident",
     {{.texts = 1, .floats = 1},
      [](Row row) { return KeepLastOnly("SetPersonResident_" + Text(row), "RemovePersonResident_" + Text(row)); },
      [](Row row) { QuestUtility::SetPersonResident(Text(row), *row.PFloats); }}},
    {"RemovePersonResident",
     {{.texts = 1, .floats = 2},
      [](Row row) { return KeepLastOnly("RemovePersonResident_" + Text(row), "SetPersonResident_" + Text(row)); },
      [](Row row) { QuestUtility::RemovePersonResident(Text(row), Float(row), Float(row, 1)); }}},
};

/// Returns null if the method is unknown or a parameter is missing.
const Method* MethodOf(Row row) {
  auto length = [](const auto& list) { return list ? list->size() : 0; };
  const Method* method = Methods.Find(row.MethodName);
  if (!method) return nullptr;
  const Needs& needs = method->needs;
  const bool isWhole = row.PStrings.size() >= needs.texts && length(row.PInts) >= needs.ints &&
                       length(row.PFloats) >= needs.floats && length(row.PBools) >= needs.bools;
  return isWhole ? method : nullptr;
}

ConflictKeys KeysOf(Row row) {
  const Method* method = MethodOf(row);
  return method ? method->keys(row) : ConflictKeys();
}

}  // namespace

std::string QuestOperationInfoSheet::GetConflictKey(Row operation) { return KeysOf(operation).own; }
std::vector<std::string> QuestOperationInfoSheet::GetReplaceCK(Row operation) { return KeysOf(operation).replace; }
std::vector<std::string> QuestOperationInfoSheet::GetBothRemoveCK(Row operation) {
  return KeysOf(operation).bothRemove;
}
std::vector<std::string> QuestOperationInfoSheet::GetDiscardNewCK(Row operation) {
  return KeysOf(operation).discardNew;
}

void QuestOperationInfoSheet::InitConflictKey(QuestOperationInfoData& operation) {
  if (!MethodOf(operation) && operation.MethodName != "DaySeparator")
    Log::Error("[quest] operation {}: {} is unknown or lacks a parameter", operation.OperationId, operation.MethodName);
  ConflictKeys keys = KeysOf(operation);
  if (operation.NoConflictHandle) keys = {keys.own};
  operation.ConflictKey = std::move(keys.own);
  operation.ReplaceCK = std::move(keys.replace);
  operation.BothRemoveCK = std::move(keys.bothRemove);
  operation.DiscardNewCK = std::move(keys.discardNew);
}

void QuestOperationInfoSheet::ExecuteOperation(const QuestOperationInfoData& operation) {
  if (const Method* method = MethodOf(operation)) method->run(operation);
}
