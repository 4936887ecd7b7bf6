// The sky behind the tower. _Color1 blends into _Color2 between the heights _Offsets.x and .y, and _Color2 into _Color3
// between .z and .w.
shader Image/TowerSky
_Color1 colour 1 1 1 1
_Color2 colour 1 1 1 1
_Color3 colour 1 1 1 1
_Offsets vector -1 0 1 2
---
vec4 Shade() {
  vec3 sky = mix(_Color1.rgb, _Color2.rgb, smoothstep(_Offsets.x, _Offsets.y, uv.y));
  sky = mix(sky, _Color3.rgb, smoothstep(_Offsets.z, _Offsets.w, uv.y));
  return vec4(sky * (0.94 + 0.1 * uv.y), 1.0) * colour;
}
