#include "engine/core/types/TypeInfo.h"

#include <cxxabi.h>

#include "engine/core/types/RegisterTypes.h"

namespace engine {
namespace {

struct Registry {
  // Protects the members below. Any thread can ask for a type that isn't registered, and this adds an entry.
  std::mutex lock;
  std::unordered_map<std::type_index, std::unique_ptr<TypeInfo>> byId;
  std::unordered_map<std::string_view, const TypeInfo*> byName;
  std::vector<const TypeInfo*> all;
};
Registry& GetRegistry() {
  // The registry is never destroyed, because objects that scripts own can be destroyed last of all, and need their
  // types then.
  static Registry& registry = *new Registry;
  return registry;
}

TypeInfo& Entry(Registry& known, const std::type_info& id) {
  auto& entry = known.byId[id];
  if (!entry) {
    entry = std::make_unique<TypeInfo>();
    entry->id = &id;
    if (id == typeid(void)) entry->kind = Kind::Nothing;
    char* name = abi::__cxa_demangle(id.name(), nullptr, nullptr, nullptr);
    entry->name = name ? name : id.name();
    free(name);
  }
  return *entry;
}

}  // namespace

TypeInfo& Types::Add(const std::type_info& id, std::string_view name, Kind kind) {
  constexpr std::string_view Platform = "engine.";
  Registry& known = GetRegistry();
  std::lock_guard hold(known.lock);
  TypeInfo& type = Entry(known, id);
  bool platform = name.starts_with(Platform);
  type.SetKindAndName(kind, std::string(platform ? name.substr(Platform.size()) : name));
  known.all.push_back(&type);
  if (platform)
    known.byName.try_emplace(type.name, &type);
  else
    known.byName.insert_or_assign(type.name, &type);
  return type;
}

void AddTypeName(const std::type_info& id, std::string_view name) {
  Registry& known = GetRegistry();
  std::lock_guard hold(known.lock);
  known.byName.try_emplace(name, &Entry(known, id));
}

const TypeInfo& Types::Make(void (*life)(TypeInfo&), void (*kind)(TypeInfo&)) {
  auto* type = new TypeInfo;
  life(*type);
  kind(*type);
  return *type;
}

const TypeInfo& Types::Get(const std::type_info& id) {
  std::lock_guard hold(GetRegistry().lock);
  return Entry(GetRegistry(), id);
}

const TypeInfo* Types::Find(std::string_view name) {
  auto found = GetRegistry().byName.find(name);
  return found == GetRegistry().byName.end() ? nullptr : found->second;
}

std::span<const TypeInfo* const> Types::All() { return GetRegistry().all; }

const ClassInfo& TypeInfo::Class() const {
  std::call_once(_filled, [this] {
    if (fill) fill(_class);
  });
  return _class;
}

std::string_view TypeInfo::ShortName() const {
  std::string_view text = name;
  return text.substr(text.rfind('.') + 1);
}

const FieldInfo* TypeInfo::Field(std::string_view wanted) const {
  for (const FieldInfo& field : Class().fields)
    if (field.name == wanted) return &field;
  for (const BaseInfo& base : Class().bases)
    if (const FieldInfo* field = base.type().Field(wanted)) return field;
  return nullptr;
}

bool TypeInfo::Is(const TypeInfo& base) const {
  if (this == &base) return true;
  for (const BaseInfo& mine : Class().bases)
    if (mine.type().Is(base)) return true;
  return false;
}

void* TypeInfo::Upcast(void* object, const TypeInfo& base) const {
  if (this == &base) return object;
  for (const BaseInfo& mine : Class().bases)
    if (void* found = mine.type().Upcast(mine.up(object), base)) return found;
  return nullptr;
}

AnyValue::AnyValue(const TypeInfo& type) : _type(&type), _value(nullptr) {
  if (!type.make) throw std::logic_error("a " + type.name + " cannot be made without arguments");
  _value = ::operator new(type.size, std::align_val_t(type.align));
  type.make(_value);
}
AnyValue::AnyValue(AnyValue&& other) noexcept : _type(other._type), _value(std::exchange(other._value, nullptr)) {}
AnyValue::~AnyValue() {
  if (!_value) return;
  _type->drop(_value);
  ::operator delete(_value, std::align_val_t(_type->align));
}

void describe::Describe<describe::Bit>::Fill(TypeInfo& type) {
  type.SetKindAndName(Kind::Bool, "bool");
  type.getInteger = [](const void* at) -> int64_t { return static_cast<bool>(As<Bit>(at)); };
  type.setInteger = [](void* at, int64_t value) { As<Bit>(at) = value != 0; };
}

void describe::AddListenerOperations(ClassInfo& info, TypeGetter listener, OperationInfo::Thunk add,
                                     OperationInfo::Thunk remove, OperationInfo::Thunk removeAll) {
  info.operations = {{"Add", "(Listener)", &TypeOf<void>, {{"listener", listener}}, add},
                     {"Remove", "(Listener)", &TypeOf<void>, {{"listener", listener}}, remove},
                     {"RemoveAddedListeners", "()", &TypeOf<void>, {}, removeAll}};
}

template const TypeInfo& TypeOf<bool>();
template const TypeInfo& TypeOf<int>();
template const TypeInfo& TypeOf<uint32_t>();
template const TypeInfo& TypeOf<int64_t>();
template const TypeInfo& TypeOf<float>();
template const TypeInfo& TypeOf<double>();
template const TypeInfo& TypeOf<std::string>();
template const TypeInfo& TypeOf<std::string_view>();
template const TypeInfo& TypeOf<std::vector<int>>();
template const TypeInfo& TypeOf<std::vector<float>>();
template const TypeInfo& TypeOf<std::vector<std::string>>();
template const TypeInfo& TypeOf<std::vector<uint8_t>>();
template const TypeInfo& TypeOf<Callback<void()>>();
template const TypeInfo& TypeOf<Callback<void(int)>>();
template const TypeInfo& TypeOf<Callback<void(bool)>>();

}  // namespace engine
