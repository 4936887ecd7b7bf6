#include "home/story/screenplays/StoryClips.h"

#include "home/scene/ConstructManager.h"
#include "home/story/persons/PersonManager.h"

void TesselPlayableBehaviourBase::OnGraphStart(Ref<Director> director) { _director = director; }

void TesselPlayableBehaviourBase::OnBehaviourPlay() { OnBehaviourPlayInRuntime(); }

void TesselPlayableBehaviourBase::OnBehaviourPause() {
  if (_isBehaviourPlayed) OnBehaviourPauseInRuntime();
}

void TesselPlayableBehaviourBase::OnBehaviourPlayInRuntime() { _isBehaviourPlayed = true; }

void TesselPlayableBehaviourBase::OnBehaviourPauseInRuntime() {}

void ShowComicClip::OnBehaviourPlayInRuntime() {
  TesselPlayableBehaviourBase::OnBehaviourPlayInRuntime();
  ConstructManager::Instance()->ShowComic(ComicId, {this, &ShowComicClip::OnComicEnd}, "");
}

void ShowComicClip::OnBehaviourPauseInRuntime() {
  if (waitUtilEnd && !_isComicEnd && _director) _director->Pause();
}

void ShowComicClip::OnComicEnd(std::string) {
  if (!waitUtilEnd) return;
  _isComicEnd = true;
  if (_director) _director->Resume();
}

void PlayAnimationClip::OnBehaviourPlayInRuntime() {
  TesselPlayableBehaviourBase::OnBehaviourPlayInRuntime();
  if (Ref<Person> person = PersonManager::Instance()->AddPerson(personName)) person->PlayAnimation(animName);
}

void PrintLogClip::OnBehaviourPlayInRuntime() {
  TesselPlayableBehaviourBase::OnBehaviourPlayInRuntime();
  Log::Error("OnBehaviourPlay {}", logText);
}

void PrintLogClip::OnBehaviourPauseInRuntime() { Log::Error("OnBehaviourPause {}", logText); }

void PrintLogClip::OnPlayableDestroy() { Log::Error("OnPlayableDestroy {}", logText); }
