// Pieces and cells; _Size below 1 cuts off what lies outside the board's window.
shader Sprites/Board
_MainTex texture white
_Color colour 1 1 1 1
_TintColor colour 1 1 1 1
_Size float 1
_MainTex_ST vector 1 1 0 0
---
vec4 Shade() {
  vec2 off = abs(uv2 - 0.5) * 2.0;
  if (max(off.x, off.y) > _Size) discard;
  return Pixel(_MainTex, uv) * colour * _Color * _TintColor;
}
