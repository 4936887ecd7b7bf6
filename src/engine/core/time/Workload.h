#pragma once

namespace engine {

/// Returns true if worker threads have jobs to do. TrimHeapSoon() counts as a job.
bool AreWorkersBusy();
/// Returns true while the program ends and waits for its worker threads. Jobs that only load something for the game can
/// then skip their work.
bool AreWorkersEnding();

}  // namespace engine
