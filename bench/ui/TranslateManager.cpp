#include "ui/TranslateManager.h"

#include "Measured.h"
#include "engine/ui/TextGraphic.h"

// Translates and formats a text. Panels do this for dozens of texts when they open.

namespace {

void TranslateAText(benchmark::State& state) {
  Measured measured(state);
  const std::string id = "UI_Common_Ok";
  measured.Run([&] { benchmark::DoNotOptimize(TranslateManager::Instance()->Translate(id)); });
}
BENCHMARK(TranslateAText);

void TranslateAndStyleALabel(benchmark::State& state) {
  Measured measured(state);
  Ref<TextGraphic> text = SceneObject::Make("Text")->Add<PlainText>();
  const std::string id = "UI_Common_Ok", look = "OutlineBlue";
  measured.Run([&] { TranslateManager::Instance()->InitTextMeshProComponent(text, id, look); });
}
BENCHMARK(TranslateAndStyleALabel);

}  // namespace
