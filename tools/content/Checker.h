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

/// Reads scenes, templates, data assets, animations and sheets with the game's own loaders and the types of this build.
/// Logs an error for each problem.
class Checker {
 public:
  explicit Checker(const Sources& sources);

  /// For each bundle, the other bundles that its files refer to.
  Table<std::string, std::vector<std::string>> Needs;
  std::vector<SavedName> SavedNames;
  std::vector<EventDays> Events;

 private:
  struct Group {
    const SourceGroup* source;
    std::shared_ptr<AssetSet> assets;
  };
  void LogProblem(const std::string& problem) const;
  void AddGroup(const SourceGroup& source);
  void Check(const Group& group, const TextIds& texts);
  void CheckControlsOf(const Group& group, const SourceFile& file);
  void CheckPanelLayout(const Group& group, const SourceFile& file) const;
  std::shared_ptr<Tracked> FindReferredAsset(const TypeInfo& type, const std::string& path);
  void AddStubLoader(const TypeInfo& type);

  std::vector<Group> _groups;  // the first is the content that is built in
  std::vector<std::string> _unreadEndings;
  std::vector<const TypeInfo*> _unreadTypes;
  /// The controls that are used by scripts without a panel of their own. These controls may belong to any panel.
  std::string _pressed;
  std::vector<std::shared_ptr<Tracked>> _held;  // keeps the assets alive, so that each file is read only once
};

}  // namespace content
