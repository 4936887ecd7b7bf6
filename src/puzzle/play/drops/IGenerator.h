#pragma once
#include "puzzle/model/nodes/NodeKey.h"

/// A source of new pieces: one kind of piece, or a group of generators.
class IGenerator : public Tracked {
 public:
  /// Returns the key of a new piece, or nullopt if a limit is reached, which is not an error.
  virtual std::optional<NodeKey> GenerateNodeKey() = 0;
  /// The weight of this generator in its group.
  PROPERTY virtual float Probability() const = 0;
  PROPERTY virtual bool ShouldGenerateFirst() const { return false; }
  /// Returns the kind of piece that is shown for this generator on the board.
  virtual std::optional<NodeInitProp> GetProp() const { return std::nullopt; }
  PROPERTY virtual bool ShouldHighlight() const { return false; }
  virtual std::vector<NodeInitProp> GetHighlightTypes() const { return {}; }
};
