#pragma once

namespace content {

struct Sources;

/// Finds sounds that players would not hear, because they don't exist or because their bank is not loaded where they
/// are played. The path of the file that names a sound tells where it is played.
void CheckSounds(const Sources& sources);

}  // namespace content
