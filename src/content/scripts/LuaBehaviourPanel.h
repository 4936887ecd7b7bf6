#pragma once
#include "content/scripts/LuaBehaviour.h"

namespace Tessel::Lua {

/// The script component of a panel. The UI manager of the scripts calls these functions when the panel opens and
/// closes.
class LuaBehaviourPanel : public LuaBehaviour {
 public:
  virtual void OnEnterStart();
  virtual void OnEnterComplete();
  virtual void OnExitStart();
  /// Only tells the script. The UI manager then destroys the panel.
  virtual void OnExitComplete();

 protected:
  void InitLocalLuaEnv() override;
  void SetActionsNull() override;

 private:
  ScriptFunction _onEnterStart, _onEnterComplete, _onExitStart, _onExitComplete;
};

}  // namespace Tessel::Lua
