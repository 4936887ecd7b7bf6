#include "engine/motion/Timeline.h"

namespace engine {

void ClipBehaviour::OnGraphStart(Ref<Director>) {}
void ClipBehaviour::ProcessFrame(float) {}

float Timeline::WholeLength() const {
  float length = Length;
  for (const TimelineTrack& track : Tracks)
    for (const Shared<TimelineClip>& clip : track.Clips)
      if (clip) length = std::max(length, clip->Start + clip->Length);
  return length;
}

}  // namespace engine
