/*
 * Tests particle systems from the emission of particles to the pixels they leave on the screen.
 * The fixture hands out a silent, stopped system, and a test switches on just the modules it
 * needs, so that the expected numbers can be worked out by hand. Time passes either through
 * Frames, which runs the whole engine, or through Advance, which moves a single system by an exact
 * step. The picture tests add a camera and a plain shader, then read colours back from a
 * screenshot.
 */
#include "engine/draw/particles/ParticleSystem.h"

#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "engine/draw/particles/ParticleDrawing.h"
#include "engine/draw/pictures/Screenshot.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"

namespace {

struct ParticleTest : EngineTest {
  /// Creates a particle system that is stopped and emits nothing. Each test switches on what it needs.
  Ref<ParticleSystem> Make(Ref<SceneObject> parent = {}) {
    auto made = SceneObject::Make("Effect", parent)->Add<ParticleSystem>();
    made->Stop();
    // The defaults emit by themselves, so emission has to be switched off here for a test to know
    // its exact particle count.
    made->shape.on = made->emission.on = made->main.loops = false;
    // Longer than the simulated time of the tests that keep it, so no particle dies there and the
    // count equals the number emitted.
    made->main.lifetime = 100;
    made->main.speed = 0;
    return made;
  }
  static int Count(Ref<ParticleSystem> system) { return static_cast<int>(system->Particles().size()); }
};

TEST_F(ParticleTest, ParticleSystemAddsItsDrawingAndPlays) {
  Ref<SceneObject> object = SceneObject::Make("Effect");
  Ref<ParticleSystem> system = object->Add<ParticleSystem>();
  ASSERT_TRUE(system && object->Get<ParticleDrawing>());
  // A second system on the same object is refused: Add returns nothing and the reason is logged.
  EXPECT_FALSE(object->Add<ParticleSystem>());
  EXPECT_TRUE(TakeLogged("Effect: has a particle system already"));
  Frames(1, 0.5);
  // The default rate is 10 a second, so half a second gives 5 particles.
  EXPECT_EQ(Count(system), 5);
  object->SetActive(false);
  EXPECT_FALSE(system->IsAlive());
  object->SetActive(true);
  Frames(1, 0.1);
  // Deactivating dropped the 5 old particles, and activating plays again without a call to Play:
  // 0.1 seconds at 10 a second give 1.
  EXPECT_EQ(Count(system), 1);
  EXPECT_EQ(object->Get<ParticleSystem>(), system);
}

// The number of emitted particles depends only on the time that has passed, never on the frame rate.
TEST_F(ParticleTest, EmittedParticleCountIsIndependentOfFrameRate) {
  struct Case {
    const char* name;
    float rate;
    std::vector<ParticleBurst> bursts;
    bool loops;
    int at1, at5;  // number of particles after 1 and 5 seconds
  };
  // Rounds last 2 seconds. In "each round has its bursts", rounds start at 0, 2 and 4 seconds, so
  // after 5 seconds there were three bursts of 7 and two of 2, which makes 25. In "cycles", the
  // burst repeats at 0.25, 0.75, 1.25 and 1.75 seconds: 2 particles after one second, 4 in the
  // end. A cycle count of 0 repeats until the round is over, and a burst at exactly 2 seconds no
  // longer belongs to the round.
  const Case cases[] = {
      {"a rate ends with the round", 20, {}, false, 20, 40},
      {"a rate goes on", 20, {}, true, 20, 100},
      {"a burst at the very start", 0, {{0, 7}}, false, 7, 7},
      {"each round has its bursts", 0, {{0, 7}, {1.5f, 2}}, true, 7, 25},
      {"cycles", 0, {{0.25f, 1, 4, 0.5f}}, false, 2, 4},
      {"endless cycles end with the round", 0, {{0.25f, 1, 0, 0.5f}}, false, 2, 4},
      {"a burst after the end", 0, {{2, 5}}, false, 0, 0},
  };
  for (const Case& one : cases) {
    for (int frames : {2, 60, 77}) {
      SCOPED_TRACE(testing::Message() << one.name << " at " << frames << " frames a second");
      Ref<ParticleSystem> system = Make();
      system->emission = {.on = true, .rateOverTime = one.rate, .bursts = one.bursts};
      system->main.duration = 2;
      system->main.loops = one.loops;
      system->Play();
      auto run = [&](float seconds) {
        // The number of steps is rounded up: 0.99 seconds at 60 frames are 59.4, so 60 steps run
        // and a full second passes. The later call adds 4 seconds, which makes 5.
        for (int i = 0; i < frames * seconds; ++i) system->Advance(1 / static_cast<float>(frames));
      };
      run(0.99f);
      EXPECT_NEAR(Count(system), one.at1, 1);
      run(4);
      EXPECT_NEAR(Count(system), one.at5, 1);
      // A system that does not loop stops sending after its round of 2 seconds, though its
      // particles are still there.
      EXPECT_EQ(system->Sending(), one.loops);
    }
  }
}

TEST_F(ParticleTest, ExtremeTimeScalesAreClamped) {
  Ref<ParticleSystem> system = Make();
  system->main.loops = true;
  system->emission = {.on = true, .rateOverTime = 10};
  system->Play();
  Frames(1, 0.5);
  system->main.timeScale = -1000;
  Frames(3);
  // A negative time scale neither removes particles nor makes their ages negative; time stands
  // still instead of running backwards.
  ASSERT_EQ(Count(system), 5);
  EXPECT_GE(system->Particles().back().age, 0);
  system->main.timeScale = 1e30f;
  Frames(1);
  // The huge scale adds only about 50 particles to the 5, which at 10 a second means that one
  // frame advances the system by about 5 seconds at most.
  EXPECT_NEAR(Count(system), 55, 1);
}

TEST_F(ParticleTest, PauseStopAndClearIncludeChildSystems) {
  Ref<ParticleSystem> parent = Make(), child = Make(parent->Object());
  for (auto system : {parent, child}) {
    system->main.lifetime = 1;
    system->emission = {.on = true, .rateOverTime = 10};
  }
  parent->Play();
  Clock::SetTimeScale(0);
  Frames(3);
  // With the global time scale at 0, frames run but no time passes for the particles.
  EXPECT_EQ(Count(parent), 0);
  Clock::SetTimeScale(1);
  Frames(1, 0.5);
  EXPECT_EQ(Count(parent) + Count(child), 10);
  parent->Pause();
  Frames(4, 0.5);
  // The pause lasts 2 seconds, twice the lifetime, so the count stays at 10 only if ages stand
  // still as well as emission.
  EXPECT_EQ(Count(parent) + Count(child), 10);
  parent->Play();
  Frames(1, 0.25);
  // Both systems have now played for 0.75 seconds, and 7.5 particles are rounded down to 7 each.
  EXPECT_EQ(Count(parent) + Count(child), 14) << "particles restarted after a pause";
  parent->Stop();
  Frames(1, 0.5);
  // Stop ends the emission but lets existing particles live out their second, so after half a
  // second some of the child's 7 are gone and some remain.
  EXPECT_TRUE(parent->IsAlive() && Count(child) > 0 && Count(child) < 7);
  parent->Clear(false);
  // The argument tells whether child systems count. Clear(false) emptied only the parent, so the
  // parent alone is dead while the tree still lives through the child.
  EXPECT_FALSE(parent->IsAlive(false));
  EXPECT_TRUE(parent->IsAlive(true));
  Frames(1, 0.5);
  EXPECT_FALSE(parent->IsAlive(true));

  // Emit works on a stopped system too, without Play.
  child->Emit(1);
  EXPECT_EQ(Count(child), 1);
  child->Clear();
  EXPECT_FALSE(child->IsAlive());
}

TEST_F(ParticleTest, StartDelayAndPrewarmAreApplied) {
  Ref<ParticleSystem> late = Make(), early = Make();
  late->main.startDelay = NumberRange(1, 1);
  late->emission = early->emission = {.on = true, .rateOverTime = 10};
  early->main.lifetime = 3;
  early->main.loops = early->main.prewarms = true;
  early->Play(), late->Play();
  // Prewarming fills the system within Play, before any frame: 10 a second with a lifetime of 3
  // seconds keep 30 particles alive.
  EXPECT_NEAR(Count(early), 30, 1);
  Frames(1, 0.9);
  // A system that is waiting for its start delay counts as alive although it has no particles.
  EXPECT_TRUE(Count(late) == 0 && late->IsAlive());
  Frames(1, 0.6);
  // 1.5 seconds have passed, of which the delay took 1, so 0.5 seconds of emission give 5. In the
  // early system, births and deaths balance at 30.
  EXPECT_EQ(Count(late), 5);
  EXPECT_NEAR(Count(early), 30, 1);
}

TEST_F(ParticleTest, ScalingModeDecidesWhichScalesApply) {
  Ref<SceneObject> parent = SceneObject::Make("Canvas");
  parent->GetTransform()->SetLocalScale({0.5f, 0.5f, 0.5f});
  // The distances a particle covers in one second at speed 2. Local applies the object's own scale
  // of 3, which gives 6; Tree also applies the parent's 0.5, which gives 3; Shape leaves the
  // movement unscaled at 2.
  const std::pair<ParticleScaling, float> cases[] = {
      {ParticleScaling::Local, 6}, {ParticleScaling::Tree, 3}, {ParticleScaling::Shape, 2}};
  for (auto [scaling, distance] : cases) {
    for (ParticleSpace space : {ParticleSpace::Local, ParticleSpace::World}) {
      Ref<ParticleSystem> system = Make(parent);
      system->GetTransform()->SetLocalScale({3, 3, 3});
      system->GetTransform()->SetPosition({10, 0});
      system->GetTransform()->SetLocalAngles({0, 90, 0});  // forward is now to the right
      system->main.scaling = scaling, system->main.space = space;
      system->main.speed = 2;
      system->Emit(1);
      system->Advance(1);
      Vector3 place = system->ToWorld().Point(system->Particles()[0].place);
      EXPECT_NEAR(place.x, 10 + distance, 0.001f);
      system->GetTransform()->SetPosition({20, 0});
      place = system->ToWorld().Point(system->Particles()[0].place);
      // Moving the object afterwards carries particles in local space along, while those in world
      // space stay where they were. ToWorld has to give the right place for both.
      EXPECT_NEAR(place.x, (space == ParticleSpace::World ? 10 : 20) + distance, 0.001f);
    }
  }
}

TEST_F(ParticleTest, EmitterShapesSetPositionAndDirection) {
  struct Case {
    ParticleShape kind;
    Vector3 least, greatest;  // bounds of the particles' start positions
    // The smallest y of a particle's direction. The shapes are rotated so that they emit upwards.
    float up;
  };
  // The cone opens by 30 degrees, so a direction's y is at least cos 30°, about 0.866. The circle
  // emits within its own plane, which leaves y near 0, and the sphere emits in all directions.
  const Case cases[] = {{ParticleShape::Point, {0, 0, 0}, {0, 0, 0}, 1},
                        {ParticleShape::Circle, {-2, -0.01f, -2}, {2, 0.01f, 2}, -0.01f},
                        {ParticleShape::Cone, {-2, -0.01f, -2}, {2, 0.01f, 2}, 0.86f},
                        {ParticleShape::Box, {-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}, 1},
                        {ParticleShape::Sphere, {-2, -2, -2}, {2, 2, 2}, -1},
                        {ParticleShape::Hemisphere, {-2, -0.01f, -2}, {2, 2, 2}, 0}};
  for (const Case& one : cases) {
    Ref<ParticleSystem> system = Make();
    system->shape = {.on = true, .kind = one.kind, .rotation = {-90, 0, 0}, .radius = 2, .angle = 30};
    system->main.speed = 1;
    system->Emit(200);
    for (const Particle& particle : system->Particles()) {
      // Bounds takes a centre and a size. The small addition gives the point and the flat shapes
      // some thickness, so that rounding does not put a particle outside.
      Bounds room{(one.least + one.greatest) / 2, one.greatest - one.least + Vector3(0.001f, 0.001f, 0.001f)};
      EXPECT_TRUE(room.Contains(particle.place)) << static_cast<int>(one.kind);
      EXPECT_NEAR(particle.velocity.Length(), 1, 0.001f);
      EXPECT_GT(particle.velocity.y, one.up - 0.01f) << static_cast<int>(one.kind);
    }
  }
}

TEST_F(ParticleTest, ParticlesSpreadEvenlyAlongArcAndPath) {
  Ref<ParticleSystem> system = Make();
  // With a radius of 0 all particles start at one place, so only their directions show how they
  // are spread.
  system->shape = {.on = true, .kind = ParticleShape::Circle, .radius = 0, .arcMode = ArcDistribution::Spread};
  system->main.speed = 1;
  system->Emit(8);
  float nearest = 360;
  for (const Particle& a : system->Particles())
    for (const Particle& b : system->Particles())
      if (&a != &b) nearest = std::min(nearest, Angle(a.velocity, b.velocity));
  // Eight even directions lie 45 degrees apart. The limit of 22.5 allows some deviation, but not
  // two directions that nearly coincide.
  EXPECT_GT(nearest, 0.5f * 360 / 8);

  // The second argument also removes the particles. Without it, the 8 from above would be counted
  // again below.
  system->Stop(true, true);
  system->shape.on = false;
  system->main = {.speed = 0, .space = ParticleSpace::World};
  // The rate over time is set to 0 explicitly, because its default would add particles to those
  // emitted by distance.
  system->emission = {.on = true, .rateOverTime = 0, .rateOverDistance = 2};
  system->Play();
  system->GetTransform()->SetPosition({4, 0});
  system->Advance(0.1f);
  ASSERT_EQ(Count(system), 8);
  // A path of 4 units at 2 particles a unit gives 8. They lie along the path from 0.25 to 3.75,
  // although the object jumped there in a single step, instead of all sitting at its end.
  for (size_t i = 0; i < 8; ++i) EXPECT_NEAR(system->Particles()[i].place.x, 0.25f + 0.5f * i, 0.001f);
}

TEST_F(ParticleTest, SeedRepeatsParticlesWithoutAffectingGlobalRandom) {
  // The sum of the random sizes serves as a fingerprint of a run: the same seed gives the same
  // sum.
  auto sum = [](Ref<ParticleSystem> system) {
    float all = 0;
    for (const Particle& particle : system->Particles()) all += particle.size.x;
    return all;
  };
  Ref<ParticleSystem> system = Make();
  system->main.size = NumberRange(1, 2);
  system->emission = {.on = true, .rateOverTime = 0, .bursts = {{0, 20}}};
  std::vector<float> sums;
  Random::Seed(5);
  // The value the global generator gives first after this seed. Seeding again rewinds it, so the
  // check after the runs fails if a particle system has drawn from it.
  float before = Random::Value();
  Random::Seed(5);
  for (auto [itself, seed] : {std::pair(false, 1), {false, 1}, {false, 2}, {true, 1}, {true, 1}}) {
    system->Stop(true, true);
    system->main.seedsItself = itself, system->main.seed = seed;
    system->Play();
    system->main.seed = 77;  // no effect: the system has already started
    Frames(1);
    sums.push_back(sum(system));
  }
  EXPECT_EQ(Random::Value(), before);
  EXPECT_EQ(sums[0], sums[1]);
  // Five runs give four different sums: the two with seed 1 agree, seed 2 differs, and the two
  // that seed themselves differ from the others and from each other, whatever their seed field
  // says.
  EXPECT_EQ(std::set<float>(sums.begin(), sums.end()).size(), 4u);
}

TEST_F(ParticleTest, TemplateFillsParticleModules) {
  // Values come in several notations on purpose: objects with named fields, short arrays, and
  // modes given by name or by number.
  constexpr const char* Text = R"({ "name": "Spark", "components": [
    { "type": "ParticleSystem", "fields": {
      "main": { "duration": 0.5, "loops": false, "startDelay": { "low": 0.25 }, "lifetime": ["TwoConstants", 1, 2],
                "colour": ["TwoColours", [1, 0, 0], [0, 0, 1]] },
      "emission": { "bursts": [ { "time": 0.1, "count": { "low": 2.7 } } ] },
      "size": { "on": true, "x": { "mode": "Curve", "lowCurve": [[0, 1], [1, 0]], "multiplier": 3 } },
      "colour": { "on": true, "colour": { "mode": 1,
        "lowGradient": { "colours": [ [0, [1, 1, 1]], [1, [0, 1, 0]] ], "alphas": [ [0.5, 1], [1, 0] ] } } },
      "velocityLimit": { "dampen": 0.3 } } },
    { "type": "ParticleDrawing", "fields": { "sortingOrder": 7, "look": { "billboard": "Stretched" } } } ] })";
  std::vector<std::string> problems;
  LinkResolver links{.problem = [&](const std::string& text) { problems.push_back(text); }};
  Json json = Json::Parse(Text);
  Asset<SceneObject> spark = Template::Read(json, "Spark.prefab", links);
  Ref<SceneObject> copy = spark->Copy();
  EXPECT_EQ(problems, std::vector<std::string>());

  Ref<ParticleSystem> system = copy->Get<ParticleSystem>();
  // 0.5 for the duration, 0.25 for the delay and 2 as the upper end of the lifetime.
  EXPECT_EQ(system->main.duration + system->main.startDelay.Greatest() + system->main.lifetime.Greatest(), 2.75f);
  // The first argument of At is the time, the second chooses between the two colours: 0.5 lies
  // halfway between red and blue. Alpha is 1 where the text gives only three numbers.
  EXPECT_EQ(system->main.colour.At(0, 0.5f), (Colour{0.5f, 0, 0.5f, 1}));
  EXPECT_EQ(system->emission.bursts.at(0).count.low, 2.7f);
  EXPECT_EQ(system->size.x.At(0, 0), 3);
  EXPECT_EQ(system->size.x.At(1, 0), 0);
  // At 0.75 the colour is three quarters of the way from white to green. Alpha has its own keys
  // and falls from 1 at 0.5 to 0 at 1, so it is halfway.
  EXPECT_EQ(system->colour.colour.At(0.75f, 0), (Colour{0.25f, 1, 0.25f, 0.5f}));
  EXPECT_EQ(system->velocityLimit.dampen, 0.3f);
  EXPECT_EQ(copy->Get<ParticleDrawing>()->look.billboard, Billboard::Stretched);
  // The system adds a drawing by itself and the template lists one too; they must end up as one
  // component.
  EXPECT_EQ(copy->FindAllInTree<ParticleDrawing>().size(), 1u);
  Frames(1, 0.4);
  // After the delay of 0.25 seconds, 0.15 remain. The burst's 2.7 gives 2 particles, and the
  // default rate of 10 a second gives 1.
  EXPECT_EQ(Count(system), 3) << "wrong number of particles from burst and rate";
}

TEST_F(ParticleTest, ParticleUpdateAndDrawAllocateNothing) {
  SceneObject::Make("Eye")->Add<Camera>();
  Ref<ParticleSystem> system = Make();
  system->main.lifetime = NumberRange(0.2f, 1);
  system->emission.bursts = {{0, 100}};
  system->emission.on = system->velocity.on = system->size.on = system->colour.on = system->rotation.on = true;
  auto burst = [&] {
    system->Play();
    Frames(30);
    system->Stop(true, true);
  };
  // The first run may allocate while buffers grow to the size they need. Only the second,
  // identical run is measured.
  burst();
  EXPECT_EQ(Allocations(burst), 0);
}

/// Draws particles to a screen of 60 × 60 pixels that shows 6 × 6 world units.
struct ParticlePictureTest : ParticleTest {
  Window window{"test", 60, 60, true};
  Asset<Shader> shader;

  Ref<ParticleSystem> Show() {
    Ref<Camera> camera = SceneObject::Make("Eye")->Add<Camera>();
    camera->GetTransform()->SetPosition({0, 0, -10});
    // Half a height of 3 units on 60 pixels makes 10 pixels a unit, which DrawAndReadColours
    // relies on.
    camera->SetHalfHeight(3);
    Ref<ParticleSystem> system = Make();
    shader = Shader::Read(
        "shader Test\n_MainTex texture white\n---\nvec4 Shade() { return Pixel(_MainTex, uv) * colour; }", "test");
    system->Object()->Get<ParticleDrawing>()->SetSharedMaterial(Material::Make("Test", shader));
    return system;
  }
  /// Draws a frame and returns the colours at these world positions: "r", "g", "b", or "." for black.
  std::string DrawAndReadColours(std::initializer_list<Vector2> places) {
    std::string file = folder + "/picture.png", seen;
    // Draws without letting time pass, so reading the screen neither moves nor ages the particles.
    Frames(1, 0);
    Screenshot::Take(file, [](bool) {});
    window.Show();
    auto picture = DecodePicture(Files::Read(file).value());
    for (Vector2 place : places) {
      // The world's origin is at pixel (30, 30) and rows count from the bottom, so (0.8, -0.8) is
      // read at (38, 22).
      int x = Round(30 + place.x * 10), y = Round(30 + place.y * 10);
      const uint8_t* pixel = &picture->pixels[static_cast<size_t>(y * 60 + x) * 4];
      const uint8_t* most = std::max_element(pixel, pixel + 3);
      // The strongest of the three channels names the colour, and below 100 of 255 it counts as
      // black. On a tie the first channel wins, so white would read as "r".
      seen += *most < 100 ? '.' : "rgb"[most - pixel];
    }
    return seen;
  }
};

TEST_F(ParticlePictureTest, ParticlesShowSheetTilesInTheirColours) {
  Ref<ParticleSystem> system = Show();
  Asset<Texture> sheet = Texture::Create(4, 2);
  for (int x = 0; x < 4; ++x) {
    // The lower row is blue; the upper row is red on the left and green on the right. Cut into 2 ×
    // 2 tiles, this gives one colour a tile.
    for (int y = 0; y < 2; ++y)
      sheet->SetPixel(x, y, y == 0 ? Colour{0, 0, 1, 1} : x < 2 ? Colour{1, 0, 0, 1} : Colour{0, 1, 0, 1});
  }
  sheet->Upload();
  auto drawing = system->Object()->Get<ParticleDrawing>();
  drawing->look.picture = Sprite::Create(sheet, {0, 0, 4, 2}, {0.5f, 0.5f});
  system->main.size = 2;
  system->main.lifetime = 4;
  system->sheet = {.on = true, .tilesX = 2, .tilesY = 2};
  system->Emit(1);
  // A size of 2 reaches 1 unit from the centre, so 0.8 is inside and 1.2 is outside.
  EXPECT_EQ(DrawAndReadColours({{0, 0}, {0.8f, -0.8f}, {1.2f, 0}}), "rr.");
  system->Advance(1.1f);
  // Four tiles share a lifetime of 4 seconds, one second each. They play from the upper left to
  // the right, then the lower row: red, green, blue, blue.
  EXPECT_EQ(DrawAndReadColours({{0, 0}}), "g") << "the frames of the picture play in the wrong order";
  system->Advance(1);
  EXPECT_EQ(DrawAndReadColours({{0, 0}}), "b");
  drawing->look.pivot = {0.5f, 0, 0};
  // The pivot moves the picture by half its size, 1 unit to the right, so it now covers x from 0
  // to 2.
  EXPECT_EQ(DrawAndReadColours({{-0.2f, 0}, {1.8f, 0}}), ".b");
}

TEST_F(ParticlePictureTest, StretchesAlongTheMovement) {
  Ref<ParticleSystem> system = Show();
  system->main.colour = Colour{0, 1, 0, 1};
  system->main.size = 0.6f;
  system->velocity.on = true;
  // The main speed is 0, so the direction of stretching can only come from this module: diagonally
  // up to the right.
  system->velocity.x = system->velocity.y = 1;
  system->Object()->Get<ParticleDrawing>()->look = {.billboard = Billboard::Stretched, .lengthFactor = 4};
  system->Emit(1);
  // An unstretched square of 0.6 reaches about 0.42 from its centre at most. The outer points are
  // 0.99 away, so the two on the diagonal of movement are green only through stretching, and the
  // two across it must stay black.
  EXPECT_EQ(DrawAndReadColours({{0, 0}, {0.7f, 0.7f}, {-0.7f, -0.7f}, {0.7f, -0.7f}, {-0.7f, 0.7f}}), "ggg..");
}

}  // namespace
