#include "puzzle/model/layers/IPoppable.h"

void IPoppable::PopTarget(PuzzlePoppingMethod&, PuzzleBlockInstance&) {}

// By default, a layer doesn't react to an influence (an event without damage, for example a tap), and passes it on
// unchanged to the layers below.
InfluenceParam IPoppable::Influence(const InfluenceParam& influPara) { return influPara; }

bool IPoppable::CanDrop() const { return true; }

bool IPoppable::CanSwitch() const { return true; }

bool IPoppable::CanChangeKey() const { return true; }

bool IPoppable::CanMatch() const { return true; }

bool IPoppable::CanSpreadGrass() const { return true; }

bool IPoppable::CanSwitchInDirection(PuzzleDir) const { return true; }
