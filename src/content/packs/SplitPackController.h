#pragma once

// TODO: runs one download of packs. So far packs are off, and it only puts the installed sounds in their place.
class SplitPackController {
 public:
  void StartDownloadInLoading();
  void StartDownloadInGame(bool, Callback<void(bool)> onFinished) { onFinished(true); }
  PROPERTY bool IsFinished() const { return _sounds.Done(); }

 private:
  Running _sounds;
};
