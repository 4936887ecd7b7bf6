#include "engine/core/Members.h"

namespace engine::describe {

void AddEnum(const std::type_info& id, std::string_view name, const TypeInfo& number,
             std::initializer_list<Enumerator> enumerators) {
  TypeInfo& type = Types::Add(id, name, Kind::Enum);
  type.size = number.size, type.align = number.align, type.plain = true;
  type.make = number.make, type.copy = number.copy, type.move = number.move;
  type.assign = number.assign, type.drop = number.drop;
  type.getInteger = number.getInteger, type.setInteger = number.setInteger;
  type.enumerators = enumerators;
}

std::string AnswerKey(const void* slot, void* const* values, std::initializer_list<TypeQuestion> types) {
  auto bytes = [](const void* at, size_t size) { return std::string_view(static_cast<const char*>(at), size); };
  std::string key(bytes(&slot, sizeof slot));
  for (TypeQuestion question : types) {
    const TypeInfo& type = question();
    const void* value = *values++;
    if (type.kind == Kind::Text)
      key.append(As<std::string>(value)).push_back('\0');
    else if (type.kind == Kind::TextView)
      key.append(As<std::string_view>(value)).push_back('\0');
    else if (type.plain)
      key += bytes(value, type.size);
  }
  return key;
}

void* KeptAnswer(const std::string& key, const CallTarget& target, void* const* values, const TypeInfo& type) {
  static std::unordered_map<std::string, AnyValue> kept;
  static std::vector<AnyValue> old;  // somebody may still refer to them
  AnyValue answer(type);
  target.Call(values, answer.At());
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

void MembersBase::AddField(std::string_view name, TypeQuestion type, void* (*at)(void*), int marks) {
  _info.fields.push_back({.name = name,
                          .type = type,
                          .at = at,
                          .isStatic = (marks & Static) != 0,
                          .authored = (marks & Authored) != 0,
                          .constant = (marks & Constant) != 0});
}

OperationInfo& MembersBase::Add(std::vector<OperationInfo>& list, std::string_view name, std::string_view signature,
                                std::string_view parameters, const ParameterInfo* types) {
  OperationInfo& operation = list.emplace_back();
  operation.name = name;
  operation.signature = signature;
  while (!parameters.empty()) {
    size_t end = std::min(parameters.find(','), parameters.size());
    operation.parameters.push_back(*types++);
    operation.parameters.back().name = parameters.substr(0, end);
    parameters.remove_prefix(std::min(end + 1, parameters.size()));
  }
  return operation;
}

OperationInfo& MembersBase::AddOperation(std::string_view name, std::string_view signature, std::string_view parameters,
                                         const ParameterInfo* types, TypeQuestion result, OperationInfo::Thunk call,
                                         int marks) {
  OperationInfo& operation = Add(_info.operations, name, signature, parameters, types);
  operation.result = result;
  operation.call = call;
  operation.isStatic = (marks & Static) != 0;
  operation.property = (marks & Property) != 0;
  return operation;
}

}  // namespace engine::describe
