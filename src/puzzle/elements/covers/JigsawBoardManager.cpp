#include "puzzle/elements/covers/JigsawBoardManager.h"

#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/layers/BlockPuzzleState.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/layers/GameStateJigsawBoard.h"

void JigsawBoardManager::ClearAll() {
  _blockDic.Clear();
  _blockTotalDic.Clear();
  _blockKeyList.clear();
}

void JigsawBoardManager::AddState(BlockPuzzleState& state, PuzzleBlockInstance& block) {
  if (state.PopableType() != PopableElementType::JigsawBoard) return;
  int id = block.JigsawBoardID;
  if (!_blockDic.Has(id)) _blockKeyList.push_back(id);
  _blockDic[id].push_back(&block);
  _blockTotalDic[id].push_back(&block);
}

void JigsawBoardManager::SortIds() { std::ranges::sort(_blockKeyList); }

void JigsawBoardManager::AddOnePiece(Vector3 position, bool bFinal) {
  auto open = std::ranges::find_if(_blockKeyList, [&](int id) {
    const BlockList& free = _blockDic[id];
    // `bFinal` means that the remaining pieces of a finished region are being cleared. They must not complete a jigsaw
    // of a later region, because complete jigsaws aren't removed from the board at this time.
    return !free.empty() && (!bFinal || free.front()->IsCurrentBlock());
  });
  if (open == _blockKeyList.end()) return;
  BlockList& free = _blockDic[*open];
  auto chosen = free.begin() + LevelRandom::Get().NextInt(0, static_cast<int>(free.size()));
  Ref<GameStateJigsawBoard> slot = GameStateJigsawBoard::InCell(**chosen);
  if (!slot) return;

  free.erase(chosen);
  if (!free.empty() || bFinal) return slot->UpdateImage(position, nullptr);
  ++_pendingPopCount;
  slot->UpdateImage(position, [this, id = *open] { LiftOffAndPopCells(id); });
}

void JigsawBoardManager::LiftOffAndPopCells(int id) {
  GameStateJigsawBoard::ShowFinishedJigsaw(id, _blockTotalDic[id]);
  Looks::Sound(WwiseAudioManager::EventType::JigsawErase);
  PuzzleViews::After(EliminateConfiguration::Instance()->JigsawBoardPopDelay, [this, id] { PopCells(id); });
}

void JigsawBoardManager::PopCells(int id) {
  for (PuzzleBlockInstance* block : _blockTotalDic[id])
    if (block->StayingNode) PuzzlePopGroupSelf::CreateAndPop(*block->StayingNode, true);
  --_pendingPopCount;
}
