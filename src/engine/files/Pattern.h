#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct PatternOptions {
  bool ignoreCase = false;
  bool dotTakesLineBreaks = false;
};

/// A regular expression: greedy and lazy, leftmost, with named groups (?<name>…). Free on every thread.
class Pattern {
 public:
  struct Match {
    int start = 0;  // in bytes
    int length = 0;
    std::vector<std::string> groups;  // the whole match first; one that took no part is empty
    std::vector<std::pair<std::string, int>> names;
    /// A named group.
    const std::string& Group(std::string_view name) const;
  };

  /// Throws std::invalid_argument for a malformed expression.
  explicit Pattern(std::string_view expression, PatternOptions options = {});
  ~Pattern();
  Pattern(Pattern&& other);

  bool IsIn(std::string_view text) const;
  std::optional<Match> Find(std::string_view text) const;
  /// In order, without overlaps.
  std::vector<Match> FindAll(std::string_view text) const;
  /// Each match by this text as it stands.
  std::string Replace(std::string_view text, std::string_view with) const;

 private:
  struct Compiled;
  std::unique_ptr<Compiled> _compiled;
};

}  // namespace engine
