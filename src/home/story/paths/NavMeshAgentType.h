#pragma once

/// Types of navigation agents. The values are the ids that the navigation system uses.
enum class NavMeshAgentType { Humanoid = 0, Bird = -1372625422 };
