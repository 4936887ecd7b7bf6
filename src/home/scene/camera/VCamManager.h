#pragma once
#include "engine/world/VirtualCamera.h"
#include "framework/RuntimeSingleton.h"

class DragVCamera2D;

/// Switches a story scene between the camera that the player drags and the camera that the story controls.
class VCamManager : public RuntimeSingleton<VCamManager> {
 public:
  enum class EVcam { DragCam = 5, StoryCam = 10 };  // the values are the cameras' priorities

  /// Returns true if a pointer is over the UI. The result is cached until the end of the frame.
  PROPERTY bool IspointerOverUI();
  void SwitchCamTo(EVcam vcam);
  void SetDragAvailable(bool needDrag);
  /// Gives the story camera a target. With `HardFollow` the camera follows it. Otherwise the camera goes to the
  /// target's current position and stays there.
  void SetFocusTarget(Ref<Transform> targetTrans, bool HardFollow, bool needSwitch, std::optional<float> camSize = {});

  Ref<VirtualCamera> DragVCam, StoryCam;
  Ref<Transform> CamFollower;

 protected:
  void OnWake() override;
  void OnLateFrame() override;

 private:
  std::optional<bool> _ispointerOverUi;
  Ref<DragVCamera2D> _dragCam2d;
};
