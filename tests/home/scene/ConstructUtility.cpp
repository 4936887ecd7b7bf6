#include "home/scene/ConstructUtility.h"

#include "engine/Engine.h"

namespace {

using ConstructUtilityTest = EngineTest;

TEST_F(ConstructUtilityTest, TargetTextParsesCoordinatesOrDefaultPoint) {
  const Vector3 usual = ConstructUtility::DefaultPoint, pair{3.5f, -2, usual.z};
  const std::pair<const char*, Vector3> cases[] = {{"3.5,-2", pair}, {"3.5, -2,9", pair}, {"3.5", usual},
                                                   {"a,2", usual},   {"", usual},         {"PointNode:nowhere", usual}};
  for (const auto& [text, point] : cases) EXPECT_EQ(ConstructUtility::TargetStrToPos(text), point) << text;
}

TEST_F(ConstructUtilityTest, SetLayerSkipsExceptionsAndSafeDestroyRemovesChild) {
  Ref<SceneObject> parent = SceneObject::Make("Parent"), child = SceneObject::Make("Child", parent);
  parent->SetLayer(1);
  child->SetActive(false);
  ConstructUtility::SetLayer(parent->GetTransform(), 2, {1});
  EXPECT_EQ(std::pair(parent->Layer(), child->Layer()), std::pair(1, 2));
  ConstructUtility::SafeDestroy(child);
  EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(ConstructUtilityTest, SavedFileLoadsAndMissingFileReturnsNothing) {
  ConstructUtility::SavePersistentData("note", {1, 2, 3});
  for (const std::string name : {"note", "other"}) {
    std::vector<std::optional<Bytes>> answers;
    FramesUntil(SceneObject::Make("Host")->GetTransform()->StartRoutine(
        ConstructUtility::LoadPathDataCoroutine(ConstructUtility::FileToPersistentPath(name), false,
                                                [&](std::optional<Bytes> got) { answers.push_back(got); })));
    EXPECT_EQ(answers, std::vector{name == "note" ? std::optional(Bytes{1, 2, 3}) : std::nullopt});
  }
}

}  // namespace
