#include "engine/core/objects/ComponentClass.h"

#include "engine/core/objects/Component.h"

namespace engine {

const ComponentClass& ComponentClass::Of(const TypeInfo& type) {
  static std::unordered_map<const TypeInfo*, std::unique_ptr<ComponentClass>> known;
  auto& found = known[&type];
  if (!found) found.reset(new ComponentClass(type, static_cast<int>(known.size()) - 1));
  return *found;
}

ComponentClass::ComponentClass(const TypeInfo& type, int number)
    : _type(&type), _number(number), _steps(type.Class().steps), _frameOrder(type.Class().frameOrder) {
  constexpr std::string_view Names[] = {"OnWake",      "OnEnabled",   "OnFirstFrame", "OnFixedStep",
                                        "OnFrame",     "OnLateFrame", "DrawGui",      "OnDisabled",
                                        "OnDestroyed", "OnPause",     "OnFocus",      "OnQuit"};
  for (size_t step = 0; step < _stepNames.size(); ++step) _stepNames[step] = type.name + "." + std::string(Names[step]);
}

void* ComponentCast::operator()(Component* component) {
  size_t number = component->_class->Number();
  if (number >= _distances.size()) _distances.resize(number + 1, Unasked);
  ptrdiff_t& distance = _distances[number];
  if (distance == Unasked) {
    void* found = _cast(component);
    distance = found ? static_cast<char*>(found) - reinterpret_cast<char*>(component) : Never;
  }
  return distance == Never ? nullptr : reinterpret_cast<char*>(component) + distance;
}

}  // namespace engine
