#pragma once
#include "home/scene/facilities/FacilityRecords.h"

/// A facility that is drawn by sprites that never change. It can't be repaired.
class FacilitySimple : public FacilityBase {
 public:
  bool IsRepairable() const override;
  void DoFadeAlpha(float alpha, float duration) override;

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  AUTHORED std::vector<Ref<SpriteDrawing>> otherDrawObjects;
};

class FacilitySimple_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
  PROPERTY const std::vector<SpriteRendererData>& SpriteRendererDatas() const { return s0; }

  std::vector<SpriteRendererData> s0;
};
