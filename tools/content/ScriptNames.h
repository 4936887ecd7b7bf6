#pragma once
#include <string>
#include <unordered_map>
#include <unordered_set>

namespace content {

struct Sources;

/// Finds the names that stand for nothing: a misspelt one, or a template of C++ that scripts do not get, would show
/// itself only to the player who comes there.
class ScriptNames {
 public:
  /// Knows what the program has, as NamesOfProgram tells it, and what the scripts themselves name.
  ScriptNames(const Sources& sources, const std::unordered_set<std::string>& program);

 private:
  class Reader;
  bool HasGlobal(const std::string& name) const;
  bool HasPanel(const std::string& name) const;
  const std::unordered_set<std::string>& _program;
  std::unordered_set<std::string> _known;  // as somebody's member
  std::unordered_set<std::string> _globals;
  std::unordered_set<std::string> _panels;  // by their templates
  std::unordered_map<std::string, const Reader*> _modules;
};

}  // namespace content
