#pragma once
#include "engine/motion/Curve.h"
#include "framework/RuntimeSingleton.h"
#include "puzzle/model/NodeType.h"

/// Settings for falling pieces. Times are in seconds, angles in degrees, and distances in the local space of the board.
class DroppingConfiguration : public RuntimeSingleton<DroppingConfiguration> {
 public:
  struct NodeDropDelay {
    ::NodeType NodeType{};
    float Delay = 0;
  };
  /// How far a piece moves and turns in the wind. `name` is its NodeType as text.
  struct NodeInWindProperty {
    std::string name;
    float Distance = 0;
    float Rotate = 0;
  };

  float GetNodeDropDelay(NodeType type) const;
  /// Returns the first entry if no entry has this name.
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

  // Pieces that fall through a teleport. Distances are in cells. A piece moves TeleportEnterDistance into the entrance,
  // and then TeleportLeaveDistance out of the exit. TeleCurve is its size on the way in; on the way out, the curve runs
  // backwards. The teleport's effects start after the two Play… distances.
  float TeleportLeaveDistance = 1;
  float TeleportEnterDistance = 1;
  float PlayTeleportEnteringDistance = 0.5f;
  float PlayTeleportLeavingDistance = 0.5f;
  Curve TeleCurve;

  // When a board is filled at the start, a colour's weight is multiplied by HighRatio while it has fewer pieces than
  // its share, and by LowRatio while it has more.
  float HighRatio = 1.3f;
  float LowRatio = 0.7f;
};
