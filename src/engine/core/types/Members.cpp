#include "engine/core/types/Members.h"

namespace engine::describe {

void AddEnum(const std::type_info& id, std::string_view name, const TypeInfo& number,
             std::initializer_list<Enumerator> enumerators) {
  TypeInfo& type = Types::Add(id, name, Kind::Enum);
  type.size = number.size;
  type.align = number.align;
  type.plain = true;
  type.make = number.make;
  type.copy = number.copy;
  type.move = number.move;
  type.assign = number.assign;
  type.drop = number.drop;
  type.getInteger = number.getInteger;
  type.setInteger = number.setInteger;
  type.enumerators = enumerators;
}

/// The script functions that override C++ functions. The key is the address of the variable in which the C++ function
/// looks up its override (see script/Slot.h). Only changed on the main thread.
static std::unordered_map<const void*, std::shared_ptr<CallTarget>>& ActiveOverrides() {
  static std::unordered_map<const void*, std::shared_ptr<CallTarget>> all;
  return all;
}

void SetOverride(std::atomic<AnyFunction>& slot, AnyFunction call, std::shared_ptr<CallTarget> replacement) {
  slot = replacement ? call : nullptr;
  ActiveOverrides()[&slot] = std::move(replacement);
}

void InvokeOverride(const std::atomic<AnyFunction>& slot, void* const* values, void* result) {
  auto keep = ActiveOverrides().at(&slot);  // keeps the override alive: the call may replace it
  keep->Call(values, result);
}

/// Returns a key that consists of the slot, the object and the values of the arguments. Arguments that can't be
/// compared byte by byte are left out.
static std::string KeyOf(const void* slot, bool hasObject, void* const* values,
                         std::initializer_list<TypeGetter> types) {
  auto bytes = [](const void* at, size_t size) { return std::string_view(static_cast<const char*>(at), size); };
  std::string key(bytes(&slot, sizeof slot));
  if (hasObject) key += bytes(values, sizeof *values);
  for (auto question = types.begin() + hasObject; question != types.end(); ++question) {
    const void* value = values[question - types.begin()];
    const TypeInfo& type = (*question)();
    if (type.kind == Kind::Text)
      key.append(As<std::string>(value)).push_back('\0');
    else if (type.kind == Kind::TextView)
      key.append(As<std::string_view>(value)).push_back('\0');
    else if (type.plain)
      key += bytes(value, type.size);
  }
  return key;
}

void* InvokeReferenceOverride(const std::atomic<AnyFunction>& slot, bool hasObject, void* const* values,
                              std::initializer_list<TypeGetter> types, const TypeInfo& type) {
  static std::unordered_map<std::string, AnyValue> kept;
  static std::vector<AnyValue> old;  // keeps earlier results alive, because callers may still have references to them
  std::string key = KeyOf(&slot, hasObject, values, types);
  AnyValue answer(type);
  InvokeOverride(slot, values, answer.At());
  if (void* itself = std::exchange(ReferenceResult::to, nullptr)) return itself;
  auto [place, isNew] = kept.try_emplace(key, std::move(answer));
  if (isNew) return place->second.At();
  if (type.assign) {
    type.assign(place->second.At(), answer.At());
    return place->second.At();
  }
  old.push_back(std::move(place->second));
  kept.erase(place);
  return kept.try_emplace(key, std::move(answer)).first->second.At();
}

void* StoredResults::CallScript(InterfaceTarget& target, const OperationInfo& operation, void* const* values) {
  AnyValue answer(operation.result());
  target.Call(operation, values, answer.At());
  for (auto& [asked, kept] : _kept)
    if (asked == &operation && kept.Type().assign) {
      kept.Type().assign(kept.At(), answer.At());
      return kept.At();
    }
  return _kept.emplace_back(&operation, std::move(answer)).second.At();
}

std::shared_ptr<void> Share(void* object, void (*drop)(void*)) { return std::shared_ptr<void>(object, drop); }

const OperationInfo& OperationOf(const TypeInfo& type, std::string_view name, std::string_view signature) {
  for (const OperationInfo& operation : type.Class().operations)
    if (operation.name == name && operation.signature == signature) return operation;
  throw std::logic_error(type.name + " has no " + std::string(name));
}

static OperationInfo ToOperationInfo(const OperationEntry& entry) {
  OperationInfo operation{.name = entry.name, .signature = entry.signature, .result = entry.result, .call = entry.call};
  std::string_view names = entry.parameters;
  for (const ParameterInfo* type = entry.types; !names.empty(); ++type) {
    size_t end = std::min(names.find(','), names.size());
    operation.parameters.push_back(*type);
    bool hasDefault = names[end - 1] == '=';
    operation.parameters.back().name = names.substr(0, end - hasDefault);
    operation.parameters.back().hasDefault = hasDefault;
    names.remove_prefix(std::min(end + 1, names.size()));
  }
  operation.exact = entry.exact;
  operation.original = entry.original;
  operation.replace = entry.replace;
  operation.isStatic = (entry.marks & Static) != 0;
  operation.property = (entry.marks & Property) != 0;
  return operation;
}

void AddMembers(ClassInfo& info, Entries<BaseInfo> bases, Entries<FieldInfo> fields, Entries<OperationEntry> operations,
                Entries<OperationEntry> constructors) {
  info.bases.assign(bases.first, bases.first + bases.count);
  info.fields.assign(fields.first, fields.first + fields.count);
  for (size_t i = 0; i < operations.count; ++i) info.operations.push_back(ToOperationInfo(operations.first[i]));
  for (size_t i = 0; i < constructors.count; ++i) info.constructors.push_back(ToOperationInfo(constructors.first[i]));
}

}  // namespace engine::describe
