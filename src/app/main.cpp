#include <cstdio>

#include "Build.h"
#include "app/Game.h"
#include "engine/core/types/RegisterTypes.h"

int main(int count, char** words) {
  RegisterTypes();
  setvbuf(stdout, nullptr, _IOLBF, 0);  // what a script prints comes in order with the log
  const char* help = settings::TakesAllOptions ? Options::Help : Options::PlayersHelp;
  Options options;
  try {
    options = Options::Read({words + 1, words + count}, settings::TakesAllOptions);
  } catch (const std::invalid_argument& refusal) {
    fprintf(stderr, "%s\n%s", refusal.what(), help);
    return 2;
  }
  if (options.help) return fputs(help, stdout) < 0;
  try {
    return Game(std::move(options)).Run();
  } catch (const std::exception& error) {
    fprintf(stderr, "The game cannot run: %s\n", error.what());
    return 1;
  }
}
