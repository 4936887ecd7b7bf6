#include "puzzle/elements/covers/PopsicleGenerator.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/elements/covers/Popsicle.h"
#include "puzzle/elements/layers/PopableStatusFactory.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/layers/GameStatePopsicle.h"

using Layer = PopableElementType;

namespace {
// Group id of the first random popsicle. The next ones get lower ids, so that they never equal an id in the level data.
constexpr int FirstExtraGroup = -10;
constexpr int MaxTriedAnchors = 100'000;  // limits the search: trying all combinations could take hours

struct PopsicleLists : Tracked {
  std::vector<Popsicle*> sPopsicles;  // the hidden popsicles of the last board that was built
  std::vector<Popsicle*> sPopingPopsicles;
  std::vector<Ice*> sPopingIce;
  int triedAnchors = 0;
};

PopsicleLists& Lists() { return LevelStore::Of<PopsicleLists>(); }

/// Returns the cells of a popsicle with `anchor` as its lower left corner, or an empty list if one of the cells isn't
/// free.
BlockList GetAcceptBlockList(const PuzzleBlockInstance& anchor, Vector2 size, const BlockList& free) {
  // The size comes from the level data. With a height of 0, the loops below would check no cell, and a huge width would
  // keep them running far beyond the edge of the board.
  if (!(std::nearbyint(size.y) >= 1)) return {};
  BlockList cells;
  for (int column = 0; column < std::nearbyint(size.x); ++column) {
    for (int row = 0; row < std::nearbyint(size.y); ++row) {
      PuzzleBlockInstance* cell = anchor.ParentBoard()->GetNeighbour(&anchor, column, row);
      if (!std::ranges::count(free, cell)) return {};
      cells.push_back(cell);
    }
  }
  return cells;
}

/// Places the remaining popsicles at random positions, with backtracking. Gives up when `triesLeft` is 0.
bool PlaceRest(const std::vector<Vector2>& sizes, const BlockList& free, std::vector<BlockList>& chosen,
               int& triesLeft) {
  if (chosen.size() == sizes.size()) return true;
  for (BlockList untried = free; !untried.empty() && triesLeft > 0;) {
    --triesLeft;
    ++Lists().triedAnchors;
    BlockList cells = GetAcceptBlockList(*MarlowFramework::TesselRandom::Take(untried), sizes[chosen.size()], free);
    if (cells.empty()) continue;
    BlockList rest = free;
    std::erase_if(rest, [&](PuzzleBlockInstance* cell) { return std::ranges::count(cells, cell); });
    chosen.push_back(cells);
    if (PlaceRest(sizes, rest, chosen, triesLeft)) return true;
    chosen.pop_back();
  }
  return false;
}
}  // namespace

void PopsicleGenerator::GenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes) {
  if (!sizes.empty() && !DFSGenerateExtraSubPopsicle(board, sizes)) Log::Error("额外的随机冰棒无法生成");
}

bool PopsicleGenerator::DFSGenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes) {
  auto isFreeIce = [](PuzzleBlockInstance* block) {
    const IPoppableList& layers = block->PuzzleStatuses;
    return layers.Contains(Layer::Ice) && !layers.Contains(Layer::Hidden) && !layers.Contains(Layer::NoHidden);
  };
  std::vector<BlockList> chosen;
  int triesLeft = MaxTriedAnchors;
  if (!PlaceRest(sizes, BlockListHelper::GetBlocks(board.Blocks(), {isFreeIce}), chosen, triesLeft)) return false;
  GenerateExtraSubPopsicleInternal(chosen);
  return true;
}

void PopsicleGenerator::GenerateExtraSubPopsicleInternal(const std::vector<BlockList>& chosen) {
  int group = FirstExtraGroup;
  for (const BlockList& cells : chosen) {
    for (PuzzleBlockInstance* cell : cells) {
      cell->PuzzleStatuses.Add(PopableStatusFactory::CreatePopable({Layer::Hidden, 1}, *cell));
      cell->BlockGroupID = group;
    }
    Log::Info("create extra {0}", group--);
  }
}

void PopsicleGenerator::GeneratePopsicle(const BlockList& blocks) {
  Table<int, BlockList> groups;
  for (PuzzleBlockInstance* block : blocks)
    if (block->PuzzleStatuses.Contains(Layer::Hidden)) groups[block->BlockGroupID].push_back(block);

  Lists().sPopsicles.clear();
  for (auto [id, cells] : groups) {
    Popsicle* popsicle = LevelStore::Make<Popsicle>(NodeState::None, 0, cells.front());
    popsicle->Life = popsicle->InitSubPopsicleOwner(cells);
    popsicle->InitGameState(PuzzleViews::SpawnAs<GameStatePopsicle>("Popsicle"), *cells.front(), false);
    popsicle->AdjustTransform(cells);
    Lists().sPopsicles.push_back(popsicle);
  }
}

void PopsicleGenerator::RemovePopsicle(Popsicle& popsicle) { std::erase(Lists().sPopsicles, &popsicle); }

void PopsicleGenerator::AddPopingPopSicle(Popsicle& popsicle) { Lists().sPopingPopsicles.push_back(&popsicle); }

void PopsicleGenerator::RemovePopingPopSicle(Popsicle& popsicle) { std::erase(Lists().sPopingPopsicles, &popsicle); }

bool PopsicleGenerator::HasPopingPopSicle() { return !Lists().sPopingPopsicles.empty(); }

void PopsicleGenerator::AddPopingIce(Ice& ice) { Lists().sPopingIce.push_back(&ice); }

void PopsicleGenerator::RemovePopingIce(Ice& ice) { std::erase(Lists().sPopingIce, &ice); }

bool PopsicleGenerator::HasPopingIce() { return !Lists().sPopingIce.empty(); }

void PopsicleGenerator::Clear() {
  Lists().sPopsicles.clear();
  Lists().sPopingPopsicles.clear();
  Lists().sPopingIce.clear();
}

int PopsicleGenerator::TriedAnchorCount() { return Lists().triedAnchors; }
