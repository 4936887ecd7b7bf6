#include "events/trip/story/HawaiiTripStoryManager.h"

#include "engine/motion/Director.h"
#include "events/trip/HawaiiTripSceneManager.h"
#include "events/trip/story/HawaiiTripComicManager.h"
#include "home/scene/camera/VCamManager.h"

const Table<std::string, Ref<Director>>& HawaiiTripStoryManager::GetStoryDic() {
  if (_storyDic.Count() > 0) return _storyDic;
  for (const auto& story : Storys) {
    story->PlayOnWake = false;
    story->Object()->SetActive(false);
    _storyDic.Set(story->Object()->Name(), story);
  }
  return _storyDic;
}

Ref<Director> HawaiiTripStoryManager::GetStoryFromString(const std::string& name) {
  const auto* story = GetStoryDic().Find(name);
  return story ? *story : nullptr;
}

void HawaiiTripStoryManager::PlayStoryFromString(const std::string& name, Callback<void()> onComplete) {
  const auto story = GetStoryFromString(name);
  if (!story) return onComplete();
  // Stop() calls the old OnStoryComplete, so set the new callback afterwards.
  if (ActiveStoryPlayer) ActiveStoryPlayer->Stop();
  std::exchange(OnStoryComplete, nullptr)();
  OnStoryComplete = std::move(onComplete);
  ActiveStoryPlayer = story;
  StopAllStorys();
  OnStoryStart();
  story->Stopped.Add({this, &HawaiiTripStoryManager::OnActiveStopped});
  story->Object()->SetActive(true);
  story->Play();
  if (!IsPlaying()) OnActiveStopped();  // the story was empty
}

void HawaiiTripStoryManager::StopAllStorys() {
  for (const auto& story : Storys) {
    story->Stop();
    story->Object()->SetActive(false);
  }
}

void HawaiiTripStoryManager::OnStoryStart() {
  HawaiiTripSceneManager::Instance()->HideAllUI(true);
  VCamManager::Instance()->SetDragAvailable(false);
}

void HawaiiTripStoryManager::OnPlayableDirectorStopped(Ref<Director> director) {
  if (director == ActiveStoryPlayer)
    Log::Info("OnPlayableDirectorStopped  {0} is now stopped.", director->Object()->Name());
  if (const auto map = HawaiiTripSceneManager::Instance()) map->HideAllUI(false);
  if (const auto cameras = VCamManager::Instance()) cameras->SetDragAvailable(true);
  director->Stopped.Remove({this, &HawaiiTripStoryManager::OnActiveStopped});
  director->Object()->SetActive(false);
  std::exchange(OnStoryComplete, nullptr)();
}

bool HawaiiTripStoryManager::IsPlaying() const {
  return ActiveStoryPlayer && (ActiveStoryPlayer->Playing() || ActiveStoryPlayer->Paused());
}

// Called when the player leaves the map.
void HawaiiTripStoryManager::OnDisabled() {
  if (ActiveStoryPlayer) ActiveStoryPlayer->Stop();
}

void HawaiiTripStoryManager::PauseTimeline(Ref<Director> director) {
  Log::Info("PauseTimeline");
  if (const auto story = DirectorOrActive(director)) story->Pause();
}

void HawaiiTripStoryManager::ResumeTimeline(Ref<Director> director) {
  Log::Info("ResumeTimeline");
  if (const auto story = DirectorOrActive(director)) story->Resume();
}

void HawaiiTripStoryManager::SetComic(const std::string& comicId, Ref<Director> director) {
  Log::Info("SetComic{0}", comicId);
  HawaiiTripComicManager::Instance()->ShowComic(
      comicId, [self = Ref<HawaiiTripStoryManager>(this), director](const std::string& finished) {
        Log::Info("OnStoryComicFinished{0}", finished);
        if (self) self->ResumeTimeline(director);
      });
}

void HawaiiTripStoryManager::ToggleComicPanel(bool shown) { Log::Info("ToggleComicPanel{0}", shown); }
