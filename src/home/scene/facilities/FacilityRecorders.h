#pragma once

/// Notes, for authoring tools, which sprite its object shows.
class ConstructFacilitySpriteRecorder : public Component {
 public:
  void Record();
  PROPERTY const std::string& SpriteName() const { return spriteName; }

 private:
  AUTHORED std::string spriteName;
};

/// The same of a skeleton.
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
