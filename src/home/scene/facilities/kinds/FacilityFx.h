#pragma once
#include "home/scene/facilities/FacilityRecords.h"

/// A facility that is drawn by an effect, such as steam or a fountain. The effect comes from the pool, unless the
/// facility is fixed (always looks the same).
class FacilityFx : public FacilityBase {
 public:
  using FacilityBase::LoadDrawObject;
  PROPERTY const std::string& fxName() const { return drawObjName; }
  /// Only stores the name. LoadDrawObject(name) also loads the effect.
  void SetFxName(const std::string& name) { drawObjName = name; }
  PROPERTY Ref<Tracked> DrawObject() const override;
  void SetDrawObject(Ref<Tracked> value) override;
  void LoadDrawObject(const std::string& objName) override;
  void InitWhenEnterConstruct() override;
  void DoBeforeDestroy() override;

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  void StartEffectIfDue();
  void OnFxEnd();

  AUTHORED Ref<FxObject> drawObject;
  bool _isFxDue = false;  // the effect should play; if the pool has none, StartEffectIfDue() tries again later
};

class FacilityFx_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
};
