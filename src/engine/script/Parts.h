// Fields, elements and entries that belong to their owner: each access walks there anew.
#pragma once
#include "engine/script/Items.h"

namespace engine::script {

/// A part of what another item stands for.
class PartItem : public Item {
 public:
  PartItem(Face& face, const Item* owner) : Item(face), _owner(owner) {}
  bool IsPart() const override { return true; }
  bool IsCopy() const override { return _owner && _owner->IsCopy(); }
  bool IsConstant() const override { return _owner && _owner->IsConstant(); }
  void MayChange() const override {
    if (_owner) _owner->MayChange();
  }

 protected:
  void* Owner() const { return _owner->At(); }
  const Item* _owner;
};

using Up = void* (*)(void*);
/// A field as a class has it, its own or a base's.
struct Field {
  const FieldInfo* info;
  std::vector<Up> way;  // to the base that declares it
  const TypeInfo* type;
  void* In(void* owner) const;
};

/// Parts of a thing are walked to anew at each access. Owner: their item's place on the stack, 0 for static fields.
/// What has an identity of its own, and what is plain, is pushed as such.
void PushField(lua_State* thread, int owner, const Field& field);
void PushElement(lua_State* thread, int list, int index);
void PushEntry(lua_State* thread, int table, AnyValue key);

}  // namespace engine::script
