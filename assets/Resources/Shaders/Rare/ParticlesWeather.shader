shader Particles/Weather
_MainTex texture white
_TintColor colour 1 1 1 1
---
vec4 Shade() { return Pixel(_MainTex, uv) * colour * _TintColor; }
