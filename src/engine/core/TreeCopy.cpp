#include "engine/core/TreeCopy.h"

#include "engine/core/BoundOperation.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "engine/core/ValueCopy.h"

namespace engine {

SceneObject* TreeCopy::Of(const SceneObject& original) {
  TreeCopy copy;
  SceneObject* made = copy.Make(original, nullptr);
  copy.Fill();
  for (auto [type, component] : copy._filled) BoundOperation::Tell(*type, component, AfterLoad);
  return made;
}

SceneObject* TreeCopy::Make(const SceneObject& original, SceneObject* parent) {
  auto* copy = new SceneObject(original._name);
  copy->_layer = original._layer;
  copy->_active = original._active;
  copy->_holds = original._holds;
  copy->Attach(parent, nullptr);
  copy->_place->Follow(*original._place);
  copy->_components.reserve(original._components.size());
  for (Component* component : original._components) {
    if (component == original._place) {
      _components.emplace_back(component, copy->_place);
      continue;
    }
    Component* made = copy->Put(component->_class->Type().Class().makeComponent(), *component->_class);
    made->_enabled = component->_enabled;
    _components.emplace_back(component, made);
  }
  copy->_children.reserve(original._children.size());
  for (const SceneObject* child : original._children)
    if (!child->Forgotten()) Make(*child, copy);
  return copy;
}

void TreeCopy::Fill() {
  for (auto [original, copy] : _components) original->_twin = copy;
  for (auto [original, copy] : _components) {
    const TypeInfo& type = original->_class->Type();
    if (auto as = type.Class().fromTracked) ValueCopy::Of(type).Run(as(copy), as(original), *this);
  }
  for (auto [original, copy] : _components) original->_twin = nullptr;
}

Tracked* TreeCopy::Inside(Tracked* original) {
  if (auto* component = dynamic_cast<Component*>(original)) return component->_twin ? component->_twin : original;
  auto* object = dynamic_cast<SceneObject*>(original);
  return object && object->_place->_twin ? object->_place->_twin->_object : original;
}

}  // namespace engine
