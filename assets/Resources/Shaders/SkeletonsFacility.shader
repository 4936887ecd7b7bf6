// Skeletons in the home. "_Color" isn't a tint: the colours are multiplied by its red, and then its green is added.
shader Skeletons/Facility
_MainTex texture white
_Color colour 1 0 0 1
---
vec4 Shade() {
  vec4 p = Pixel(_MainTex, uv) * colour;
  return vec4(p.rgb * _Color.r + _Color.g, p.a * _Color.a);
}
