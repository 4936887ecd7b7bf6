#include "engine/core/Log.h"
#include "engine/core/RegisterTypes.h"
#include "tools/content/Builder.h"

/// make_content ASSETS OUT: builds the folder of assets into the folder OUT, as far as it has changed.
int main(int count, char** arguments) {
  if (count != 3) return Log::Error("make_content ASSETS OUT"), 2;
  try {
    RegisterTypes();
    content::Builder::Build(arguments[1], arguments[2]);
    return 0;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
  }
}
