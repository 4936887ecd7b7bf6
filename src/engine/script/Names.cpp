#include <lua.h>

#include <unordered_set>

#include "engine/script/Machine.h"
#include "engine/script/Members.h"
#include "engine/script/MessageItems.h"

namespace engine::script {
namespace {

/// True if the names of classes begin with this name and a dot: "MarlowFramework".
bool IsNamespace(const std::string& name) {
  static std::unordered_set<std::string> known;
  static size_t seen = 0;
  auto all = Types::All();
  for (; seen < all.size(); ++seen) {
    const std::string& full = all[seen]->name;
    for (size_t dot = full.find('.'); dot != full.npos; dot = full.find('.', dot + 1))
      known.insert(full.substr(0, dot));
  }
  return known.contains(name);
}

/// Pushes a table that finds classes by their names when a script uses them. `above` is the start of the full name,
/// such as "Tessel.", or empty.
void PushNamespace(lua_State* thread, const std::string& above);

int FindInNamespace(lua_State* thread) {
  if (lua_type(thread, 2) != LUA_TSTRING) return 0;
  std::string name = lua_tostring(thread, lua_upvalueindex(1)) + std::string(lua_tostring(thread, 2));
  if (const TypeInfo* type = Types::Find(name)) {
    if (type->kind != Kind::Enum || !PushEnumerationOfSchema(thread, name)) PushClass(thread, *type);
  } else if (IsNamespace(name) || IsProtoPackage(name)) {
    PushNamespace(thread, name + ".");
  } else if (PushMessageMaker(thread, name)) {
    PushNamespace(thread, name + ".");  // finds types that are declared inside the message
    lua_getmetatable(thread, -1);
    lua_pushvalue(thread, -3);
    lua_setfield(thread, -2, "__call");
    lua_pop(thread, 1);
  } else if (!PushEnumerationOfSchema(thread, name)) {
    return 0;
  }
  lua_pushvalue(thread, 2);
  lua_pushvalue(thread, -2);
  lua_rawset(thread, 1);
  return 1;
}

void PushNamespace(lua_State* thread, const std::string& above) {
  lua_newtable(thread);
  lua_newtable(thread);
  lua_pushlstring(thread, above.data(), above.size());
  lua_pushcclosure(thread, CallWithLuaErrors<FindInNamespace>, 1);
  lua_setfield(thread, -2, "__index");
  lua_setmetatable(thread, -2);
}

}  // namespace

/// Makes all classes available as globals. If a script sets a global with the same name, it hides the class.
void RegisterClassGlobals(lua_State* thread) {
  lua_pushglobaltable(thread);
  lua_newtable(thread);
  PushNamespace(thread, "");
  lua_setfield(thread, -2, "__index");
  lua_setmetatable(thread, -2);
  lua_pop(thread, 1);
}

}  // namespace engine::script
