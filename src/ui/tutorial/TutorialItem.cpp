#include "ui/tutorial/TutorialItem.h"

void TutorialItem::Init(const TutorialConfigData& data) {
  if (data.Actions.empty()) throw std::invalid_argument("it has no action");
  Data = data;
  for (const std::string& config : Data.Conditions) _conditions.push_back(TutorialCondition::Create(config));
  for (const std::string& config : Data.Actions)
    _actions.push_back(TutorialAction::Create(config, Data.ID, static_cast<int>(_actions.size())));
}

void TutorialItem::Reset() {
  _actionIndex = 0;
  _isCancelled = false;
}

void TutorialItem::Start() {
  if (_actionIndex < std::ssize(_actions)) _actions[_actionIndex].Start();
}

void TutorialItem::Exit() {
  if (!Data.IsMainTutorial && _actions.size() > 1) _actions.back().Start();
}

void TutorialItem::Cancel() { _isCancelled = true; }

bool TutorialItem::CheckCondition(const GameTutorialEvent& e) const {
  return std::ranges::all_of(_conditions, [&](const TutorialCondition& each) { return each.CheckCondition(e); });
}

bool TutorialItem::OnGameEvent(const GameTutorialEvent& e) {
  if (!Data.IsMainTutorial) return !CheckCondition(e);
  while (!_isCancelled && _actionIndex < std::ssize(_actions)) {
    const int asked = _actionIndex;
    // Check `_actionIndex` again: OnGameEvent() may raise another event, which may already have started the next
    // action.
    if (!_actions[asked].OnGameEvent(e) || _actionIndex != asked || _isCancelled) break;
    ++_actionIndex;
    Start();
  }
  return _actionIndex == std::ssize(_actions);
}
