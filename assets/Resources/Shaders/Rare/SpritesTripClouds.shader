// The clouds over the map of the road trip. The mask's red, green and blue are the shares of the first three zones. The
// rest is the share of the fourth.
shader Sprites/TripClouds
_MainTex texture white
_ZonesTex texture white
_AlphaFloats floats 4
---
vec4 Shade() {
  vec4 p = Pixel(_MainTex, uv);
  vec3 zones = texture(_ZonesTex, uv).rgb;
  float rest = max(1.0 - zones.r - zones.g - zones.b, 0.0);
  float left = zones.r * _AlphaFloats[0] + zones.g * _AlphaFloats[1] + zones.b * _AlphaFloats[2] + rest * _AlphaFloats[3];
  return vec4(p.rgb, p.a * left) * colour;
}
