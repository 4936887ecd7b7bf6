#include "social/Avatar.h"

#include "net/TesselHttpManager.h"

namespace avatar {

constexpr int64_t Largest = 2 << 20;  // bytes

void Fetch(const std::string& url, Callback<void(Asset<Texture>)> onPicture) {
  if (url.empty()) return onPicture({});
  auto onResponse = [onPicture](Ref<HttpTransfer> response, const std::string& error) {
    Asset<Texture> picture = Texture::Create(1, 1);
    onPicture(response && error.empty() && picture->Decode(response->Body()) ? picture : Asset<Texture>());
  };
  TesselHttpManager::Instance()->Get(url, onResponse)->MaxBytes = Largest;
}

}  // namespace avatar
