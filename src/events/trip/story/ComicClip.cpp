#include "events/trip/story/ComicClip.h"

#include "engine/motion/Director.h"
#include "events/trip/story/HawaiiTripComicManager.h"
#include "events/trip/story/HawaiiTripStoryManager.h"

Shared<ClipBehaviour> ComicClip::CreatePlayable(Ref<Director> director) const {
  auto behaviour = std::make_shared<ComicBehaviour>();
  behaviour->ComicId = Template.ComicId;
  behaviour->hasToPause = Template.hasToPause;
  behaviour->director = director;
  return behaviour;
}

void ComicBehaviour::OnGraphStart(Ref<Director>) { Log::Info("OnGraphStart"); }

void ComicBehaviour::ProcessFrame(float weight) {
  if (clipPlayed || weight <= 0) return;
  clipPlayed = true;
  HawaiiTripStoryManager::Instance()->SetComic(ComicId, director);
  pauseScheduled = hasToPause;
}

void ComicBehaviour::OnBehaviourPause() {
  const auto stories = HawaiiTripStoryManager::Instance();
  clipPlayed = false;
  // Pause only if the comic is still open. If the player has already closed it, nothing would resume the story.
  if (!std::exchange(pauseScheduled, false))
    stories->ToggleComicPanel(false);
  else if (HawaiiTripComicManager::Instance()->IsShowing(ComicId))
    stories->PauseTimeline(director);
}
