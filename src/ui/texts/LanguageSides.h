#pragma once

/// Panels are laid out for Persian, which runs from right to left. In a language that runs the other way, all that
/// stands below this one changes sides: places, the order of rows, the ends where texts and bars begin. What is copied
/// there later brings one of its own.
class LanguageSides : public Component {
 public:
  std::vector<Ref<Transform>> Pointing;  // pictures that point at their neighbour: they turn around, too
  bool Stays = false;                    // what stands below it keeps its order: the parts of a picture, and answers
  bool HasTurned = false;                // so has a copy of what is seen already

 protected:
  void OnWake() override;
};
