#pragma once

namespace engine {
class Image;
}

/// Loads the icon of a decoration group and shows it. If another icon is requested during loading, the first one is
/// ignored.
class RepairIcon : public Tracked {
 public:
  /// Hides the image until the icon has been loaded. If `icon` is empty, the image stays hidden.
  void LoadInto(Ref<Image> image, const std::string& icon);

 private:
  std::string _requestedIcon;
};
