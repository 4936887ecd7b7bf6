// Skeletons of the home. "_Color" is no tint: red is a factor of brightness, green is added to it.
shader Skeletons/Facility
_MainTex texture white
_Color colour 1 0 0 1
---
vec4 Shade() {
  vec4 p = Pixel(_MainTex, uv) * colour;
  return vec4(p.rgb * _Color.r + _Color.g, p.a * _Color.a);
}
