#include "ui/texts/LanguageSides.h"

#include "content/Assets.h"
#include "engine/core/objects/Template.h"
#include "engine/files/text/Json.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TextGraphic.h"

namespace {

// A panel with a row of two entries, and with a photo whose parts must not be mirrored.
constexpr const char* Panel =
    R"({ "id": "panel", "name": "Panel", "rect": [600, 100], "LanguageSides": { "Pointing": ["#panel/Arrow"] }, "children": [
  { "name": "Name", "rect": ["right", -20, 0, 200, 50], "RichText": { "alignment": [1, 0.5] } },
  { "name": "Arrow", "rect": [-100, 0, 10, 10] },
  { "name": "Bar", "rect": [0, 0, 100, 10], "LanguageSides": {}, "Slider": { "leftwards": true, "value": 0.25, "fill": "#panel/Bar/Fill" }, "children": [ { "name": "Fill", "rect": "fill" } ] },
  { "name": "Row", "rect": [0, 0, 300, 50], "RowLayout": { "alignment": [1, 0.5] }, "children": [ { "name": "A", "rect": [100, 50] }, { "name": "B", "rect": [100, 50] } ] },
  { "name": "Photo", "rect": [50, 0, 100, 100], "LanguageSides": { "Stays": true }, "children": [ { "name": "Gap", "rect": [30, 0, 10, 10] } ] } ] })";

using LanguageSidesTest = AssetsTest;

/// Returns the x position of a part's middle, relative to the middle of the panel.
float MiddleXOf(const SceneObject& panel, const char* path) {
  const Ref<Rectangle> part = panel.Child(path)->Get<Rectangle>();
  const auto corners = part->WorldCorners();
  return (corners[0].x + corners[2].x) / 2 - panel.GetTransform()->Position().x;
}

TEST_F(LanguageSidesTest, PanelIsMirroredForLeftToRightLanguages) {
  for (const bool leftwards : {true, false}) {
    SCOPED_TRACE(leftwards ? "Persian" : "English");
    Override("TranslateManager.CurrentLanguage",
             leftwards ? "function() return LanguageCode.FA end" : "function() return LanguageCode.EN end");
    const Ref<SceneObject> first = Template::Read(Json::Parse(Panel), "Panel.prefab", LinkResolver())->Copy();
    for (const Ref<SceneObject>& panel : {first, first->Copy()}) {
      Frames(2);
      const float side = leftwards ? 1 : -1;
      const std::pair<const char*, float> Places[] = {{"Name", 180}, {"Arrow", -100}, {"Bar/Fill", 37.5f},
                                                      {"Row/A", 0},  {"Row/B", 100},  {"Photo", 50}};
      for (const auto& [part, x] : Places) EXPECT_NEAR(MiddleXOf(*panel, part), x * side, 0.01f) << part;
      EXPECT_NEAR(MiddleXOf(*panel, "Photo/Gap") - MiddleXOf(*panel, "Photo"), 30, 0.01f)
          << "the parts of the photograph moved apart";
      EXPECT_EQ(panel->Child("Name")->Get<RichText>()->Alignment().x, leftwards ? 1 : 0);
      EXPECT_EQ(panel->Child("Arrow")->GetTransform()->LocalScale().x, side);
    }
  }
}

}  // namespace
