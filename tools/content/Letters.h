#pragma once
#include <memory>
#include <string>
#include <vector>

#include "tools/content/Sources.h"

namespace content {

/// What the fonts can draw that people's own font assets name. Those of the testers' tools know more signs.
class Letters {
 public:
  explicit Letters(const Sources& sources);
  /// Names the first sign of the text that players would not see; empty when there is none.
  std::string ProblemOf(const std::string& text) const;

 private:
  struct Face;
  std::vector<std::shared_ptr<Face>> _faces;
};

}  // namespace content
