#pragma once
#include "engine/Engine.h"
#include "engine/core/Witness.h"

/// Builds trees of witnesses, whose steps can be planned and read.
class WitnessTest : public EngineTest {
 protected:
  void SetUp() override;

  /// "a(b,c(d))": an object each, with a witness. They wake together, inside this call.
  Ref<SceneObject> Tree(std::string_view text);
  Ref<SceneObject> operator[](const std::string& name) { return _objects.Get(name); }
  static std::string Steps(std::string_view wanted = {}) { return trial::Witness::Steps(wanted); }
  static void When(const std::string& step, std::function<void()> plan);

 private:
  Ref<SceneObject> Build(std::string_view& text, Ref<SceneObject> parent);
  Table<std::string, Ref<SceneObject>> _objects;
};
