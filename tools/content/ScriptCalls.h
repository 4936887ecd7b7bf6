#pragma once
#include <string>
#include <unordered_set>
#include <vector>

namespace content {

struct SourceFile;

/// Finds the calls of operations that nothing has: a misspelt name, or a template of C++ that scripts do not get, would
/// show itself only to the player who comes there.
class ScriptCalls {
 public:
  /// Knows the members of all types, of the script machine's own libraries, and what the scripts themselves name.
  explicit ScriptCalls(const std::vector<const SourceFile*>& scripts);

 private:
  struct Call {
    std::string name;
    int line;
  };
  struct Script {
    const SourceFile* file;
    std::vector<Call> calls;
  };
  Script Read(const SourceFile& file);

  std::unordered_set<std::string> _known;
};

}  // namespace content
