#pragma once
#include "framework/SimpleSingleton.h"
#include "services/ads/IADSystem.h"

namespace Tessel::Advertisement {

/// Videos for a reward. Where one is offered and what it gives is up to the scripts: Game/UpltvFunctions.lua.
class ADSystemManager : public SimpleSingleton<ADSystemManager> {
 public:
  using DelADCallback = Callback<void(std::string strAdUnitId, std::string strInfo)>;

  /// Runs before any update is in force.
  void Init() override;
  /// Forgets what it has read: an update may have brought other values.
  void ReadConfig();
  /// Makes the network anew.
  void InitADSystemSDK();
  PROPERTY Ref<IADSystem> CurrentAdSystem();
  bool IsMoPubADSDK() const;
  bool IsUpltvADSDK() const;

  // ---- What is offered.
  ScriptTable GetAbtConfig(E_ADType type);
  /// Empty, with a log line, when the file is missing or broken.
  std::string GetDefaultAdConfig(E_ADType type);
  /// Whether the player's level is high enough.
  bool CheckAdConfigCondition(E_ADType type);
  /// A new table each time; none for an empty text.
  ScriptTable ParseAdConfig(const std::string& config) const;
  /// Offers a gift for a video at home; true when its panel has opened.
  bool IsCanShowGiftAd();
  /// A new day begins with no video watched.
  void ClearNewDayADData();

  // ---- One video.
  bool HasRewardVideoReady(E_ADType type);
  void ShowRewardVideo(E_ADType type);
  /// Stays, and runs at every report of a reward: whoever pays does so once for each showing.
  void SetADGivenRewardCallback(DelADCallback callback);
  void SetADFailCallback(DelADCallback callback);

  // ---- What the network tells of it, for the reports.
  void OnADLoadSuccess();
  void OnADOpen();
  void OnAdAbandon();
  void OnADLoadFail();
  void OnAdGiven();

  E_ADSystemType CurrentADSystem = E_ADSystemType::TapsellPlus;
  Table<E_ADType, std::string> ADConfigConditionDict;
  DelADCallback DelADGivenRewardCallback;
  DelADCallback DelADFailCallback;
  /// Whether he still waits for the next video that is shown, and hears when there is none. Whoever says nothing always
  /// does.
  Callback<bool()> IsAwaited;

  // ---- The scripts' own. The gift is offered when the first is false, and the other two are true.
  bool _isLookAdWhenGame = true;
  bool _isGiftReadyInStart = false;
  bool _isSuccessPuzzle = false;
  bool _isInPuzzle = false;
  std::string _strAdReward1 = "1001";  // groups of bonuses
  std::string _strAdReward2 = "1002";
  std::string _StrSendAdNum;
  std::string StartLevelAdRewardGroupID = "1003";
  int FailLevelAdAddStepBonusID = 361001;
  int _CloseGiftMaxTimes = 0;  // a day

 private:
  enum class Response { Loaded, Opened, Rewarded, Abandoned, LoadFailed };
  void Report(Response response) const;

  std::unique_ptr<IADSystem> _currentADSystem;
  E_ADType _currentShowADType = E_ADType::None;
};

}  // namespace Tessel::Advertisement
