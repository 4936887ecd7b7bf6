#pragma once

/// The player's own choices. They stay on the device.
class UserSetting {
 public:
  static inline bool FreeSwitch = false;  // any two pieces may be swapped; for debugging, and never stored

  PROPERTY std::string Tag() const;
  /// Nothing to do.
  void Init() {}
  void InitFromUserData();
  void SaveAllData();
  void DeleteAllData();

  int Style = 0;
  int PanKind = 0;
  float MusicVolume = 1;  // 0 is off
  float SeVolume = 1;
  PROPERTY bool IsNotificationOn() const;
  void SetIsNotificationOn(bool value);

  // ---- Each choice's entry in the store: write it, read it, delete it.
  void SaveStyle();
  void InitStyle();
  void ClearStyle();
  void SavePanKind();
  void InitPanKind();
  void ClearPanKind();
  void SaveMusicVolume();
  void InitMusicVolume();
  void ClearMusicVolume();
  void SaveSeVolume();
  void InitSeVolume();
  void ClearSeVolume();
  void SaveIsNotificationOn();
  void InitIsNotificationOn();
  void ClearIsNotificationOn();

 private:
  bool _isNotificationOn = true;
};
