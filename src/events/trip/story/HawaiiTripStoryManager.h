#pragma once
#include "framework/RuntimeSingleton.h"

namespace engine {
class Director;
}

/// Plays the trip's stories. They are objects in the scene of the trip, and are found by their names. During a story
/// the status bar is hidden, and the player can't drag the map.
class HawaiiTripStoryManager : public RuntimeSingleton<HawaiiTripStoryManager> {
 public:
  PROPERTY const Table<std::string, Ref<Director>>& StoryDic() { return GetStoryDic(); }
  /// The first call also deactivates the objects of all stories.
  const Table<std::string, Ref<Director>>& GetStoryDic();
  Ref<Director> GetStoryFromString(const std::string& name);
  /// Stops the current story first. If there is no story with this name, calls `onComplete` at once.
  void PlayStoryFromString(const std::string& name, Callback<void()> onComplete);
  PROPERTY bool IsPlaying() const;
  void StopAllStorys();
  void OnStoryStart();
  void OnPlayableDirectorStopped(Ref<Director> director);
  // If `director` is null, both functions use the active story.
  void PauseTimeline(Ref<Director> director);
  void ResumeTimeline(Ref<Director> director);
  /// Opens a comic. When the player closes it, the story of `director` is resumed.
  void SetComic(const std::string& comicId, Ref<Director> director);
  /// Only writes a log message.
  void ToggleComicPanel(bool shown);

  std::vector<Ref<Director>> Storys;
  Callback<void()> OnStoryComplete;
  Ref<Director> ActiveStoryPlayer;

 protected:
  void OnDisabled() override;

 private:
  void OnActiveStopped() { OnPlayableDirectorStopped(ActiveStoryPlayer); }
  Ref<Director> DirectorOrActive(Ref<Director> director) const { return director ? director : ActiveStoryPlayer; }

  Table<std::string, Ref<Director>> _storyDic;
};
