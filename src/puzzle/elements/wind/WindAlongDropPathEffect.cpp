#include "puzzle/elements/wind/WindAlongDropPathEffect.h"

#include "engine/motion/tweens/Tweens.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/drops/DroppingConfiguration.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/effects/EffectLifetimes.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {

enum CellInWind { Source, Gate, End };  // values of a cell's EffectState

WindAlongDropPathEffect& OfLevel() { return LevelStore::Of<WindAlongDropPathEffect>(); }

const DroppingConfiguration& Settings() { return *DroppingConfiguration::Instance(); }

}  // namespace

// ---- Waves. In a wave, all groups of wind sources blow one after another.

void WindAlongDropPathEffect::PlayWindEffect(PuzzleSceneInstance& scene) {
  if (!PuzzleGameMain::Instance()->Level->Data()->IsNormalDropLevel) OfLevel().StartWaveIfDue(*scene.CurrentBoard());
}

void WindAlongDropPathEffect::SetWindEndTime() { OfLevel().sWindEndTime = Clock::Real(); }

void WindAlongDropPathEffect::ClearWindConfig() {
  if (!PuzzleGameMain::IsGamePlaying()) return;  // the level is over, and its wind no longer exists
  WindAlongDropPathEffect& own = OfLevel();
  for (const Shared<Wind>& wind : own._winds) wind->State = WindState::Death;
  own.Reset();
  own.sIsFirstWind = true;
  own._showingBoard = nullptr;
}

void WindAlongDropPathEffect::StartWaveIfDue(PuzzleBoard& board) {
  if (sIsPlayWind) return;
  InitWinds(board);
  if (std::exchange(sIsFirstWind, false))
    sWindEndTime = Clock::Real() + Settings().WindAppearDelay - Settings().WindBetweenDelay;
  if (_windSources.empty() || Clock::Real() - sWindEndTime < Settings().WindBetweenDelay) return;
  sIsPlayWind = true;
  sCurrentIndex = 0;
  TriggerNext();
}

void WindAlongDropPathEffect::InitWinds(PuzzleBoard& board) {
  if (std::exchange(_showingBoard, &board) == &board) return;
  _windSources.clear();
  auto groupOf = [](const BlockList& sources) { return sources.front()->WindGroupID; };
  for (PuzzleBlockInstance* block : board.Blocks()) {
    if (block->EffectState != Source) continue;
    auto group = std::ranges::lower_bound(_windSources, block->WindGroupID, {}, groupOf);
    if (group == _windSources.end() || groupOf(*group) != block->WindGroupID) group = _windSources.emplace(group);
    group->push_back(block);
  }
}

void WindAlongDropPathEffect::TriggerNext() {
  for (PuzzleBlockInstance* source : _windSources.at(sCurrentIndex)) WindStart(*source);
}

void WindAlongDropPathEffect::TryTriggerNext() {
  if (++sCurrentIndex < std::ssize(_windSources)) return TriggerNext();
  Reset();
}

void WindAlongDropPathEffect::Reset() {
  sIsPlayWind = false;
  _winds.clear();
  SetWindEndTime();
}

// ---- A single gust of wind.

Shared<WindAlongDropPathEffect::Wind> WindAlongDropPathEffect::AddWind(PuzzleBlockInstance& source,
                                                                       Vector2 startOffset) {
  auto wind = _winds.emplace_back(std::make_shared<Wind>());
  wind->CurrentBlock = wind->SourceBlock = &source;
  Ref<SceneObject> layer = source.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::NODE_UPPER_LAYER);
  Vector3 start =
      layer->GetTransform()->PointToWorld(source.SceneBlock->Centre + startOffset * GamePuzzleBoard::CellSize);
  wind->WindEffect = GamePuzzleEffect::PlayEffect(WIND_TRAIL_NAME, layer, start, 0);
  return wind;
}

void WindAlongDropPathEffect::WindStart(PuzzleBlockInstance& source) {
  PlayWindMoveAniamtion(AddWind(source, GetEdgePosition(source) / 2), source);
  Looks::Sound(WwiseAudioManager::EventType::Wind);
}

Vector2 WindAlongDropPathEffect::GetEdgePosition(const PuzzleBlockInstance& block) {
  const BlockList next = GetNextBlocks(block);
  if (next.empty()) return {};
  const FastVector2Int from = block.Coord - next.front()->Coord;
  return Vector2(from.x, from.y);
}

BlockList WindAlongDropPathEffect::GetNextBlocks(const PuzzleBlockInstance& block) {
  BlockList next;
  for (const DroppingPriority& out : block.DropOutPriority()) {
    PuzzleBlockInstance* neighbour = block.GetCoordNeighbour(out.Dir());
    bool leadsOn = neighbour && neighbour != &block && !neighbour->InvalidBlock;  // wind can't use teleports
    if (out.Priority() == DropPriorityType::High && leadsOn) next.push_back(neighbour);
  }
  return next;
}

void WindAlongDropPathEffect::PlayWindMoveAniamtion(Shared<Wind> wind, PuzzleBlockInstance& next) {
  float seconds = Settings().WindMoveSpeedPerBlock;
  Sequence step;
  if (wind->WindEffect)
    step.Append(
        tweens::MoveTo(wind->WindEffect, next.SceneBlock->Centre, seconds, Space::Local).Eased(EaseKind::Linear));
  else
    step.Pause(seconds);
  step.OwnedBy(next.SceneBlock->Object()).WhenComplete([self = Ref(this), wind, block = &next] {
    if (!self || wind->State == WindState::Death) return;
    PoppableInfluenceManager::DoInfluence(*block,
                                          {.InfluType = InfluenceType::Wind, .InfluSourceBlock = wind->CurrentBlock});
    self->WindDecide(wind, *block);
  });
}

void WindAlongDropPathEffect::WindDecide(Shared<Wind> wind, PuzzleBlockInstance& block) {
  wind->CurrentBlock = &block;
  if (block.EffectState == End && block.WindGroupID == wind->SourceBlock->WindGroupID) return WindEnd(wind);
  if (block.EffectState == Gate) return WindObstruct(*wind);
  WindMove(wind);
}

void WindAlongDropPathEffect::WindMove(Shared<Wind> wind) {
  BlockList next = GetNextBlocks(*wind->CurrentBlock);
  if (next.empty()) return WindEnd(wind);
  for (int way = 1; way < std::ssize(next); ++way) {
    Shared<Wind> branch = AddWind(*wind->CurrentBlock, {});
    branch->State = WindState::Move;
    PlayWindMoveAniamtion(branch, *next[way]);
  }
  wind->State = WindState::Move;
  PlayWindMoveAniamtion(wind, *next.front());
}

void WindAlongDropPathEffect::WindObstruct(Wind& wind) {
  wind.State = WindState::Obstruct;
  CheckAllObstruct();
}

// If all gusts are waiting at gates (cells where gusts wait for each other), lets them continue. Call this when a gust
// stops at a gate and when a gust ends.
void WindAlongDropPathEffect::CheckAllObstruct() {
  if (!IsAllObstruct()) return;
  std::vector<Shared<Wind>> waiting = _winds;
  for (const Shared<Wind>& wind : waiting) wind->State = WindState::Move;
  for (const Shared<Wind>& wind : waiting) WindMove(wind);
}

bool WindAlongDropPathEffect::IsAllObstruct() const {
  return std::ranges::all_of(_winds, [](const Shared<Wind>& wind) { return wind->State == WindState::Obstruct; });
}

void WindAlongDropPathEffect::WindEnd(Shared<Wind> wind) {
  EffectLifetimes::DespawnAfter(wind->WindEffect, Settings().WindUnloadDelay);
  wind->State = WindState::Death;
  std::erase(_winds, wind);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::WindEnd);
  if (_winds.empty()) return TryTriggerNext();
  CheckAllObstruct();
}
