// Pieces and cells. The visible part of the board takes the share _Size of the screen's height. On long levels, everything
// outside it fades out.
shader Sprites/Board
blend laid
opaque _Color _TintColor _Size
_MainTex texture white
_Color colour 1 1 1 1
_TintColor colour 1 1 1 1
_Size float 1
_MainTex_ST vector 1 1 0 0
---
void Move() {
  colour *= _Color * _TintColor;
  colour.rgb *= colour.a;
}
---
vec4 Shade() {
  float beyond = (abs((View * vec4(position, 1.0)).y) - _Size) / max(1.0 - _Size, 0.001);
  vec4 p = texture(_MainTex, uv);
  return vec4(min(p.rgb, p.a), p.a) * colour * (1.0 - clamp(beyond, 0.0, 1.0));
}
