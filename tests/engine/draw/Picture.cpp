#include "engine/draw/Picture.h"

#include <gtest/gtest.h>

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteMesh.h"

namespace {

Picture Small() { return {2, 1, {255, 0, 0, 255, 0, 0, 255, 128}}; }

TEST(Picture, KeepsItsPixelsThroughPng) {
  auto read = DecodePicture(EncodePng(Small()));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->width, 2);
  EXPECT_EQ(read->pixels, Small().pixels);
}

TEST(Picture, RefusesWhatStrangersMaySend) {
  Bytes png = EncodePng(Small());
  Bytes huge = png;
  huge[18] = 0x10, huge[19] = 1;  // 4097 pixels wide, says the header
  Bytes cut(png.begin(), png.begin() + 40);
  Bytes gif{'G', 'I', 'F', '8', '9', 'a', 1, 0, 1, 0, 0, 0, 0, ';'};
  Bytes jpeg{0xff, 0xd8, 0xff, 0xe0, 0xff};
  for (const Bytes& bytes : {huge, cut, gif, jpeg, Bytes{}}) EXPECT_FALSE(DecodePicture(bytes));
}

TEST(SpriteMesh, SlicesKeepTheirBordersAndShrinkWhenThereIsNoRoom) {
  Asset<Sprite> sprite =
      Sprite::Create("Panel", Texture::Create(60, 60), {0, 0, 60, 60}, {0.5f, 0.5f}, 108, {20, 20, 20, 20});
  SpriteMesh mesh;
  mesh.Build(*sprite, SpriteMode::Sliced, {0, 0, 200, 30}, 1);
  EXPECT_EQ(mesh.corners.size(), 6 * 4u);  // the middle row has no height left
  EXPECT_EQ(mesh.corners[2].position, Vector3(20, 15));
  EXPECT_FLOAT_EQ(mesh.corners[2].uv.x, 1 / 3.0f);
}

}  // namespace
