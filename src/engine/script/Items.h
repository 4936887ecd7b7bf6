// What a script holds of the values of C++.
#pragma once
#include <memory>

#include "engine/script/Face.h"
#include "engine/script/Machine.h"

namespace engine::script {

/// The head of everything that a script holds of C++; it lies in the script machine's memory.
class Item {
 public:
  explicit Item(Face& face) : _face(&face) {}
  virtual ~Item() = default;
  const TypeInfo& Type() const { return _face->type; }
  Face& Looks() const { return *_face; }

  /// The value as it is now, of exactly Type(); none when it is gone.
  virtual void* At() const { return nullptr; }
  /// The value as one that several hold; a copy where it belongs to something else. Place: where the item lies.
  virtual std::shared_ptr<void> Share(lua_State* thread, int place);
  /// Parts of something else read as nil when they are gone; using another thing then is an error.
  virtual bool IsPart() const { return false; }
  /// Copies do not keep alive what plain pointers in them point to.
  virtual bool IsCopy() const { return false; }
  /// Whether it keeps its value alive.
  virtual bool Owns() const { return false; }
  virtual bool IsConstant() const { return false; }
  /// Belongs to a call from C++ that is under way.
  virtual bool IsLent() const { return false; }
  /// A copy that was made for an earlier call: what plain pointers in it point to may be gone.
  virtual bool IsOld() const { return false; }
  /// The argument of the call from C++ under way that this is still a true copy of, if any.
  virtual const void* CopyOf() const { return nullptr; }
  /// Something is about to happen that may change it.
  virtual void MayChange() const {}

 private:
  Face* _face;
};

/// Room for an item on top of the stack. It keeps the item of its owner, which lies at a place, or 0 for none.
void* NewItemRoom(lua_State* thread, size_t size, int owner);
template <class T, class... A>
T* PushItem(lua_State* thread, const TypeInfo& type, bool ending, int owner, size_t extra, A&&... arguments) {
  Face& face = FaceOf(type);
  T* item = new (NewItemRoom(thread, sizeof(T) + extra, owner)) T(face, std::forward<A>(arguments)...);
  Dress(thread, face, ending);
  return item;
}

/// None when there is something else.
Item* ItemAt(lua_State* thread, int place);
/// The value of an item as one of its bases; none when it is gone or something else.
void* ValueAs(const Item& item, const TypeInfo& type);
void* ValueAs(const TypeInfo& type, void* at, const TypeInfo& wanted);
/// The value of an item, or an error that names its class.
void* Need(const Item& item);
/// The same for who is about to write into it.
void* NeedToChange(const Item& item);

/// An error when plain pointers in it may lead to what is gone.
void CheckFresh(const Item& item, const std::string& askedFor);

/// One step of a walk over keys that were gathered at its start (a list, the count so far, the thing itself): leaves
/// the thing and the next key on the stack, or nil and false at the end.
bool NextKey(lua_State* thread);

std::shared_ptr<void> ShareNew(const TypeInfo& type, const std::function<void(void* room)>& make);

/// Hands a thing back in the holder in which C++ has given it away; the script no longer owns it then. False when it
/// has not come so.
bool GiveBack(Item& item, const TypeInfo& holder, void* to);

/// A thing with an identity: scripts get the same value each time. Held: what keeps it alive, if anything does.
void PushThing(lua_State* thread, const TypeInfo& type, void* at, const std::shared_ptr<void>& held = nullptr);
/// What a script may use until the call from C++ that is under way returns, also when it is gone for all others.
void PushLent(lua_State* thread, const TypeInfo& type, void* at);
/// Argument: the one of a call from C++ that it is a copy of. What cannot be copied is lent then.
void PushCopy(lua_State* thread, const TypeInfo& type, const void* from, const void* argument = nullptr);

/// Room for a value that belongs to the script, on top of the stack; it counts from Begin on.
class OwnValue {
 public:
  OwnValue(lua_State* thread, const TypeInfo& type);
  void* Room() const { return _room; }
  void Begin(const void* copyOf = nullptr);

 private:
  class OwnItem* _item;
  void* _room;
};

/// The most derived object and its class.
struct Whole {
  const TypeInfo* type;
  void* at;
};
Whole WholeOf(const TypeInfo& type, void* at);
/// Whether values may be of a derived class, or have an identity: they pass as themselves, never cut to a copy.
bool IsObject(const TypeInfo& type);
/// None for what has no identity of its own.
Tracked* TrackedOf(const TypeInfo& type, void* at);

}  // namespace engine::script
