#pragma once
#include <string>
#include <vector>

#include "tools/content/SheetTables.h"

namespace content {

/// Something that players' saves, orders or lessons refer to, and what it means there.
struct SavedName {
  std::string Name;        // "quest lobby_d1_floor"
  std::string Value;       // "day 0 of CH_Guestroom, 1 stars"
  std::string Place = {};  // in today's content, as "file:line"; empty in a record

  /// Of all that today's content has.
  static std::vector<SavedName> Of(const Sources& sources, const std::vector<SheetTable>& tables);
  /// Where people draw a level of the main line.
  static std::string FileOfLevel(const std::string& assets, const std::string& name);
  /// What to do in place of taking such a thing away, or giving it another meaning.
  static std::string AdviceFor(const std::string& name);
  /// Where people write it, or what it stood in; if that has gone, too, their folder.
  std::string FindSource(const std::string& assets) const;
};

/// The names of the main line's levels, in their order; none when only a part of a game is built.
std::vector<std::string> LevelsOf(const Sources& sources);

}  // namespace content
