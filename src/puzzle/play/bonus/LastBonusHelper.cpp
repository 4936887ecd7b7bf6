#include "puzzle/play/bonus/LastBonusHelper.h"

#include "content/scripts/LuaManager.h"
#include "framework/MarlowEventManager.h"
#include "framework/collections/SortAlgorithm.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/model/LevelRandom.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/input/PuzzleSwitchNodeManager.h"
#include "puzzle/play/panels/LevelInspectorManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Lua::LuaManager;

namespace {

constexpr const char* SkipPanel = "PanelSkipLastBonus";
// Duration of a sparkle effect. Ten of them start per second, so a longer duration would need larger pools.
constexpr float SparkleSeconds = 0.7f;
// Cascades during the bonus round would create further special pieces. If the player skips the bonus round, they also
// get coins for a random number of such pieces: at most this share of the remaining moves.
constexpr float MaxCascadeShare = 0.2f;

const PowerConfiguration& Settings() { return *PowerConfiguration::Instance(); }

int MovesLeft() { return PuzzleGameMain::Instance()->Level->GetLimitCounter(); }

BlockList BareItems(const PuzzleBoard& board, NodeType type = NodeType::None) {
  return BlockListHelper::GetBareBlocks(board.GetActiveItemBlocks(type));
}

}  // namespace

LastBonusHelper& LastBonusHelper::OfLevel() { return LevelStore::Of<LastBonusHelper>(); }

Routine LastBonusHelper::DoLastBonus(PuzzleBoard* currentBoard, GenerateNode generateNode) {
  OfLevel()._forceStopped = false;
  MarlowEventManager::Listen(&OfLevel(), &LastBonusHelper::OnItemPop);
  co_await NextFrame();
  AddLevelSuccessGoldBonus();
  Running bonus = PuzzleGameMain::Instance()->StartRoutine(LastBonus(currentBoard, generateNode));
  PuzzleGameMain::Instance()->StartRoutine(SkipLastBonusWatcher(currentBoard, bonus));
}

Routine LastBonusHelper::LastBonus(PuzzleBoard* board, GenerateNode generateNode) {
  LuaManager::OpenLuaPanel(SkipPanel);
  co_await PopItemOnBoard(board);
  co_await WaitSceneIdle();
  OfLevel()._popedTypes.clear();

  while (MovesLeft() > 0) {
    BlockList plain = BlockListHelper::GetBareBlocks(board->GetActiveNormalBlocks());
    if (plain.empty()) break;
    SortAlgorithm::Shuffle(plain);
    int most = std::min<int>(std::ssize(plain), MovesLeft());
    int count = std::clamp<int>(std::ssize(plain) * Settings().MaxTransformP / 100, 1, most);
    co_await ChangeStepToItem(std::move(plain), count, generateNode);
    co_await PopItemOnBoard(board);
    co_await WaitSceneIdle();
  }
  while (PopAllItemOnBoard(*board)) {
    co_await NextFrame();  // wait, because the board still counts as idle in this frame
    co_await WaitSceneIdle();
  }
  Finish();
}

void LastBonusHelper::Finish() {
  OfLevel()._popedTypes.clear();
  LuaManager::ClosePanel(SkipPanel);
  MarlowEventManager::StopListening(&OfLevel(), &LastBonusHelper::OnItemPop);
  PuzzleGameMain::Instance()->TransitionTo(GameState::GameOver);
}

// ---- Turning moves into special pieces.

Routine LastBonusHelper::ChangeStepToItem(BlockList blocks, int count, GenerateNode generateNode) {
  for (int at = 0; at < count; ++at) {
    PlayLastBonusFly(*blocks[at], generateNode);
    PuzzleGameMain::Instance()->Level->AddLimitCounter(GameMain::LimitType::Move, 1, true);
    co_await Seconds(Settings().LastBonusCreateInternal);
  }
  co_await Seconds(Settings().LastBonusBeginDelay + Settings().FlyTime);
}

void LastBonusHelper::PlayLastBonusFly(PuzzleBlockInstance& bi, const GenerateNode& generateNode) {
  if (Ref<LevelInspectorManager> bars = LevelInspectorManager::Instance())
    GamePuzzleEffect::PlayEffect(LASTBONUS_STEP, bars->StepLeftText->Position(), SparkleSeconds);
  generateNode(&bi);
  PlayLastBonusItemAppearEffect(bi);
  Looks::Sound(WwiseAudioManager::EventType::BonusCreate);
}

void LastBonusHelper::PlayLastBonusItemAppearEffect(PuzzleBlockInstance& bi) {
  GamePuzzleEffect::PlayEffect(LASTBONUS_APPEAR_LIGHT, bi.SceneBlock->GetTransform()->Position(), SparkleSeconds);
}

// ---- Popping special pieces, one kind after another.

Routine LastBonusHelper::PopItemOnBoard(PuzzleBoard* board) {
  for (const LastBonusDelayConfig& config : Settings().PopDelayConfig) {
    if (BareItems(*board, config.Type).empty()) continue;
    co_await HandlePopTypeDelay(config.StartDelay);
    OfLevel()._popedTypes.push_back(config.Type);
    co_await Seconds(PopSpecifiedTypeItem(*board, config.Type, config));
  }
}

Routine LastBonusHelper::HandlePopTypeDelay(float delay) {
  if (delay < 0)
    co_await WaitSceneIdle();
  else
    co_await Seconds(delay);
}

float LastBonusHelper::PopSpecifiedTypeItem(PuzzleBoard& board, NodeType type, const LastBonusDelayConfig& config) {
  BlockList blocks = BareItems(board, type);
  SortAlgorithm::Shuffle(blocks);
  for (size_t at = 0; at < blocks.size(); ++at)
    if (PuzzleNodeInstance* item = blocks[at]->StayingNode)
      PuzzlePopGroupSelf::CreateAndPop(*item, true, nullptr, at * config.PopItemDelay);
  return blocks.size() * config.PopItemDelay;
}

bool LastBonusHelper::PopAllItemOnBoard(PuzzleBoard& board) {
  BlockList blocks = BareItems(board);
  // StayingNode can be null: popping one piece may pop the next.
  for (PuzzleBlockInstance* block : blocks)
    if (block->StayingNode) PuzzlePopGroupSelf::CreateAndPop(*block->StayingNode, true);
  return !blocks.empty();
}

Routine LastBonusHelper::WaitSceneIdle() {
  while (!PuzzleGameMain::GameStatistics()->AllBlocksIdle()) co_await NextFrame();
}

bool LastBonusHelper::CanMergedItemPop(const PuzzleNodeInstance& node) {
  auto isItsKind = [&](NodeType type) { return NodeTypeHelper::NodeTypeEqual(type, node.Type); };
  return !OfLevel()._forceStopped && std::ranges::any_of(OfLevel()._popedTypes, isItsKind);
}

// ---- Skipping.

LastBonusHelper::RemainingBonus LastBonusHelper::EstimateRemainingReward() {
  RemainingBonus rest;
  // Uses all cells of the region, because GetActiveItemBlocks() would leave out special pieces that are still falling.
  const BlockList blocks = PuzzleGameMain::PuzzleScene()->CurrentBoard()->ActiveBlocks();
  for (const PuzzleBlockInstance* block : BlockListHelper::GetBareBlocks(blocks))
    if (const PuzzleNodeInstance* node = block->StayingNode; node && node->HitPoint() > 0)
      rest.Coins += GetCoinCount(node->Type);
  float weight = 0, coins = 0, rockets = 0;
  for (const LevelData::DropProp& item : Settings().TransformItems) {
    weight += item.ForceWeight;
    coins += item.ForceWeight * static_cast<float>(GetCoinCount(item.Prop.Type));
    if (PuzzleGameStatistics::IsRocket(item.Prop.Type)) rockets += item.ForceWeight;
  }
  if (weight <= 0) return rest;
  const float pieces = static_cast<float>(MovesLeft()) * (1 + MaxCascadeShare / 2);
  rest.Coins += static_cast<int>(std::lround(pieces * coins / weight));
  rest.Rockets = static_cast<int>(std::lround(pieces * rockets / weight));
  return rest;
}

bool LastBonusHelper::ForceSkip() {
  return PuzzleGameMain::IsGamePlaying() && !std::exchange(OfLevel()._forceStopped, true);
}

// Ends the bonus round if the player skips it. Also ends it if its routine has stopped early, for example because of an
// exception: nothing else would end the level then.
Routine LastBonusHelper::SkipLastBonusWatcher(PuzzleBoard* board, Awaitable bonus) {
  auto runs = [game = PuzzleGameMain::Instance()] { return game && game->State() == GameState::LastBonus; };
  while (runs() && !OfLevel()._forceStopped && !bonus.Done()) co_await NextFrame();
  if (!runs()) co_return;

  OfLevel().RemoveFlyingCoins();
  GameMain::Instance()->SwitchNodeManager->HideSelectBox();
  for (PuzzleBlockInstance* block : BareItems(*board)) {
    sLastBonusItemPopEvent.type = block->StayingNode->Type;
    AddItemCoin(sLastBonusItemPopEvent);
  }
  int guessed = MovesLeft() + static_cast<int>(LevelRandom::Get().NextFloat(0, MaxCascadeShare) * MovesLeft());
  for (int piece = 0; piece < guessed; ++piece) AddGuessCoin();

  PuzzleGameMain::Instance()->StopAllRoutines();  // also stops this routine, but the next line still runs
  Finish();
}
