#include "services/WwiseAudioManager.h"

bool WwiseAudioManager::HasPack(const std::string&) { return false; }  // no bank has a package yet
