#include "puzzle/view/Looks.h"

#include "engine/draw/Missing.h"
#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "framework/pools/PoolManager.h"

void Looks::Sound(WwiseAudioManager::EventType event) { WwiseAudioManager::Instance()->PostEvent(event); }

void Looks::Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop) {
  if (skeleton && !animation.empty()) skeleton->Play(animation, loop);
}

std::string Looks::NameFor(const std::vector<std::string>& names, int life) {
  return life >= 1 && life <= std::ssize(names) ? names[life - 1] : "";
}

void Looks::LogTooManyLives(int life, const Component& view) {
  LogMissing("look", Format("for {0} lives of {1}", life, PoolManager::GetPrefabName(view.Object())));
}
