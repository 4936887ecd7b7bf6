// Bases of the panels that live events line up around a level. T is the class of their data; any other reads as none.
// When one has closed, the next of its line opens: the home's pop-ups never hear of it.
#pragma once
#include "puzzle/play/panels/LevelStartTipManager.h"
#include "puzzle/play/panels/SuccessPanelManager.h"
#include "ui/panels/PopPanelPureCSBase.h"

template <class T>
Shared<T> LevelPanelDataIn(const ScriptTable& luaData, const char* key) {
  return luaData ? std::dynamic_pointer_cast<T>(luaData.Get<Shared<LevelPanelData>>(key)) : nullptr;
}

template <class T>
class PopPanelPreSuccessBase : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override { SuccData = LevelPanelDataIn<T>(luaData, "SuccData"); }
  void UiOnExitComplete() override {
    SuccData = nullptr;
    SuccessPanelManager::Instance()->OpenNextSuccessPanel();
  }

  Shared<T> SuccData;
};

template <class T>
class PopPanelAfterSuccessBase : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override { SuccData = LevelPanelDataIn<T>(luaData, "SuccData"); }
  void UiOnExitComplete() override {
    SuccData = nullptr;
    SuccessPanelManager::Instance()->OpenNextAfterSuccessPanel();
  }

  Shared<T> SuccData;
};

template <class T>
class PanelLevelStartTipBase : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override { TipData = LevelPanelDataIn<T>(luaData, "TipData"); }
  void UiOnExitComplete() override {
    TipData = nullptr;
    LevelStartTipManager::Instance()->OpenNextTipPanel();
  }

  Shared<T> TipData;
};
