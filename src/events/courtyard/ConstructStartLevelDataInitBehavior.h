#pragma once
#include "ui/panels/PanelPart.h"

namespace engine {
class RichText;
}

/// On the panel before a level: the tokens that a win will pay.
class ConstructStartLevelDataInitBehavior : public PanelPart {
 public:
  std::vector<Ref<RichText>> AddCoinNumText;
  Ref<RichText> CountDownText;
  Ref<SceneObject> CountDownGo;
  Ref<SceneObject> DoubleNode;
  Ref<SceneObject> SingleNode;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  static constexpr float TimeRefreshDelta = 1;
  std::string _activityId;
  float _timeDelta = -1;
};
