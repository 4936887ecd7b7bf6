#include "engine/core/Log.h"
#include "engine/core/types/RegisterTypes.h"
#include "tools/content/Builder.h"

/// make_content OUT ASSETS…: builds the folders of assets into the folder OUT, as far as they have changed.
int main(int count, char** arguments) {
  if (count < 3) return Log::Error("make_content OUT ASSETS…"), 2;
  try {
    RegisterTypes();
    content::Builder::Build({arguments + 2, arguments + count}, arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
  }
}
