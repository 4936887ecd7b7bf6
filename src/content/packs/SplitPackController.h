#pragma once

/// Runs one download of packs, from the question to the rebuilt home.
class SplitPackController : public Tracked {
 public:
  enum class State { None, DownloadPackConf, DownloadPacks, Finish, Failed, DownloadAsk };

  /// Asks nobody, and never gives up what the home needs. Whoever starts it watches IsFinished: the action comes only
  /// when packs are off.
  void StartDownloadInLoading(Callback<void(bool)> onFinish = {});
  /// Asks the player first. The action learns whether the packs are there.
  void StartDownloadInGame(bool isForce, Callback<void(bool)> onFinish);
  PROPERTY bool IsFinished() const { return _state == State::Finish; }
  /// The sound packages are put in their place after the finish.
  PROPERTY bool AreSoundsReady() const { return _sounds.Done(); }
  /// The present state again does nothing. Any other ends a download, which goes on in the background.
  void SetState(State state);

  void OnRetry();
  void OnDownloadConfFinish(bool success);
  void OnDownloadPacksFinish(bool success);
  void OnDownloadProgress(float progress, int64_t finishedNum, int64_t totalNum);
  void OnPanelBeginDownloadClicked();
  void OnPanelCancelDownloadClicked();
  void BroadCastLoadingProgress(int progress, int64_t finishedNum, int64_t totalNum);

 private:
  void Start(State first, Callback<void(bool)> onFinish);
  void Ask();
  void DownloadPacks();
  void Finish();
  void BringPacksIntoForce();
  void RebuildHome();
  void TellOfFailure();
  void ShowError();

  State _state = State::None;
  bool _isGameLoading = false;
  bool _isForceDownload = false;
  std::vector<std::string> _downloadList;  // of bundles, each once
  Callback<void(bool)> _onDownloadFinished;
  Running _sounds;
};
