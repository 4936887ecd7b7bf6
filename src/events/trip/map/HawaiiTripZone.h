#pragma once

/// A part of the clouds over the map. HawaiiTripZoneRenderer shows how much of it is left.
class HawaiiTripZone : public Component {
 public:
  PROPERTY bool IsActive() const { return _isActive; }
  void SetIsActive(bool value) { _isActive = value; }
  void Reset();
  /// It lifts by itself: nobody waits for it.
  void Unlock(bool speedUp, Callback<void()> onComplete);

  float Alpha = 1;
  float AlphaVec = 0;  // how fast that changes

 protected:
  void OnWake() override;

 private:
  bool _isActive = true;
};
