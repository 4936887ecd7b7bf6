// Objects in the home. The vertex colour isn't a tint: the colours are multiplied by its red, and then its green is added.
shader Sprites/Facility
blend laid
opaque _Color _Alpha
_MainTex texture white
_Color colour 1 1 1 1
_Alpha float 1
_MainTex_ST vector 1 1 0 0
---
void Move() { colour.a *= _Alpha; }
---
vec4 Shade() {
  vec4 p = texture(_MainTex, uv);
  return vec4(min(p.rgb * colour.r + p.a * colour.g, p.a) * _Color.rgb, p.a) * (colour.a * _Color.a);
}
