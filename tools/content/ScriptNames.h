#pragma once
#include <string>
#include <unordered_set>
#include <vector>

namespace content {

struct SourceFile;

/// Finds the names that stand for nothing: a misspelt one, or a template of C++ that scripts do not get, would show
/// itself only to the player who comes there.
class ScriptNames {
 public:
  /// Knows the members of all types, of the script machine's own libraries, and what the scripts themselves name.
  explicit ScriptNames(const std::vector<const SourceFile*>& scripts);

 private:
  class Reader;
  std::unordered_set<std::string> _known;  // as somebody's member
  std::unordered_set<std::string> _globals, _modules;
};

}  // namespace content
