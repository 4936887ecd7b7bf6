#pragma once

namespace content {

struct Sources;

/// Finds the sounds that nobody would hear: those that don't exist, and those whose bank is not loaded where they are
/// played. The file that names a sound tells where that is.
void CheckSounds(const Sources& sources);

}  // namespace content
