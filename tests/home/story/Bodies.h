#pragma once
#include <filesystem>

#include "engine/Engine.h"
#include "engine/draw/meshes/ModelDrawing.h"
#include "home/story/drawables/DrawableObject.h"

/// Base of tests with the characters of the game's own assets, on an empty stage. `body` is Ansel's body. No character
/// controls it, so the tests update it themselves.
class BodyTest : public EngineTest {
 protected:
  using DrawableObject = Tessel::Construct::DrawableObject;
  static constexpr float Step = 1.0f / 60;

  void SetUp() override {
    EngineTest::SetUp();
    Application::End();
    std::string package = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/package";
    Application::Start({.persistentFolder = folder + "/data", .packageFolder = package, .time = time});
    body = DrawableObject::CreateObject("Ansel");
    ASSERT_TRUE(body);
  }
  void TearDown() override {
    body = nullptr;
    EngineTest::TearDown();
  }

  virtual void Update() { body->UpdateFrame(Step); }
  void Pass(float seconds) {
    for (int frame = 0; frame < Round(seconds / Step); ++frame) Update(), Frames();
  }
  Ref<Transform> Bone(const std::string& name) const {
    for (Ref<Transform> bone : body->MyTransform()->Object()->FindAllInTree<Transform>())
      if (bone->Object()->Name() == name) return bone;
    return nullptr;
  }
  /// Returns the direction that the bone faces, in degrees relative to the body.
  float Facing(const std::string& bone) const {
    Vector3 ahead = body->MyTransform()->DirectionToLocal(Bone(bone)->Forward());
    return SignedAngle({ahead.x, ahead.z}, {1, 0});
  }
  static float AlphaOf(Ref<SceneObject> object) {
    return object->FindInTree<ModelDrawing>()->SharedMaterial()->Float(Params::Of("_Alpha"));
  }

  Shared<DrawableObject> body;
};
