#pragma once

namespace engine {

/// Whether a job of the Workers waits or runs.
bool AreWorkersBusy();

}  // namespace engine
