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
  float reach = 0;       // how far from its emitter it is heard; with 0 everywhere, and from the middle
  float gap = 0;         // seconds in which it does not begin again: thirty pops at once are one pop, not a bang
  float apart = 0;       // it waits until this long after the last sound that has this too: steps are to be counted
  float fade = 0;        // seconds in which it goes when it is stopped or paused
  std::string presses;   // the kind that steps back while it is heard; it leads, and all else stays below it
  bool streams = false;  // a loop that is too long to be kept; it may begin a moment late
  // Of one that streams: a new start goes on with the strain after the last one heard.
  float opening = 0, strain = 0;  // seconds before the first strain, and of each
};

enum class SoundPick : uint8_t { Switch, InTurn, Random };

/// Stands for one of several sounds or containers.
struct SoundContainer {
  SoundPick pick = SoundPick::Switch;
  std::string group;                // of the emitter's switch, or else of a state
  std::vector<std::string> values;  // one for each item; the first item stands for all others too
  std::vector<std::string> items;
};

enum class SoundAct : uint8_t { Play, Stop, Pause, Resume, Mute, Unmute, Reset, Leave };

/// One thing that an event does: to a sound or container of its emitter, or to all sounds of a kind.
struct SoundAction {
  SoundAct act = SoundAct::Play;
  std::string target;
};

/// What there is to be heard, from "Sounds/sounds.json". A sound is named by its file, whose folder is its bank.
struct SoundProject {
  Table<std::string, SoundFacts> sounds;
  Table<std::string, SoundContainer> containers;
  Table<std::string, std::vector<SoundAction>> events;

  /// Throws JsonError.
  static SoundProject Read(std::string_view text);
  static std::string_view BankOf(std::string_view sound) { return sound.substr(0, sound.find('/')); }
};

}  // namespace engine
