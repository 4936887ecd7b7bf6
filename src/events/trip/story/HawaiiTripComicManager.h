#pragma once
#include "framework/Singleton.h"

/// Opens the comics of the trip's stories, one at a time.
class HawaiiTripComicManager : public MarlowFramework::Singleton<HawaiiTripComicManager> {
 public:
  /// Opens a comic, and calls `onFinish` when it ends. If another comic is already open, only calls `onFinish`.
  void ShowComic(const std::string& comicId, Callback<void(const std::string&)> onFinish);
  bool IsShowing(const std::string& comicId) const { return IsComicProcessing() && _comicId == comicId; }
  /// True while a comic is open. If the comic's panel is destroyed together with its scene, this becomes false without
  /// a call of `onFinish`.
  PROPERTY bool IsComicProcessing() const { return static_cast<bool>(_panel); }

  bool IsComicSkiping = false;

 private:
  Ref<Transform> _panel;
  std::string _comicId;
};
