shader Skeletons/Default
_MainTex texture white
_Color colour 1 1 1 1
_MainTex_ST vector 1 1 0 0
---
vec4 Shade() { return Pixel(_MainTex, uv) * colour * _Color; }
