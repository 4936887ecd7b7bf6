#pragma once
#include "home/scene/facilities/FacilityRecords.h"

/// A facility that is an effect: steam, a fountain. Unless it is fixed, that comes from the pool.
class FacilityFx : public FacilityBase {
 public:
  using FacilityBase::LoadDrawObject;
  PROPERTY const std::string& fxName() const { return drawObjName; }
  void SetFxName(const std::string& name) { drawObjName = name; }
  PROPERTY Ref<Tracked> DrawObject() const override;
  void SetDrawObject(Ref<Tracked> value) override;
  void LoadDrawObject(const std::string& objName) override;
  void InitWhenEnterConstruct() override;
  void DoBeforeDestroy() override;

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void SetVisibleImpl(bool pIsVisible, bool notUpdateIndex) override;

 private:
  void PlaceEffect();
  void OnFxEnd();

  AUTHORED Ref<FxObject> drawObject;
  bool _isFxDue = false;  // asked for and not ended: the pool may have refused it, or taken it away
};

class FacilityFx_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
};
