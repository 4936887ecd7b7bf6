#include "engine/core/objects/Template.h"

#include "engine/core/Log.h"
#include "engine/core/objects/Life.h"
#include "engine/core/objects/TreeReader.h"
#include "engine/draw/Layers.h"

namespace engine {

LinkResolver& LinkResolver::Default() {
  static LinkResolver links{.layer = &Layers::Number, .problem = [](const std::string& text) { Log::Error(text); }};
  return links;
}

Asset<SceneObject> Template::Read(const Json& text, const std::string& file, const LinkResolver& links) {
  if (!text.Is(Kind::Table)) throw text.Error("a template is an object");
  TreeReader reader(file, links);
  std::shared_ptr<SceneObject> root(reader.CreateWithoutFields(text), &Life::DeleteWithoutTeardown);
  while (reader.ReadNextComponent()) continue;
  return Asset<SceneObject>(root);
}

Asset<DataAsset> Template::ReadAsset(const Json& text, const std::string& file, const LinkResolver& links) {
  return TreeReader(file, links).MakeAsset(text);
}

}  // namespace engine
