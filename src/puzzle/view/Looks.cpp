#include "puzzle/view/Looks.h"

#include "engine/motion/skeletons/SkeletonImage.h"

void looks::Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop) {
  if (skeleton && !animation.empty()) skeleton->Play(animation, loop);
}

std::string_view looks::NameFor(const std::vector<std::string>& names, int life) {
  return life >= 1 && life <= std::ssize(names) ? names[life - 1] : std::string_view();
}
