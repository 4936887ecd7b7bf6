// Sprites with up to eight textures in one mesh. `uv2.x` selects the pair of textures. The alpha of the first one is
// multiplied by the red of the second one.
shader Sprites/Merged
blend laid
_Tex0 texture white
_AlphaTex0 texture white
_Tex1 texture white
_AlphaTex1 texture white
_Tex2 texture white
_AlphaTex2 texture white
_Tex3 texture white
_AlphaTex3 texture white
_Tex4 texture white
_AlphaTex4 texture white
_Tex5 texture white
_AlphaTex5 texture white
_Tex6 texture white
_AlphaTex6 texture white
_Tex7 texture white
_AlphaTex7 texture white
---
void Move() { colour.rgb *= colour.a; }
---
vec4 Pair(sampler2D picture, sampler2D alpha) {
  vec4 p = texture(picture, uv);
  return vec4(min(p.rgb, p.a), p.a) * texture(alpha, uv).r;
}
vec4 Shade() {
  switch (int(uv2.x + 0.5)) {
    case 0: return Pair(_Tex0, _AlphaTex0) * colour;
    case 1: return Pair(_Tex1, _AlphaTex1) * colour;
    case 2: return Pair(_Tex2, _AlphaTex2) * colour;
    case 3: return Pair(_Tex3, _AlphaTex3) * colour;
    case 4: return Pair(_Tex4, _AlphaTex4) * colour;
    case 5: return Pair(_Tex5, _AlphaTex5) * colour;
    case 6: return Pair(_Tex6, _AlphaTex6) * colour;
  }
  return Pair(_Tex7, _AlphaTex7) * colour;
}
