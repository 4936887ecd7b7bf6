// The stages of a live event. Only one stage is open at a time. When the last stage is completed, the event's run is
// completed, too.
#include "events/ActivityBase.h"
#include "Activity.pb.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "events/stages/ActivityStage.h"

void ActivityBase::InitStageList(Link<const Protocol::ActivityData> data) {
  auto rows = GetActStageConfig();
  DestroyStageList();
  if (!rows) return;
  for (int at = 0; at < static_cast<int>(rows->size()); ++at) {
    auto stage = std::make_unique<ActivityStage>();
    stage->Init(Enabled(), data && at < data->stagelist_size() ? &data->stagelist(at) : nullptr, *rows->at(at),
                {this, &ActivityBase::OnStageChanged});
    _stageList.push_back(std::move(stage));
  }
}

void ActivityBase::DestroyStageList() {
  for (const auto& stage : _stageList) stage->Destroy();
  _stageList.clear();
}

bool ActivityBase::UpdateStageList() {
  bool changed = false, earlierDone = true;
  for (const auto& stage : _stageList) {
    const bool wasEnabled = stage->Enabled();
    if (!IsOpen()) {
      stage->SetEnabled(false);
    } else {
      const bool done = stage->IsCompleted() || stage->IsRewarded();
      stage->SetEnabled(earlierDone && !done && stage->AllowEnable);
      earlierDone = earlierDone && done;
      if (done && stage == _stageList.back()) {
        _actState = EActivityState::Summary;
        ++CompletedTimes;
        changed = true;
      }
    }
    changed |= stage->Enabled() != wasEnabled;
  }
  return changed;
}

void ActivityBase::OnStageChanged(ActivityStageBase&) { Update(true, true); }

void ActivityBase::OnStageRewarded(ActivityStageBase&) {
  if (_actState == EActivityState::Summary && std::ranges::all_of(_stageList, &ActivityStageBase::IsRewarded))
    _actState = EActivityState::Rewarded;
}

void ActivityBase::MarkStagesRewarded(int64_t reached) {
  for (const auto& stage : _stageList) stage->SetIsRewarded(stage->Goal()->GoalQuantity() <= reached);
}

void ActivityBase::HandleMissedAttribEvent(const AttribEvent& e) {
  // First collect the open goals, then pass the change to them. If the change completes a goal, the next stage opens at
  // once. The goal of that stage must not count the same change.
  std::vector<Ref<ActivityGoalBase>> open;
  for (const auto& stage : _stageList)
    if (stage->Goal()->Enabled()) open.push_back(stage->Goal());
  for (const Ref<ActivityGoalBase>& goal : open)
    if (goal) goal->OnAttribEvent(e);
}

bool ActivityBase::StageEnabled() const { return _stageEnabled; }
void ActivityBase::SetStageEnabled(bool value) {
  _stageEnabled = value;
  for (const auto& stage : _stageList) {
    stage->AllowEnable = value;
    stage->SetEnabled(value);
  }
}

// ---- Progress and lists of stages.

int ActivityBase::StageCount() const { return static_cast<int>(_stageList.size()); }

Ref<ActivityStageBase> ActivityBase::GetStage(int stageId) const {
  auto stage = std::ranges::find(_stageList, stageId, [](const auto& one) { return one->StageId; });
  return stage == _stageList.end() ? nullptr : stage->get();
}

Ref<ActivityStageBase> ActivityBase::StageAt(int index) const {
  return index >= 0 && index < StageCount() ? _stageList[index].get() : nullptr;
}

int64_t ActivityBase::GetProgress(int index) const {
  auto stage = StageAt(index);
  return stage ? stage->Goal()->Progress() : 0;
}

int64_t ActivityBase::GetGoalQuantity(int index) const {
  auto stage = StageAt(index);
  return stage ? stage->Goal()->GoalQuantity() : 0;
}

int ActivityBase::GetProgressPercent(int index) const {
  const int64_t quantity = GetGoalQuantity(index);
  return quantity == 0 ? 0 : static_cast<int>(std::min<int64_t>(100, GetProgress(index) * 100 / quantity));
}

int64_t ActivityBase::GetTotalProgress() const {
  int64_t sum = 0;
  for (int at = 0; at < StageCount(); ++at) sum += GetProgress(at);
  return sum;
}

int64_t ActivityBase::GetTotalGoalQuantity() const {
  int64_t sum = 0;
  for (int at = 0; at < StageCount(); ++at) sum += GetGoalQuantity(at);
  return sum;
}

Ref<ActivityStageBase> ActivityBase::GetCompletedStage() const {
  for (const auto& stage : _stageList)
    if (stage->IsCompleted() && !stage->IsRewarded()) return stage.get();
  return nullptr;
}

std::vector<Ref<ActivityStageBase>> ActivityBase::GetAllCompletedStages() const {
  std::vector<Ref<ActivityStageBase>> waiting;
  for (const auto& stage : _stageList)
    if (stage->IsCompleted() && !stage->IsRewarded()) waiting.emplace_back(stage.get());
  return waiting;
}

Ref<ActivityStageBase> ActivityBase::GetLastRewardedStage() const {
  Ref<ActivityStageBase> last;
  for (const auto& stage : _stageList)
    if (stage->IsRewarded()) last = stage.get();
  return last;
}

bool ActivityBase::IsStageAllCompleteOrReward() const {
  return std::ranges::all_of(_stageList, [](const auto& stage) { return stage->IsRewarded() || stage->IsCompleted(); });
}
