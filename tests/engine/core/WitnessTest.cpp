/*
 * Tests describe a tree as text, and each object built from it gets a Witness and is kept by name
 * for operator[].
 */
#include "engine/core/WitnessTest.h"

using trial::Witness;

void WitnessTest::SetUp() {
  EngineTest::SetUp();
  Witness::Reset();
}

void WitnessTest::OnStep(const std::string& step, std::function<void()> plan) {
  Witness::Plans.Set(step, [plan](Witness&) { plan(); });
}

Ref<SceneObject> WitnessTest::Tree(std::string_view text) {
  auto stage = SceneObject::Make("stage");
  // Below an inactive parent nothing wakes during the build, so SetParent() later wakes the whole
  // tree in one batch.
  stage->SetActive(false);
  auto root = Build(text, stage);
  root->SetParent({}, Keep::Local);
  stage->DestroyNow();
  return root;
}

// `text` is a reference, so each nested call consumes its own part: for "a(b,c)" the call for b
// leaves ",c)".
Ref<SceneObject> WitnessTest::Build(std::string_view& text, Ref<SceneObject> parent) {
  auto object = SceneObject::Make(std::string(text.substr(0, 1)), parent);
  object->Add<Witness>();
  _objects.Set(object->Name(), object);
  text.remove_prefix(1);
  if (!text.starts_with('(')) return object;
  do {
    text.remove_prefix(1);
    Build(text, object);
  } while (text.starts_with(','));
  text.remove_prefix(1);
  return object;
}
