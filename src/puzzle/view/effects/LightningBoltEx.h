#pragma once

/// A ray of the colour-all piece.
// TODO: stretches from its source to its target.
class LightningBoltEx : public Component {};
