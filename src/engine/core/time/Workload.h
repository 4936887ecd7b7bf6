#pragma once

namespace engine {

/// Whether a job of the Workers waits or runs, the giving back of free memory too.
bool AreWorkersBusy();
/// While the program ends and only waits for them: what they read for the game is of no use any more.
bool AreWorkersEnding();

}  // namespace engine
