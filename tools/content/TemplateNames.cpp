#include "tools/content/TemplateNames.h"

#include "engine/core/Log.h"
#include "engine/core/objects/AuthoredComponent.h"
#include "engine/core/types/AuthoredField.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"
#include "tools/content/ProgramNames.h"
#include "tools/content/Words.h"

namespace content {
namespace {

std::span<const Json> ItemsOf(const Json& list) {
  return list.Is(Kind::List) ? std::span(list.AsList()) : std::span<const Json>();
}

/// Checks the names of classes, fields and enumerators. Reads all values by their types, as the game does, so it
/// doesn't confuse such a name with a text or a table key.
class Reader {
 public:
  Reader(const SourceFile& file, const std::unordered_set<std::string>& program) : _file(file), _program(program) {
    const Json json = Json::Parse(Files::ReadText(file.From).value());
    CheckObject(json);
    CheckRecord(json);
    for (const Json& object : ItemsOf(json["objects"])) CheckObject(object);
  }

 private:
  void CheckObject(const Json& object) const {
    for (const AuthoredComponent& component : AuthoredComponent::Of(object, [](const JsonError&) {}))
      CheckNamedType(component.type, component.fields, *component.text);
    for (const Json& child : ItemsOf(object["children"])) CheckObject(child);
  }
  /// Reads a record such as { "type": …, "fields": … }.
  void CheckRecord(const Json& record) const {
    if (record["type"].Is(Kind::Text)) CheckNamedType(record["type"].AsText(), record["fields"], record["type"]);
  }
  void CheckNamedType(const std::string& name, const Json& fields, const Json& place) const {
    for (const std::string& part : Split(name, '.')) CheckProgramKnows(part, place);
    if (const TypeInfo* type = Types::Find(name)) CheckValue(fields, *type);
  }

  void CheckValue(const Json& value, const TypeInfo& type) const {
    if (type.kind == Kind::Enum && value.Is(Kind::Text)) CheckProgramKnows(value.AsText(), value);
    if (type.kind == Kind::Holder && value.Has("type")) return CheckRecord(value);
    if (type.kind == Kind::Holder) CheckValue(value, type.holder->target());
    if (type.kind == Kind::Optional) CheckValue(value, type.optional->value());
    if (type.kind == Kind::List) CheckItems(value, type.list->element());
    if (type.kind == Kind::Table) CheckTable(value, *type.table);
    if (type.kind == Kind::Class) CheckFields(value, type);
  }
  void CheckItems(const Json& list, const TypeInfo& type) const {
    for (const Json& item : ItemsOf(list)) CheckValue(item, type);
  }
  void CheckTable(const Json& table, const TableInfo& type) const {
    CheckItems(table["keys"], type.key());
    CheckItems(table["values"], type.value());
    if (!table.Is(Kind::Table) || table["keys"].Is(Kind::List)) return;
    for (const auto& [key, value] : table.AsObject()) {
      if (type.key().kind == Kind::Enum) CheckProgramKnows(key, value);
      CheckValue(value, type.value());
    }
  }
  void CheckFields(const Json& record, const TypeInfo& type) const {
    if (record.Is(Kind::List)) return CheckFieldsWrittenAsList(record, type);
    if (!record.Is(Kind::Table)) return;
    for (const auto& [name, value] : record.AsObject()) {
      const AuthoredField known = AuthoredField::Find(type, nullptr, name);
      if (!known) continue;
      CheckProgramKnows(std::string(known.field->name), value);
      CheckValue(value, known.field->type());
    }
  }
  /// Reads fields that are written as a list, in the order of the class. A class with only one field, if that is a
  /// list, is written as this list.
  void CheckFieldsWrittenAsList(const Json& list, const TypeInfo& type) const {
    const std::vector<AuthoredField> fields = AuthoredField::All(type, nullptr);
    if (fields.size() == 1 && fields[0].field->type().kind == Kind::List)
      return CheckValue(list, fields[0].field->type());
    for (size_t at = 0; at < fields.size(); ++at) CheckValue(list[static_cast<int>(at)], fields[at].field->type());
  }

  void CheckProgramKnows(const std::string& name, const Json& place) const {
    if (!_program.contains(name) && NamesOfProgram().contains(name))
      Log::Error(WithFilePosition(_file.From, place.Error("the players' program does not have " + name).what()));
  }

  const SourceFile& _file;
  const std::unordered_set<std::string>& _program;
};

}  // namespace

void CheckProgramKnowsNamesInTemplates(const Sources& sources, const std::unordered_set<std::string>& program) {
  constexpr std::string_view Endings[] = {".prefab", ".scene", ".asset"};
  sources.EachFile([&](const SourceFile& file) {
    if (std::ranges::any_of(Endings, [&](std::string_view ending) { return file.From.ends_with(ending); }))
      Reader(file, program);
  });
}

}  // namespace content
