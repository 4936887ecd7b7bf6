#include "framework/collections/ListUtility.h"

#include <gtest/gtest.h>

#include "framework/collections/ArrayExtend.h"
#include "framework/collections/DictionaryExtension.h"
#include "framework/collections/MultiKeyDictionary.h"

namespace {

using Ints = std::vector<int>;

bool Even(int n) { return n % 2 == 0; }
int Compare(const std::pair<int, char>& a, const std::pair<int, char>& b) { return a.first - b.first; }

TEST(ListUtility, EmptyListsReturnDefinedResults) {
  const Ints none;
  EXPECT_FALSE(ListUtility::IsAllElementsSame(none));
  EXPECT_TRUE(ListUtility::IsAllElementsSatisfied(none, Even));
  EXPECT_FALSE(ListUtility::IsAnyElementSatisfied(none, Even));
  EXPECT_TRUE(ListUtility::IsContainAllElements(Ints{1}, none));
  EXPECT_EQ(ListUtility::FoldList(none, std::plus<int>()), 0);
  EXPECT_EQ(ListUtility::FindMaxItem(none, std::minus<int>()), 0);
  EXPECT_EQ(ArrayExtend::FindMaxValueIndex(none), -1);
  EXPECT_EQ(ListUtility::RandomOneAvoid(none, 4, 9), 9);
  EXPECT_EQ(ListUtility::RandomOneAvoid(Ints{4}, 4, 9), 4);
  EXPECT_EQ(ListUtility::CreateIntList(3, 3), none);
  EXPECT_THROW(ListUtility::CreateIntList(3, 2), std::invalid_argument);
}

/// RandomOne() must not use the shared random generator. Otherwise each call would change the random numbers of all
/// other code.
TEST(ListUtility, RandomOneKeepsSharedRandomSequence) {
  Random::Seed(5);
  int next = Random::Int(1'000'000);
  Random::Seed(5);
  ListUtility::RandomOne(Ints{1, 2, 3});
  EXPECT_EQ(Random::Int(1'000'000), next);
  EXPECT_THROW(ListUtility::RandomOne(Ints{}), std::out_of_range);
}

TEST(ListUtility, FirstOfEqualExtremesIsReturned) {
  std::vector<std::pair<int, char>> list{{2, 'a'}, {5, 'b'}, {5, 'c'}, {2, 'd'}};
  EXPECT_EQ(ListUtility::FindMaxItem(list, Compare).second, 'b');
  EXPECT_EQ(ListUtility::FindMinItem(list, Compare).second, 'a');
  EXPECT_EQ(ArrayExtend::FindMaxValueIndex(Ints{1, 3, 3}), 1);
  EXPECT_EQ(ListUtility::FindLastOrDefault(list, [](auto& item) { return item.first == 5; }).second, 'c');
}

TEST(ListUtility, SetOperationsKeepOrderAndRepeats) {
  Ints list{1, 2, 2, 3};
  EXPECT_EQ(ListUtility::IntersectList(list, Ints{3, 2}), (Ints{2, 2, 3}));
  EXPECT_EQ(ListUtility::SubtractList(list, Ints{2, 3}), Ints{1});
  ListUtility::RemoveDifferenceSet(list, Ints{2, 3});
  EXPECT_EQ(list, (Ints{2, 2, 3}));
}

TEST(ListUtility, RemoveAllNullKeepsDestroyedEntries) {
  auto doomed = std::make_unique<Tracked>();
  Tracked lasting;
  std::vector<Ref<Tracked>> list{&lasting, nullptr, doomed.get()};
  doomed.reset();
  ListUtility::RemoveAllNull(list);
  EXPECT_EQ(list.size(), 2u);
}

TEST(ListUtility, LazySequencesAreEvaluatedOnEachIteration) {
  int calls = 0;
  Ints source{1, 2, 3, 4};
  auto sequence = ListUtility::MapDelay(ListUtility::FilterDelay(source, Even), [&](int n) { return ++calls, n * 10; });
  EXPECT_EQ(calls, 0);
  EXPECT_EQ(ListUtility::ToListCustom(sequence), (Ints{20, 40}));
  source.push_back(6);
  EXPECT_EQ(ListUtility::GetElementCount(sequence), 3);
  EXPECT_EQ(calls, 5);
  EXPECT_EQ(ListUtility::FirstOrDefaultCustom(sequence, [](int n) { return n > 10; }), 20);
  EXPECT_EQ(calls, 6);  // the search has stopped at the first match
}

TEST(ListUtility, LazySequencesFlattenAndIndexElements) {
  std::string asked;
  auto letters = ListUtility::SelectManyCustom(std::vector<std::string>{"xy", "", "z"}, [&](const std::string& word) {
    asked += std::to_string(word.size());
    return word;
  });
  std::string walked;
  for (char letter : letters) walked += letter, asked += letter;
  EXPECT_EQ(walked, "xyz");
  EXPECT_EQ(asked, "2xy01z");

  std::string found;
  for (auto& [index, word] :
       ListUtility::FilterDelayWithIndex(std::vector<std::string>{"a", "b", "c"}, [](auto& w) { return w != "a"; }))
    found += std::to_string(index) + word;
  EXPECT_EQ(found, "1b2c");
  auto failing = ListUtility::MapDelay(Ints{1}, [](int) -> int { throw std::runtime_error("no"); });
  EXPECT_THROW(ListUtility::ToListCustom(failing), std::runtime_error);
}

TEST(ArrayExtend, ArrayIsFilledAndResized) {
  Ints list{1, 2, 3};
  ArrayExtend::SetAll(list, 0, 2);
  EXPECT_EQ(list, (Ints{0, 0, 0}));
  int made = 0;
  auto make = [&] { return ++made; };
  EXPECT_EQ(ArrayExtend::SetLength(Ints{7, 8}, 4, make), (Ints{7, 8, 1, 2}));
  EXPECT_EQ(ArrayExtend::SetLength(Ints{7, 8}, 1, make), Ints{7});
  EXPECT_THROW(ArrayExtend::SetLength(Ints{}, -1), std::invalid_argument);
}

TEST(MultiKeyDictionary, OnlyIndexOperatorCreatesInnerTable) {
  MultiKeyDictionary<std::string, int, int> table;
  EXPECT_FALSE(table.ContainsKey("x", 1));
  EXPECT_TRUE(table.Empty());
  table["x"][1] = 5;
  EXPECT_TRUE(table.ContainsKey("x", 1));
}

TEST(DictionaryExtension, MissingKeysAreAddedOnlyOnRequest) {
  Table<std::string, int> table{{"x", 3}};
  DictionaryExtension::SetKeysDefaultValue(table, {"x", "y"}, 0, false);
  EXPECT_EQ(table.Keys(), std::vector<std::string>{"x"});
  EXPECT_EQ(table["x"], 0);
  DictionaryExtension::SetKeysDefaultValue(table, {"y"}, 4, true);
  EXPECT_EQ(table["y"], 4);
}

}  // namespace

TEST(ListsThatGrow, CountElementsIncludesElementsAddedMeanwhile) {
  std::vector<std::string> words{std::string(40, 'a')};
  auto grow = [&](const std::string& word) {
    if (words.size() < 9) words.push_back("b");
    return !word.empty();
  };
  EXPECT_EQ(ListUtility::CountElements(words, grow), 9);
}
