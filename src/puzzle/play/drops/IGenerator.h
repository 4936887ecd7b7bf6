#pragma once
#include "puzzle/model/nodes/NodeKey.h"

/// A source of new pieces: one kind, or a group of sources.
class IGenerator : public Tracked {
 public:
  /// None is an ordinary answer: a limit has been reached.
  virtual std::optional<NodeKey> GenerateNodeKey() = 0;
  /// Its weight in its group.
  PROPERTY virtual float Probability() const = 0;
  PROPERTY virtual bool ShouldGenerateFirst() const { return false; }
  /// The kind that stands for it on the generator's view.
  virtual std::optional<NodeInitProp> GetProp() const { return std::nullopt; }
  PROPERTY virtual bool ShouldHighlight() const { return false; }
  virtual std::vector<NodeInitProp> GetHighlightTypes() const { return {}; }
};
