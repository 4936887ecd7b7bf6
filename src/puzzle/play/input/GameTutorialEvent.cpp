#include "puzzle/play/input/GameTutorialEvent.h"

#include "framework/MarlowEventManager.h"
#include "services/reports/Trackers.h"

const GameTutorialSelectNodeEvent GameTutorialSelectNodeEvent::Event;
const GameTutorialUserPowerDoneEvent GameTutorialUserPowerDoneEvent::Event;
const GameTutorialPopEvent GameTutorialPopEvent::Instance;
const GameTutorialIdleEvent GameTutorialIdleEvent::Instance;

void GameTutorialEvent::Raise() const {
  MarlowFramework::MarlowEventManager::instance()->Raise<GameTutorialEvent>(*this);
}

GameTutorialFinishEvent::GameTutorialFinishEvent(int tutorialId)
    : GameTutorialEvent(TutorialEventEnum::TutorialFinished), TutorialID(tutorialId) {
  Trackers::UserGuide(tutorialId);
}

void GameTutorialFinishDayPuzzleObtainedEvent::SendEvent(const std::string& dayId) {
  GameTutorialFinishDayPuzzleObtainedEvent(dayId).Raise();
}
