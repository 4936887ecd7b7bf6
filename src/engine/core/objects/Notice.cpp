#include "engine/core/objects/Notice.h"

#include "engine/core/objects/ComponentBatch.h"

namespace engine {

Notice& Notice::Of(std::string_view name) {
  static Table<std::string, std::unique_ptr<Notice>> known;
  if (auto* found = known.Find(name)) return **found;
  known.Set(std::string(name), std::make_unique<Notice>(std::string(name)));
  return **known.Find(name);
}

BoundOperation Notice::In(Component& component) {
  size_t number = component._class->Number();
  if (number >= _places.size()) _places.resize(number + 1);
  Place& place = _places[number];
  char* start = reinterpret_cast<char*>(&component);
  if (!std::exchange(place.asked, true)) {
    const TypeInfo& type = component._class->Type();
    if (auto found = BoundOperation::FindWithoutParameters(type, type.Class().fromTracked(&component), _name)) {
      place.operation = found.operation;
      place.distance = static_cast<char*>(found.self) - start;
    }
  }
  return {place.operation, start + place.distance};
}

void SceneObject::CallOnComponentsInTree(std::string_view operation) {
  Notice& notice = Notice::Of(operation);
  ComponentBatch batch;
  GatherReceivers(batch, notice);
  batch.Each([&notice](Component& component) {
    if (!component._object->_isBeingDestroyed) Guarded(notice.Name(), [&] { notice.In(component).Run(); });
  });
}

void SceneObject::GatherReceivers(ComponentBatch& batch, Notice& notice) const {
  for (Component* component : _components)
    if (notice.In(*component)) batch.Add(*component);
  for (const SceneObject* child : _children)
    if (child->_active && !child->IsDestroyed()) child->GatherReceivers(batch, notice);
}

}  // namespace engine
