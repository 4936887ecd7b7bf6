#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Table.h"

namespace engine {

struct SoundFacts {
  std::string kind;  // sounds of a kind can be stopped or muted together
  float volume = 1;
  bool loops = false;
};

enum class SoundAct : uint8_t { Play, Stop, Pause, Resume, Mute, Unmute };

/// One thing that an event does: to a sound of its emitter, or to all sounds of a kind.
struct SoundAction {
  SoundAct act = SoundAct::Play;
  std::string target;
};

/// What there is to be heard, from "Sounds/sounds.json". A sound is named by its file, whose folder is its bank.
struct SoundProject {
  Table<std::string, SoundFacts> sounds;
  Table<std::string, std::vector<SoundAction>> events;

  /// Throws JsonError.
  static SoundProject Read(std::string_view text);
  static std::string_view BankOf(std::string_view sound) { return sound.substr(0, sound.find('/')); }
};

}  // namespace engine
