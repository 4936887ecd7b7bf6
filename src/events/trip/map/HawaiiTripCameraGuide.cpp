#include "events/trip/map/HawaiiTripCameraGuide.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/motion/tweens/Easing.h"
#include "events/trip/HawaiiTripCommandSystem.h"
#include "events/trip/HawaiiTripSceneManager.h"
#include "events/trip/map/HawaiiTripCar.h"
#include "events/trip/story/HawaiiTripStoryManager.h"
#include "home/scene/camera/DragVCamera2D.h"
#include "home/scene/camera/VCamManager.h"

void HawaiiTripCameraGuide::OnLateFrame() {
  const auto map = HawaiiTripSceneManager::Instance();
  const auto cameras = VCamManager::Instance();
  const bool led = std::exchange(_controlsCamera, map->IsUIHidden());
  if (!_controlsCamera && !led) return;
  cameras->SetDragAvailable(
      !_controlsCamera);  // repeated every frame, because the end of a story allows dragging again
  if (!_controlsCamera) return;
  const auto drag = cameras->DragVCam, story = cameras->StoryCam;
  if (!led) story->LensSize = drag->LensSize;  // keeps the player's zoom, unless a story changes it
  if (!HawaiiTripStoryManager::Instance()->IsPlaying())
    cameras->CamFollower->SetPosition(map->GetHawaiiTripCar()->GetTransform()->Position());
  // False while the curtain between the scenes hides the map. The camera then jumps instead of gliding.
  const bool isSeen = HawaiiTripCommandSystem::Instance()->AllowSlow();
  const float seconds = isSeen ? smoothTime : 0;
  drag->LensSize = SmoothDamp(drag->LensSize, story->LensSize, _zoomSpeed, seconds, Clock::Delta());
  drag->Object()->Get<DragVCamera2D>()->StepTowards(cameras->CamFollower->Position(), seconds);
}
