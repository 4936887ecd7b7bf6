#include "social/Avatar.h"

#include "engine/core/time/Workers.h"
#include "engine/draw/pictures/PictureSize.h"
#include "net/TesselHttpManager.h"

namespace avatar {
namespace {

constexpr int64_t Largest = 2 << 20;  // bytes
constexpr int LongestSide = 1024;     // pixels

Task<> Decode(Bytes file, Callback<void(Asset<Texture>)> onPicture) {
  auto picture = co_await Workers::Run([file = std::move(file)] { return DecodePicture(file); });
  onPicture(picture ? Asset<Texture>::Make(std::move(*picture)) : Asset<Texture>());
}

}  // namespace

void Fetch(const std::string& url, Callback<void(Asset<Texture>)> onPicture) {
  if (url.empty()) return onPicture({});
  auto onResponse = [onPicture](Ref<HttpTransfer> response, const std::string& error) {
    if (response && error.empty() && PictureSize::Of(response->Body()).LongestSide() <= LongestSide)
      Decode(response->Body(), onPicture);
    else
      onPicture({});
  };
  TesselHttpManager::Instance()->Get(url, onResponse)->MaxBytes = Largest;
}

}  // namespace avatar
