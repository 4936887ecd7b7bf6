#pragma once

/// One part of the clouds that cover the map. HawaiiTripZoneRenderer fades it in and out.
class HawaiiTripZone : public Component {
 public:
  PROPERTY bool IsActive() const { return _isActive; }
  void SetIsActive(bool value) { _isActive = value; }
  void Reset();
  /// Starts to fade out the clouds. Calls `onComplete` at once, not at the end.
  void Unlock(bool speedUp, Callback<void()> onComplete);

  float Alpha = 1;
  float AlphaVec = 0;  // current speed at which Alpha changes

 protected:
  void OnWake() override;

 private:
  bool _isActive = true;
};
