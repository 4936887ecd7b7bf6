#include "framework/Singleton.h"

#include "engine/Engine.h"
#include "engine/core/objects/Scenes.h"
#include "framework/Managers.h"

namespace {

using namespace Staff;

class Singletons : public EngineTest {};

TEST_F(Singletons, FirstInstanceCallCreatesSingleton) {
  EXPECT_FALSE(Steward::IsInstanceExist());
  Ref<Steward> made = Steward::Instance();
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Object()->Name(), "(singleton) Staff.Steward");
  EXPECT_EQ(Steward::Instance(), made);
  EXPECT_EQ(FindAllExact<Steward>().size(), 1u);

  made->Object()->Destroy();
  EXPECT_NE(Steward::Instance(), made);
  EXPECT_TRUE(Steward::IsInstanceExist());
}

TEST_F(Singletons, ManagerCanAccessItselfDuringCreation) { EXPECT_TRUE(Narcissus::Instance()->sawItself); }

TEST_F(Singletons, PlacedManagerIsUsedAndDuplicateIsDestroyed) {
  Ref<Steward> placed = SceneObject::Make("placed")->Add<Steward>();
  EXPECT_EQ(Steward::Instance(), placed);
  int readied = Steward::readied;

  Ref<SceneObject> second = SceneObject::Make("second");
  second->SetActive(false);
  second->Add<Steward>(), second->Add<Steward>();  // by mistake, a scene may have the same manager twice on one object
  second->SetActive(true);
  EXPECT_FALSE(second);
  EXPECT_EQ(Steward::readied, readied);
  EXPECT_EQ(Steward::Instance(), placed);
  Frames(1);
  EXPECT_EQ(FindAllExact<Steward>().size(), 1u);
}

TEST_F(Singletons, NoSingletonIsCreatedAfterQuit) {
  ASSERT_TRUE(Steward::Instance());
  Application::Quit();
  Frames(1);
  EXPECT_FALSE(Steward::Instance());
  EXPECT_FALSE(Mayfly::Instance());
  EXPECT_FALSE(Mayfly::IsInstanceExist());
}

TEST_F(Singletons, SceneSingletonIsFoundButNeverCreated) {
  EXPECT_FALSE(Bell::Instance());
  Ref<Bell> first = SceneObject::Make("first")->Add<Bell>(), second = SceneObject::Make("second")->Add<Bell>();
  EXPECT_EQ(Bell::Instance(), first);
  second->Object()->DestroyNow();
  EXPECT_EQ(Bell::Instance(), first);
  first->Object()->Destroy();
  EXPECT_FALSE(Bell::Instance());
}

TEST_F(Singletons, PlainSingletonIsRecreatedAfterDestroy) {
  EXPECT_FALSE(Cook::HasInstance());
  Ref<Cook> cook = Cook::Instance();
  EXPECT_EQ(cook->spoons, 3);
  cook->spoons = 1;
  Callback<int()> count{&*cook, &Cook::Count};
  Cook* inside = &*cook;  // it may be destroyed from one of its own functions, so its memory must stay valid
  inside->Destroy();
  inside->Destroy();
  EXPECT_FALSE(Cook::HasInstance());
  EXPECT_FALSE(cook);
  EXPECT_EQ(count(), 0) << "the destroyed instance still receives events";
  EXPECT_EQ(Cook::Instance()->spoons, 3);
  inside->Destroy();
  EXPECT_TRUE(Cook::HasInstance());
  Frames(2);
  Cook::Instance()->Destroy();
}

TEST_F(Singletons, PlainSingletonMayDestroyAnotherDuringDestruction) {
  Ref<Cook> cook = Cook::Instance();
  Innkeeper::Instance()->Destroy();
  Frames(1);
  EXPECT_FALSE(Cook::HasInstance());
  EXPECT_FALSE(cook);
  Frames(1);
}

}  // namespace
