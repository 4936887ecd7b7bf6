#pragma once
#include "content/updates/BasicAssetHotUpdate.h"
#include "content/updates/IHotUpdateController.h"

/// The loading's handle on content updates. Making it brings the installed ones into force, and deletes the others.
/// When the game cannot start with them, it begins anew with what is built in: only a start that comes as far as the
/// next update can be cured.
class HotUpdateController : public Tracked,
                            public MarlowFramework::IHotUpdateController,
                            public MarlowFramework::IHotUpdateObserver {
 public:
  HotUpdateController();
  /// Once each time the game begins; the loading waits while IsPatching.
  void Start();
  /// The loading waits no longer. What still comes is installed for the next start.
  void GoOnWithout();
  /// It has left the loading's first question without an answer.
  bool IsServerSilent() const { return _isServerSilent; }
  /// All that the server offers is installed.
  bool IsUpToDate() const { return _isUpToDate; }
  bool IsUnderWay() const;
  float Progress() const;  // from 0 to 1
  /// For the scripts that run already, or since the loading has gone on without it.
  bool HasComeLate() const { return !_patchData.Empty(); }
  /// The game begins again from its first screen, with what has come late.
  void BeginAnew();
  bool NeedPatch(const HotUpdateVersionFileData& patch) override;
  void OnGetVersionInfoDone() override;
  /// Of one resource the later entry counts.
  void AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) override;
  /// What has come takes effect, and the scripts that waited for it run.
  void OnPatchDone() override;
  void OnDownLoadPatchProgress(int progress) override;
  void PrintHotfixPatchTest() {}

  bool IsPatching = false;

 private:
  void OnStartError(const std::string& name, const std::string& reason, const std::string& stack);
  void BringIntoForce();
  void WatchTheStart();
  void BeginBuiltIn();
  static void LoadFirstScene();

  void BroadCastLoadingProgress(int progress);

  Table<std::string, HotUpdateVersionPatchData> _patchData;  // by resource: what has come, until it is in force
  BasicAssetHotUpdate _basicAssetHotUpdate;
  bool _isBuiltIn = false;
  bool _isServerSilent = false;
  bool _isUpToDate = false;
};
