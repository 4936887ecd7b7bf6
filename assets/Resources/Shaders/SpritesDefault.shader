// Pictures have premultiplied alpha. The tint is also premultiplied, once per vertex, so that no pixel needs a division.
shader Sprites/Default
blend laid
opaque _Color
_MainTex texture white
_Color colour 1 1 1 1
_MainTex_ST vector 1 1 0 0
---
void Move() {
  colour *= _Color;
  colour.rgb *= colour.a;
}
---
vec4 Shade() {
  vec4 p = texture(_MainTex, uv);
  return vec4(min(p.rgb, p.a), p.a) * colour;  // compression may leave an edge brighter than its alpha
}
