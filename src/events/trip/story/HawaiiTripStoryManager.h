#pragma once
#include "framework/RuntimeSingleton.h"

namespace engine {
class Director;
}

/// Plays the trip's stories, which stand in its scene under their names. Meanwhile there are no bars and no drags.
class HawaiiTripStoryManager : public RuntimeSingleton<HawaiiTripStoryManager> {
 public:
  PROPERTY const Table<std::string, Ref<Director>>& StoryDic() { return GetStoryDic(); }
  const Table<std::string, Ref<Director>>& GetStoryDic();
  Ref<Director> GetStoryFromString(const std::string& name);
  /// One that still plays ends first. Without such a story it is complete at once.
  void PlayStoryFromString(const std::string& name, Callback<void()> onComplete);
  PROPERTY bool IsPlaying() const;
  void StopAllStorys();
  void OnStoryStart();
  void OnPlayableDirectorStopped(Ref<Director> director);
  // None: the active story's.
  void PauseTimeline(Ref<Director> director);
  void ResumeTimeline(Ref<Director> director);
  /// Who shows it goes on when it is closed.
  void SetComic(const std::string& comicId, Ref<Director> director);
  void ToggleComicPanel(bool shown);

  std::vector<Ref<Director>> Storys;
  Callback<void()> OnStoryComplete;
  Ref<Director> ActiveStoryPlayer;

 protected:
  void OnDisabled() override;

 private:
  void OnActiveStopped() { OnPlayableDirectorStopped(ActiveStoryPlayer); }
  Ref<Director> OrActive(Ref<Director> director) const { return director ? director : ActiveStoryPlayer; }

  Table<std::string, Ref<Director>> _storyDic;
};
