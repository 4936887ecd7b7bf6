#include "tools/content/EventRows.h"

#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"
#include "engine/files/Files.h"
#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUtil.h"
#include "events/EventKinds.h"
#include "events/goals/ActivityGoalBase.h"
#include "shop/conditions/ConditionFactory.h"
#include "tools/content/CellWords.h"
#include "tools/content/EventDays.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/SavedNames.h"
#include "tools/content/Words.h"

namespace content {
namespace {

using Record = SheetTable::Record;
using Holders = Table<std::string, std::vector<const SheetTable*>>;  // the sheets that mention each event

/// True if the text is the name of an enumerator. A number is rejected, though TryParseEnum accepts it.
template <class T>
bool IsEnumerator(const std::string& name) {
  return !name.empty() && std::isalpha(static_cast<unsigned char>(name[0])) &&
         TryParseEnum<T>(name, LetterCase::Any).has_value();
}

/// The game can't read Persian digits as numbers, so they count as letters.
bool HasLetter(const std::string& text) {
  return std::ranges::any_of(text, [](unsigned char c) { return c > 127 || std::isalpha(c) != 0; });
}

/// True for words of a goal that SimpleActivityGoal replaces by a number, such as a quest or a day of the story. It
/// reads other words as 0.
bool IsGoalVariable(const std::string& word) {
  return word == "LevelMax" || word.starts_with("quest_") || word.starts_with("ch");
}

/// Checks that the quests of a goal exist. With an unknown quest the event would never open.
void CheckQuests(const Record& record, const std::string& goal, const std::unordered_set<std::string>& quests) {
  constexpr std::string_view Quest = "quest_";
  for (const std::string& word : Split(goal, ','))
    if (word.starts_with(Quest) && !quests.contains(word.substr(Quest.size())))
      record.LogError(Format("{0}: there is no quest {1}", goal, word.substr(Quest.size())));
}

/// Checks that players can reach the level of a goal. A player who has won all levels has the number of the last level
/// plus 1.
void CheckLevel(const Record& record, const std::string& goal, int lastLevel) {
  static const Pattern Asks("^Level-(Gt|Ge|Eq),(\\d+)$", {.ignoreCase = true});
  const auto asked = Asks.Find(goal);
  if (!asked || lastLevel == 0) return;
  const int most = lastLevel + 1 - (ToLower(asked->Group(1)) == "gt");
  if (TryParse<int>(asked->Group(2)).value_or(most + 1) > most)
    record.LogError(Format("{0}: no player can reach this, because there are only {1} levels", goal, lastLevel));
}

/// True if each text in the column must be a goal such as "Level-Ge,5". In other columns, a text that isn't a goal may
/// be correct.
bool HoldsGoals(const SheetTable& table, const std::string& column) {
  constexpr std::string_view Columns[] = {"GoalList", "Prerequisite", "Condition"};
  return table.resource.starts_with("Config/Activity/") && std::ranges::count(Columns, column) > 0;
}

/// Checks one goal, such as "Level-Ge,50". If `mustBeOne` is true, a text that isn't a goal is an error.
void CheckGoal(const Record& record, const std::string& goal, bool mustBeOne) {
  const std::vector<std::string> items = Split(goal, ','), names = Split(items[0], '-');
  const bool isShort =
      names.size() == 1 && IsEnumerator<AttribOp>(names[0]);  // "Le,0": the column defines what is compared
  if (names.size() != 2 && !isShort) {
    if (mustBeOne) record.LogError(goal + " is not a goal such as Level-Ge,5");
    return;
  }
  const bool isAsked =
      isShort || IsEnumerator<AttribType>(names[0]) || IsEnumerator<ConditionPrerequisiteType>(names[0]);
  const bool isCompared = IsEnumerator<AttribOp>(names.back());
  if (isAsked != isCompared) record.LogError(Format("{0}: unknown goal {1}", goal, names[isAsked]));
  if (!isAsked || !isCompared) return;
  if (items.size() < 2 || items[1].empty()) record.LogError(goal + " needs a number at its end");
  const bool isOfShop = IsEnumerator<ConditionPrerequisiteType>(names[0]);  // the shop's conditions only accept numbers
  const auto hasNumbers = [isOfShop](const std::string& text) {
    const std::vector<std::string> words = Split(text, ',');
    return std::all_of(words.begin() + 1, words.end(), [&](const std::string& word) {
      return !HasLetter(word) || (!isOfShop && IsGoalVariable(word));
    });
  };
  if (!hasNumbers(goal)) record.LogError(goal + ": this is not a number" + CorrectionHint(goal, hasNumbers));
}

/// True if the id belongs to a live event. Several events can be of the same kind, with ids that differ from the kind's
/// id. Such an id only counts as an event if at least two sheets mention it; otherwise it may be misspelt.
bool IsEvent(const std::string& id, const std::vector<const SheetTable*>& sheets) {
  const EventKind& kind = KindOf(id);
  return !kind.id.empty() && (kind.id == id || sheets.size() > 1);
}

void CheckEvent(const Record& record, const std::string& id, const std::vector<const SheetTable*>& sheets) {
  const EventKind& kind = KindOf(id);
  if (kind.id.empty()) return record.LogError("unknown live event " + id);
  if (!IsEvent(id, sheets))
    return record.LogError(Format(
        "{0} is only mentioned here. A live event needs a row in ActivityBaseInfo and in ActivityContentInfo", id));
  const auto isIn = [&](const TypeInfo& row) { return std::ranges::count(sheets, &row, &SheetTable::row) > 0; };
  const bool isAwake = isIn(TypeOf<ActivityBaseInfoData>()) || isIn(TypeOf<ActivityStageInfoData>());
  if (isAwake && !isIn(TypeOf<ActivityContentInfoData>()))
    record.LogError(id + " would not appear: it has no row in ActivityContentInfo");
  for (std::string_view name : {kind.className, kind.recordClass})
    if (!name.empty() && !Types::Find(name))
      Log::Error("{}: the program has no class {} for {}",
                 PlaceInProgram("events/EventKinds.cpp", Format("\"{0}\"", name)), name, id);
}

/// Checks the times of an event. The game ignores an event with a time that it can't parse, reads the ninth day of a
/// week as the second, and never reaches the 32nd of a month.
void CheckTimes(const SheetTable& table, const Record& record) try {
  ActivityBaseInfoData row;
  row.ParseData(1, static_cast<int>(table.columns.size()), table.columns, record.cells);
  const auto cycle = static_cast<TimeCycleType>(row.CycleType);
  if (cycle == TimeCycleType::SelfRefresh) return;
  const bool isOfWeeks = cycle == TimeCycleType::Weekly || cycle == TimeCycleType::MultipleWeekly;
  const int days = isOfWeeks ? 7 : cycle == TimeCycleType::Monthly ? 31 : 0;
  const auto read = [&](const std::string& time) {
    const int point = ActivityUtil::GetTimestampOfCycleType(cycle, time, row.Period, Date::UtcFromUnix(0));
    if (cycle == TimeCycleType::OneTime && time < "1900")
      throw std::invalid_argument(Format("\"{0}\" is not a time in the Gregorian calendar", time));
    if (days > 0 && *TryParse<int>(Split(time, '/').end()[-2]) > days)
      record.LogError(Format("{0}: there are only {1} days", time, days));
    return point;
  };
  const int opens = read(row.OpenTime), closes = read(row.CloseTime);
  if (opens >= closes) record.LogError(row.ActivityId + " closes before it opens");
  if (read(row.NoticeTime) > opens || read(row.RewardTime) < closes)
    record.LogError(row.ActivityId + " is announced after it opens, or its rewards end before it closes");
} catch (const std::invalid_argument& error) {
  record.LogError(
      Format("{0}. The second line of the sheet shows the format for each CycleType, below NoticeTime", error.what()));
  for (const char* column : {"NoticeTime", "OpenTime", "CloseTime", "RewardTime"}) record.faulty.push_back(column);
}

/// Events that show a picture for each of their stages. `atlas` contains these pictures, and `sprite` is how their
/// names begin.
struct ShownStages {
  std::string_view id, atlas, sprite;
};
constexpr ShownStages Shown[] = {{"Act_MainThread", "Pictures/Lanterns", "Lit"}};

/// Checks that each stage has its sprite. Without it, the panel could not open at that stage.
void CheckStageSprites(const Sources& sources, const Record& record) {
  for (const ShownStages& event : Shown) {
    if (event.id != record.cells[0]) continue;
    const std::string sprite = std::string(event.sprite) + record.cells[1];
    for (const SourceFile& file : sources.BuiltIn.Files)
      if (file.Path == std::string(event.atlas) + ".json" &&
          Files::ReadText(file.From).value().find('"' + sprite + '"') == std::string::npos)
        record.LogError(
            Format("stage {0} of {1} has no picture {2}:{3}. Delete the stage, or add the picture, and a place for it "
                   "in the home and in the panel",
                   record.cells[1], event.id, event.atlas, sprite));
  }
}

/// Checks that each stage has its own number: saves store goals and rewards by this number.
void CheckStageNumbersAndSprites(const Sources& sources, const SheetTable& table) {
  if (table.columns.size() < 2 || table.columns[0] != "ActivityId" || table.columns[1] != "StageId") return;
  OrderedSet<std::string> stages;
  for (const Record& record : table.records) {
    if (const std::string stage = record.cells[0] + " has a stage " + record.cells[1]; !stages.Add(stage))
      record.LogError(stage + " already");
    CheckStageSprites(sources, record);
  }
}

/// Logs an error if a template refers to a live event that doesn't exist. A panel closes when its event ends. If the
/// event's id were misspelt, the panel would stay open.
void CheckEventsInTemplates(const Sources& sources, const Holders& sheets) {
  static const Pattern NamesEvent(R"re("(?:EventId|\w*ActivityId)": *"([^"#]+)")re");
  sources.EachFile([&](const SourceFile& file) {
    if (!file.From.ends_with(".prefab")) return;
    const std::string text = Files::ReadText(file.From).value();
    for (const Pattern::Match& match : NamesEvent.FindAll(text))
      if (const std::string& id = match.Group(1); !IsEvent(id, sheets.Get(id)))
        Log::Error("{}:{}: unknown live event {}", file.From, LineOf(text, match.Start()), id);
  });
}

}  // namespace

void CheckEventRows(const Sources& sources, const std::vector<SheetTable>& tables) {
  Holders sheets;
  Table<std::string, const Record*> first;
  std::unordered_set<std::string> quests;
  const int lastLevel = static_cast<int>(LevelsOf(sources).size());
  EachRow<QuestBaseInfoData>(tables, [&](const auto& quest, const Record&) { quests.insert(quest.QuestId); });
  for (const SheetTable& table : tables) {
    CheckStageNumbersAndSprites(sources, table);
    if (table.row == &TypeOf<ActivityBaseInfoData>())
      for (const Record& record : table.records) CheckTimes(table, record);
    for (size_t column = 0; column < table.columns.size(); ++column) {
      const bool namesEvent = table.columns[column].ends_with("ActivityId");
      const bool holdsGoals = HoldsGoals(table, table.columns[column]);
      for (const Record& record : table.records) {
        const std::string& cell = record.cells[column];
        if (cell.empty()) continue;
        for (const std::string& goal : Split(cell, '|')) {
          CheckGoal(record, goal, holdsGoals);
          if (holdsGoals) CheckQuests(record, goal, quests), CheckLevel(record, goal, lastLevel);
        }
        if (!namesEvent) continue;
        std::vector<const SheetTable*>& holders = sheets[cell];
        if (!std::ranges::count(holders, &table)) holders.push_back(&table);
        first.Add(cell, &record);
      }
    }
  }
  for (const auto& [id, record] : first) CheckEvent(*record, id, sheets[id]);
  CheckEventsInTemplates(sources, sheets);
  CheckCalendar(tables);
}

}  // namespace content
