#pragma once
#include "content/scripts/LuaBehaviour.h"

namespace Tessel::Lua {

/// The behaviour of a panel. The scripts' UI manager calls these around its transitions.
class LuaBehaviourPanel : public LuaBehaviour {
 public:
  virtual void OnEnterStart();
  virtual void OnEnterComplete();
  virtual void OnExitStart();
  virtual void OnExitComplete();

 protected:
  void InitLocalLuaEnv() override;
  void SetActionsNull() override;

 private:
  ScriptFunction _onEnterStart, _onEnterComplete, _onExitStart, _onExitComplete;
};

}  // namespace Tessel::Lua
