#include "puzzle/view/items/GamePlane.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/PuzzleViews.h"
#include "services/audio/WwiseAudioManager.h"

Ref<GamePlane> GamePlane::CreatePlane(Vector3 position) {
  Ref<GamePlane> plane = PuzzleViews::SpawnAs<GamePlane>(PLANE_NAME);
  plane->Place()->SetPosition(position);
  return plane;
}

void GamePlane::Setup(int index, int directionCount) { _startAngle = index % std::max(directionCount, 1) * 90; }

// TODO: a glow on the target.
void GamePlane::MarkTargetHint(PuzzleBlockInstance&) {}

// TODO: the flight itself.
void GamePlane::StartFly(PuzzleBlockInstance&, Callback<void()> callback) {
  auto settings = EliminateConfiguration::Instance();
  PuzzleViews::After(settings->FlyDuration + settings->PlaneStayDelay, callback);
}

// TODO: the burst.
void GamePlane::PlayPopEffect() {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PaperPlaneHit);
  PuzzleViews::Despawn(Object());
}
