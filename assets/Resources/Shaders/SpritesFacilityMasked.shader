// Objects in the home that are cut by a mask texture. The mask covers the unit square of its own transform in the world.
shader Alpha Masked/FacilitySprites Alpha Masked - World Coords
_MainTex texture white
_AlphaTex texture white
_WorldToMask matrix
_Invert float 0
_Color colour 1 1 1 1
---
vec4 Shade() {
  vec4 p = Pixel(_MainTex, uv);
  float mask = texture(_AlphaTex, clamp((_WorldToMask * vec4(position.xy, 0.0, 1.0)).xy + 0.5, 0.0, 1.0)).a;
  return vec4(p.rgb * colour.r + colour.g, p.a * colour.a * mix(mask, 1.0 - mask, _Invert)) * _Color;
}
