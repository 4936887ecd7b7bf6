#pragma once

namespace Tessel::Construct {

/// Does nothing. Prefabs of characters may contain this component, but PersonNavMover already sets the depth.
class PersonAutoSetZ : public Component {};

}  // namespace Tessel::Construct
