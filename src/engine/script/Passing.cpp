#include "engine/script/Passing.h"

#include <lauxlib.h>
#include <lua.h>

#include "engine/core/Sort.h"
#include "engine/script/Members.h"
#include "engine/script/MessageItems.h"
#include "engine/script/StandIns.h"
#include "engine/script/Steps.h"

namespace engine::script {
namespace {

bool Is(const TypeInfo& type, const TypeInfo& other) { return &type == &other; }
const TypeInfo& TableType() {
  static const TypeInfo& type = TypeOf<ScriptTable>();
  return type;
}
const TypeInfo& FunctionType() {
  static const TypeInfo& type = TypeOf<ScriptFunction>();
  return type;
}

/// A text that C++ only looks at stays for good.
std::string_view LastingText(lua_State* thread, int place) {
  StackMark mark(thread);
  lua_pushvalue(thread, place);
  lua_pushboolean(thread, true);
  luaL_getsubtable(thread, LUA_REGISTRYINDEX, "lasting texts");
  lua_insert(thread, -3);
  lua_rawset(thread, -3);
  size_t length = 0;
  const char* text = lua_tolstring(thread, place, &length);
  return {text, length};
}

/// A copied list cannot keep alive what plain pointers in it point to, so its elements pass one by one.
void PushEach(lua_State* thread, const TypeInfo& type, const void* list) {
  StackMark room(thread);
  const ListInfo& info = *type.list;
  int count = info.count(list);
  lua_createtable(thread, count, 0);
  for (int at = 0; at < count; ++at) {
    Push(thread, info.element(), info.at(const_cast<void*>(list), at));
    lua_rawseti(thread, -2, at + 1);
  }
}

void PushHolder(lua_State* thread, const TypeInfo& type, const void* at, Pointers pointers) {
  const HolderInfo& holder = *type.holder;
  void* target = holder.get(at);
  if (holder.hold == Hold::Counted)
    PushThing(thread, holder.target(), target, target ? holder.share(at) : nullptr);
  else if (holder.hold == Hold::Pointer && pointers == Pointers::Lend)
    PushLent(thread, holder.target(), target);
  else
    PushThing(thread, holder.target(), target);
}

void PushOpaque(lua_State* thread, const TypeInfo& type, const void* at) {
  if (Is(type, TableType()))
    PushHeld(thread, static_cast<const ScriptTable*>(at)->Held().get());
  else if (Is(type, FunctionType()))
    PushHeld(thread, static_cast<const ScriptFunction*>(at)->Held().get());
  else if (type.message)
    PushMessage(thread, *type.message(const_cast<void*>(at)));
  else
    PushCopy(thread, type, at);
}

bool ReadOpaque(lua_State* thread, int place, const TypeInfo& type, void* to) {
  bool none = lua_isnil(thread, place);
  if (Is(type, TableType())) {
    if (!none && !lua_istable(thread, place)) return false;
    lua_pushvalue(thread, place);
    *static_cast<ScriptTable*>(to) = ScriptTable(none ? nullptr : Keep(thread));
    if (none) lua_pop(thread, 1);
    return true;
  }
  if (Is(type, FunctionType())) {
    if (!none && !lua_isfunction(thread, place)) return false;
    lua_pushvalue(thread, place);
    *static_cast<ScriptFunction*>(to) = ScriptFunction(none ? nullptr : Keep(thread));
    if (none) lua_pop(thread, 1);
    return true;
  }
  if (type.message) return ReadMessage(thread, place, *type.message(to));
  Item* item = ItemAt(thread, place);
  if (!item || !Is(item->Type(), type) || !type.assign) return false;
  type.assign(to, Need(*item));
  return true;
}

bool ReadInteger(lua_State* thread, int place, const TypeInfo& type, void* to) {
  int whole = 0;
  if (lua_type(thread, place) != LUA_TNUMBER) return false;
  int64_t value = lua_tointegerx(thread, place, &whole), before = type.getInteger(to);
  if (!whole) return false;
  type.setInteger(to, value);
  if (type.getInteger(to) == value) return true;
  type.setInteger(to, before);  // outside its range
  return false;
}

/// Fills the fields that the table names; the others keep their values.
bool ReadRecord(lua_State* thread, int place, const TypeInfo& type, void* to) {
  StackMark room(thread);
  for (const BaseInfo& base : type.Class().bases)
    if (!ReadRecord(thread, place, base.type(), base.up(to))) return false;
  for (const FieldInfo& field : type.Class().fields) {
    if (field.isStatic || field.constant) continue;
    lua_pushlstring(thread, field.name.data(), field.name.size());
    if (lua_rawget(thread, place) != LUA_TNIL && !ReadNew(thread, -1, field.type(), field.at(to))) return false;
    lua_pop(thread, 1);
  }
  return true;
}

bool ReadList(lua_State* thread, int place, const TypeInfo& type, void* to) {
  StackMark room(thread);
  const ListInfo& info = *type.list;
  int count = static_cast<int>(lua_rawlen(thread, place));
  info.resize(to, 0);  // no element keeps what its place held before
  if (!info.resize(to, count)) return false;
  for (int at = 0; at < count; ++at) {
    lua_rawgeti(thread, place, at + 1);
    if (!ReadNew(thread, -1, info.element(), info.at(to, at))) return false;
    lua_pop(thread, 1);
  }
  return true;
}

/// Where a key stands among the others of its table, so that the order does not come from Lua's hash values.
struct KeyOrder {
  int kind;
  double number;
  std::string_view text;
  auto operator<=>(const KeyOrder&) const = default;
};
KeyOrder OrderOf(lua_State* thread, int place) {
  int kind = lua_type(thread, place);
  if (kind == LUA_TNUMBER) return {kind, lua_tonumber(thread, place), {}};
  if (kind == LUA_TSTRING) {
    size_t length = 0;
    const char* text = lua_tolstring(thread, place, &length);
    return {kind, 0, {text, length}};
  }
  const Item* item = ItemAt(thread, place);
  void* at = item ? item->At() : nullptr;
  Tracked* thing = at ? TrackedOf(item->Type(), at) : nullptr;
  return {kind, thing ? static_cast<double>(thing->Id()) : lua_toboolean(thread, place), {}};
}

bool ReadTable(lua_State* thread, int place, const TypeInfo& type, void* to) {
  StackMark room(thread);
  lua_newtable(thread);  // keeps the keys alive
  std::vector<std::pair<KeyOrder, int>> keys;
  lua_pushnil(thread);
  while (lua_next(thread, place)) {
    lua_pop(thread, 1);
    keys.emplace_back(OrderOf(thread, -1), static_cast<int>(keys.size()) + 1);
    lua_pushvalue(thread, -1);
    lua_rawseti(thread, -3, keys.back().second);
  }
  SortStable(keys);
  const TableInfo& info = *type.table;
  for (auto& [order, at] : keys) {
    AnyValue key(info.key());
    lua_rawgeti(thread, -1, at);
    if (!Read(thread, -1, key.Type(), key.At())) return false;
    lua_rawget(thread, place);
    void* value = info.make(to, key.At());
    if (!value || !ReadNew(thread, -1, info.value(), value)) return false;
    lua_pop(thread, 1);
  }
  return true;
}

/// Records, lists and tables: a copy of one, or a new one filled from a script's table.
bool ReadCompound(lua_State* thread, int place, const TypeInfo& type, void* to) {
  if (IsRoutine(type)) return ReadRoutine(thread, place, *static_cast<Routine*>(to));
  if (Item* item = ItemAt(thread, place)) {
    const void* from = ValueAs(*item, type);
    if (!from || !type.assign) return false;
    type.assign(to, from);
    return true;
  }
  bool emptied = lua_isnil(thread, place) && type.kind != Kind::Class;
  if ((!emptied && !lua_istable(thread, place)) || !type.make || !type.assign) return false;
  AnyValue fresh(type);
  if (emptied) return type.assign(to, fresh.At()), true;
  if (!ReadNew(thread, place, type, fresh.At())) return false;
  type.assign(to, fresh.At());
  return true;
}

std::shared_ptr<void> ShareFilled(lua_State* thread, int place, const TypeInfo& type) {
  if (!type.make) return nullptr;
  auto made = ShareNew(type, type.make);
  return ReadNew(thread, place, type, made.get()) ? made : nullptr;
}

bool ReadHolder(lua_State* thread, int place, const TypeInfo& type, void* to) {
  const HolderInfo& holder = *type.holder;
  const TypeInfo& target = holder.target();
  if (!holder.set) return false;  // only C++ gives away what it owns
  if (lua_isnil(thread, place)) return holder.set(to, nullptr, nullptr), true;
  if (Item* item = ItemAt(thread, place)) {
    std::shared_ptr<void> held;
    bool own = item->IsCopy() && !item->IsPart();  // moves to where it can be shared, for good
    if (holder.hold == Hold::Counted || own) held = item->Share(thread, place);
    void* at = ValueAs(*item, target);
    if (at && holder.hold == Hold::Counted) {
      if (!held) throw std::runtime_error("a " + item->Type().name + " cannot be shared");
      at = ValueAs(item->Type(), held.get(), target);
    }
    holder.set(to, at, held);
    return true;
  }
  if (!lua_istable(thread, place)) return false;
  if (target.kind == Kind::Class && target.Class().standIn) {
    std::shared_ptr<void> standIn = StandInFor(thread, place, target, holder.hold != Hold::Counted);
    holder.set(to, standIn.get(), standIn);
    return true;
  }
  std::shared_ptr<void> filled = holder.hold == Hold::Counted ? ShareFilled(thread, place, target) : nullptr;
  if (filled) holder.set(to, filled.get(), filled);
  return filled != nullptr;
}

bool ReadOptional(lua_State* thread, int place, const TypeInfo& type, void* to) {
  const OptionalInfo& optional = *type.optional;
  if (lua_isnil(thread, place)) return optional.reset(to), true;
  bool had = optional.get(to);
  void* value = optional.make(to);
  if (value && Read(thread, place, optional.value(), value)) return true;
  if (!had) optional.reset(to);
  return false;
}

/// An object of the class fits best, then one of a class near it.
int FitObject(const Item& item, const TypeInfo& type) {
  if (&item.Type() == &type) return 9;
  return item.Type().kind == Kind::Class && item.Type().Is(type) ? 8 : 0;
}

}  // namespace

void Push(lua_State* thread, const TypeInfo& type, const void* at, Pointers pointers) {
  switch (type.kind) {
    case Kind::Nothing:
      return lua_pushnil(thread);
    case Kind::Bool:
      return lua_pushboolean(thread, static_cast<int>(type.getInteger(at)));
    case Kind::Integer:
    case Kind::Enum:
      return lua_pushinteger(thread, type.getInteger(at));
    case Kind::Number:
      return lua_pushnumber(thread, type.getNumber(at));
    case Kind::Text: {
      auto& text = *static_cast<const std::string*>(at);
      lua_pushlstring(thread, text.data(), text.size());
      return;
    }
    case Kind::TextView: {
      auto& text = *static_cast<const std::string_view*>(at);
      lua_pushlstring(thread, text.data(), text.size());
      return;
    }
    case Kind::Class:
      if (TrackedOf(type, const_cast<void*>(at))) return PushThing(thread, type, const_cast<void*>(at));
      return PushCopy(thread, type, at);
    case Kind::List: {
      const TypeInfo& element = type.list->element();
      bool loose = element.holder && element.holder->hold == Hold::Pointer;
      return loose ? PushEach(thread, type, at) : PushCopy(thread, type, at);
    }
    case Kind::Table:
      return PushCopy(thread, type, at);
    case Kind::Holder:
      return PushHolder(thread, type, at, pointers);
    case Kind::Optional: {
      void* value = type.optional->get(at);
      return value ? Push(thread, type.optional->value(), value, pointers) : lua_pushnil(thread);
    }
    case Kind::Function:
      return PushCallback(thread, type, at);
    case Kind::Opaque:
      return PushOpaque(thread, type, at);
  }
}

bool Read(lua_State* thread, int place, const TypeInfo& type, void* to) {
  place = lua_absindex(thread, place);
  int given = lua_type(thread, place);
  switch (type.kind) {
    case Kind::Nothing:
      return true;
    case Kind::Bool:
      if (given != LUA_TBOOLEAN && given != LUA_TNIL) return false;
      return type.setInteger(to, lua_toboolean(thread, place)), true;
    case Kind::Integer:
    case Kind::Enum:
      return ReadInteger(thread, place, type, to);
    case Kind::Number:
      if (given != LUA_TNUMBER) return false;
      return type.setNumber(to, lua_tonumber(thread, place)), true;
    case Kind::Text: {
      auto text = TextAt(thread, place);
      if (text) *static_cast<std::string*>(to) = *text;
      return text.has_value();
    }
    case Kind::TextView: {
      auto text = TextAt(thread, place);
      if (text) *static_cast<std::string_view*>(to) = given == LUA_TSTRING ? LastingText(thread, place) : *text;
      return text.has_value();
    }
    case Kind::Class:
    case Kind::List:
    case Kind::Table:
      return ReadCompound(thread, place, type, to);
    case Kind::Holder:
      return ReadHolder(thread, place, type, to);
    case Kind::Optional:
      return ReadOptional(thread, place, type, to);
    case Kind::Function:
      return ReadCallback(thread, place, type, to);
    case Kind::Opaque:
      return ReadOpaque(thread, place, type, to);
  }
  return false;
}

bool ReadNew(lua_State* thread, int place, const TypeInfo& type, void* to) {
  place = lua_absindex(thread, place);
  if (!lua_istable(thread, place)) return Read(thread, place, type, to);
  if (type.kind == Kind::Class) return ReadRecord(thread, place, type, to);
  if (type.kind == Kind::List) return ReadList(thread, place, type, to);
  if (type.kind == Kind::Table && type.table->count(to) == 0) return ReadTable(thread, place, type, to);
  return Read(thread, place, type, to);
}

int Fit(lua_State* thread, int place, const TypeInfo& type) {
  int given = lua_type(thread, place);
  bool none = given <= LUA_TNIL;
  const Item* item = ItemAt(thread, place);
  switch (type.kind) {
    case Kind::Nothing:
      return 0;
    case Kind::Bool:
      return given == LUA_TBOOLEAN ? 9 : none;
    case Kind::Integer:
    case Kind::Enum: {
      int whole = 0;
      if (given == LUA_TNUMBER) lua_tointegerx(thread, place, &whole);
      if (!whole) return 0;
      return (lua_isinteger(thread, place) ? 8 : 6) + (type.kind == Kind::Integer);
    }
    case Kind::Number:
      return given == LUA_TNUMBER ? (lua_isinteger(thread, place) ? 7 : 9) : 0;
    case Kind::Text:
    case Kind::TextView:
      return given == LUA_TSTRING ? 9 : ClassAt(thread, place) ? 8 : none;
    case Kind::Class:
    case Kind::List:
    case Kind::Table:
      if (IsRoutine(type) && (given == LUA_TFUNCTION || given == LUA_TTHREAD)) return 7;
      if (item) return FitObject(*item, type);
      return given == LUA_TTABLE ? 5 : 0;
    case Kind::Holder:
      if (item) return std::max(1, FitObject(*item, type.holder->target()));
      return given == LUA_TTABLE ? 4 : none;
    case Kind::Optional:
      return none ? 2 : Fit(thread, place, type.optional->value());
    case Kind::Function:
      return given == LUA_TFUNCTION ? 8 : none;
    case Kind::Opaque:
      if (Is(type, TableType())) return given == LUA_TTABLE ? 9 : none;
      if (Is(type, FunctionType())) return given == LUA_TFUNCTION ? 9 : none;
      return item ? FitObject(*item, type) : 0;
  }
  return 0;
}

void Answer(lua_State* thread, ScriptCall& call, const OperationInfo& operation, void* const* arguments, void* result) {
  // Objects, and records to be written to, are lent to the script; other values that are written to come back as
  // results.
  auto IsOut = [](const ParameterInfo& parameter) { return parameter.out && parameter.type().kind != Kind::Class; };
  // A routine runs later, when nothing is lent any more.
  bool later = result && IsRoutine(operation.result());
  int outs = 0;
  for (size_t at = 0; at < operation.parameters.size(); ++at) {
    const ParameterInfo& parameter = operation.parameters[at];
    const TypeInfo& type = parameter.type();
    if (IsObject(type) || (parameter.out && type.kind == Kind::Class))
      PushLent(thread, type, arguments[at]);
    else
      Push(thread, type, arguments[at], later ? Pointers::Copy : Pointers::Lend);
    outs += IsOut(parameter);
  }
  if (later) {
    *static_cast<Routine*>(result) = TakeAsRoutine(thread, call.Arguments());
    return;
  }
  int place = call.Run((result ? 1 : 0) + outs);
  if (result) Read(thread, place++, operation.result(), result);
  for (size_t at = 0; at < operation.parameters.size(); ++at) {
    const ParameterInfo& parameter = operation.parameters[at];
    if (IsOut(parameter) && !lua_isnil(thread, place++)) Read(thread, place - 1, parameter.type(), arguments[at]);
  }
}

std::optional<std::string_view> TextAt(lua_State* thread, int place) {
  if (lua_isnil(thread, place)) return "";
  const TypeInfo* type = ClassAt(thread, place);
  if (type) return type->name;
  if (lua_type(thread, place) != LUA_TSTRING) return std::nullopt;
  size_t length = 0;
  const char* text = lua_tolstring(thread, place, &length);
  return std::string_view(text, length);
}

std::string KindAt(lua_State* thread, int place) {
  if (const Item* item = ItemAt(thread, place)) return item->Type().name;
  if (lua_type(thread, place) == LUA_TNUMBER && !lua_isinteger(thread, place)) return "number with a fraction";
  return luaL_typename(thread, place);
}

}  // namespace engine::script
