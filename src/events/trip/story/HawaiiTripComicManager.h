#pragma once
#include "framework/Singleton.h"

/// Opens the comics of the trip's stories, one at a time.
class HawaiiTripComicManager : public MarlowFramework::Singleton<HawaiiTripComicManager> {
 public:
  /// While another one is open, it counts as finished at once.
  void ShowComic(const std::string& comicId, Callback<void(const std::string&)> onFinish);
  bool IsShowing(const std::string& comicId) const { return IsComicProcessing() && _comicId == comicId; }
  /// A comic that went with its scene is not open any more, though it has never told of its end.
  PROPERTY bool IsComicProcessing() const { return static_cast<bool>(_panel); }

  bool IsComicSkiping = false;

 private:
  Ref<Transform> _panel;
  std::string _comicId;
};
