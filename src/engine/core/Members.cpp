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
