#include "engine/draw/Camera.h"
#include "engine/draw/meshes/Mesh.h"
#include "engine/world/LastingId.h"
#include "home/scene/Cottage.h"
#include "home/scene/batching/AggresiveSpriteCombineRenderer.h"
#include "home/scene/batching/SpriteRepeatRender.h"
#include "home/scene/camera/UIDraggableCamera.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/facilities/legacy/ParentAtlasFacility.h"
#include "home/scene/regions/Region.h"
#include "home/scene/weather/WeatherBase.h"
#include "home/scene/weather/WeatherSystem.h"

namespace {

using namespace Deprecated::Tessel::Construct;

class Scenery : public CottageTest {
 protected:
  static Asset<Sprite> Square(const std::string& name) {
    return Sprite::Create(name, Texture::Create(2, 2), {0, 0, 2, 2}, {0, 0}, 2, {});
  }
  AggresiveSpriteCombineInfo TwoSquares() const {
    return {{square}, {0, 0},   {Colour()}, {0, 0}, {{}, {5, 0, 0}},     {{1, 1, 1}, {1, 1, 1}},
            {{}, {}}, material, {0, 0},     {},     {square->Picture()}, {},
            8,        12};
  }
  Ref<SceneObject> Merged(const AggresiveSpriteCombineInfo& info) {
    Ref<SceneObject> node = SceneObject::Make("Merged");
    node->SetActive(false);
    node->Add<AggresiveSpriteCombineRenderer>()->info = info;
    node->SetActive(true);
    Frames();
    return node;
  }
  template <class T>
  Ref<T> MakeLegacyFacility() {
    Ref<SceneObject> object = SceneObject::Make("Old", SceneObject::Make("Room"));
    object->SetActive(false);
    object->Add<LastingId>()->SetText("old");
    Ref<T> facility = object->Add<T>();
    facility->SpriteName = "sofa_1";
    facility->FacilitySpriteRenderer = SceneObject::Make("Drawing", object)->Add<SpriteDrawing>();
    facility->Init();
    return facility;
  }

  Asset<Sprite> square = Square("bed_1");
  Asset<Material> material = Material::Make("Merged", nullptr);
};

}  // namespace

TEST_F(Scenery, MergedSpritesShareMaterialAndRenewItWhenReactivated) {
  Ref<SceneObject> first = Merged(TwoSquares()), second = Merged(TwoSquares());
  Ref<MeshDrawing> drawing = first->Get<MeshDrawing>();
  EXPECT_EQ(drawing->Shape()->Triangles().at(7), square->Mesh().triangles[1] + 4u);
  EXPECT_EQ(drawing->Shape()->Corners().at(4).position.x, 5 + square->Mesh().corners[0].position.x);
  Asset<Material> before = drawing->SharedMaterial();
  EXPECT_EQ(before, second->Get<MeshDrawing>()->SharedMaterial());
  first->SetActive(false), second->SetActive(false), first->SetActive(true);
  EXPECT_NE(drawing->SharedMaterial(), before);
  EXPECT_EQ(drawing->SharedMaterial()->Texture(Params::Of("_Tex0")), square->Picture());
}

TEST_F(Scenery, InconsistentSpriteRecordBuildsNothing) {
  std::vector faulty(4, TwoSquares());
  faulty[0].spriteIndexArray[1] = -1, faulty[1].scaleArray.pop_back();
  faulty[2].vertexLength = 7, faulty[3].textureIndexArray[0] = 1;
  for (const AggresiveSpriteCombineInfo& info : faulty) {
    EXPECT_FALSE(Merged(info)->Get<MeshDrawing>());
    EXPECT_TRUE(TakeLogged("do not fit"));
  }
  Ref<SceneObject> group = SceneObject::Make("Group");
  group->Add<SpriteRepeatRender>()->info = SpriteRepeatInfo{.localPositionArray = {{}}, .spriteArray = {square}};
  Frames();
  EXPECT_EQ(group->ChildCount(), 0);
  EXPECT_TRUE(TakeLogged("do not fit"));
}

TEST_F(Scenery, RepeatedSpritesBecomeItemsOfLegacyFacility) {
  Ref<ParentAtlasFacility> facility = MakeLegacyFacility<ParentAtlasFacility>();
  facility->Configs.resize(1);
  Ref<SpriteRepeatRender> group = SceneObject::Make("Group")->Add<SpriteRepeatRender>();
  group->facility = facility;
  group->info = SpriteRepeatInfo{material, {{}, {}},   {{1, 1, 1}}, {{}},   {2}, {Square("bed_0"), square},
                                 {0, 1},   {Colour()}, {"a", "b"},  {0, 0}, {},  {true},
                                 {true},   {3}};
  group->info->needCopyAllSprite = true;
  group->GenerateSprite();
  Frames();
  ASSERT_EQ(group->Object()->ChildCount(), 2);
  Ref<SpriteDrawing> last = facility->Configs[0].subFacilitys.at(1)->spRender;
  EXPECT_TRUE(last->FlipX() && !last->FlipY());
  facility->SetDrawIndex("1");
  EXPECT_FALSE(facility->IsTrash());
}

TEST_F(Scenery, LegacyFacilityWithoutRegionIsLockedAndSurvivesEffects) {
  Ref<Facility> facility = MakeLegacyFacility<Facility>();
  facility->SetDrawIndex("2");
  EXPECT_EQ(facility->FacilitySpriteRenderer->Picture()->Name(), "sofa_2");
  facility->OnClick();
  EXPECT_FALSE(facility->IsRepairable());
  const std::string before = DescribeDrawing(facility);
  facility->ShowConstructFx("missing_2", 0.1f, {}, 0, false, CallCounter());
  facility->ShowConstructFx("missing_2", 0.1f, {}, 0, false, CallCounter());
  Wait(0.2f);
  EXPECT_EQ(std::exchange(calls, 0), 2);
  EXPECT_EQ(DescribeDrawing(facility), before);
  facility->ShowConstructFx("sofa_2", 0, {}, 0, false, CallCounter());
  EXPECT_TRUE(facility->IsInConstructFx());
  FxManager::Instance()->EndConstructEffects();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(DescribeDrawing(facility), before);
}

TEST_F(Scenery, WeatherCopiesCrossFadeDespiteZeroTimeFrame) {
  Write("Resources/Flakes.material", R"({ "shader": "Sprites/Default" })");
  Write("Resources/Snow.prefab",
        R"({ "name": "Snow", "WeatherBase": { "rootNodeTransform": "#root", "weatherMaterial": "Flakes" },
    "children": [ { "id": "root", "name": "Root", "active": false, "SpriteDrawing": { "materials": ["Flakes"] } } ] })");
  Install();
  Ref<SceneObject> view = SceneObject::Make("Weather");
  view->SetActive(false);
  Ref<WeatherSystem> system = view->Add<WeatherSystem>();
  system->TargetCam = view->Add<Camera>();
  Ref<UIDraggableCamera> drag = view->Add<UIDraggableCamera>();
  drag->SetEnabled(false);
  drag->CameraSizeMin = drag->CameraSizeMax = system->TargetCam->HalfHeight();
  system->WeatherPrefabs = {Resources::Load<SceneObject>("Snow")};
  system->NeedWeatherRegions = {"Hall"};
  view->SetActive(true);
  auto outdoors = [&](int frames, double seconds = 0.1) {
    for (int frame = 0; frame < frames; ++frame) {
      Home()->RegionInCameraList = {Get("sofa")->ParentRegion()};
      system->CheckOutdoor(seconds);
      system->Execute(seconds, false);
    }
  };
  auto alpha = [&](int copy) {
    return system->Object()
        ->FindAllInTree<Drawing>(In::WholeTree)
        .at(copy)
        ->SharedMaterial()
        ->Colour(Params::Of("_TintColor"))
        .a;
  };
  system->ShowWeather("Snow");
  outdoors(9);
  EXPECT_EQ(system->Object()->ChildCount(), 0);
  outdoors(15);
  system->ShowWeather("Snow");
  outdoors(4);
  EXPECT_NEAR(alpha(0), 0.7f, 0.01f);
  EXPECT_NEAR(alpha(1), 0.3f, 0.01f);
  outdoors(10);
  system->NeedShowWeather(false, false);
  Frames(3, 0.1), Frames(1, 0), Frames(12, 0.1);
  EXPECT_EQ(alpha(0), 0);
  EXPECT_EQ(view->Child("Snow/Root")->GetTransform()->LocalScale().x, 1)
      << "the snow was scaled although the camera cannot zoom";
}
