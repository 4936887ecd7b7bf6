#include "tools/content/SheetNames.h"

#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityForceLocalInfoSheet.h"
#include "engine/core/Log.h"
#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"
#include "events/AttribHelper.h"
#include "events/EventKinds.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "shop/conditions/ConditionFactory.h"
#include "tools/content/Words.h"

namespace content {
namespace {

using Record = SheetTable::Record;
using Names = std::unordered_set<std::string>;

/// Returns the type itself. For a list or an optional value, returns the type of its elements.
const TypeInfo& Innermost(const TypeInfo& type) {
  if (type.kind == Kind::List) return Innermost(type.list->element());
  return type.kind == Kind::Optional ? Innermost(type.optional->value()) : type;
}

/// True if the cell has a goal, such as "Level-Ge,5".
bool HoldsGoal(const std::string& cell) {
  static const Pattern Goal(R"(\w+-(\w+),)");
  const auto goal = Goal.Find(cell);
  return goal && TryParseEnum<AttribOp>(goal->Group(1), LetterCase::Any);
}

class Reader {
 public:
  explicit Reader(const Names& program) : _program(program) {
    for (const TypeInfo* type : Types::All())
      for (const Enumerator& one : type->enumerators)
        if (const std::string name(one.name); !program.contains(name)) _newer[name].push_back(type);
  }

  void CheckTable(const SheetTable& table) const {
    for (size_t at = 0; at < table.columns.size(); ++at) {
      const std::string& column = table.columns[at];
      const FieldInfo* field = table.row ? table.row->Field(column) : nullptr;
      if (field && !_program.contains(column))
        Log::Error("{}: the players' program does not read the column {}", table.explainedAt, column);
      for (const Record& record : table.records) {
        const std::string& cell = record.cells[at];
        if (column.ends_with("ActivityId")) CheckProgramHasEvent(table, record, cell);
        if (table.row == &TypeOf<QuestOperationInfoData>() && column == "MethodName" && !_program.contains(cell))
          ReportMissingInProgram(record, cell);
        if (!_newer.Empty()) CheckProgramHasEnumerators(table, at, record);
      }
    }
  }

 private:
  void ReportMissingInProgram(const Record& record, std::string_view name) const {
    record.LogError(Format("the players' program does not have {0}", name));
  }

  /// Checks that the released program contains the id of this live event. The program only creates events whose ids it
  /// knows. If the event is disabled in EventKinds.cpp, only checks the rows that set its dates.
  void CheckProgramHasEvent(const SheetTable& table, const Record& record, const std::string& id) const {
    const EventKind& kind = KindOf(id);
    const bool hasDays =
        table.row == &TypeOf<ActivityBaseInfoData>() || table.row == &TypeOf<ActivityForceLocalInfoData>();
    const bool isUsed = !kind.className.empty() || (hasDays && !kind.id.empty());
    if (isUsed && !_program.contains(std::string(kind.id)))
      record.LogError(Format("the players' program does not have the live event {0}", id));
  }

  void CheckProgramHasEnumerators(const SheetTable& table, size_t column, const Record& record) const {
    EachWord(record.cells[column], [&](std::string_view word, size_t) {
      const auto* types = _newer.Find(std::string(word));
      if (types && std::ranges::any_of(
                       *types, [&](const TypeInfo* type) { return CanMeanEnumerator(*type, table, column, record); }))
        ReportMissingInProgram(record, word);
    });
  }

  /// True if the word can mean an enumerator of this type here. Texts and ids may contain the same word by chance.
  static bool CanMeanEnumerator(const TypeInfo& type, const SheetTable& table, size_t column, const Record& record) {
    const FieldInfo* field = table.row ? table.row->Field(table.columns[column]) : nullptr;
    if (field && &Innermost(field->type()) == &type) return true;
    const TypeInfo* const goals[] = {&TypeOf<AttribType>(), &TypeOf<AttribOp>(), &TypeOf<ConditionPrerequisiteType>()};
    bool isAsked = std::ranges::count(goals, &type) > 0 && HoldsGoal(record.cells[column]);
    if (column < table.explanations.size())
      EachWord(table.explanations[column], [&](std::string_view word, size_t) { isAsked |= word == type.ShortName(); });
    return isAsked;
  }

  const Names& _program;
  // key: enumerator that the released program lacks; value: the enums that have it
  Table<std::string, std::vector<const TypeInfo*>> _newer;
};

}  // namespace

void CheckProgramKnowsNamesInSheets(const std::vector<SheetTable>& tables, const Names& program) {
  const Reader reader(program);
  for (const SheetTable& table : tables)
    if (!table.IsOfTexts()) reader.CheckTable(table);
}

}  // namespace content
