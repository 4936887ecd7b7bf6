#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/core/types/TypeInfo.h"
#include "engine/files/assets/AssetSet.h"
#include "tools/content/EventDays.h"
#include "tools/content/SavedNames.h"
#include "tools/content/Sources.h"

namespace content {

class TextIds;

/// Reads scenes, templates, data assets, animations and sheets as the game will, against the types of this build. What
/// is wrong in them is logged as an error.
class Checker {
 public:
  explicit Checker(const Sources& sources);

  /// For a bundle, the others that its files refer to.
  Table<std::string, std::vector<std::string>> Needs;
  std::vector<SavedName> SavedNames;
  std::vector<EventDays> Events;

 private:
  struct Group {
    const SourceGroup* source;
    std::shared_ptr<AssetSet> assets;
  };
  void Tell(const std::string& problem) const;
  void AddGroup(const SourceGroup& source);
  void Check(const Group& group, const TextIds& texts);
  void CheckControlsOf(const Group& group, const SourceFile& file);
  void CheckPlacesOf(const Group& group, const SourceFile& file) const;
  std::shared_ptr<Tracked> Refer(const TypeInfo& type, const std::string& path);
  bool Unread(const TypeInfo& type);

  std::vector<Group> _groups;  // what is built in comes first
  std::vector<std::string> _unreadEndings;
  std::vector<const TypeInfo*> _unreadTypes;
  std::string _pressed;                         // the controls that scripts without a panel listen to
  std::vector<std::shared_ptr<Tracked>> _held;  // each file is read once
};

}  // namespace content
