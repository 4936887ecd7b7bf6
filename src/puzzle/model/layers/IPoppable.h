#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/layers/PopableElementType.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;
class PuzzlePoppingMethod;
class PuzzleState;

/// The result of a hit on a layer. NotAppear: the layer doesn't exist or ignores hits. NotPop: the layer was not
/// damaged. NotDestroy: the layer was damaged but still exists. Destroy: the layer was destroyed.
enum class PopResult { NotAppear, NotPop, NotDestroy, Destroy };

struct PopedResult {
  PopResult popResult = PopResult::NotAppear;
  bool Obstruct = false;  // stops the line of a rocket in this cell
};

enum class InfluenceType { None, Click, Blast, Hint, Wind };
enum class InfluenceResult { Swallow, Weaken, None };

/// An influence: an event that makes layers react with an animation but does no damage, for example a tap or wind. It
/// goes through the layers of a cell from top to bottom, until one of them returns Swallow.
struct InfluenceParam {
  static const InfluenceParam NONE;

  InfluenceType InfluType = InfluenceType::None;
  InfluenceResult LastResult = InfluenceResult::None;
  Link<PuzzleBlockInstance> InfluSourceBlock;
};
inline const InfluenceParam InfluenceParam::NONE{};

/// Base class of everything that a hit can reach in a cell: the layers of the cell and of its piece, and also the cell
/// and the piece themselves. A layer can forbid that the piece falls, is swapped or matches, for example; see the
/// functions below. By default, it forbids nothing.
class IPoppable : public Tracked {
 public:
  PROPERTY virtual PopableElementType PopableType() const = 0;
  /// Applies a hit to this layer. `source` is the piece that caused the hit, or null.
  virtual PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source = nullptr,
                              bool forcePop = false) = 0;
  /// A hit can spread layers, for example grass, from its start cell to the other cells that it reaches. This function
  /// is called on such a layer for each of these cells.
  virtual void PopTarget(PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& target);
  /// Reacts to an influence (an event without damage, for example a tap), and returns what the next layer below
  /// receives.
  virtual InfluenceParam Influence(const InfluenceParam& influPara);
  virtual bool CanDrop() const;
  virtual bool CanSwitch() const;
  virtual bool CanChangeKey() const;
  virtual bool CanMatch() const;
  virtual bool CanSpreadGrass() const;
  virtual bool CanSwitchInDirection(PuzzleDir dir) const;
  /// Returns this layer as a PuzzleState. Returns null for a cell and for a piece.
  virtual PuzzleState* AsState() { return nullptr; }
};
