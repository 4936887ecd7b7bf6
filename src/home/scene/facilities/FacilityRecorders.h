#pragma once

/// Stores which sprite its object shows. For authoring tools.
class ConstructFacilitySpriteRecorder : public Component {
 public:
  void Record();
  PROPERTY const std::string& SpriteName() const { return spriteName; }

 private:
  AUTHORED std::string spriteName;
};

/// Stores which skeleton, skin and animation its object shows. For authoring tools.
class ConstructFacilitySpineRecorder : public Component {
 public:
  void Record();
  PROPERTY const std::string& SkeletonName() const { return skeletonName; }
  PROPERTY const std::string& SkinName() const { return skinName; }
  PROPERTY const std::string& AnimationName() const { return animationName; }
  PROPERTY bool Loop() const { return loop; }

 private:
  AUTHORED std::string skeletonName;
  AUTHORED std::string skinName;
  AUTHORED std::string animationName;
  AUTHORED bool loop = false;
};
