// Messages of the schemas in proto/, with their fields by the names that these have there.
#pragma once
#include "engine/script/Parts.h"

namespace engine::script {

/// All messages look alike to scripts: their own descriptions tell the fields.
const TypeInfo& MessageType();
/// The same message as its own class; none when it is of another.
void* MessageAs(void* message, const TypeInfo& type);

/// Without a hold on it the script gets a copy.
void PushMessage(lua_State* thread, google::protobuf::Message& message, const std::shared_ptr<void>& held = nullptr);
/// A copy of a message of the same kind, or the fields that a table names.
bool ReadMessage(lua_State* thread, int place, google::protobuf::Message& to);

/// Does nothing for other types.
void AddMessageMembers(lua_State* thread, const TypeInfo& type);

/// Packages, messages and enumerations of the schemas by name, "Protocol.UserItem"; false when there is none.
bool IsPackage(const std::string& name);
bool PushEnumerationOfSchema(lua_State* thread, const std::string& name);
/// A function that makes such a message, perhaps from a table.
bool PushMessageMaker(lua_State* thread, const std::string& name);

}  // namespace engine::script
