#pragma once
#include "engine/motion/Curve.h"
#include "framework/RuntimeSingleton.h"
#include "puzzle/model/NodeType.h"

/// How pieces fall. Times are seconds, angles degrees, distances those of the board's layers.
class DroppingConfiguration : public RuntimeSingleton<DroppingConfiguration> {
 public:
  struct NodeDropDelay {
    ::NodeType NodeType{};
    float Delay = 0;
  };
  /// How far the view of this name leans in the wind.
  struct NodeInWindProperty {
    std::string name;
    float Distance = 0;
    float Rotate = 0;
  };

  float GetNodeDropDelay(NodeType type) const;
  /// A name without an entry gets the first one.
  NodeInWindProperty GetNodeInWindProperty(const std::string& name) const;

  // Falling and landing.
  float NodeDropAcc = 500;
  float NodeDropMaxVel = 1000;
  float NodeStartVel = 500;
  std::vector<NodeDropDelay> NodeDropDelays;
  float DitherDistance = 10;
  float DitherTime = 0.3f;
  Curve DitherCurve;
  float DroppingInDelay = 0.04f;
  float WeakenKey = 0.01f;
  float DropRotate = 10;
  Curve DroppingCurve;
  float AlphaFadeInDuration = 1;
  Curve AlphaFadeIn;

  // Wind.
  float WindAppearDelay = 1;
  float WindBetweenDelay = 5;
  float WindMoveSpeedPerBlock = 0.5f;
  float WindUnloadDelay = 2;
  Curve NodeMoveCurve;
  Curve NodeRotateCurve;
  float NodeAniTime = 0.7f;
  std::vector<NodeInWindProperty> nodeInWindProperty;

  // Teleports.
  float TeleportLeaveDistance = 1;
  float TeleportEnterDistance = 1;
  float PlayTeleportEnteringDistance = 0.5f;
  float PlayTeleportLeavingDistance = 0.5f;
  Curve TeleCurve;

  // Weights of a colour of which the start fill has placed too few, and too many.
  float HighRatio = 1.3f;
  float LowRatio = 0.7f;
};
