#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct PatternOptions {
  bool ignoreCase = false;
  bool dotTakesLineBreaks = false;
};

/// A regular expression: greedy and lazy, leftmost, with named groups (?<name>…). Free on every thread.
class Pattern {
  struct Compiled;

 public:
  class Match {
   public:
    size_t Start() const { return _start; }  // in bytes
    const std::string& Text() const { return _groups[0]; }
    /// By number, from 1, or by name; empty for one that took no part.
    const std::string& Group(int number) const { return _groups.at(number); }
    const std::string& Group(const std::string& name) const;

   private:
    friend class Pattern;
    size_t _start = 0;
    std::vector<std::string> _groups;
    std::shared_ptr<const Compiled> _pattern;
  };

  /// Throws std::invalid_argument for a malformed expression.
  explicit Pattern(std::string_view expression, PatternOptions options = {});

  std::optional<Match> Find(std::string_view text) const;
  /// In order, without overlaps.
  std::vector<Match> FindAll(std::string_view text) const;
  /// Each match by this text as it stands.
  std::string Replace(std::string_view text, std::string_view with) const;

 private:
  std::vector<Match> Search(std::string_view text, size_t most) const;
  std::shared_ptr<const Compiled> _compiled;
};

}  // namespace engine
