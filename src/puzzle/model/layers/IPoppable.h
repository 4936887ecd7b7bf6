#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/layers/PopableElementType.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;
class PuzzlePoppingMethod;
class PuzzleState;

/// What a hit did to a layer: it took no part, refused, took damage and stays, or is gone.
enum class PopResult { NotAppear, NotPop, NotDestroy, Destroy };

struct PopedResult {
  PopResult popResult = PopResult::NotAppear;
  bool Obstruct = false;  // a travelling line ends here
};

enum class InfluenceType { None, Click, Blast, Hint, Wind };
enum class InfluenceResult { Swallow, Weaken, None };

/// A nudge without damage that passes down a cell's layers until one swallows it.
struct InfluenceParam {
  static const InfluenceParam NONE;

  InfluenceType InfluType = InfluenceType::None;
  InfluenceResult LastResult = InfluenceResult::None;
  Link<PuzzleBlockInstance> InfluSourceBlock;
};
inline const InfluenceParam InfluenceParam::NONE{};

/// A layer of a cell or of a piece, the cell and the piece themselves included. As it stands it allows everything.
class IPoppable : public Tracked {
 public:
  PROPERTY virtual PopableElementType PopableType() const = 0;
  /// The source is the piece that set the hit off, if there is one.
  virtual PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source = nullptr,
                              bool forcePop = false) = 0;
  /// A layer that a hit carries along acts on a cell that the hit reaches.
  virtual void PopTarget(PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& target);
  /// Answers with what the next layer gets.
  virtual InfluenceParam Influence(const InfluenceParam& influPara);
  virtual bool CanDrop() const;
  virtual bool CanSwitch() const;
  virtual bool CanChangeKey() const;
  virtual bool CanMatch() const;
  virtual bool CanSpreadGrass() const;
  virtual bool CanSwitchInDirection(PuzzleDir dir) const;
  /// None for a cell and for a piece.
  virtual PuzzleState* AsState() { return nullptr; }
};
