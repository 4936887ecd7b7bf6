// Messages of the schemas in proto/, with their fields by the names that these have there. Scripts may also begin a
// field with a capital, and write an enumerator in mixed case.
#pragma once
#include "engine/script/Parts.h"

namespace engine::script {

/// All messages look alike to scripts: their own descriptions tell the fields.
const TypeInfo& MessageType();
/// The same message as its own class; none when it is of another.
void* MessageAs(void* message, const TypeInfo& type);

/// Where bytes are wanted, a message stands for its encoding.
bool EncodesTo(const Item& item, const TypeInfo& type);
Bytes Encode(const Item& message);

/// Without a hold on it the script gets a copy.
void PushMessage(lua_State* thread, google::protobuf::Message& message, const std::shared_ptr<void>& held = nullptr);
/// A copy of a message of the same kind, or the fields that a table names.
bool ReadMessage(lua_State* thread, int place, google::protobuf::Message& to);

/// Does nothing for other types.
void AddMessageMembers(lua_State* thread, const TypeInfo& type);

/// Packages, messages and enumerations of the schemas by name, "Protocol.UserItem"; false when there is none.
bool IsPackage(const std::string& name);
bool PushEnumerationOfSchema(lua_State* thread, const std::string& name);
/// A function that makes such a message, perhaps from a table or from its bytes.
bool PushMessageMaker(lua_State* thread, const std::string& name);

}  // namespace engine::script
