#include "engine/script/Items.h"

#include <lauxlib.h>
#include <lua.h>

#include "engine/script/Members.h"
#include "engine/script/MessageItems.h"
#include "engine/script/Passing.h"
#include "engine/script/Steps.h"

namespace engine::script {
namespace {

// Places in the registry of two tables that do not keep what they hold: tracked things by their Id, others by address.
int trackedItems, sharedItems;

class TrackedItem : public Item {
 public:
  TrackedItem(Face& face, void* at, Tracked* thing, std::shared_ptr<void> held)
      : Item(face), _at(at), _thing(thing), _class(typeid(*thing)), _held(std::move(held)) {}
  void* At() const override { return _thing ? _at : nullptr; }
  std::shared_ptr<void> Share(lua_State*, int) override { return {_held, _held && _thing ? _at : nullptr}; }
  /// A thing that is still being made is not yet of the class that it will be.
  bool Suits(const Tracked& thing) const { return _class == typeid(thing); }
  bool Holds() const { return _held != nullptr; }
  void Hold(std::shared_ptr<void> held) { _held = std::move(held); }

 private:
  void* _at;
  Ref<Tracked> _thing;
  const std::type_info& _class;
  std::shared_ptr<void> _held;
};

class SharedItem : public Item {
 public:
  SharedItem(Face& face, void* at, const std::shared_ptr<void>& held) : Item(face), _held(held, at) {}
  void* At() const override { return _held.get(); }
  std::shared_ptr<void> Share(lua_State*, int) override { return _held; }

 private:
  std::shared_ptr<void> _held;
};

class LentItem : public Item {
 public:
  LentItem(Face& face, void* at) : Item(face), _at(at), _loan(ScriptCall::Lend()) {}
  void* At() const override { return _loan.Over() ? nullptr : _at; }

 private:
  void* _at;
  ScriptCall::Loan _loan;
};

class FieldItem : public PartItem {
 public:
  FieldItem(Face& face, const Item* owner, const Field& field) : PartItem(face, owner), _field(field) {}
  void* At() const override {
    void* owner = _owner ? Owner() : nullptr;
    return owner || !_owner ? _field.In(owner) : nullptr;
  }

 private:
  const Field& _field;
};

class ElementItem : public PartItem {
 public:
  ElementItem(Face& face, const Item* owner, int index) : PartItem(face, owner), _index(index) {}
  void* At() const override {
    void* list = Owner();
    const ListInfo& info = *_owner->Type().list;
    return list && _index < info.count(list) ? info.at(list, _index) : nullptr;
  }

 private:
  int _index;
};

class EntryItem : public PartItem {
 public:
  EntryItem(Face& face, const Item* owner, AnyValue key) : PartItem(face, owner), _key(std::move(key)) {}
  void* At() const override {
    void* table = Owner();
    return table ? _owner->Type().table->find(table, _key.At()) : nullptr;
  }

 private:
  AnyValue _key;
};

/// What an optional or a pointer in another thing holds.
class InnerItem : public PartItem {
 public:
  using PartItem::PartItem;
  void* At() const override {
    void* place = Owner();
    if (!place) return nullptr;
    const TypeInfo& type = _owner->Type();
    if (type.optional) return type.optional->get(place);
    if (type.message) return type.message(place);
    void* target = type.holder->get(place);
    Whole now = target ? WholeOf(type.holder->target(), target) : Whole{};
    return now.type == &Type() ? now.at : nullptr;
  }
};

/// A script may still reach an item after its end, from the end of something else.
int EndItem(lua_State* thread) {
  Item* item = ItemAt(thread, 1);
  Face& face = item->Looks();
  item->~Item();
  new (item) Item(face);
  return 0;
}

int SamePlace(lua_State* thread) {
  Item *a = ItemAt(thread, 1), *b = ItemAt(thread, 2);
  void *at = a ? a->At() : nullptr, *other = b ? b->At() : nullptr;
  bool same = at && at == other && &a->Type() == &b->Type();
  if (!same && at && other) {
    Tracked* thing = TrackedOf(a->Type(), at);
    same = thing && thing == TrackedOf(b->Type(), other);
  }
  lua_pushboolean(thread, same);
  return 1;
}

int IsNull(lua_State* thread) {
  Item* item = ItemAt(thread, 1);
  lua_pushboolean(thread, item ? !item->At() : lua_isnoneornil(thread, 1));
  return 1;
}

Face MakeFace(const TypeInfo& type) {
  lua_State* thread = State();
  StackMark mark(thread);
  lua_newtable(thread);
  lua_pushstring(thread, type.name.c_str());
  lua_setfield(thread, -2, "__name");
  lua_pushboolean(thread, false);  // scripts do not reach the functions in here
  lua_setfield(thread, -2, "__metatable");
  lua_pushcfunction(thread, Entry<SamePlace>);
  lua_setfield(thread, -2, "__eq");
  AddMembers(thread, type);

  lua_newtable(thread);
  lua_pushnil(thread);
  while (lua_next(thread, -3)) {
    lua_pushvalue(thread, -2);
    lua_insert(thread, -2);
    lua_rawset(thread, -4);
  }
  lua_pushcfunction(thread, Entry<EndItem>);
  lua_setfield(thread, -2, "__gc");
  int ending = luaL_ref(thread, LUA_REGISTRYINDEX);
  return {type, luaL_ref(thread, LUA_REGISTRYINDEX), ending};
}

int MakeWeakTable(lua_State* thread) {
  lua_newtable(thread);
  lua_newtable(thread);
  lua_pushliteral(thread, "v");
  lua_setfield(thread, -2, "__mode");
  lua_setmetatable(thread, -2);
  return luaL_ref(thread, LUA_REGISTRYINDEX);
}

/// Leaves the item on the stack, if there is one.
template <class Find>
Item* Known(lua_State* thread, int table, Find&& find) {
  lua_rawgeti(thread, LUA_REGISTRYINDEX, table);
  find();
  Item* item = ItemAt(thread, -1);
  if (item)
    lua_remove(thread, -2);
  else
    lua_pop(thread, 2);
  return item;
}

/// False when no script holds it yet.
bool PushKnownThing(lua_State* thread, Tracked* thing, const std::shared_ptr<void>& held) {
  Item* known = Known(thread, trackedItems, [&] { lua_rawgeti(thread, -1, thing->Id()); });
  if (!known) return false;
  auto* item = static_cast<TrackedItem*>(known);
  if (!item->Suits(*thing)) return lua_pop(thread, 1), false;
  if (held && !item->Holds()) {
    item->Hold(held);
    Dress(thread, item->Looks(), true);
  }
  return true;
}

/// Lets scripts get the item on top again for the same thing.
void Remember(lua_State* thread, int table, const std::function<void()>& store) {
  lua_rawgeti(thread, LUA_REGISTRYINDEX, table);
  lua_pushvalue(thread, -2);
  store();
  lua_pop(thread, 1);
}

void PushShared(lua_State* thread, const Whole& whole, const std::shared_ptr<void>& held) {
  Item* known = Known(thread, sharedItems, [&] { lua_rawgetp(thread, -1, whole.at); });
  if (known && &known->Type() == whole.type) return;
  if (known) lua_pop(thread, 1);  // a thing and its first member lie at one place
  PushItem<SharedItem>(thread, *whole.type, true, 0, 0, whole.at, held);
  if (!known) Remember(thread, sharedItems, [&] { lua_rawsetp(thread, -2, whole.at); });
}

/// What belongs to its owner: scripts get a way to it.
bool IsPlace(const TypeInfo& type, void* at) {
  return type.kind == Kind::List || type.kind == Kind::Table || (type.kind == Kind::Class && !TrackedOf(type, at));
}

/// Whether an optional or pointer holds something that is reached through it only.
const TypeInfo* InnerPlace(const TypeInfo& type, void* at) {
  if (type.optional) {
    void* value = type.optional->get(at);
    return value && IsPlace(type.optional->value(), value) ? &type.optional->value() : nullptr;
  }
  if (type.message) return &MessageType();
  if (!type.holder || type.holder->hold == Hold::Ref || type.holder->hold == Hold::Counted) return nullptr;
  void* target = type.holder->get(at);
  if (!target) return nullptr;
  Whole whole = WholeOf(type.holder->target(), target);
  return IsPlace(*whole.type, whole.at) ? whole.type : nullptr;
}

template <class P, class... A>
void PushPart(lua_State* thread, int owner, const TypeInfo& type, void* at, A&&... step) {
  const Item* item = owner ? ItemAt(thread, owner) : nullptr;
  if (!at) return lua_pushnil(thread);
  if (item && item->IsCopy() && type.holder && type.holder->hold == Hold::Pointer)
    throw std::logic_error("a script's copy cannot follow a plain pointer to " + type.name);
  bool ending = std::is_same_v<P, EntryItem>;
  if (IsPlace(type, at)) {
    PushItem<P>(thread, type, ending, owner, 0, item, std::forward<A>(step)...);
  } else if (const TypeInfo* inner = InnerPlace(type, at)) {
    const Item* outer = PushItem<P>(thread, type, ending, owner, 0, item, std::forward<A>(step)...);
    PushItem<InnerItem>(thread, *inner, false, -1, 0, outer);
    lua_remove(thread, -2);
  } else {
    Push(thread, type, at);
  }
}

}  // namespace

/// A value that belongs to the script. It lies behind the item until C++ wants to share it.
class OwnItem : public Item {
 public:
  using Item::Item;
  ~OwnItem() override {
    if (_value && !_shared) Type().drop(_value);
  }
  void Begin(void* value) { _value = value; }
  void* At() const override { return _value; }
  bool IsCopy() const override { return true; }
  std::shared_ptr<void> Share(lua_State* thread, int place) override {
    if (_shared || !_value) return _shared;
    _shared = ShareNew(Type(), [this](void* room) { Type().move(room, _value); });
    Type().drop(std::exchange(_value, _shared.get()));
    lua_pushvalue(thread, place);
    Dress(thread, Looks(), true);
    lua_pop(thread, 1);
    return _shared;
  }

 private:
  void* _value = nullptr;
  std::shared_ptr<void> _shared;
};

void OpenItems(lua_State* thread) {
  trackedItems = MakeWeakTable(thread);
  sharedItems = MakeWeakTable(thread);
  lua_register(thread, "IsNull", Entry<IsNull>);
}

Face& FaceOf(const TypeInfo& type) {
  static std::unordered_map<const TypeInfo*, std::unique_ptr<Face>> faces;
  auto& face = faces[&type];
  if (!face) face = std::make_unique<Face>(MakeFace(type));
  return *face;
}

std::shared_ptr<void> Item::Share(lua_State*, int) {
  void* at = At();
  if (!at || !Type().copy) return nullptr;
  return ShareNew(Type(), [&](void* room) { Type().copy(room, at); });
}

void* NewItemRoom(lua_State* thread, size_t size, int owner) {
  if (owner) owner = lua_absindex(thread, owner);
  void* room = lua_newuserdatauv(thread, size, owner ? 1 : 0);
  if (!owner) return room;
  lua_pushvalue(thread, owner);
  lua_setiuservalue(thread, -2, 1);
  return room;
}

void Dress(lua_State* thread, const Face& face, bool ending) {
  lua_rawgeti(thread, LUA_REGISTRYINDEX, ending ? face.ending : face.plain);
  lua_setmetatable(thread, -2);
}

Item* ItemAt(lua_State* thread, int place) {
  return lua_type(thread, place) == LUA_TUSERDATA ? static_cast<Item*>(lua_touserdata(thread, place)) : nullptr;
}

void* ValueAs(const Item& item, const TypeInfo& type) { return ValueAs(item.Type(), item.At(), type); }

void* ValueAs(const TypeInfo& type, void* at, const TypeInfo& wanted) {
  if (!at || &type == &wanted) return at;
  if (wanted.message && &type == &MessageType()) return MessageAs(at, wanted);
  return type.kind == Kind::Class ? type.Up(at, wanted) : nullptr;
}

void* Need(const Item& item) {
  if (void* at = item.At()) return at;
  throw std::runtime_error("a " + item.Type().name + " that no longer exists was used");
}

std::shared_ptr<void> ShareNew(const TypeInfo& type, const std::function<void(void*)>& make) {
  std::align_val_t align{type.align};
  auto free = [align](void* room) { ::operator delete(room, align); };
  std::unique_ptr<void, decltype(free)> room(::operator new(type.size, align), free);
  make(room.get());
  return std::shared_ptr<void>(room.release(), [drop = type.drop, free](void* value) {
    drop(value);
    free(value);
  });
}

Whole WholeOf(const TypeInfo& type, void* at) {
  if (type.kind != Kind::Class || !type.Class().dynamicType) return {&type, at};
  const std::type_info& id = type.Class().dynamicType(at);
  if (id == *type.id) return {&type, at};
  static std::unordered_map<const std::type_info*, const TypeInfo*> known;
  const TypeInfo*& whole = known[&id];
  if (!whole) whole = &Types::Get(id);
  if (whole->kind != Kind::Class) return {&type, at};  // of a class that no table lists
  return {whole, type.Class().whole(at)};
}

bool IsObject(const TypeInfo& type) {
  return type.kind == Kind::Class && (type.Class().dynamicType || !type.copy) && !IsRoutine(type);
}

Tracked* TrackedOf(const TypeInfo& type, void* at) {
  if (type.kind != Kind::Class || !type.Class().asTracked) return nullptr;
  return type.Class().asTracked(at);
}

void PushThing(lua_State* thread, const TypeInfo& type, void* at, const std::shared_ptr<void>& held) {
  if (!at) return lua_pushnil(thread);
  if (type.message) return PushMessage(thread, *type.message(at), held);
  Tracked* thing = TrackedOf(type, at);
  if (thing && thing->Forgotten()) return lua_pushnil(thread);
  if (thing && PushKnownThing(thread, thing, held)) return;
  Whole whole = WholeOf(type, at);
  if (thing) {
    PushItem<TrackedItem>(thread, *whole.type, held != nullptr, 0, 0, whole.at, thing, held);
    Remember(thread, trackedItems, [&] { lua_rawseti(thread, -2, thing->Id()); });
  } else if (held) {
    PushShared(thread, whole, held);
  } else {
    PushCopy(thread, *whole.type, whole.at);
  }
}

void PushLent(lua_State* thread, const TypeInfo& type, void* at) {
  if (!at) return lua_pushnil(thread);
  if (TrackedOf(type, at)) return PushThing(thread, type, at);
  Whole whole = WholeOf(type, at);
  PushItem<LentItem>(thread, *whole.type, false, 0, 0, whole.at);
}

OwnValue::OwnValue(lua_State* thread, const TypeInfo& type) {
  _item = PushItem<OwnItem>(thread, type, !type.plain, 0, type.size + type.align);
  auto room = reinterpret_cast<uintptr_t>(_item + 1);
  _room = reinterpret_cast<void*>((room + type.align - 1) & ~(type.align - 1));
}
void OwnValue::Begin() { _item->Begin(_room); }

void PushCopy(lua_State* thread, const TypeInfo& type, const void* from) {
  if (!type.copy) throw std::logic_error("a " + type.name + " cannot be handed to a script");
  OwnValue own(thread, type);
  type.copy(own.Room(), from);
  own.Begin();
}

void* Field::In(void* owner) const {
  for (Up up : way) owner = up(owner);
  return info->at(owner);
}

void PushField(lua_State* thread, int owner, const Field& field) {
  void* at = owner ? ItemAt(thread, owner)->At() : nullptr;
  if (owner && !at) return lua_pushnil(thread);
  PushPart<FieldItem>(thread, owner, *field.type, field.In(at), field);
}

void PushElement(lua_State* thread, int list, int index) {
  const Item& item = *ItemAt(thread, list);
  const ListInfo& info = *item.Type().list;
  void* at = item.At();
  if (!at || index < 0 || index >= info.count(at)) return lua_pushnil(thread);
  PushPart<ElementItem>(thread, list, info.element(), info.at(at, index), index);
}

void PushEntry(lua_State* thread, int table, AnyValue key) {
  const Item& item = *ItemAt(thread, table);
  void* at = item.At();
  void* value = at ? item.Type().table->find(at, key.At()) : nullptr;
  PushPart<EntryItem>(thread, table, item.Type().table->value(), value, std::move(key));
}

}  // namespace engine::script
