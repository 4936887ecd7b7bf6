#include "engine/ui/FontLoader.h"

#include "engine/core/Missing.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/text/Json.h"
#include "engine/ui/FontAsset.h"

namespace engine {
namespace {

std::vector<Bytes> ReadFontFiles(AssetFile& file) {
  std::vector<Bytes> files;
  Json list = Json::Parse(file.ReadText());
  for (const Json& name : list["files"].AsList()) {
    if (auto bytes = Files::Read(Paths::ShippedPath("fonts/" + name.AsText())))
      files.push_back(std::move(*bytes));
    else
      LogMissing("font file", name.AsText());
  }
  return files;
}

std::vector<AssetPart> MakeFont(const AssetFile& file, std::vector<Bytes> files) {
  Asset<FontAsset> font = FontAsset::Make(file.Name(), std::move(files));
  if (!font) throw std::runtime_error("is no font that can be read");
  return {{file.Name(), font.Held()}};
}

}  // namespace

void AddFontLoader() {
  Resources::AddLoader<FontAsset>({".font"}, ReadFontFiles, MakeFont).Prepare = [](Tracked& font) {
    return static_cast<FontAsset&>(font).Picture()->UploadPartAndCheckDone();
  };
}

}  // namespace engine
