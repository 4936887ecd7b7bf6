// Draws the shadow of an object: its shape in a dark colour, moved aside in proportion to its z.
shader Custom/ShadowOffset
_MainTex texture white
_ShadowBaseZ float 0
_ShadowOffsetXRate float 0
_ShadowOffsetYRate float 0
---
void Move() { position.xy += vec2(_ShadowOffsetXRate, _ShadowOffsetYRate) * (position.z - _ShadowBaseZ); }
---
vec4 Shade() { return vec4(0.05, 0.05, 0.15, texture(_MainTex, uv).a * colour.a); }
