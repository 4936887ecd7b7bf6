#include "puzzle/elements/items/SuperGunManager.h"

#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/EffectLifetimes.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/items/GameSuperGun.h"

namespace {
constexpr float Pause = 0.2f;
constexpr float SmokeDelay = 0.05f;
constexpr float SmokeTime = 0.6f;

Routine WaitForIdleBoard() {
  while (!PuzzleGameMain::GameStatistics()->AllBlocksIdle()) co_await NextFrame();
  co_await FrameEnd();
}

void ReplaceAndLock(PuzzleBlockInstance& block, const NodeKey& key) {
  if (PuzzleNodeInstance* node = block.ExecuteKey(key, false)) node->Lock();
}
}  // namespace

GunPos::GunPos(Ref<PuzzleBlockInstance> c, NodeType t, bool s) : center(c), isSuper(s), type(t) {}

SuperGunManager::~SuperGunManager() { _processing.Stop(); }

void SuperGunManager::SetGunHideWhenInit(PuzzleBlockInstance& block) {
  if (!std::ranges::count(gunInitHideList, Ref(&block))) gunInitHideList.push_back(&block);
}

void SuperGunManager::AddPendingGun(const GunPos& g) {
  Ref<GameSuperGun> gun = GameSuperGun::CreateSuperGun(g.center->SceneBlock->GetTransform()->Position());
  if (std::erase(gunInitHideList, g.center))
    gun->Hide();
  else
    gun->Show();
  gunDict.Set(g.center, gun);
  std::erase_if(_processingGun, [](const GunPos& left) { return !left.center; });  // remove guns of a finished level
  _processingGun.push_back(g);
  if (_processingGun.size() == 1) _processing = PuzzleGameMain::Instance()->StartRoutine(crProcessSuperGun());
}

void SuperGunManager::ShowGun(PuzzleBlockInstance& block) {
  if (Ref<GameSuperGun> gun = gunDict.Get(Ref(&block))) gun->Show();
}

void SuperGunManager::HideGun(PuzzleBlockInstance& block) {
  if (Ref<GameSuperGun> gun = gunDict.Get(Ref(&block))) gun->Hide();
}

// ---- Finding the line of cells that a gun changes.

NodeType SuperGunManager::GetTargetType(NodeType triggerType, PuzzleDir dir) {
  if (!std::ranges::count(triggerTypes, triggerType)) return triggerType;
  return dir == PuzzleDir::Down || dir == PuzzleDir::Up ? NodeType::H1 : NodeType::V1;
}

BlockList SuperGunManager::FindAvailableBlocksToChange(PuzzleBlockInstance& block, bool super, PuzzleDir& selectedDir) {
  std::vector<PuzzleDir> dirs = super ? superDirs : std::vector(std::begin(StraightDirs), std::end(StraightDirs));
  std::ranges::rotate(dirs, dirs.begin() + LevelRandom::Get().NextInt(0, static_cast<int>(dirs.size())));
  BlockList best;
  int most = -1;
  for (PuzzleDir dir : dirs) {
    int validCount = 0;
    BlockList line = TryToFindAvailableBlocksToChange(block, dir, super, validCount);
    if (validCount <= most) continue;
    most = validCount;
    best = line;
    selectedDir = dir;
  }
  return best;
}

BlockList SuperGunManager::TryToFindAvailableBlocksToChange(PuzzleBlockInstance& block, PuzzleDir dir, bool super,
                                                            int& validCount) {
  validCount = 0;
  BlockList ahead = FindAvailableBlocksOnDirection(dir, block, super, validCount);
  BlockList behind;
  if (super) behind = FindAvailableBlocksOnDirection(PuzzleDirUtility::GetOppositeDir(dir), block, super, validCount);
  if (behind.empty()) {
    ahead.push_back(&block);
    return ahead;
  }
  BlockList line(behind.rbegin() + 1, behind.rend());
  line.push_back(&block);
  line.insert(line.end(), ahead.begin(), ahead.end());
  line.push_back(behind.back());
  return line;
}

BlockList SuperGunManager::FindAvailableBlocksOnDirection(PuzzleDir dir, PuzzleBlockInstance& block, bool super,
                                                          int& validCount) {
  BlockList found;
  if (!IsStraight(dir)) return found;
  for (auto* at = block.GetCoordNeighbour(dir); at && (super || std::ssize(found) < lineCount - 1);
       at = at->GetCoordNeighbour(dir))
    if (IsBlockCanChange(*at)) found.push_back(at);
  validCount += std::ssize(found);
  return found;
}

bool SuperGunManager::IsBlockCanChange(const PuzzleBlockInstance& block) {
  return block.StayingNode && block.StayingNode->Type == NodeType::Normal;
}

// ---- Shooting.

Routine SuperGunManager::crProcessSuperGun() {
  while (!_processingGun.empty()) {
    GunPos gun = _processingGun.front();
    co_await crWaitForAllIdle(gun.center.Get(), gun.type, gun.isSuper);
    co_await WaitForIdleBoard();
    _processingGun.erase(_processingGun.begin());
  }
}

Routine SuperGunManager::crWaitForAllIdle(PuzzleBlockInstance* poppingBlock, NodeType otherType, bool super) {
  Ref<GameSuperGun> gun = gunDict.Get(Ref(poppingBlock));
  if (!gun) co_return;
  if (super) co_await Seconds(Pause);
  co_await WaitForIdleBoard();

  PuzzleDir dir = PuzzleDir::None;
  BlockList line = FindAvailableBlocksToChange(*poppingBlock, super, dir);
  NodeKey key(GetTargetType(otherType, dir), NodeValue::None);
  key.GeneratingEff = "FX_LastBouns_Target";
  gun->MoveTo(*line.back(), dir, nullptr);
  co_await All(Volleran(gun, static_cast<int>(line.size()) - 1), BubbleCreator(line), ReplaceTargets(line, key, gun));
  co_await Seconds(Pause);

  for (PuzzleBlockInstance* block : line) {
    PuzzleNodeInstance* node = block->StayingNode;
    if (!node) continue;
    node->UnLock();
    node->DoIdle();
    PuzzlePopGroupSelf::CreateAndPop(*node, false);
  }
  gunDict.Remove(Ref(poppingBlock));
  std::erase(gunInitHideList, Ref(poppingBlock));
}

Routine SuperGunManager::Volleran(Ref<GameSuperGun> gun, int count) {
  for (; count > 0; --count) {
    gun->Shoot();
    co_await Seconds(EliminateConfiguration::Instance()->SuperGunShootInterval);
  }
}

// Shoots a bubble at each cell that the gun changes. Each bubble arrives at the moment when ReplaceTargets() changes
// its cell.
Routine SuperGunManager::BubbleCreator(BlockList blocks) {
  float interval = EliminateConfiguration::Instance()->SuperGunBubbleGenerateInterval;
  float lead = EliminateConfiguration::Instance()->SuperGunChangeTargetInterval - interval;
  for (size_t i = 0; i + 1 < blocks.size(); ++i) {
    co_await Seconds(interval);
    float flight = lead * (i + 1);
    Ref<Transform> start = blocks.back()->SceneBlock->GetTransform(), end = blocks[i]->SceneBlock->GetTransform();
    EffectLifetimes::DespawnAfter(GamePuzzleEffect::PlaySuperGunBubbleEffect(start, end, flight), flight);
  }
}

Routine SuperGunManager::ReplaceTargets(BlockList blocks, NodeKey targetKey, Ref<GameSuperGun> gun) {
  float interval = EliminateConfiguration::Instance()->SuperGunChangeTargetInterval;
  for (size_t i = 0; i + 1 < blocks.size(); ++i) {
    co_await Seconds(interval);
    ReplaceAndLock(*blocks[i], targetKey);
  }
  co_await Seconds(SmokeDelay);
  EffectLifetimes::DespawnAfter(GamePuzzleEffect::PlaySuperGunSmokeEffect(gun->GetTransform()), SmokeTime);
  PuzzleViews::Despawn(gun->Object());
  co_await Seconds(interval - SmokeDelay);
  ReplaceAndLock(*blocks.back(), targetKey);
}
