#include "tools/content/SheetTables.h"

#include "config/RowSheet.h"
#include "tools/content/WrittenSheet.h"

namespace content {
namespace {

struct SheetKind {
  const TypeInfo *sheet = nullptr, *row = nullptr;
};

/// By the table that it reads.
const Table<std::string, SheetKind>& Kinds() {
  static const auto kinds = [] {
    Table<std::string, SheetKind> found;
    for (const TypeInfo* type : Types::All()) {
      if (!type->name.ends_with("Sheet")) continue;
      const FieldInfo *path = type->Field("CONFIG_PATH"), *list = type->Field("DataArray");
      if (path && list && path->type().kind == Kind::Text && list->type().kind == Kind::List)
        found.Set(*static_cast<const std::string*>(path->at(nullptr)),
                  {type, &list->type().list->element().holder->target()});
    }
    return found;
  }();
  return kinds;
}

/// "CompactShopInfoLarge" takes the place of "CompactShopInfo" for a group of players.
const SheetKind* KindOf(std::string table) {
  while (!table.ends_with('/')) {
    if (const SheetKind* kind = Kinds().Find(table)) return kind;
    if (table.empty()) break;
    table.pop_back();
  }
  return nullptr;
}

/// Sheets that no class reads by their path, and the columns that their readers ask for.
const Table<std::string, std::vector<std::string_view>> OtherSheets = {
    {"Config/ABTest", {"Origin", "ABTestId", "UserPath"}},
    {"Config/Puzzle/TargetToNodeTypeConfig", {"GameTargetType", "NodeType", "NodeValue", "PicName"}},
    {"Config/Text/", {"TextId", "Translation"}},
};

std::vector<std::string_view> ColumnsOf(const SheetTable& table) {
  std::vector<std::string_view> columns;
  if (table.row)
    for (const FieldInfo& field : table.row->Class().fields)
      if (!field.isStatic) columns.push_back(field.name);
  for (const auto& [path, names] : OtherSheets)
    if (!table.row && table.resource.starts_with(path)) columns = names;
  return columns;
}

/// A misspelt or missing column would leave its field as it is, and a price of 0 counts as paid.
void CheckColumns(const SheetTable& table, const std::string& file, int line, bool isWhole) {
  constexpr std::string_view ForPeople = "Note";
  const std::vector<std::string_view> wanted = ColumnsOf(table);
  const std::string reader = table.row ? table.row->name : "its reader";
  for (const std::string& column : table.columns)
    if (!wanted.empty() && column != ForPeople && !std::ranges::count(wanted, column))
      Log::Error("{}:{}: the column {} is no field of {}", file, line, column, reader);
  for (std::string_view column : wanted)
    if (isWhole && !std::ranges::count(table.columns, column))
      Log::Error("{}:{}: there is no column {}, which {} has", file, line, column, reader);
}

/// "text", "the lowest first" and "{ItemBaseInfo}" are; a key is one word, or a number.
bool IsExplanation(const std::string& cell) {
  constexpr std::string_view Short[] = {"", "-", "text", "id", "number"};
  return cell.find_first_of(" {") != cell.npos || std::ranges::count(Short, cell) > 0;
}

bool CanRead(const std::string& cell, const TypeInfo& type) {
  const auto each = [&](auto fits) { return std::ranges::all_of(Split(cell, ','), fits); };
  switch (type.kind) {
    case Kind::Bool:
      return TryParse<bool>(cell).has_value();
    case Kind::Integer:
      return type.size > sizeof(int) ? !!TryParse<uint64_t>(cell) : !!TryParse<int>(cell);
    case Kind::Number:
      return TryParse<float>(cell).has_value();
    case Kind::Enum:
      return each([&](const std::string& name) { return !!TryParseEnum(type, name, LetterCase::Any); });
    case Kind::List:
      return each([&](const std::string& one) { return CanRead(one, type.list->element()); });
    case Kind::Optional:
      return CanRead(cell, type.optional->value());
    default:
      return true;
  }
}

/// Numbers stay what they are in a spreadsheet, up to eleven digits.
bool IsNumber(const std::string& cell, const TypeInfo& type) {
  return (type.kind == Kind::Integer || type.kind == Kind::Number) && cell.size() <= 11 && CanRead(cell, type);
}

void CheckApostrophes(const SheetTable& table, const SheetTable::Record& record) {
  for (size_t column = 0; column < table.columns.size(); ++column) {
    const FieldInfo* field = table.row ? table.row->Field(table.columns[column]) : nullptr;
    const std::string& cell = record.cells[column];
    if (NeedsApostrophe(cell) && !(field && IsNumber(cell, field->type())))
      record.Fail(Format("a spreadsheet makes something else of {0}: write '{0}, and there ''{0}", cell));
  }
}

bool IsColour(const std::string& cell) {
  return cell.size() == 6 && std::ranges::all_of(cell, [](unsigned char c) { return std::isxdigit(c) != 0; });
}

/// A cell that cannot be read leaves its field as it is.
void CheckCells(const SheetTable& table) {
  for (size_t column = 0; column < table.columns.size(); ++column) {
    const FieldInfo* field = table.row->Field(table.columns[column]);
    if (!field) continue;
    for (const SheetTable::Record& record : table.records)
      if (const std::string& cell = record.cells[column]; !cell.empty() && !CanRead(cell, field->type()))
        record.Fail(Format("\"{0}\" is no {1}, as {2} needs it", cell, field->type().name, field->name));
      else if (!cell.empty() && field->name.ends_with("Color") && field->type().kind == Kind::Text && !IsColour(cell))
        record.Fail(Format("\"{0}\" is no colour: {1} needs six digits", cell, field->name));
  }
}

/// Has the sheet index its rows, and looks whom it has forgotten.
void CheckKeys(const SheetTable& table) {
  const FieldInfo *dictionary = table.sheet->Field("DataDict"), &list = *table.sheet->Field("DataArray");
  if (!dictionary || dictionary->type().table->value().holder->target().kind == Kind::List) return;  // all are kept
  const std::shared_ptr<void> sheet = table.sheet->Class().makeShared();
  void* rows = list.at(sheet.get());
  list.type().list->resize(rows, static_cast<int>(table.records.size()));
  std::vector<void*> forgotten;
  for (size_t at = 0; at < table.records.size(); ++at) {
    const std::shared_ptr<void> row = table.row->Class().makeShared();
    static_cast<TamberUtils::CSVData*>(table.row->Up(row.get(), TypeOf<TamberUtils::CSVData>()))
        ->ParseData(static_cast<int>(at), static_cast<int>(table.columns.size()), table.columns,
                    table.records[at].cells);
    list.type().list->element().holder->set(list.type().list->at(rows, static_cast<int>(at)), row.get(), row);
    forgotten.push_back(row.get());
  }
  static_cast<BaseCSVSheet*>(table.sheet->Up(sheet.get(), TypeOf<BaseCSVSheet>()))->InitDictionary();
  const TableInfo& found = *dictionary->type().table;
  found.walk(dictionary->at(sheet.get()),
             [&](const void*, void* row) { std::ranges::replace(forgotten, found.value().holder->get(row), nullptr); });
  for (size_t at = 0; at < forgotten.size(); ++at)
    if (forgotten[at]) table.records[at].Fail("a later row has the same key");
}

}  // namespace

void SheetTable::Record::Fail(const std::string& problem) const { Log::Error("{}:{}: {}", *file, line, problem); }

bool SheetTable::IsOfTexts() const { return columns.size() > 1 && columns[1] == "Translation"; }

SheetTables::SheetTables(const Sources& sources) : _people(sources.Folder + "/"), _isGame(sources.IsGame()) {
  for (const SourceFile& file : sources.BuiltIn.Files) Add(file);
  for (const SourceGroup& bundle : sources.PackBundles)
    for (const SourceFile& file : bundle.Files) Add(file);
}

void SheetTables::Add(const SourceFile& file) {
  if (!file.From.ends_with(".csv")) return;
  SheetTable table{file.Resource()};
  if (const SheetKind* kind = KindOf(table.resource)) table.sheet = kind->sheet, table.row = kind->row;
  ReadFile(file.From, table);
  for (const std::string& sequel : file.Sequels) ReadFile(sequel, table);
  if (table.row) CheckCells(table), CheckKeys(table);
  Tables.push_back(std::move(table));
}

void SheetTables::ReadFile(const std::string& file, SheetTable& table) try {
  const WrittenSheet sheet(file);
  table.columns = sheet.Columns.Cells;
  CheckColumns(table, file, sheet.Columns.Line, _isGame);
  const WrittenSheet::Record& explanations = sheet.Explanations;
  if (_isGame && explanations.Line > 0 && !IsExplanation(explanations.Cells.front()))
    Log::Error("{}:{}: the second line explains the columns, and is lost as a row", file, explanations.Line);
  if (table.explanations.empty()) table.explanations = explanations.Cells;
  for (const auto& [line, cells] : sheet.Rows) {
    SheetTable::Record& record = table.records.emplace_back(&file, line, cells);
    if (cells.front().empty()) record.Fail("a row without its first cell is dropped");
    if (_isGame && file.starts_with(_people)) CheckApostrophes(table, record);
    std::ranges::transform(cells, record.cells.begin(), &MeantBy);
  }
} catch (const std::runtime_error& error) {
  Log::Error(error.what());
}

}  // namespace content
