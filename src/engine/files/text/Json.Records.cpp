/*
 * Converts between JSON values and C++ objects, guided by the type descriptions in TypeInfo.
 * JsonReader::Read() chooses a reader by the kind of the type, and the readers for lists, tables,
 * classes and shared objects call it again for their parts. ToJson() goes the other way with the
 * same recursion. A JSON null leaves the target unchanged unless ReadSpecial() handles it. Derived
 * readers can step in through ReadSpecial(), OnUnknownField() and OnBadField().
 */
#include "engine/files/text/Json.h"

#include "engine/core/types/AuthoredField.h"
#include "engine/files/text/Date.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

bool IsDate(const TypeInfo& type) { return type.id && *type.id == typeid(Date); }

/// Reads an integer or an enum. Throws if the type is too small for the number.
void ReadInteger(const Json& from, const TypeInfo& type, void* to) {
  // The kind doesn't tell signed from unsigned integers, so the first letter of the type's name
  // decides.
  bool isUnsigned = type.kind == Kind::Integer && type.name.starts_with('u');
  // A number above the int64_t range passes through as a negative one with the same bits.
  int64_t value = isUnsigned ? static_cast<int64_t>(from.AsUnsigned()) : from.AsInteger();
  int64_t before = type.getInteger(to);
  type.setInteger(to, value);
  // Reading the number back shows whether it fits: 300 stored in 8 unsigned bits comes back as 44.
  // The old value is then restored, so a failed read changes nothing.
  if (type.getInteger(to) == value) return;
  type.setInteger(to, before);
  throw from.Error("the number is too large for " + type.name);
}

void ReadNumber(const Json& from, const TypeInfo& type, void* to) {
  // A float gets the value that was parsed as a float, not a rounded double.
  double value = type.size == sizeof(float) ? from.AsFloat() : from.AsDouble();
  if (std::isinf(value)) throw from.Error("the number is too large for " + type.name);
  type.setNumber(to, value);
}

void ReadEnumByName(const Json& from, const TypeInfo& type, std::string_view name, void* to) {
  auto value = TryParseEnum(type, name, LetterCase::Any);
  if (!value) throw from.Error(Format("{0} has no member {1}", type.name, name));
  type.setInteger(to, *value);
}

// Returns null if the text is no whole number. The signed type must be tried first, because
// AsInteger() rejects every number held as uint64_t.
Json ParseWholeNumber(std::string_view text) {
  if (auto value = TryParse<int64_t>(text)) return *value;
  if (auto value = TryParse<uint64_t>(text)) return *value;
  return {};
}

// JSON names are text, so integer and enum keys are parsed from it. `from` is the value that
// belongs to the key; it serves to give errors a position.
void ReadKey(const Json& from, const TypeInfo& type, const std::string& text, void* to) {
  if (type.kind == Kind::Text)
    *static_cast<std::string*>(to) = text;
  else if (type.kind == Kind::Enum)
    ReadEnumByName(from, type, text, to);
  else if (Json number = ParseWholeNumber(text); type.kind == Kind::Integer && !number.IsNull())
    ReadInteger(number, type, to);
  else
    throw from.Error(Format("\"{0}\" is no key of a {1}", text, type.name));
}

// The counterpart of ReadKey(): enum keys are written by name, because ReadKey() doesn't accept
// their numbers.
std::string KeyText(const TypeInfo& type, const void* key) {
  if (type.kind == Kind::Text) return *static_cast<const std::string*>(key);
  if (type.kind == Kind::Enum) return EnumText(type, type.getInteger(key));
  if (type.kind == Kind::Integer) return ToJson(type, key).Write();
  throw JsonError("a table by " + type.name + " cannot be written as JSON");
}

/// An optional or a table has just created an empty value at `room`, into which the JSON value will be read. Returns
/// `room`. Throws if `room` is null: then the value's type has no default constructor.
void* RequireCreated(void* room, const Json& from, const TypeInfo& type) {
  if (!room) throw from.Error("a " + type.name + " cannot be read from JSON");
  return room;
}

Json ConvertSetToJson(const TableInfo& info, void* set) {
  Json::Items items;
  info.walk(set, [&](const void* key, void*) { items.push_back(ToJson(info.key(), key)); });
  return items;
}

// Members of the bases come first, in one flat object. `up` turns the object's address into that
// of its base part, which the field descriptions of the base need.
void AppendFields(const TypeInfo& type, void* object, Json::Members& members) {
  for (const BaseInfo& base : type.Class().bases) AppendFields(base.type(), base.up(object), members);
  for (const FieldInfo& field : type.Class().fields)
    if (field.authored) members.emplace_back(field.name, ToJson(field.type(), field.at(object)));
}

}  // namespace

void JsonReader::Read(const Json& from, const TypeInfo& type, void* to) {
  // ReadSpecial() comes before the null test, so a derived reader can also give null a meaning.
  // Otherwise null keeps what the target already holds, such as a default.
  if (ReadSpecial(from, type, to) || from.IsNull()) return;
  // Must come before the switch, which would treat a Date by its kind.
  if (IsDate(type)) return ReadDate(from, to);
  switch (type.kind) {
    case Kind::Bool:
      return type.setInteger(to, from.AsBool());
    case Kind::Integer:
      return ReadInteger(from, type, to);
    case Kind::Number:
      return ReadNumber(from, type, to);
    case Kind::Text:
      *static_cast<std::string*>(to) = from.AsText();
      return;
    case Kind::Enum:
      return from.Is(Kind::Text) ? ReadEnumByName(from, type, from.AsText(), to) : ReadInteger(from, type, to);
    case Kind::Optional:
      // Null has already returned above, so there is a value to read, and the optional can create
      // its content first.
      return Read(from, type.optional->value(), RequireCreated(type.optional->make(to), from, type));
    case Kind::List:
      return ReadList(from, type, to);
    case Kind::Table:
      return ReadTable(from, type, to);
    case Kind::Class:
      return ReadFields(from, type, to);
    case Kind::Holder:
      // Just holders with shared ownership can be read; others end in the error below.
      if (type.holder->hold == Ownership::Counted) return ReadShared(from, type, to);
      [[fallthrough]];
    default:
      throw from.Error("a " + type.name + " cannot be read from JSON");
  }
}

// Fields without a member in the JSON keep their value. If a name occurs twice, the field is read
// twice, in the order of the text.
void JsonReader::ReadFields(const Json& from, const TypeInfo& type, void* object) {
  for (const auto& [name, value] : from.AsObject()) {
    AuthoredField field = AuthoredField::Find(type, object, name);
    if (!field) {
      OnUnknownField(value, type, name);
      continue;
    }
    // Errors from deeper levels arrive here too. If OnBadField() returns, reading goes on with the
    // next member; the field may then be partly read.
    try {
      Read(value, field.field->type(), field.At());
    } catch (const JsonError& error) {
      OnBadField(error, type, name);
    }
  }
}

void JsonReader::ReadList(const Json& from, const TypeInfo& type, void* to) {
  const Json::Items& items = from.AsList();
  // Where the list can shrink, this removes the old items. Otherwise they would show through
  // wherever the JSON has null or lacks a field.
  type.list->resize(to, 0);
  if (!type.list->resize(to, static_cast<int>(items.size())))
    throw from.Error(Format("{0} cannot have {1} items", type.name, items.size()));
  for (size_t at = 0; at < items.size(); ++at)
    Read(items[at], type.list->element(), type.list->at(to, static_cast<int>(at)));
}

void JsonReader::ReadSet(const Json& from, const TypeInfo& type, void* to) {
  // This throws if the value is no list, before the old content is dropped.
  const Json::Items& items = from.AsList();
  type.drop(to);
  type.make(to);
  for (const Json& item : items) {
    // The key is read completely before it's inserted, because its value decides its place in the
    // set.
    AnyValue key(type.table->key());
    Read(item, key.Type(), key.At());
    type.table->make(to, key.At());
  }
}

void JsonReader::ReadTable(const Json& from, const TypeInfo& type, void* to) {
  if (type.table->isSet) return ReadSet(from, type, to);
  const Json::Members& members = from.AsObject();
  type.drop(to);
  type.make(to);
  for (const auto& [name, value] : members) {
    AnyValue key(type.table->key());
    // The key must be complete before make() creates the entry for it, into which the value is
    // then read.
    ReadKey(value, key.Type(), name, key.At());
    Read(value, type.table->value(), RequireCreated(type.table->make(to, key.At()), value, type));
  }
}

// Creates a new object for each JSON value, so two holders never share one after reading. The
// holder is set last and keeps its old object if reading fails.
void JsonReader::ReadShared(const Json& from, const TypeInfo& type, void* to) {
  const TypeInfo& target = type.holder->target();
  if (!target.make) throw from.Error("a " + target.name + " cannot be read from JSON");
  auto made = std::make_shared<AnyValue>(target);
  Read(from, target, made->At());
  // This pointer shares ownership with `made` but points to the object inside it, so the AnyValue
  // lives until the last owner is gone.
  type.holder->set(to, made->At(), std::shared_ptr<void>(made, made->At()));
}

void JsonReader::ReadDate(const Json& from, void* to) {
  auto date = Date::ReadAny(from.AsText());
  if (!date) throw from.Error("this is no date");
  *static_cast<Date*>(to) = *date;
}

bool JsonReader::ReadSpecial(const Json&, const TypeInfo&, void*) { return false; }
void JsonReader::OnUnknownField(const Json&, const TypeInfo&, std::string_view) {}
// Rethrows the error that ReadFields() is handling, so it may run only inside a catch block.
void JsonReader::OnBadField(const JsonError&, const TypeInfo&, std::string_view) { throw; }

Json ToJson(const TypeInfo& type, const void* from) {
  void* value = const_cast<void*>(from);  // type descriptions only take non-const pointers; the value is not changed
  // The text contains the offset to UTC, so ReadAny() can convert it to the reader's local time.
  if (IsDate(type)) return static_cast<const Date*>(from)->LocalIsoText();
  switch (type.kind) {
    case Kind::Bool:
      return type.getInteger(from) != 0;
    case Kind::Integer:
      // Without the cast, the upper half of the uint64_t range would be written as negative
      // numbers.
      if (type.name.starts_with('u')) return static_cast<uint64_t>(type.getInteger(from));
      [[fallthrough]];
    // Enums are written as numbers here, though Read() accepts names as well.
    case Kind::Enum:
      return type.getInteger(from);
    case Kind::Number:
      if (type.size == sizeof(float)) return static_cast<float>(type.getNumber(from));
      return type.getNumber(from);
    case Kind::Text:
      return *static_cast<const std::string*>(from);
    case Kind::Optional: {
      void* inner = type.optional->get(from);
      return inner ? ToJson(type.optional->value(), inner) : Json();
    }
    case Kind::List: {
      Json::Items items;
      for (int at = 0; at < type.list->count(from); ++at)
        items.push_back(ToJson(type.list->element(), type.list->at(value, at)));
      return items;
    }
    case Kind::Table: {
      if (type.table->isSet) return ConvertSetToJson(*type.table, value);
      Json::Members members;
      type.table->walk(value, [&](const void* key, void* item) {
        members.emplace_back(KeyText(type.table->key(), key), ToJson(type.table->value(), item));
      });
      return members;
    }
    case Kind::Class: {
      Json::Members members;
      AppendFields(type, value, members);
      return members;
    }
    case Kind::Holder:
      if (type.holder->hold == Ownership::Counted) {
        void* inner = type.holder->get(from);
        return inner ? ToJson(type.holder->target(), inner) : Json();
      }
      [[fallthrough]];
    default:
      throw JsonError("a " + type.name + " cannot be written as JSON");
  }
}

}  // namespace engine
