#include "engine/draw/Backdrop.h"

#include "engine/draw/Display.h"
#include "engine/draw/Graphics.h"

namespace engine {
namespace {

constexpr const char* Corners = R"(#version 300 es
layout(location = 1) in vec2 corner;
out vec2 place;
void main() {
  place = corner;
  gl_Position = vec4(place * 2.0 - 1.0, 0, 1);
})";

constexpr const char* Light = R"(#version 300 es
precision highp float;
in vec2 place;
out vec4 colour;
void main() {
  vec3 sky = mix(vec3(0.99, 0.86, 0.72), vec3(0.45, 0.62, 0.84), smoothstep(0.0, 1.0, place.y));
  float glow = exp(-3.0 * dot(place - vec2(0.5, 0.3), place - vec2(0.5, 0.3)));
  float grain = fract(sin(dot(gl_FragCoord.xy, vec2(12.99, 78.23))) * 43758.5) - 0.5;  // hides the steps of the gradient
  colour = vec4(sky + glow * vec3(0.10, 0.05, 0.02) + grain / 255.0, 1);
})";

}  // namespace

Backdrop::Backdrop() : _program(Graphics::MakeProgram("backdrop", Corners, Light)) {}

Backdrop::~Backdrop() { Graphics::DropProgram(_program); }

void Backdrop::Draw() const {
  static constexpr uint32_t Triangle[] = {0, 1, 2};
  static const Vertex Whole[3] = {{.uv = {0, 0}}, {.uv = {2, 0}}, {.uv = {0, 2}}};  // one triangle covers the screen
  Graphics::SetTarget(0, Display::Area());
  Graphics::SetBlend(Graphics::Blend::Replace);
  Graphics::UseProgram(_program);
  Graphics::Upload(Whole, Triangle);
  Graphics::Draw(0, 3);
}

}  // namespace engine
