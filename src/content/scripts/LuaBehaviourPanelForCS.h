#pragma once
#include "content/scripts/LuaBehaviourPanel.h"

class PopPanelPureCSBase;

namespace Tessel::Lua {

/// Drives the compiled panel on its object, which hears each moment after the script instance. It collects nothing by
/// itself: the template lists the components that the panel asks for.
class LuaBehaviourPanelForCS : public LuaBehaviourPanel {
 public:
  void InitWithData(const ScriptTable& data) override;
  void OnEnterStart() override;
  void OnEnterComplete() override;
  void OnExitStart() override;
  void OnExitComplete() override;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void InjectEnv() override;

 private:
  Ref<PopPanelPureCSBase> _pPanelCs;  // none once it has left
  bool _isReady = false;
};

}  // namespace Tessel::Lua
