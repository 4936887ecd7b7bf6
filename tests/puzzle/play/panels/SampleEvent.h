// The panels and widgets of a live event for tests. They only record how they are called.
#pragma once
#include "events/StartLevelComponent.h"
#include "puzzle/play/panels/LevelPanelBases.h"

class SampleEventData : public LevelPanelData {};

class SamplePreSuccess : public PopPanelPreSuccessBase<SampleEventData> {};
class SampleAfterSuccess : public PopPanelAfterSuccessBase<SampleEventData> {};
class SampleStartTip : public PanelLevelStartTipBase<SampleEventData> {};

class SampleWidget : public StartLevelComponent<StartLevelComponentData> {
 public:
  void OnClose() override { Note("close"); }
  void OnClick() override {}
  void UiSlowUpdate() override {}
  void OnSettleAnim(Ref<Transform>) override { Note("settle"); }
  void PlayAnim(const std::string& state) override { Note(state); }

  static inline std::string notes;

 private:
  void Note(const std::string& what) { notes += what + std::to_string(SoringIndex) + " "; }
};

class SamplePendant : public SampleWidget, public IStartLevelPendant {};
