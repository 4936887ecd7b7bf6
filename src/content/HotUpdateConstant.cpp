#include "content/HotUpdateConstant.h"

#include "engine/files/Paths.h"

std::string HotUpdateConstant::VERSION_FILE_PATH() { return Paths::Persistent() + "/TESSEL_VERSION"; }
