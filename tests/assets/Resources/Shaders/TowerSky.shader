// The sky behind the tower. The colours blend between the first two heights, and between the other two.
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
