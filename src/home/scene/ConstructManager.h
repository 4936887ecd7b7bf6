#pragma once
#include "engine/draw/Camera.h"
#include "framework/Singleton.h"
#include "home/progress/PuzzleResultToConstruct.h"

class HotUpdateController;

// TODO: the home's driver. So far it loads only what the first screens need, and knows no home.
class ConstructManager : public MarlowFramework::Singleton<ConstructManager> {
 public:
  ConstructManager();
  ~ConstructManager() override;
  /// The first call takes the long way, with updates, sheets and the player's data.
  void StartGameLoading(bool canSkipLoginOperations = false, Callback<void()> onComplete = {});
  bool IsFinishLoading() const;
  PROPERTY bool IsScreenplayBlock() const { return false; }  // TODO: a screenplay that holds the input answers.
  PROPERTY PuzzleResultToConstruct& PuzzleResult() { return _puzzleResult; }
  PROPERTY Ref<Camera> GameCamera() const { return nullptr; }

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  Routine Load(bool canSkipLoginOperations, Callback<void()> onComplete);
  static void BroadCastLoadingProgress(int progress);

  std::unique_ptr<HotUpdateController> _hotUpdateController;
  PuzzleResultToConstruct _puzzleResult;
  std::optional<std::string> _updateSuggestion;  // none while the server is being asked
  bool _finished = false;
};
