#pragma once

/// The engine's numbers for who walks and who flies.
enum class NavMeshAgentType { Humanoid = 0, Bird = -1372625422 };
