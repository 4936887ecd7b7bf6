/*
 * Looks up a resident's transition weights and turns a random draw into one of the shared state
 * objects. A weight's position in the list is the index of the state it stands for.
 */
#include "events/tower/dummies/DummyUtil.h"

#include "config/sheets/events/PocketDummyInfoSheet.h"
#include "events/tower/dummies/DummyBase.h"
#include "events/tower/dummies/DummyStates.h"
#include "framework/random/RandomUtility.h"

// In index order: both idle states and walking are equally likely, and talking is never due.
const std::vector<int> DummyUtil::NormalStates = {1, 1, 1, 0};

std::vector<int> DummyUtil::GetWeightConfigs(const DummyBase& dummy, int stateCode) {
  constexpr int Count = DummyStateBase::StateCount;
  const auto& row = dummy.DummyInfoData;
  // `Behaviour` is a flattened square table with one row per current state and one column per next
  // state. A table of another size is ignored as a whole.
  const bool known = row && row->Behaviour && row->Behaviour->size() == Count * Count && stateCode >= 0;
  if (!known || stateCode >= Count) return NormalStates;
  // With four states, walking (2) starts at entry 8 and uses entries 8 to 11.
  const auto first = row->Behaviour->begin() + stateCode * Count;
  return {first, first + Count};
}

int DummyUtil::GetWeightConfig(const DummyBase& dummy, int stateCode) {
  const auto& row = dummy.DummyInfoData;
  const bool known = row && row->Behaviour && stateCode >= 0 && stateCode < static_cast<int>(row->Behaviour->size());
  return known ? (*row->Behaviour)[stateCode] : 1;
}

const DummyStateBase& DummyUtil::GetRandomStateFrom(const std::vector<int>& weights) {
  switch (RandomUtility::RangeRandom(weights)) {
    case DummyStateBase::StateIdl2:
      return DummyStateIdl2::Ins;
    case DummyStateBase::StateWalk:
      return DummyStateWalk::Ins;
    case DummyStateBase::StateTalk:
      return DummyStateTalk::Ins;
    // Covers StateIdle and any result outside the known indices.
    default:
      return DummyStateIdle::Ins;
  }
}
