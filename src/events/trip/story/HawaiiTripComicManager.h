#pragma once
#include "framework/Singleton.h"

/// Opens the comics of the trip's stories, one at a time.
class HawaiiTripComicManager : public MarlowFramework::Singleton<HawaiiTripComicManager> {
 public:
  /// If another comic is open, this one is not shown, and `onFinish` is called at once.
  void ShowComic(const std::string& comicId, Callback<void(const std::string&)> onFinish);
  bool IsShowing(const std::string& comicId) const { return IsComicProcessing() && _comicId == comicId; }
  /// True while a comic is open. Also becomes false if the comic's panel is destroyed together with its scene, without
  /// a call of `onFinish`.
  PROPERTY bool IsComicProcessing() const { return static_cast<bool>(_panel); }

  bool IsComicSkiping = false;

 private:
  Ref<Transform> _panel;
  std::string _comicId;
};
