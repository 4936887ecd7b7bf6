// Reads and writes the fields of messages by their descriptions. Only for sources that know the library.
#pragma once
#include <google/protobuf/message.h>

#include <optional>
#include <string>
#include <variant>

struct lua_State;

namespace engine::script {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

constexpr int Single = -1;  // the place of a field that is no list

/// "FbId" finds "fbId" too.
const FieldDescriptor* FindField(const google::protobuf::Descriptor& shape, std::string name);

/// Pushes a value that is no message. Place: in its list, or Single.
void PushPlain(lua_State* thread, const Message& message, const FieldDescriptor* field, int place);
/// Writes what the script gave: into the field, over an element of a list, or behind the last one.
bool ReadField(lua_State* thread, int given, Message& message, const FieldDescriptor* field, int place);
/// The same for lists and maps too, which come whole from a table; nil clears the field.
bool ReadAny(lua_State* thread, int given, Message& message, const FieldDescriptor* field);

using MapKey = std::variant<int64_t, std::string>;
MapKey KeyOf(const Message& entry);
/// None when the script's value cannot be a key of the map.
std::optional<MapKey> MapKeyAt(lua_State* thread, int place, const FieldDescriptor* map);
void PushMapKey(lua_State* thread, const FieldDescriptor* map, const MapKey& key);
/// Where an entry stands among the others of its map; their count when it is not there.
int FindEntry(const Message& owner, const FieldDescriptor* map, const MapKey& key);
/// Writes a value under a key; nil takes the entry away.
bool ReadEntry(lua_State* thread, int given, Message& message, const FieldDescriptor* map, const MapKey& key);

}  // namespace engine::script
