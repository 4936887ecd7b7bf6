#include "engine/script/TypeMetatables.h"

#include <lauxlib.h>
#include <lua.h>

#include "engine/files/text/Json.h"
#include "engine/script/Items.h"
#include "engine/script/Members.h"
#include "engine/script/Operators.h"

namespace engine::script {
namespace {

/// Destroys the item and constructs an empty item in its place, because the "__gc" function of another value may still
/// use this userdata.
int DestroyItem(lua_State* thread) {
  Item* item = ItemAt(thread, 1);
  TypeMetatables& metatables = item->Metatables();
  item->~Item();
  new (item) Item(metatables);
  return 0;
}

int AreEqualValues(lua_State* thread) {
  Item *a = ItemAt(thread, 1), *b = ItemAt(thread, 2);
  void *at = a ? a->At() : nullptr, *other = b ? b->At() : nullptr;
  bool same = at && other && &a->Type() == &b->Type() && AreEqual(a->Type(), at, other);
  if (!same && at && other) {
    Tracked* thing = AsTracked(a->Type(), at);
    same = thing && thing == AsTracked(b->Type(), other);
  }
  lua_pushboolean(thread, same);
  return 1;
}

/// Returns the numbers and texts of a record: "{x: 1, y: 2.5}".
std::string PlainFieldsText(const TypeInfo& type, void* at) {
  std::string text;
  for (const FieldInfo& field : type.Class().fields) {
    const TypeInfo& kind = field.type();
    if (field.isStatic || (!kind.getInteger && kind.kind != Kind::Text)) continue;
    text += (text.empty() ? "{" : ", ") + std::string(field.name) + ": " + ToJson(kind, field.at(at)).Write();
  }
  return text.empty() ? "{}" : text + "}";
}

/// Implements tostring(), for print() and logs.
int TextOf(lua_State* thread) {
  const Item& item = *ItemAt(thread, 1);
  const TypeInfo& type = item.Type();
  void* at = item.At();
  std::string text = type.name + " ";
  if (!at)
    text += "(gone)";
  else if (Tracked* thing = AsTracked(type, at))
    text += std::to_string(thing->Id());
  else if (type.kind == Kind::Class)
    text += PlainFieldsText(type, at);
  else if (type.list)
    text += "of " + std::to_string(type.list->count(at));
  else if (type.table)
    text += "of " + std::to_string(type.table->count(at));
  lua_pushlstring(thread, text.data(), text.size());
  return 1;
}

TypeMetatables MakeMetatables(const TypeInfo& type) {
  lua_State* thread = CurrentLuaThread();
  StackMark mark(thread);
  lua_newtable(thread);
  lua_pushstring(thread, type.name.c_str());
  lua_setfield(thread, -2, "__name");
  lua_pushboolean(thread, false);  // hides the metatable from scripts
  lua_setfield(thread, -2, "__metatable");
  AddMetamethods(thread, {{"__eq", CallWithLuaErrors<AreEqualValues>}, {"__tostring", CallWithLuaErrors<TextOf>}});
  AddMembers(thread, type);
  AddArithmetic(thread, type);

  lua_newtable(thread);
  lua_pushnil(thread);
  while (lua_next(thread, -3)) {
    lua_pushvalue(thread, -2);
    lua_insert(thread, -2);
    lua_rawset(thread, -4);
  }
  AddMetamethods(thread, {{"__gc", CallWithLuaErrors<DestroyItem>}});
  int withDestructor = luaL_ref(thread, LUA_REGISTRYINDEX);
  return {type, luaL_ref(thread, LUA_REGISTRYINDEX), withDestructor};
}

}  // namespace

TypeMetatables& MetatablesOf(const TypeInfo& type) {
  static std::unordered_map<const TypeInfo*, std::unique_ptr<TypeMetatables>> allMetatables;
  static TypeMetatables* last = nullptr;  // cache: scripts often create many values of one type in a row
  if (last && &last->type == &type) return *last;
  auto& metatables = allMetatables[&type];
  if (!metatables) metatables = std::make_unique<TypeMetatables>(MakeMetatables(type));
  return *(last = metatables.get());
}

void SetItemMetatable(lua_State* thread, const TypeMetatables& metatables, bool withDestructor) {
  lua_rawgeti(thread, LUA_REGISTRYINDEX, withDestructor ? metatables.withDestructor : metatables.plain);
  lua_setmetatable(thread, -2);
}

void AddMetamethods(lua_State* thread, std::initializer_list<std::pair<const char*, int (*)(lua_State*)>> events) {
  for (auto [event, function] : events) {
    lua_pushcfunction(thread, function);
    lua_setfield(thread, -2, event);
  }
}

}  // namespace engine::script
