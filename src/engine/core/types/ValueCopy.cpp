#include "engine/core/types/ValueCopy.h"

#include "engine/core/OwnedRecord.h"
#include "engine/core/objects/TreeCopy.h"
#include "engine/core/types/BoundOperation.h"
#include "engine/core/types/Call.h"

namespace engine {
namespace {

constexpr std::string_view BeforeSave = "OnBeforeSave", AfterLoad = TreeCopy::AfterLoad;

bool IsTracked(const TypeInfo& type) { return type.kind == Kind::Class && type.Is(TypeOf<Tracked>()); }

bool HasHook(const TypeInfo& type, std::string_view hook) {
  return static_cast<bool>(BoundOperation::FindWithoutParameters(type, nullptr, hook));
}

}  // namespace

const ValueCopy& ValueCopy::Of(const TypeInfo& type) {
  static std::unordered_map<const TypeInfo*, std::unique_ptr<ValueCopy>> known;
  auto& found = known[&type];
  if (found) return *found;
  ValueCopy& copy = *(found = std::make_unique<ValueCopy>());
  copy.Plan(type);
  return copy;
}

void ValueCopy::Plan(const TypeInfo& type) {
  _type = &type;
  switch (type.kind) {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Number:
    case Kind::Text:
    case Kind::Enum:
      _mode = Mode::Assign;
      return;
    case Kind::Class:
      if (&type != &TypeOf<CallValue>()) return PlanFields(type);
      _mode = Mode::CallValue;
      return;
    case Kind::List:
      return PlanContainer(Mode::List, type.list->element());
    case Kind::Table:
      _key = &Of(type.table->key());
      PlanContainer(Mode::Table, type.table->value());
      if (_key->_mode != Mode::Assign && _mode != Mode::Skip) _mode = Mode::Table;
      return;
    case Kind::Optional:
      return PlanContainer(Mode::Optional, type.optional->value());
    case Kind::Holder:
      return PlanSmartPointer(*type.holder);
    default:
      _mode = Mode::Skip;  // callbacks and similar types are not copied, because content files can't set them
  }
}

void ValueCopy::PlanContainer(Mode mode, const TypeInfo& element) {
  _inner = &Of(element);
  _mode = _inner->_mode == Mode::Assign || _inner->_mode == Mode::Skip ? _inner->_mode : mode;
}

void ValueCopy::PlanSmartPointer(const HolderInfo& holder) {
  bool shared = IsTracked(holder.target()) && !holder.target().Is(TypeOf<OwnedRecord>());
  if (holder.hold == Ownership::Ref)
    _mode = Mode::Reference;
  else if (holder.hold == Ownership::Counted)
    _mode = shared ? Mode::Assign : Mode::Clone;
  else
    _mode = Mode::Skip;
}

void ValueCopy::PlanFields(const TypeInfo& type) {
  const ClassInfo& info = type.Class();
  bool whole = type.assign && !IsTracked(type);  // true if one assignment can copy everything
  for (const BaseInfo& base : info.bases) {
    const ValueCopy& copy = Of(base.type());
    if (copy._mode != Mode::Skip) _bases.push_back({base.up, &copy});
    whole = whole && copy._mode == Mode::Assign;
  }
  for (const FieldInfo& field : info.fields) {
    if (field.isStatic) continue;
    const ValueCopy& copy = Of(field.type());
    bool copied = field.authored && !field.constant && copy._mode != Mode::Skip;
    if (copied) _fields.push_back({field.at, &copy});
    whole = whole && copied && copy._mode == Mode::Assign;
  }
  _hooks = HasHook(type, BeforeSave) || HasHook(type, AfterLoad);
  if (_bases.empty() && _fields.empty())
    _mode = whole && type.plain ? Mode::Assign : Mode::Skip;
  else if (whole && !_hooks)
    _mode = Mode::Assign;
}

void ValueCopy::Run(void* to, const void* from, TreeCopy& tree) const {
  // Cast away const, because type descriptions only take non-const pointers. The original only changes if its
  // OnBeforeSave() hook changes it.
  auto* original = const_cast<void*>(from);
  switch (_mode) {
    case Mode::Skip:
      return;
    case Mode::Assign:
      return _type->assign(to, from);
    case Mode::Fields:
      return CopyFields(to, original, tree);
    case Mode::List: {
      const ListInfo& list = *_type->list;
      int count = list.count(from);
      if (!list.resize(to, count)) return;
      for (int at = 0; at < count; ++at) _inner->Run(list.at(to, at), list.at(original, at), tree);
      return;
    }
    case Mode::Table: {
      const TableInfo& table = *_type->table;
      _type->assign(to, AnyValue(*_type).At());
      table.walk(original, [&](const void* key, void* value) {
        AnyValue copied(table.key());
        _key->Run(copied.At(), key, tree);
        _inner->Run(table.make(to, copied.At()), value, tree);
      });
      return;
    }
    case Mode::Optional: {
      void* value = _type->optional->get(from);
      if (value)
        _inner->Run(_type->optional->make(to), value, tree);
      else
        _type->optional->reset(to);
      return;
    }
    case Mode::Reference:
      return CopyReference(to, from);
    case Mode::CallValue: {
      auto& value = *static_cast<CallValue*>(to) = *static_cast<const CallValue*>(from);
      if (auto* object = std::get_if<Ref<Tracked>>(&value.Get()))
        value = Ref<Tracked>(TreeCopy::CopyOrOriginal(object->Get()));
      return;
    }
    case Mode::Clone:
      return Clone(to, from, tree);
  }
}

void ValueCopy::CopyFields(void* to, void* from, TreeCopy& tree) const {
  if (_hooks) BoundOperation::CallHook(*_type, from, BeforeSave);
  CopyFieldsWithoutHooks(to, from, tree);
  if (!_hooks) return;
  if (IsTracked(*_type))
    tree._awaitingAfterLoad.emplace_back(_type, to);
  else
    BoundOperation::CallHook(*_type, to, AfterLoad);
}

void ValueCopy::CopyFieldsWithoutHooks(void* to, void* from, TreeCopy& tree) const {
  for (const Part& base : _bases) {
    if (base.copy->_mode == Mode::Fields)
      base.copy->CopyFieldsWithoutHooks(base.at(to), base.at(from), tree);
    else
      base.copy->Run(base.at(to), base.at(from), tree);
  }
  for (const Part& field : _fields) field.copy->Run(field.at(to), field.at(from), tree);
}

void ValueCopy::CopyReference(void* to, const void* from) const {
  const HolderInfo& holder = *_type->holder;
  const TypeInfo& type = holder.target();
  void* target = holder.get(from);
  Tracked* original = target && type.Class().asTracked ? type.Class().asTracked(target) : nullptr;
  Tracked* copy = original ? TreeCopy::CopyOrOriginal(original) : nullptr;
  holder.set(to, copy == original ? target : type.Class().fromTracked(copy), nullptr);
}

/// Creates a new record for the copy. Its class is the actual class of the original, which can be derived from the
/// field's type.
void ValueCopy::Clone(void* to, const void* from, TreeCopy& tree) const {
  const HolderInfo& holder = *_type->holder;
  const TypeInfo& type = holder.target();
  void* target = holder.get(from);
  if (!target) return holder.set(to, nullptr, nullptr);
  const ClassInfo& info = type.Class();
  const TypeInfo& actual = info.dynamicType ? Types::Get(info.dynamicType(target)) : type;
  auto made = std::make_shared<AnyValue>(actual);
  Of(actual).Run(made->At(), info.whole ? info.whole(target) : target, tree);
  holder.set(to, actual.Upcast(made->At(), type), std::shared_ptr<void>(made, made->At()));
}

}  // namespace engine
