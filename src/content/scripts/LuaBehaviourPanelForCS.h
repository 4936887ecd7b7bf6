#pragma once
#include "content/scripts/LuaBehaviourPanel.h"

class PopPanelPureCSBase;

namespace Tessel::Lua {

/// The script component of a panel that is written in C++. Each call goes to the script first, then to the
/// PopPanelPureCSBase on the same object. The components that the prefab lists are for the C++ panel, and aren't passed
/// to the script.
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
  /// Passes nothing to the script, because the panel's controls belong to its C++ class.
  void InjectEnv() override;

 private:
  Ref<PopPanelPureCSBase> _pPanelCs;  // null after the panel was closed
  bool _isReady = false;
};

}  // namespace Tessel::Lua
