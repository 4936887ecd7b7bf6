#include "puzzle/model/targets/PuzzleTargetHandler.h"

#include "puzzle/play/run/PuzzleGameMain.h"

using LevelData::LevelTarget;

namespace {
template <class Targets>
auto* FindTarget(Targets& targets, GameTargetType type) {
  auto found = std::ranges::find(targets, type, &LevelTarget::Type);
  return found == targets.end() ? nullptr : &*found;
}
}  // namespace

void PuzzleTargetHandler::Init(const std::vector<LevelTarget>& targets, IPuzzleTargetHandlerOwner& owner) {
  _targets.insert(_targets.end(), targets.begin(), targets.end());
  _owner = &owner;
}

void PuzzleTargetHandler::AddSubTargetHandler(PuzzleTargetHandler& subHandler) {
  _subTargetHandlers.push_back(&subHandler);
}

std::vector<LevelTarget> PuzzleTargetHandler::GetTargets() const {
  std::vector<LevelTarget> all = _targets;
  for (const PuzzleTargetHandler* child : _subTargetHandlers)
    std::ranges::copy(child->GetTargets(), std::back_inserter(all));
  return PuzzleTargetHelper::Combine(all);
}

int PuzzleTargetHandler::GetTargetCounter(GameTargetType type) const {
  const LevelTarget* own = FindTarget(_targets, type);
  int count = own ? own->Count : 0;
  for (const PuzzleTargetHandler* child : _subTargetHandlers) count += child->GetTargetCounter(type);
  return count;
}

int PuzzleTargetHandler::GetRemainingTargetCount(GameTargetType type) const {
  const LevelTarget* own = FindTarget(_targets, type);
  const PuzzleTargetHandler* child = SubHandlerFor(type);
  return (own ? own->Count : 0) + (child ? child->GetRemainingTargetCount(type) : 0);
}

int PuzzleTargetHandler::GetTargetIndex(GameTargetType type) {
  if (_allTargetTypes.empty()) {
    for (const LevelTarget& target : GetTargets())
      if (target.Type != GameTargetType::DropOut) _allTargetTypes.push_back(target.Type);
  }
  auto found = std::ranges::find(_allTargetTypes, type);
  return found == _allTargetTypes.end() ? -1 : static_cast<int>(found - _allTargetTypes.begin());
}

bool PuzzleTargetHandler::ResponseFor(const PuzzleBlockInstance& block) const {
  return _owner && _owner->ResponseFor(block);
}

bool PuzzleTargetHandler::IsTargetsWillComplete() const {
  return std::ranges::all_of(_subTargetHandlers, &PuzzleTargetHandler::IsTargetsWillComplete) &&
         std::ranges::all_of(_targets, [this](const LevelTarget& target) {
           const auto* pending = _pendingTargets.Find(target.Type);
           return target.Count <= (pending ? std::ssize(*pending) : 0);
         });
}

bool PuzzleTargetHandler::IsTargetsComplete() const { return PuzzleTargetHelper::Compress(GetTargets()).empty(); }

bool PuzzleTargetHandler::ContainsDropOut() const {
  return FindTarget(_targets, GameTargetType::DropOut) ||
         std::ranges::any_of(_subTargetHandlers, &PuzzleTargetHandler::ContainsDropOut);
}

PuzzleTargetHandler* PuzzleTargetHandler::SubHandlerFor(GameTargetType type) const {
  if (_subTargetHandlers.empty()) return nullptr;
  // If the level has only one board, collectibles fall through all its regions and count for the last one.
  if (type == GameTargetType::DropCollect && PuzzleGameMain::PuzzleScene()->Boards().size() == 1)
    return _subTargetHandlers.back();
  bool exists = ActiveSubHandler >= 0 && ActiveSubHandler < std::ssize(_subTargetHandlers);
  return exists ? _subTargetHandlers[ActiveSubHandler] : nullptr;
}

void PuzzleTargetHandler::AddPendingTargetCount(GameTargetType type, const Tracked* trigger) {
  if (PuzzleTargetHandler* child = SubHandlerFor(type)) child->AddPendingTargetCount(type, trigger);
  if (FindTarget(_targets, type)) _pendingTargets[type].push_back(trigger);
}

bool PuzzleTargetHandler::IsWaitingFor(GameTargetType type, const Tracked* trigger) const {
  const auto* pending = _pendingTargets.Find(type);
  return (pending && std::ranges::count(*pending, trigger)) ||
         std::ranges::any_of(_subTargetHandlers,
                             [&](const PuzzleTargetHandler* child) { return child->IsWaitingFor(type, trigger); });
}

void PuzzleTargetHandler::PushPendingTargetCount(GameTargetType type, const Tracked* trigger) {
  // Search all children, not only the active one. While the piece was flying to its target, the level may have moved on
  // to another region.
  for (PuzzleTargetHandler* child : _subTargetHandlers) {
    if (!child->IsWaitingFor(type, trigger)) continue;
    child->PushPendingTargetCount(type, trigger);
    break;
  }
  auto* pending = _pendingTargets.Find(type);
  if (!pending) return;
  auto found = std::ranges::find(*pending, trigger);
  if (found == pending->end()) return;
  pending->erase(found);
  AddTargetCount(type, 1);
}

void PuzzleTargetHandler::AddTargetCount(GameTargetType type, int count) {
  if (PuzzleTargetHandler* child = SubHandlerFor(type)) child->AddTargetCount(type, count);
  if (LevelTarget* own = FindTarget(_targets, type)) own->Count = std::max(0, own->Count - count);
}

bool PuzzleTargetHandler::ChangeBlockStatusForTarget(GameTargetType type, const PuzzleBlockInstance& block,
                                                     int changeScore) {
  for (PuzzleTargetHandler* child : _subTargetHandlers)
    if (child->ChangeBlockStatusForTarget(type, block, changeScore)) return true;
  if (!ResponseFor(block)) return false;
  AddTargetCount(type, changeScore);
  return true;
}

std::vector<LevelTarget> PuzzleTargetHelper::Combine(const std::vector<LevelTarget>& targets) {
  std::vector<LevelTarget> combined;
  for (const LevelTarget& target : targets) {
    if (LevelTarget* same = FindTarget(combined, target.Type))
      same->Count += target.Count;
    else
      combined.push_back(target);
  }
  return combined;
}

std::vector<LevelTarget> PuzzleTargetHelper::Compress(const std::vector<LevelTarget>& targets) {
  std::vector<LevelTarget> open = targets;
  std::erase_if(open, [](const LevelTarget& target) { return target.Count <= 0; });
  return open;
}
