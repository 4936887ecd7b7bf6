#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// A name that players' saves, orders or tutorials refer to, and its meaning.
struct SavedName {
  std::string Name;        // "quest lobby_d1_floor"
  std::string Value;       // "day 0 of CH_Guestroom, 1 stars"
  std::string Place = {};  // "file:line" in today's content; empty for a released version

  /// Returns all names of today's content that saves, orders or tutorials can refer to.
  static std::vector<SavedName> Of(const Sources& sources, const std::vector<SheetTable>& tables);
  /// Returns the path of the text file that defines this level of the story.
  static std::string FileOfLevel(const std::string& assets, const std::string& name);
  /// Returns advice for error messages: what to do instead of deleting the thing with this name, or changing its
  /// meaning.
  static std::string AdviceFor(const std::string& name);
  /// Returns the place ("file:line") of this name in the hand-written sources, not in a generated file. If the name was
  /// deleted, returns the place of the thing that contained it, or the folder for its kind.
  std::string FindSource(const std::string& assets) const;
};

/// Returns the names of the story's levels, in their order. Empty if only a part of a game is built.
std::vector<std::string> LevelsOf(const Sources& sources);

}  // namespace content
