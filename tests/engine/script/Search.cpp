/*
 * Checks how scripts look up scene objects and their components. A chunk builds a small tree under
 * Root and searches it by class, by class name and by path; a second test counts the memory
 * allocations of such searches.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/script/Garden.h"
#include "engine/script/Scripts.h"

using namespace Garden;

namespace {

using ScriptSearch = EngineTest;

TEST_F(ScriptSearch, FindsComponentsByTheirClass) {
  // Inner is switched off. Searches through the tree pass over it unless In.WholeTree is given,
  // while Get on the object itself still finds its components. So the tree has two gnomes but only
  // the blue one is found by default, and only two of the three transforms count.
  RunScript(R"(
    local root, inner, last = SceneObject.Make("Root"), nil, nil
    inner = SceneObject.Make("Inner", root)
    last = SceneObject.Make("Last", root)
    inner:Add(Garden.Gnome).Hat = 'red'
    last:Add("Garden.Gnome").Hat = 'blue'
    inner:SetActive(false)

    assert(inner:Get(Garden.Gnome).Hat == 'red' and root:Get("Garden.Gnome") == nil)
    assert(inner:Get(Garden.IKeeper) == inner:Get(Garden.Gnome) and inner:Get(Component) == inner:GetTransform())
    assert(root:FindInTree(Garden.Gnome).Hat == 'blue' and root:FindInTree(Garden.Gnome, In.WholeTree).Hat == 'red')
    assert(#root:FindAllInTree(Garden.Gnome) == 1 and #root:FindAllInTree(Garden.Gnome, In.WholeTree) == 2)
    assert(last:FindUpwards(Garden.Gnome).Hat == 'blue' and inner:GetTransform():Object() == inner)
    assert(FindFirstExact(Garden.Gnome) == last:Get(Garden.Gnome) and #FindAllExact(Transform) == 2)
    assert(FindActiveObject("Root/Last") == last and FindActiveObject("Inner") == nil)
    assert(not pcall(root.Get, root, "Nothing") and not pcall(root.Get, nil, "Component")))",
            "search");
}

/// Open panels look up their components every second, so this must not allocate memory.
TEST_F(ScriptSearch, ComponentSearchAllocatesNothing) {
  // The objects are made once, outside the returned function, so that calling it does nothing but
  // search.
  const auto look = RunScript(R"(
    local root = SceneObject.Make("Root")
    local hat = SceneObject.Make("Inner", root):Add(Garden.Gnome)
    return function()
      assert(root:FindInTree(Garden.Gnome) == hat and hat:Object():Get("Garden.Gnome") == hat and hat:Object():FindUpwards(Garden.Gnome) == hat)
    end)",
                              "search")
                        .Get<ScriptFunction>();
  // The first call may still set things up, so it is not measured.
  look.Call();
  EXPECT_EQ(Allocations([&] { look.Call(); }), 0);
}

}  // namespace
