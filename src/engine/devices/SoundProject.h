#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Table.h"

namespace engine {

struct SoundFacts {
  std::string kind;  // all sounds of one kind can be stopped or muted together
  float volume = 1;
  bool loops = false;
  float reach = 0;       // distance at which it becomes silent; 0: the same volume everywhere
  float gap = 0;         // the sound isn't started again for this many seconds: 30 pops together would be too loud
  float apart = 0;       // minimum seconds between the starts of two sounds with this setting; the later one waits
  float fade = 0;        // seconds to fade out when it's stopped or paused
  std::string presses;   // for fanfares: the kind of sounds that is quieter while this sound plays, such as "Music"
  bool streams = false;  // decoded while it plays, for long loops; it may begin a moment late
  // Streamed music can be divided into sections. If it's stopped and started again, it doesn't begin at the first
  // section, but at the one after the section that was heard last.
  float opening = 0, strain = 0;  // seconds before the first section, and length of each section
};

enum class SoundSelection : uint8_t { Switch, InTurn, Random };

/// Selects one of several sounds or containers.
struct SoundContainer {
  SoundSelection pick = SoundSelection::Switch;
  /// Name of the variable that selects the item by its value. Each emitter has its own variable (a "switch"), or the
  /// whole game shares one (a "state").
  std::string group;
  std::vector<std::string> values;  // for each item, the value that selects it; any other value selects the first item
  std::vector<std::string> items;
};

enum class SoundActionType : uint8_t { Play, Stop, Pause, Resume, Mute, Unmute, Reset, Leave };

/// One action of an event. `target` is a sound or container on the object that has raised the event, or a kind of
/// sounds, such as "Music", on all objects.
struct SoundAction {
  SoundActionType act = SoundActionType::Play;
  std::string target;
};

/// All sounds, containers and events, from "Sounds/sounds.json". The name of a sound is the path of its file, and the
/// folder is its bank.
struct SoundProject {
  Table<std::string, SoundFacts> sounds;
  Table<std::string, SoundContainer> containers;
  Table<std::string, std::vector<SoundAction>> events;

  /// Throws JsonError if the text is invalid.
  static SoundProject Read(std::string_view text);
  static std::string_view BankOf(std::string_view sound) { return sound.substr(0, sound.find('/')); }
};

}  // namespace engine
