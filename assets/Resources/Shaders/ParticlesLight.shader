// Brightens what lies below.
shader Particles/Light
blend add
_MainTex texture white
_Color colour 1 1 1 1
---
vec4 Shade() { return Pixel(_MainTex, uv) * colour * _Color; }
