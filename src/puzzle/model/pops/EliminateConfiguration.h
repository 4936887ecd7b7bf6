/*
 * Holds the tunable values for pops, blasts, item effects and flights, as plain data with
 * defaults. The two named lists are read through functions that copy the chosen entry into the
 * caller's variables; the other values are public members.
 */
#pragma once
#include "engine/motion/Curve.h"
#include "framework/RuntimeSingleton.h"

namespace engine {
// The declaration is enough because Sprite is only a template argument here. Code that uses
// members of a sprite needs its full header.
class Sprite;
}

// An entry that sets only its name keeps 0 for both numbers. The 50 and 1 in GetBlastProperty()
// apply only when the whole list is empty.
struct BlastProperty {
  std::string name;
  float forceDistance = 0;
  float forceReduceRate = 0;  // a blast's force is multiplied by this for each cell of distance after the first
};

// GetEliminateProperty() returns the three delays in this order, as stepDelay, delayBeforePop and
// delayBeforeUnlock. A delay that an entry leaves out stays 0.
struct EliminateProperty {
  std::string name;
  float delayByBlock = 0;
  float delayBeforeEli = 0;
  float unlockDelay = 0;
};

struct ItemAllEffectPropery {
  float WaitDelay = 0.5f;
  float WaitRay = 0.2f;
  float RaySpeed = 15;
  float RayDelay = 0.04f;
  float RayDoneDelay = 0.3f;
  float RayBeyondTargetDis = 10;
  Vector3 NodeOffset{0, 20, 0};
  float NodeOffsetTime = 0.1f;
  Vector3 NodeOffsetRotate{0, 0, -10};
  float NodeOffsetRotateTime = 0.1f;
  float NodePopDelay = 0.12f;
  float AllOtherItemScaleTime = 0.1f;
  float AllOtherItemMaxScale = 1.3f;
  Curve AllOtherItemScaleCurve;
  float PopDelay = 0.05f;
  float ALLALLSwitchTime = 1.4f;
};

struct ItemLineEffectProperty {
  float LineAreaDelayBetweenDir = 0.5f;
  float LineAreaDelayBeforeMissileAppear = 0.1f;
  float LineAreaDelayBetweenLine = 0.02f;
  float LineLineDelayBeforeMissileAppear = 0.7f;
};

/// Settings from the designers: the timing of pops, and the animations that pops cause.
class EliminateConfiguration : public RuntimeSingleton<EliminateConfiguration> {
 public:
  /// Both functions use the first entry if `name` is not in the list.
  void GetEliminateProperty(const std::string& name, float& stepDelay, float& delayBeforePop,
                            float& delayBeforeUnlock) const;
  // Both values are written in every case, so the caller doesn't have to set them first. The
  // caller isn't told whether the name was found.
  void GetBlastProperty(const std::string& name, float& externalForceDis, float& externalForceReduceRate) const;

  float TotalBlastTime = 0.3f;
  float TotalSwingDistance = 100;
  Vector3 BlastMaxRotation{0, 0, 20};
  float DelayBeforeBlastFade = 0.27f;
  float BlastUnpopTime = 0.4f;
  float BlastUnpopPullDis = 10;
  Curve BlastPostionCurve;
  Curve BlastScaleCurve;
  Curve BlastUnpopPosCurve;
  // The order matters: the first entry also serves all unknown names, and of two entries with the
  // same name the first one wins.
  std::vector<BlastProperty> blastProperty;
  // Follows the same rules as blastProperty. Moving another entry to the front changes the timing
  // of every pop whose name isn't listed.
  std::vector<EliminateProperty> eliProperty;

  Asset<Sprite> PlaneNormalSprite;
  Asset<Sprite> PlanePoppingSprite;
  // A scale of 1 leaves the size as it is, so these defaults have no visible effect until a
  // setting changes them.
  Vector3 PlanePoppingScale{1, 1, 1};
  float PlanePoppingScaleDuration = 0;
  float PlanePoppingScaleBackDuration = 0;
  float HitDelayTime = 0.1f;
  float PlaneStayDelay = 0.1f;
  float HitTargetHintDelay = 0;
  float OriginalAngle = 30;
  float OriginalRidius = 50;
  float FlyDuration = 2;
  float FlyControlAngle = 10;
  float FlyControDistance = 10;
  float FlyControProssibility = 0.5f;
  int FlyLineCount = 100;
  Curve FlyCurve;
  Curve FlyProgressCurve;
  std::vector<Vector2> ControlPoint{{0.33f, 50}, {0.33f, 50}};

  float GrassAnimationTime = 0.3f;
  float WallPaperMoveOneBlockTime = 0.3f;
  float WallPaperFadeOutTime = 0.5f;
  Curve WallPaperFadeOutCurve;
  ItemAllEffectPropery ItemAllEffectProperty;
  ItemLineEffectProperty LineEffectProperty;
  // Empty by default, so a reader has to check the size before it takes an entry.
  std::vector<float> EFFCrackerDisappearDelay;
  float LineSpeedAccelerate = 1.1f;
  float AreaPopEffectDelay = 0.3f;
  float FoamLeaveBlockDelay = 0.3f;
  float LineDestroyDelay = 1;
  Curve WaterDropCurve;
  float JigsawBoardScale = 1.5f;
  float JigsawBoardPopDelay = 1;
  int JigsawBoardHighlight = 50;
  float SpreadingIceDuration = 0.4f;
  float BubbleWaitMin = 0.25f;
  float BubbleWaitMax = 0.45f;
  float BubbleMoveDuration = 0.3f;
  float SpreadingIceFXDelay = 1;
  float SuperGunShootInterval = 0.25f;
  float SuperGunBubbleGenerateInterval = 0.2f;
  float SuperGunChangeTargetInterval = 0.3f;
};
