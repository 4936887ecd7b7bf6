#include "engine/types/Attic.h"

#include "engine/files/text/Json.h"
#include "engine/script/Scripts.h"

using namespace Attic;

Chest::Chest() = default;
Chest::Chest(int weight) { Weight = weight; }
int Chest::Sum(int a, int b) const { return a + b; }
std::string Chest::NameOf(const INamed* named) { return named->Name(); }

TEST(RareForms, ScriptsReadRareFieldTypes) {
  for (const char* claim :
       {"Attic.Marks.Lost == 4", "Attic.Chest.Woods[2] == 'elm' and Attic.Chest.Metals[1] == 'tin'",
        "chest.Weight == 3", "chest:Sum() == 8 and chest:Sum(1) == 5", "chest.Grid[2][3] == 6",
        "chest.Shelves[1].Labels[1].Number == 4", "chest.Open[1] == true and chest.Open[2] == false",
        "chest.Best.second == 'hat'", "chest.Owners.Bo and not chest.Owners.Cy and #chest.Owners == 2",
        "Attic.Chest.NameOf({Name = function() return 'old' end}) == 'old'"})
    EXPECT_TRUE(RunScript(std::string("local chest = Attic.Chest() return ") + claim, "claim").Get<bool>()) << claim;
}

TEST(RareForms, ScriptsChangeRareFieldTypes) {
  auto chest = std::make_shared<Chest>();
  chest->Turns.Enqueue(1), chest->Turns.Enqueue(2), chest->Turns.Enqueue(3), chest->Turns.Dequeue();
  RunScript("return function(c) c.Open[2] = true; c.Owners.Ada = nil; c.Owners.Cy = true; c.Turns[3] = c.Turns[1] end",
            "change")
      .Get<ScriptFunction>()
      .Call(chest);
  EXPECT_TRUE(chest->Open[1]);
  EXPECT_EQ(chest->Owners.Items(), (std::vector<std::string>{"Cy", "Bo"}));
  EXPECT_EQ(FromJson<OrderedSet<int>>("[3, 1, 3]").Items(), (std::vector{3, 1}));
  for (int turn : {2, 3, 2}) EXPECT_EQ(chest->Turns.Dequeue(), turn);
  EXPECT_THROW(chest->Turns.Peek(), std::out_of_range);
}

TEST(RareForms, NullSharedPointerAccessThrows) {
  Shared<const Box> none;
  EXPECT_THROW(static_cast<void>(none->Weight), MissingObject);
}
