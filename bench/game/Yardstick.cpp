#include "Yardstick.h"

#include <GLES3/gl32.h>

#include "Probes.h"

namespace {

constexpr const char* Corners = R"(#version 300 es
out vec2 uv;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  uv = corner * 0.9 + 0.05;
  gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
})";
constexpr const char* Pixels = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 uv;
out vec4 pixel;
void main() { pixel = texture(picture, uv); })";

unsigned MakeProgram() {
  const unsigned program = glCreateProgram();
  for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, Corners}, {GL_FRAGMENT_SHADER, Pixels}}) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
  }
  glLinkProgram(program);
  return program;
}

void BindPicture() {
  constexpr int Side = 512;
  std::vector<uint8_t> colours(Side * Side * 4);
  for (size_t at = 0; at < colours.size(); ++at) colours[at] = static_cast<uint8_t>(at * at / 977 % 128);
  unsigned texture = 0;
  glGenTextures(1, &texture);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Side, Side, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Side, Side, GL_RGBA, GL_UNSIGNED_BYTE, colours.data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
}

}  // namespace

double SecondsOfAPaintedScreen() {
  constexpr int Tries = 20, Screens = 4;
  static const unsigned program = MakeProgram();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  glUseProgram(program);
  BindPicture();
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  double least = INFINITY;
  for (int tried = 0; tried < Tries; ++tried) {
    glFinish();
    const double before = SecondsOf(CLOCK_THREAD_CPUTIME_ID);
    for (int screen = 0; screen < Screens; ++screen) glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glFinish();
    least = std::min(least, (SecondsOf(CLOCK_THREAD_CPUTIME_ID) - before) / Screens);
  }
  return least;
}
