/*
 * These tests check how an object tree is searched, reordered, notified and copied, with steps
 * recorded by witnesses where callbacks matter. They rest on two rules: searches for components
 * skip inactive objects unless told otherwise, and a destroyed child is hidden at once but keeps
 * its place until the next frame.
 */
#include "engine/core/objects/SceneObject.h"

#include "engine/core/WitnessTest.h"

using trial::EarlyWitness;
using trial::Greeter;
using trial::Quiet;
using trial::Witness;

namespace {

class SceneObjectTest : public WitnessTest {};

TEST_F(SceneObjectTest, SearchesGoInTreeOrder) {
  auto a = Tree("a(b(c),d)"), b = a->Child("b"), c = b->Child("c"), d = a->Child("d");
  auto early = c->Add<EarlyWitness>();
  auto quiet = d->Add<Quiet>();

  EXPECT_EQ(a->Child("b/c"), c);
  EXPECT_EQ(c->FindUpwards<Witness>(), c->Get<Witness>());
  EXPECT_EQ(quiet->Object()->FindUpwards<EarlyWitness>(), nullptr);
  EXPECT_EQ(a->FindInTree<Greeter>()->Greet(), "hush");
  EXPECT_EQ(a->FindInTree<Component>(), a->GetTransform()) << "the transform is not the first component";
  // The four witnesses of the tree and the EarlyWitness on c make five.
  EXPECT_EQ(a->FindAllInTree<Witness>().size(), 5u) << "derived components were not found by their base class";
  EXPECT_EQ(FindAllExact<Witness>().size(), 4u) << "FindAllExact did not match the exact class";
  EXPECT_EQ(FindFirstExact<EarlyWitness>(), early);
  EXPECT_EQ(FindActiveObject("b/c"), c);
  EXPECT_EQ(c->Path(), "a/b/c");

  b->SetActive(false);
  EXPECT_FALSE(FindActiveObject("b/c") || FindFirstExact<EarlyWitness>() || a->FindInTree<EarlyWitness>());
  // Child() and a search with In::WholeTree still reach objects below the inactive b.
  EXPECT_TRUE(a->Child("b/c") && a->FindInTree<EarlyWitness>(In::WholeTree));
  d->Destroy();
  EXPECT_FALSE(a->Child("d") || a->FindInTree<Greeter>() || FindActiveObject("d"));
}

TEST_F(SceneObjectTest, DestroyedChildrenKeepTheirPlaceUntilTheNextFrame) {
  auto a = Tree("a(b,c,d)");
  // The index stays right because ChildCount() remains 3 during the loop; if children left at
  // once, c would be skipped.
  for (int at = 0; at < a->ChildCount(); ++at) a->Child(at)->Destroy();
  EXPECT_EQ(a->ChildCount(), 3);
  EXPECT_FALSE(a->Child(1));
  Frames();
  EXPECT_EQ(a->ChildCount(), 0);

  a = Tree("a(b,c,d)");
  TakeSteps();
  while (a->ChildCount() > 0) a->Child(0)->DestroyNow();
  EXPECT_EQ(TakeSteps(), "b off, b end, c off, c end, d off, d end");
}

TEST_F(SceneObjectTest, KeepsOrderAmongSiblings) {
  auto a = Tree("a(b,c,d)");
  auto names = [&a] {
    std::string all;
    for (int at = 0; at < a->ChildCount(); ++at) all += a->Child(at)->Name();
    return all;
  };
  a->Child("d")->SetIndex(0);
  EXPECT_EQ(names(), "dbc");
  // An index past the end means the last place.
  a->Child("d")->SetIndex(99);
  EXPECT_EQ(names(), "bcd");
  a->Child("b")->SetParent(a->Child("c"), Keep::Local);
  a->Child("c/b")->SetParent(a, Keep::Local);
  // b went below c and back, and a new child goes last, so bcd has become cdb.
  EXPECT_EQ(names(), "cdb");
  a->SetParent(a->Child("b"), Keep::Local);
  EXPECT_TRUE(TakeLogged("below itself"));
  EXPECT_FALSE(a->Parent());
}

TEST_F(SceneObjectTest, NotifiesComponentsOfActiveObjects) {
  auto a = Tree("a(b(c),d)");
  a->Child("b")->SetActive(false);
  a->Child("d")->Get<Witness>()->SetEnabled(false);
  a->Child("d")->Add<Quiet>();
  TakeSteps();
  OnStep("a spawned", [&] { a->Child("d")->Add<Witness>(); });
  a->CallOnComponentsInTree("OnSpawned");
  // d has two witnesses by now, a disabled one and one added during the call, but only one of them
  // may be notified.
  EXPECT_EQ(TakeSteps("spawned"), "a spawned, d spawned");
  a->CallOnComponentsInTree("NobodyHasThis");
}

TEST_F(SceneObjectTest, CopyKeepsFieldsAndRedirectsInternalReferences) {
  auto a = Tree("a(b)"), outside = Tree("o");
  auto original = a->Get<Witness>();
  original->Count = 7;
  original->Friend = a->Child("b")->Get<Witness>();
  original->Others = {a, outside, nullptr};
  a->SetLayer(5, true);
  TakeSteps();
  auto copy = a->Copy(outside);
  auto copied = copy->Get<Witness>();
  EXPECT_EQ(TakeSteps("wake"), "a(Clone) wake, b wake");
  EXPECT_EQ(copied->Count, 7);
  EXPECT_EQ(copied->Friend, copy->Child("b")->Get<Witness>());
  // a lies in the copied tree and becomes its copy, while the outside object and the empty entry
  // stay as they are.
  EXPECT_EQ(copied->Others, (std::vector<Ref<SceneObject>>{copy, outside, nullptr}));
  EXPECT_EQ(copy->Child("b")->Layer(), 5);
  EXPECT_EQ(SceneObject::Make("new", copy)->Layer(), 5);
}

}  // namespace
