#pragma once

namespace Tessel::Vesmer {

/// What the publisher's platform layer knows of the player.
struct VesmerVariable {
  static inline std::string quor_user_id;
};

}  // namespace Tessel::Vesmer
