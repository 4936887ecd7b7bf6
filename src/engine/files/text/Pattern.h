#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct PatternOptions {
  bool ignoreCase = false;
  bool dotMatchesNewlines = false;
};

/// A regular expression in the syntax of ICU. Named groups are written as (?<name>…). Thread-safe.
class Pattern {
  struct Compiled;

 public:
  class Match {
   public:
    size_t Start() const { return _start; }  // position in the text, in bytes
    const std::string& Text() const { return _groups[0]; }
    /// Returns a group by its number, from 1, or by its name. The result is empty if the group is not part of the
    /// match.
    const std::string& Group(int number) const { return _groups.at(number); }
    const std::string& Group(const std::string& name) const;

   private:
    friend class Pattern;
    size_t _start = 0;
    std::vector<std::string> _groups;
    std::shared_ptr<const Compiled> _pattern;
  };

  /// Throws std::invalid_argument if the expression is malformed.
  explicit Pattern(std::string_view expression, PatternOptions options = {});

  std::optional<Match> Find(std::string_view text) const;
  /// Returns all matches in order. They don't overlap.
  std::vector<Match> FindAll(std::string_view text) const;
  /// Replaces each match by `with`, in which "$1" has no special meaning.
  std::string Replace(std::string_view text, std::string_view with) const;

 private:
  std::vector<Match> Search(std::string_view text, size_t most) const;
  std::shared_ptr<const Compiled> _compiled;
};

}  // namespace engine
