#include "puzzle/model/pops/PuzzlePoppingMethod.h"

PuzzlePoppingMethod::PuzzlePoppingMethod(int damage, NodeValue value, NodeType type, EliminateType poppingType)
    : Value(value), Type(type), PoppingType(poppingType), mDamage(damage) {}

void PuzzlePoppingMethod::AddStatuses(const IPoppableList& statuses) { _puzzleStatuses.AddRange(statuses); }

void PuzzlePoppingMethod::AddStatus(IPoppable* status) { _puzzleStatuses.Add(status); }

bool PuzzlePoppingMethod::CanPopNode() const { return true; }

bool PuzzlePoppingMethod::CanPopNeighbour() const {
  return Type == NodeType::Normal && PoppingType == EliminateType::PlayerClick;
}

bool PuzzlePoppingMethod::IsItemPoping() const {
  return PoppingType == EliminateType::Item || PoppingType == EliminateType::Power;
}

void PuzzlePoppingMethod::HadPop(PopableElementType type, PopResult result) {
  HadPoped.at(static_cast<size_t>(type)) = result;
}

PopResult PuzzlePoppingMethod::GetPopResult(PopableElementType type) const {
  return HadPoped.at(static_cast<size_t>(type));
}

void PuzzlePoppingMethod::ResetPopResult() { HadPoped.fill(PopResult::NotAppear); }
