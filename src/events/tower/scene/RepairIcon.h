#pragma once

namespace engine {
class Image;
}

/// Shows the icon of a decoration group once it has been loaded, and drops one that comes after the next was asked for.
class RepairIcon : public Tracked {
 public:
  /// Without a name nothing is shown.
  void LoadInto(Ref<Image> image, const std::string& icon);

 private:
  std::string _wanted;
};
