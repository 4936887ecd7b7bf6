#pragma once
#include "engine/world/VirtualCamera.h"
#include "framework/RuntimeSingleton.h"

class DragVCamera2D;

/// Switches a story scene between the camera that the player drags and the one that the story leads.
class VCamManager : public RuntimeSingleton<VCamManager> {
 public:
  enum class EVcam { DragCam = 5, StoryCam = 10 };  // their priorities

  /// Asked once a frame.
  PROPERTY bool IspointerOverUI();
  void SwitchCamTo(EVcam vcam);
  void SetDragAvailable(bool needDrag);
  /// Without HardFollow the story camera heads for where the target stands now, and stays there.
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
