#include "engine/core/Scenes.h"

#include "engine/core/Scene.h"

namespace engine {

Scene& Scene::Kept() {
  static Scene scene;
  return scene;
}
Scene& Scene::Active() {
  static Scene scene;
  return scene;
}

}  // namespace engine
