#include "home/scene/camera/VCamManager.h"

#include "events/ActivityUtil.h"
#include "home/scene/camera/DragVCamera2D.h"

void VCamManager::OnWake() {
  RuntimeSingleton::OnWake();
  DragVCam->Object()->SetActive(true);
  StoryCam->Object()->SetActive(false);
  DragVCam->Priority = static_cast<int>(EVcam::DragCam);
  StoryCam->Priority = static_cast<int>(EVcam::StoryCam);
  _dragCam2d = DragVCam->Object()->Get<DragVCamera2D>();
}

void VCamManager::OnLateFrame() { _ispointerOverUi.reset(); }

bool VCamManager::IspointerOverUI() {
  if (!_ispointerOverUi) _ispointerOverUi = ActivityUtil::IsPointerOverGameObject();
  return *_ispointerOverUi;
}

void VCamManager::SwitchCamTo(EVcam vcam) {
  if (vcam != EVcam::DragCam && vcam != EVcam::StoryCam) return;
  SetDragAvailable(vcam == EVcam::DragCam);
  if (vcam == EVcam::DragCam) DragVCam->Object()->SetActive(true);
  StoryCam->Object()->SetActive(vcam == EVcam::StoryCam);
}

void VCamManager::SetDragAvailable(bool needDrag) {
  if (_dragCam2d) _dragCam2d->CamInputControl = needDrag;
}

void VCamManager::SetFocusTarget(Ref<Transform> targetTrans, bool HardFollow, bool needSwitch,
                                 std::optional<float> camSize) {
  if (!HardFollow) CamFollower->SetPosition(targetTrans->Position());
  StoryCam->Follow = HardFollow ? targetTrans : CamFollower;
  if (camSize) StoryCam->LensSize = *camSize;
  if (needSwitch) SwitchCamTo(EVcam::StoryCam);
}
