// Things of the home. The corners' colour is no tint: red is a factor of brightness, green is added to it.
shader Sprites/Facility
_MainTex texture white
_Color colour 1 1 1 1
_Alpha float 1
_MainTex_ST vector 1 1 0 0
---
vec4 Shade() {
  vec4 p = Pixel(_MainTex, uv);
  return vec4(p.rgb * colour.r + colour.g, p.a * colour.a * _Alpha) * _Color;
}
