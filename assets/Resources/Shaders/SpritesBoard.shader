// Pieces and cells. The board's window is _Size of the screen's height; on long levels what lies beyond it is cut off.
shader Sprites/Board
_MainTex texture white
_Color colour 1 1 1 1
_TintColor colour 1 1 1 1
_Size float 1
_MainTex_ST vector 1 1 0 0
---
vec4 Shade() {
  if (abs((View * vec4(position, 1.0)).y) > _Size) discard;
  return Pixel(_MainTex, uv) * colour * _Color * _TintColor;
}
