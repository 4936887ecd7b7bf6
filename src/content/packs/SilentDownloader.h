#pragma once
#include "engine/files/text/Xml.h"
#include "framework/SimpleSingleton.h"
#include "framework/scenes/ISceneSwitchListener.h"

class SilentPackInfo {
 public:
  void LoadInfo(XmlNode node);
  void SaveInfo(XmlNode element) const;

  std::string Key;
  std::string Url;
  std::string Md5;
  int64_t Size = 0;
  bool IsWwise = false;
};

/// Fetches files of packs while the player is at home and on Wi-Fi: one at a time, with pauses, without a word. What he
/// waits for comes without pauses, also during levels. The files lie in its folder, also across starts, until their
/// pack takes them over. The queue is not kept.
class SilentDownloader : public SimpleSingleton<SilentDownloader>, public Tessel::Construct::ISceneSwitchListener {
 public:
  struct Constant {
    PROPERTY static std::string LocalPath();
    PROPERTY static std::string PersistentFilePath();
    static constexpr const char* TimerKey = "SilentDownloaderTimer";
    static constexpr float TimerInterval = 30;
    static constexpr const char* KeyPrefix = "SilentPack_";  // before the bundle's name
  };

  void Init() override;
  void OnDestroy();
  void OnSceneEnter(const std::string& sceneName, const std::string& prevScene) override;
  void OnSceneExit(const std::string& sceneName, const std::string& nextScene) override;
  /// A file that is under way arrives all the same.
  void SetEnable(bool flag);

  /// Not when the key is queued or has a finished file, whatever its digest.
  void AddDownloadQueue(const std::string& key, const std::string& url, const std::string& md5, int64_t size,
                        bool isWwise);
  /// Also ends it when it is under way.
  void RemoveDownloadQueue(const std::string& key);
  /// The player has been told that it comes. It begins at once, but for what has just failed.
  void GoOn();
  /// Begins with the next file, unless one is under way.
  void OnTimerUpdate();
  /// Another download takes these bundles on.
  void LeaveTo(const std::vector<std::string>& bundles);
  /// Takes a file that has come.
  bool Keep(const SilentPackInfo& file, const std::string& fetched);
  /// Deletes a finished file that nobody will ask for any more.
  void Drop(const std::string& key);
  bool IsPackExist(const std::string& key, const std::string& md5) const;
  /// It is queued, there is Wi-Fi, and the latest attempt has not failed.
  bool IsComing(const std::string& key) const;
  /// Whether the file lies in that folder now, under its bundle's name.
  bool ExtractPack(const std::string& key, const std::string& targetFolder, bool isWwise);

  bool IsEnabled = false;
  bool HasFailed = false;  // the latest attempt, also one for which the player waited. The next one waits for the timer

 private:
  void CheckTimer();
  void Rest();
  bool MayWork() const;
  Routine StartDownload();
  Routine Fetch(SilentPackInfo file);
  void Forget(const std::string& key);
  bool IsQueued(const std::string& key) const;
  void LoadInfo();
  void SaveInfo() const;

  Table<std::string, SilentPackInfo> _packInfoDict;  // the finished ones
  std::vector<SilentPackInfo> _downloadQueue;
  Running _download;
  std::string _underWay;
  bool _isAwaited = false;
  float _restsUntil = 0;
};
