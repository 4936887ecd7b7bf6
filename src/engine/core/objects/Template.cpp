#include "engine/core/objects/Template.h"

#include "engine/core/Log.h"
#include "engine/core/objects/Life.h"
#include "engine/core/objects/TreeReader.h"
#include "engine/draw/Layers.h"

namespace engine {

ContentLinks& ContentLinks::Running() {
  static ContentLinks links{.layer = &Layers::Number, .problem = [](const std::string& text) { Log::Error(text); }};
  return links;
}

Asset<SceneObject> Template::Read(const Json& text, const std::string& file, const ContentLinks& links) {
  if (!text.Is(Kind::Table)) throw text.Error("a template is an object");
  TreeReader reader(file, links);
  std::shared_ptr<SceneObject> root(reader.Make(text), &Life::Drop);
  while (reader.FillNext()) continue;
  return Asset<SceneObject>(root);
}

Asset<DataAsset> Template::ReadAsset(const Json& text, const std::string& file, const ContentLinks& links) {
  return TreeReader(file, links).MakeAsset(text);
}

}  // namespace engine
