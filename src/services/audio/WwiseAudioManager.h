#pragma once
#include "framework/Singleton.h"
#include "services/audio/WwiseConfig.h"

class AudioGameObject;

/// Plays all sounds and music. It loads the sound banks, changes the music and applies the player's sound settings.
class WwiseAudioManager : public MarlowFramework::Singleton<WwiseAudioManager> {
 public:
  /// Prefabs store these values as numbers, so their order must not change.
  // clang-format off
  enum class EventType {
    /*   0 */ ElementTap, ElementFall, ElementMatch, ElementMatch2, ElementMatch3, ElementMatch4, ElementMatch5,
              ElementMatch6, ElementMatch7, ElementMatch8,
    /*  10 */ ElementNoMatch, ElementToWall, LineBombCombo, PaperPlaneFly, PaperPlaneHit, RocketExplosion,
              BombExplosion, LineLineCombo, BombBombCombo, FlightFlightCombo,
    /*  20 */ LightningLightningCombo, LightningStart, LightningSpin, LightningBlast, PlayMainBgm, PlayMatchBgm,
              StopMainBgm, StopMatchBgm, Mute, UnMute,
    /*  30 */ PauseBgm, ResumeBgm, ReshuffleAppear, Reshuffle, StartBonusReplace, StartBonusFlight, Match3Counter,
              Match3GoalComplete, HammerHit, GoldFly,
    /*  40 */ LastGold, StarFly, BonusCreate, BonusMove, GoldCollection, StarAppear, BalanceCelebration, GoldObtain,
              TargetAppear, TargetDisappear,
    /*  50 */ BuyMoves, WoodenBox, ClickWoodenBox, ClickChain, ClickCracker, ClickJuice, ClickPizza, ClickHoney,
              ChainPop, CrackerPop,
    /*  60 */ CollectJuice, CollectPizza, SpreadHoney, PopHoney, ClickBulb, LightBulb, BulbExplode, PopIce,
              CollectPopsicle, Teleport,
    /*  70 */ UINormalButtonClick, UIAdvanceButtonClick, UICloseButtonClick, UIButtonCannotClick, UIPanelIn, UIPanelOut,
              UIDiamondPurchase, WallPaperAppear, WallPaperDisAppear, SceneSwitch,
    /*  80 */ Depreciate_Grass, Wind, WindEnd, StopPuzzleSFX, LevelWin, LevelStart, LevelLose, Login, UI_Login,
              GoalComplete,
    /*  90 */ UI_buttonClick_icon, UI_furnitureClick, UI_furnitureChoose, UI_lifeRecover, TaskComplete, TaskSchedule,
              QuestDisappear, NewQuest, GiftOpen, JigsawPuzzle,
    /* 100 */ JigsawPuzzleComplete, JigsawPuzzlePopup, JigsawPuzzleToAlbum, SFX_furnitureBuild, SFX_blueprintOn,
              SFX_blueprintOff, SFX_missionComplete, MissionComplete, SFX_cameraShutter, SFX_sceneSwitch,
    /* 110 */ SFX_sceneEnter, SFX_comicStart, SFX_dialogShow, SFX_comicEnd, SFX_pictureShow, ClickFrame, WallPaper,
              StopWallPaper, LastGoldStar, SpecialObtain,
    /* 120 */ Frame, StarsConsume, FurnitureChange, StarGuide, UI_BGM, buttonClick_high, UI_hint, noMoreMoves,
              bonusToPhoto, StopStarGuide,
    /* 130 */ UI_TapToContinue, SFX_mailDeliver, Match3Counter2, Match3Counter3, ResetGeneralCollect, UI_goldPurchase,
              FrameObtain, JuiceObtain, LastPizzaObtain, PizzaObtain,
    /* 140 */ StarObtain, ClickBuilding, lastBonusGoldCollect, BigHammerHit, ExchangeHandClick, ExchangeHand, JellyPop,
              JellyClick, TaskAppear, TaskDisAppear,
    /* 150 */ SwitchPage, ColorChange, ClickLockedOutdoor, ClickLockedIndoor, ResumeMainBgm, ResumeMatchBgm,
              PauseMainBgm, PauseMatchBgm, WaterDropClick, LauncherPop,
    /* 160 */ LaunchWaterDrop, WaterDropPop, GrassPop, UI_Pack, Drone2D, Drone3D, PhotoSlide, ClickPhoto, GainPhoto,
              CheckMark,
    /* 170 */ HeartRecoverLoop, StopHeartRecoverLoop, FoodBagPop1, FoodBagPop2, CherryPop, CrackerPop1, CrackerPop2,
              CrackerPop3, CrackerPop4, BrickPop,
    /* 180 */ DropBoxStartDrop, PaintBoxColor, PaintBoxPop, MusicBox1, MusicBox2, MusicBox3, SFX_ComicBrainPic,
              SFX_ComicSwitch, SFX_TaskReward, RocketMerge,
    /* 190 */ RocketCollect, BarBoosting, GiftCollect, TruckIn, TruckIdle, TruckOut, TruckOpen, JoinTheLeague, Fireshow,
              MedalSlipIn,
    /* 200 */ MedalFresh, RankingChange, PVPClaimReward, LeagueChange, RockDog, Pause_HawaiiBGM, Play_HawaiiBGM,
              Resume_HawaiiBGM, Stop_HawaiiBGM, HawaiiTrip_Unlock_1,
    /* 210 */ HawaiiTrip_Unlock_2, HawaiiTrip_StageChange, HawaiiTrip_SpringBuild, HawaiiTrip_HordeBuild,
              HawaiiTrip_PathBuild, HawaiiTrip_ForestBuild, HawaiiTrip_BeachBuild, HawaiiTrip_VoccanoBuild,
              HawaiiTrip_CarStart, HawaiiTrip_CarStop,
    /* 220 */ HawaiiTrip_CarMove, HawaiiTrip_CarMoveStop, HawaiiTrip_LornaLaugh, HawaiiTrip_HealthLose,
              HawaiiTrip_HealthEmpty, HawaiiTrip_HealthPurchase, HawaiiTrip_SceneSwitch, HawaiiTrip_CloudPop,
              HawaiiTrip_PrizeClaim, HawaiiTrip_GiftOpen,
    /* 230 */ HawaiiTrip_SpringHit, HawaiiTrip_HordeHit, HawaiiTrip_ForestHit, HawaiiTrip_BeachHit,
              HawaiiTrip_VoccanoHit, JigsawHit, JigsawMove, JigsawErase, WaterJellyClear, WaterJellyExtend,
    /* 240 */ tingyuan_youxiang_Xmas, tingyuan_tingyuandama_Xmas, tingyuan_jixuezhiwu_Xmas,
              lobby_weilan_loutifushou_Xmas, tingyuan_ludeng_Xmas, tingyuan_changyi_Xmas, tingyuan_dashu_Xmas,
              PopUpWindow_Open_Xmas, ExtraCoins_Hit_Xmas, GiftBoxShake_Hit_Xmas,
    /* 250 */ FurnitureShake_Hit_Xmas, ExtraCoins_Reduce_Xmas, FurniturePurchse_Comfirm_Xmas, StatusBar_Grow_Xmas,
              GiftBox_Popup_Xmas, BonusPack_Hit_Xmas, BonusPackPurchased_Hit_Xmas, LevelTips_Popup_Xmas,
              ExtraCoinsCollect_Show_Xmas, ExtraCoinsCollect_Collect_Xmas,
    /* 260 */ ExtraCoins_Trade_Xmas, FurnitureSelect_Open_Xmas, FurnitureSelect_Choose_Xmas, Login_stinger_Xmas,
              OpenningShow_stinger_Xmas, BotBoxAppear, PlayBotBoxEmptyIdle, PlayBotBoxFullIdle, BotBoxSpray, BotBoxHit1,
    /* 270 */ BotBoxHit2, BotBoxAppear2, BotBoxCollect, BotBoxDisappear, PlayBotBoxDispritedIdle, StopBotBoxEmptyIdle,
              StopBotBoxFullIdle, StopBotBoxDispritedIdle, PCornBoxHurt, PCornBoxPop,
    /* 280 */ PCornBarHurt, PCornBarPop, PopCornPop, GiftBox_Hit_LNY, PopUpWindow_Open_LNY, TokenCollect_Done_LNY,
              TokenCollect_Show_LNY, Play_TokenCollect_Fly_LNY, Stop_TokenCollect_Fly_LNY, PlayOpeningShow,
    /* 290 */ StopOpeningShow, StopBgm, PlayUiRopeClose, PlayUiRopeOpen, PlayUiCloud, FurnitureSelect_Open,
              UiFlowerStar, Play_Main_Unlock_Hawaii, Play_SuccessNode_Gift_Hawaii, None,
  };
  // clang-format on
  enum class BgmType { Match, Construct, HawaiiTrip, None };
  enum class BgmLevel { High, Common };
  enum class BgmDifficult { Difficult, Normal };

  struct BankState {
    WwiseConfig::BankName BankName = WwiseConfig::BankName::Global;
    std::string PkgName;  // package that contains the bank; empty: the bank is installed with the game
    bool HasLoadDlc = false;
    bool HasLoadBank = false;
    bool WantLoadBank = false;  // the bank was requested while its package was missing

    PROPERTY bool IsRemote() const { return !PkgName.empty(); }
  };

  // ---- Sounds.
  /// Plays a sound, unless the minimum interval since the last time isn't over.
  void PostEvent(EventType type);
  /// Plays a higher variant of the sound for a higher count. Only works for ElementMatch and Match3Counter. Plays
  /// nothing for all other types.
  void PostEvent(EventType type, int count);
  static std::optional<std::string> GetEventByType(EventType type);
  void SendAudioEvent(const std::string& eventName);
  void SendAudioEvent(const std::string& eventName, Ref<SceneObject> emitter);
  void SendAudioEvent(const std::string& eventName, Vector3 position);
  void SendAudioEvent(const std::string& eventName, const std::string& switchGroup, const std::string& switchState,
                      Ref<SceneObject> emitter);
  void SendAudioEvent(const std::string& eventName, const std::string& switchGroup, const std::string& switchState,
                      Vector3 position);
  // These functions take a sound source from the pool. The source returns to the pool after `time` seconds, or never if
  // `time` is 0 or less.
  Ref<AudioGameObject> GetAudioGameObject(Vector3 position, float time);
  Ref<AudioGameObject> GetAudioGameObject(Ref<SceneObject> follow, float time);

  // ---- Music.
  /// Plays the music, and loads and unloads the sound banks that this requires. Does nothing if this music is already
  /// playing, unless `isResume` is set.
  void PlayBgm(BgmType bgmType, bool isResume = false);
  void StopBgm();
  void PauseBgm();
  void SetBgmLevel(BgmLevel level);
  void SetBgmDifficult(BgmDifficult difficult);

  // ---- The player's sound settings.
  /// Pauses the music if the player has switched it off, but doesn't resume it. To resume it, call
  /// TryToTurnOnAllMusicAndSound().
  void ToggleMusicAndSound();
  void ForceCloseAllMusicAndSound();
  void TryToTurnOnAllMusicAndSound();

  // ---- Banks. No bank can be loaded before InitBankState(). InitGlobalBank(), EnterMatch(), EnterConstruct() and
  // ReloadAllDlc() call it themselves.
  void InitBankState();
  void InitGlobalBank();
  /// Loads the banks for a level, but plays no music.
  void EnterMatch();
  /// Unloads the bank for levels, but doesn't stop the music.
  void LeaveMatch();
  /// Loads the banks for the home and its unlocked regions, but plays no music.
  void EnterConstruct();
  /// Unloads the banks for the home, but doesn't stop the music.
  void LeaveConstruct();
  /// If the package of the bank is missing, ReloadAllDlc() will load the bank later.
  void TryToLoadBank(WwiseConfig::BankName bank);
  void TryToLoadBank(const std::string& bankNameStr);
  /// Unloads the bank, even if it was loaded more than once or its sounds are still playing.
  void TryToUnloadBank(WwiseConfig::BankName bank);

  // ---- Packages.
  /// True if the bank comes in a package and isn't installed with the game. The package may still be missing.
  static bool HasPack(WwiseConfig::BankName bank);
  static bool HasPack(const std::string& packName);
  /// Opens the package that contains the bank. Only then can TryToLoadBank() load the bank.
  void LoadDlc(WwiseConfig::BankName bank);
  /// Opens the packages of all banks, but loads no bank.
  void LoadAllDlc();
  /// Call this after packages were downloaded or replaced.
  void ReloadAllDlc();
  /// Does nothing.
  void CheckDlcInConstruct() {}
  /// Does nothing.
  void InitWwiseCheatTool() {}

  static inline bool IsUseFilePackage = true;
  static inline float AudioGameObjectDestroyTime = 5;  // lifetime of a sound source with a fixed position, in seconds
  Table<WwiseConfig::BankName, BankState> BankStateDic;

 protected:
  void OnDestroyed() override;

 private:
  void ChangeBgm(bool isResume, EventType play, EventType resume);
  Ref<AudioGameObject> SpawnEmitter(Ref<SceneObject> follow, float time);

  Asset<SceneObject> sAudioGameObject;
  BgmType _playingType = BgmType::None;
  bool _inited = false;
};
