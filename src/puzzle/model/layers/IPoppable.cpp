#include "puzzle/model/layers/IPoppable.h"

void IPoppable::PopTarget(PuzzlePoppingMethod&, PuzzleBlockInstance&) {}

// Who does not react hands it on as it came, or nothing would reach what lies lowest.
InfluenceParam IPoppable::Influence(const InfluenceParam& influPara) { return influPara; }

bool IPoppable::CanDrop() const { return true; }

bool IPoppable::CanSwitch() const { return true; }

bool IPoppable::CanChangeKey() const { return true; }

bool IPoppable::CanMatch() const { return true; }

bool IPoppable::CanSpreadGrass() const { return true; }

bool IPoppable::CanSwitchInDirection(PuzzleDir) const { return true; }
