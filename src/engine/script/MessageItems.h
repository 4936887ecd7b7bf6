// Protobuf messages in scripts. Messages and fields have the names from proto/. Scripts can also write a field with a
// capital first letter, and an enumerator in mixed case: "SuccessWithData" for "SUCCESS_WITH_DATA".
#pragma once
#include "engine/script/Parts.h"

namespace engine::script {

/// The type of all messages in scripts. Their fields are found with protobuf's reflection.
const TypeInfo& MessageType();
/// Returns the message as the generated class `type`, or null if it has another class.
void* MessageAs(void* message, const TypeInfo& type);

/// True if the item is a message and C++ expects Bytes. The message is encoded then.
bool EncodesTo(const Item& item, const TypeInfo& type);
Bytes Encode(const Item& message);

/// Pushes a message. `held` is the owner that keeps the message alive while the script uses it. If `held` is null, the
/// script gets a copy.
void PushMessage(lua_State* thread, google::protobuf::Message& message, const std::shared_ptr<void>& held = nullptr);
/// Fills a message from another message of the same type, or from a Lua table with the names of the fields. Returns
/// false if the script's value has another type.
bool ReadMessage(lua_State* thread, int place, google::protobuf::Message& to);

/// Adds the metamethods of messages, and of their lists and maps. Does nothing for other types.
void AddMessageMembers(lua_State* thread, const TypeInfo& type);

/// The functions below find packages, messages and enumerations in proto/ by their names, such as "Protocol.UserItem".
/// They return false if there is none.
bool IsProtoPackage(const std::string& name);
bool PushEnumerationOfSchema(lua_State* thread, const std::string& name);
/// Pushes a function that creates a message. Its optional argument is a Lua table with the fields, or the encoded
/// bytes.
bool PushMessageMaker(lua_State* thread, const std::string& name);

}  // namespace engine::script
