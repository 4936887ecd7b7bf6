// One quad shows _Row x _Column tiles. It starts at (_StartPosX, _StartPosY) in the space of the parent. For each tile,
// _UvIndexTex has a pixel: its red value times 255 is an index in _SpriteUvs, where the lower left corner of the tile's
// picture is.
shader Sprites/GrassField
_MainTex texture white
_UvIndexTex texture white
_StartPosX float 0
_StartPosY float 0
_Row float 1
_Column float 1
_CellWidth float 1
_CellHeight float 1
_UVWidth float 1
_UVHeight float 1
_SpriteUvs floats 128
_ToParentSpaceMatrix matrix
---
vec4 Shade() {
  vec2 count = vec2(_Column, _Row);
  vec2 at = ((_ToParentSpaceMatrix * vec4(position, 1.0)).xy - vec2(_StartPosX, _StartPosY)) / vec2(_CellWidth, _CellHeight);
  if (any(lessThan(at, vec2(0.0))) || any(greaterThanEqual(at, count))) discard;
  int tile = min(int(Pixel(_UvIndexTex, (floor(at) + 0.5) / count).r * 255.0 + 0.5), 63);
  vec2 corner = vec2(_SpriteUvs[2 * tile], _SpriteUvs[2 * tile + 1]);
  return Pixel(_MainTex, corner + fract(at) * vec2(_UVWidth, _UVHeight)) * colour;
}
