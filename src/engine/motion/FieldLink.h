#pragma once
#include <memory>
#include <span>

#include "engine/core/objects/SceneObject.h"
#include "engine/core/types/BoundOperation.h"

namespace engine {

/// The numbers and flags of an authored field, found by name. They are written through the class's own setter where it
/// has one, so that what follows from the field follows.
class FieldLink {
 public:
  FieldLink() = default;
  /// "Image.fillAmount", "Badge.Area.width": the component's class, then its fields.
  FieldLink(SceneObject& object, std::string_view path);
  /// False when there is no such field, or its component is gone.
  explicit operator bool() const { return _component && !_leaves.empty(); }
  /// In order of declaration; a colour has four.
  void Write(std::span<const float> numbers);

 private:
  struct Leaf {
    const TypeInfo* type;
    ptrdiff_t offset;  // from the field's beginning
  };
  void Find(const TypeInfo& type, void* object, std::string_view path);
  void AddLeaves(const TypeInfo& type, void* at);

  Ref<Component> _component;
  char* _field = nullptr;
  std::vector<Leaf> _leaves;
  BoundOperation _setter;
  std::shared_ptr<AnyValue> _value;  // what the setter gets
};

}  // namespace engine
