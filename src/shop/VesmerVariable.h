#pragma once

namespace Tessel::Vesmer {

/// Player data from the publisher's platform.
struct VesmerVariable {
  static inline std::string quor_user_id;
};

}  // namespace Tessel::Vesmer
