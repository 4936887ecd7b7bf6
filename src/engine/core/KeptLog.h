#pragma once

namespace engine {

/// Keeps the log on: from now on, Log::Switch() has no effect. KeepLogOn(false) ends this.
void KeepLogOn(bool keep);

}  // namespace engine
