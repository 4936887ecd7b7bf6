// Reads and writes the fields of protobuf messages by reflection. This header includes protobuf, so only the sources
// that handle messages use it.
#pragma once
#include <google/protobuf/message.h>

#include <optional>
#include <string>
#include <variant>

struct lua_State;

namespace engine::script {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

constexpr int Single = -1;  // used as `place` for a field that is not a list

/// Returns the field with this name, or null. The first letter can be a capital: "FbId" finds "fbId", too.
const FieldDescriptor* FindField(const google::protobuf::Descriptor& shape, std::string name);

/// Pushes the value of a field that is not a message. `place` is the index in a list, or Single.
void PushScalarField(lua_State* thread, const Message& message, const FieldDescriptor* field, int place);
/// Writes the script's value to a field. `place` is Single, the index of a list element, or the length of the list to
/// append an element. Returns false if the type doesn't fit.
bool ReadIntoField(lua_State* thread, int given, Message& message, const FieldDescriptor* field, int place);
/// Writes the script's value to any field. A Lua table replaces the whole content of a list or map, and nil clears the
/// field. Returns false if the type doesn't fit.
bool ReadIntoAnyField(lua_State* thread, int given, Message& message, const FieldDescriptor* field);

using MapKey = std::variant<int64_t, std::string>;
MapKey KeyOf(const Message& entry);
/// Reads the script's value as a key of this map. Returns nullopt if the value has the wrong type.
std::optional<MapKey> MapKeyAt(lua_State* thread, int place, const FieldDescriptor* map);
void PushMapKey(lua_State* thread, const FieldDescriptor* map, const MapKey& key);
/// Returns the index of the entry with this key. If there is none, returns the number of entries.
int FindEntryOrEnd(const Message& owner, const FieldDescriptor* map, const MapKey& key);
/// Writes the script's value to the map entry with this key. nil removes the entry. Returns false if the type doesn't
/// fit.
bool ReadIntoMapEntry(lua_State* thread, int given, Message& message, const FieldDescriptor* map, const MapKey& key);

}  // namespace engine::script
