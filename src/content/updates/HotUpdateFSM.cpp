#include "content/updates/HotUpdateFSM.h"

#include "content/updates/HotUpdateFSM_DownResources.h"
#include "content/updates/HotUpdateFSM_DownloadVersion.h"

namespace MarlowFramework {
namespace {

using enum EUpdateStep;

constexpr std::pair<EUpdateStep, EUpdateStep> StepTransitions[] = {
    {UPDATE_STEP_INIT, UPDATE_STEP_DOWN_VERSION_FILE},
    {UPDATE_STEP_DOWN_VERSION_FILE, UPDATE_STEP_DOWN_RESOURCE_FILES},
    {UPDATE_STEP_DOWN_RESOURCE_FILES, UPDATE_STEP_COPY_RESOURCE_FILES},
    {UPDATE_STEP_COPY_RESOURCE_FILES, UPDATE_STEP_FINISHED},
    {UPDATE_STEP_INIT, UPDATE_STEP_FINISHED},
    {UPDATE_STEP_DOWN_VERSION_FILE, UPDATE_STEP_FINISHED},
    {UPDATE_STEP_DOWN_VERSION_FILE, UPDATE_STEP_FAIL},
    {UPDATE_STEP_DOWN_RESOURCE_FILES, UPDATE_STEP_FAIL},
    {UPDATE_STEP_FAIL, UPDATE_STEP_FINISHED},
};

}  // namespace

HotUpdateFSM::HotUpdateFSM() = default;
HotUpdateFSM::~HotUpdateFSM() = default;

void HotUpdateFSM::Init() {
  Keep(std::make_unique<HotUpdateFSM_Init>(*this));
  Keep(std::make_unique<HotUpdateFSM_DownloadVersion>(*this));
  Keep(std::make_unique<HotUpdateFSM_DownResources>(*this));
  Keep(std::make_unique<HotUpdateFSM_OverrideVersion>(*this));
  Keep(std::make_unique<HotUpdateFSM_Finish>(*this));
  Keep(std::make_unique<HotUpdateFSM_Fail>(*this));
  for (auto [from, to] : StepTransitions) AddTransition(from, to);
}

void HotUpdateFSM::Keep(std::unique_ptr<HotUpdateFSMBase> state) {
  // Add the state to this list first. If AddState() throws, the machine must not refer to a destroyed state.
  _states.push_back(std::move(state));
  AddState(_states.back().get());
  mTranstions.emplace_back(_states.back()->GetUniqueId());
}

void HotUpdateFSM::AddTransition(EUpdateStep from, EUpdateStep to) {
  const int target = static_cast<int>(to);
  _states.at(static_cast<int>(from))->AddTransition(&GetTransition(target), _states.at(target).get());
}

const FSMTransition& HotUpdateFSM::GetTransition(int id) const { return mTranstions.at(id); }

void HotUpdateFSM::Start() { mCurrentState->DoBeforeEntering(this); }

void HotUpdateFSM::Update() {
  mCurrentState->Reason(this);
  mCurrentState->Act(this);
}

void HotUpdateFSM::TransitionTo(EUpdateStep step) { PerformTransition(&GetTransition(static_cast<int>(step)), this); }

bool HotUpdateFSM::IsInState(EUpdateStep step) const { return mCurrentStateID == static_cast<int>(step); }

}  // namespace MarlowFramework
