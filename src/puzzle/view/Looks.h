#pragma once
#include "engine/draw/Missing.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class SkeletonImage;
}

/// What the views of pieces and layers share. A silent view has no pictures, so all of it takes none.
namespace looks {

inline void Sound(WwiseAudioManager::EventType event) { WwiseAudioManager::Instance()->PostEvent(event); }

/// From its start. An empty name plays nothing.
void Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop = false);

/// The first entry is for one life. Empty for a life without one.
std::string_view NameFor(const std::vector<std::string>& names, int life);

/// For what must show something: a level may give more lives than there are entries, and gets the last then.
template <class Look>
Look ForLife(const std::vector<Look>& entries, int life, const Component& view) {
  if (entries.empty()) return {};
  if (life <= std::ssize(entries)) return entries[std::max(life, 1) - 1];
  std::string_view name = view.Object()->Name();
  LogMissing("look", Format("for {0} lives of {1}", life, name.substr(0, name.find(' '))));
  return entries.back();
}

}  // namespace looks
