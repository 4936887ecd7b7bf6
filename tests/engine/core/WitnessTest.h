#pragma once
#include "engine/Engine.h"
#include "engine/core/Witness.h"

/// Builds trees of objects that each have a Witness, which records its callbacks. OnStep() sets what an object does in
/// one of its callbacks. TakeSteps() returns the recorded callbacks.
class WitnessTest : public EngineTest {
 protected:
  void SetUp() override;

  /// Creates the objects of a text such as "a(b,c(d))": a has the children b and c, and c has the child d. Each gets a
  /// Witness. All of them wake inside this call.
  Ref<SceneObject> Tree(std::string_view text);
  Ref<SceneObject> operator[](const std::string& name) { return _objects.Get(name); }
  static std::string TakeSteps(std::string_view wanted = {}) { return trial::Witness::TakeSteps(wanted); }
  static void OnStep(const std::string& step, std::function<void()> plan);

 private:
  Ref<SceneObject> Build(std::string_view& text, Ref<SceneObject> parent);
  Table<std::string, Ref<SceneObject>> _objects;
};
