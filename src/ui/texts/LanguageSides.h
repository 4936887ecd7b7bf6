#pragma once

/// Panels are designed for Persian, which is written from right to left. For other languages, this component mirrors
/// everything below its object: positions, the order of rows, and the alignment of texts and bars. Objects that are
/// added later aren't mirrored, so they need their own LanguageSides.
class LanguageSides : public Component {
 public:
  std::vector<Ref<Transform>> Pointing;  // pictures that point to something, such as arrows: they are mirrored, too
  /// True: nothing below this object is mirrored. Used for the parts of a picture, and for the buttons that answer a
  /// question.
  bool Stays = false;
  /// True: already mirrored. A copy of the object gets this value too, so it isn't mirrored twice.
  bool HasTurned = false;

 protected:
  void OnWake() override;
};
