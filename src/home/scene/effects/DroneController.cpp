#include "home/scene/effects/DroneController.h"

#include "engine/motion/Animator.h"
#include "framework/GameDebug.h"
#include "services/audio/WwiseAudioManager.h"

void DroneController::ShowAction(const std::string& actName, Callback<void()> complete) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::Drone3D);
  MarlowFramework::GameDebug::LogWrap("Animator name ====== " + actName);
  _complete = std::move(complete);
}

void DroneController::PlayEnd(int) {
  if (ani) ani->PlayState("idle");
  const Callback<void()> complete = std::exchange(_complete, {});
  Object()->Parent()->Destroy();
  complete();
}

void DroneController::OnDestroyed() {
  if (!Application::Quitting()) std::exchange(_complete, {})();  // the callback shows the facilities again
}
