// Opens a window of the game's usual size, without the game's code and libraries. Prints how many bytes of memory the
// process uses, as the baseline for the game's memory.
#include <GLES3/gl3.h>
#include <SDL.h>

#include <cstdio>

#include "Resident.h"

int main() {
  SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_Init(SDL_INIT_VIDEO);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
  if (!window || !SDL_GL_CreateContext(window)) return fprintf(stderr, "no window: %s\n", SDL_GetError()), 1;
  glClear(GL_COLOR_BUFFER_BIT);
  glFinish();
  SDL_GL_SwapWindow(window);
  printf("%lld\n", static_cast<long long>(ResidentBytes()));
}
