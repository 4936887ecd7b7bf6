#pragma once
#include "engine/motion/Curve.h"
#include "framework/RuntimeSingleton.h"

/// Settings for the movement and the look of pieces. Times are in seconds, angles in degrees, and distances in the
/// local space of the board.
class SwitchConfiguration : public RuntimeSingleton<SwitchConfiguration> {
 public:
  enum class TwistDirection { UpDown, LeftRight, LeftUp, RightUp, LeftDown, RightDown, Center };

  /// How far each corner of a piece is moved when it is distorted.
  struct TwistProperty {
    TwistDirection direction = TwistDirection::UpDown;
    Vector2 leftDown;
    Vector2 rightDown;
    Vector2 rightTop;
    Vector2 leftTop;
  };

  const TwistProperty* GetTwistProperty(TwistDirection direction) const;

  // Selecting and exchanging pieces. "Go" and "Src" mean the piece that was selected first, "Back" and "Dst" the piece
  // with which it is exchanged.
  float SwitchGoAniDuration = 0.3f;
  float SwitchBackAniDuration = 0.3f;
  float SwitchScaleSrc = 1.2f;
  float SwitchScaleDst = 0.8f;
  float DragXMinDistance = 50;
  float DragYMinDistance = 50;
  Curve SpeedCurveSrc;
  Curve SpeedCurveDst;
  float CannotSwitchBounceTime = 0.2f;
  Vector3 CannotSwitchBounceScale;
  Curve CannotSwitchBounceCurve;
  float SelectBoxDuration = 1.5f;
  float SelectBoxDurationForItem = 1.5f;
  bool FreeSwitch = false;  // any two cells can be exchanged, even without a match

  // Popping pieces.
  float EliminateTime = 0.3f;
  float EliminateEndScale = 0.25f;
  Curve EliminateScaleCurve;
  float EliminateDelayBeforeFade = 0.2f;
  float EliminateTimeForTargetNode = 0.3f;

  // Hints for the player.
  float IndicatedTime = 5;
  float HintTime = 1.5f;
  float HintSwitchMoveDistance = 10;
  float HintSwitchMaxScale = 1.3f;
  float HintStaticMaxRotateAngle = 5;
  Curve HintSwitchMoveCurve;
  Curve HintSwitchScaleCurve;
  Curve HintStaticRotateCurve;

  // Merging pieces to a special piece.
  float OutlineFadeTime = 0.5f;
  float TwistTotalTime = 0.4f;
  float EliminateTimeForMergeItem = 0.3f;
  float TwistUnMoveTime = 0.2f;
  float MergeStartScale = 0.4f;
  float MergeMaxScale = 1.2f;
  float MergeTimeFromStartToMax = 0.25f;
  float MergeTimeFromMaxToOne = 0.05f;
  std::vector<TwistProperty> twistProperty;

  // Flights of collected pieces to the target panel.
  float CollectTargetTime = 0.5f;
  float BezierControlDisX = 10;
  float BezierControlDisY = 10;
  int CurvePointCount = 100;
  Curve CollectTargetScaleCurve;
  Curve CollectTargetZCurve;
  Curve CreateWaterDropCurve;

  // Shadows and highlights.
  float ShadowBaseZ = 3500;
  float ShadowManOffsetZ = 100;
  float ShadowOffsetXRate = 0.01f;
  float ShadowOffsetYRate = -0.02f;
  float HighlightTime = 1;
  Curve ExtraImageAlphaCurve;
  Curve ExtraImageAlphaCurve1;

  // Shuffling the board.
  float ReShuffleInTime = 0.5f;
  float ReShuffleWaitTime = 0.5f;
  float ReShuffleOutTime = 0.5f;
  float ReShuffleRotate = 45;
  float ReShuffleFadeAlpha = 0.5f;
  float ReShuffleScaleY = 0.65f;
  float ReShuffleControlDis = 10;
  float ReShufflePanelTime = 5;
  Curve ReShuffleMoveCurve;
  Curve ReShuffleRotateCurve;

  // Settings of single kinds of pieces.
  float PopsicleIdleTime = 0.8f;
  float PopsicleMaxScale = 2;
  float PopsicleMinScale = 1;
  float PaintBezierControlDisX = 10;
  float PaintBezierControlDisY = 10;
  float PaintFlyTime = 0.5f;
  float BubbleFlyTime = 0.5f;
  float BubbleBezierControlDisX = 0;
  float BubbleBezierControlDisY = 4;
  float PopCornFlyTime = 0.5f;
  float PopCornBezierControlDisX = 0;
  float PopCornBezierControlDisY = 4;
  Vector3 PopCornGenerateOffset;
  float JupiterPopDelay = 0.5f;
  float JupiterPopGap = 0.2f;

  // The intense music starts after SwtichBGMTriggerCount matches in a cascade. The start and the end of a turn each
  // count as one step. After every CheckTurn steps, the game checks whether enough pieces have popped to continue the
  // intense music.
  int SwtichBGMTriggerCount = 4;
  int CheckTurn = 2;
  int KeepBGMNodeCount = 5;
  int KeepBGMItemCount = 1;
};
