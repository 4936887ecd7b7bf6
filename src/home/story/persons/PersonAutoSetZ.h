#pragma once

namespace Tessel::Construct {

/// Templates of characters may carry it; their walker sets the depth anyway.
class PersonAutoSetZ : public Component {};

}  // namespace Tessel::Construct
