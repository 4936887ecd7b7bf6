#pragma once
#include "puzzle/play/drops/IGenerator.h"
#include "puzzle/play/levels/LevelData.h"

class PuzzleBlockNodeGenerator;

/// Generates one kind of piece.
class ConcreteGenerator : public IGenerator {
 public:
  explicit ConcreteGenerator(const LevelData::DropProp& dropProp) : _dropProp(dropProp) {}

  std::optional<NodeKey> GenerateNodeKey() override;
  float Probability() const override { return _dropProp.ForceWeight; }
  std::optional<NodeInitProp> GetProp() const override;
  bool ShouldHighlight() const override { return _dropProp.ShouldHighlight; }

 private:
  LevelData::DropProp _dropProp;
};

/// Generates collectibles: pieces that the player must bring down to an exit. The region limits their number.
class DropCollectGenerator : public IGenerator {
 public:
  DropCollectGenerator(const LevelData::DropCollectProp& dropProp, PuzzleBlockNodeGenerator* owner)
      : _dropProp(dropProp), _owner(owner) {}

  std::optional<NodeKey> GenerateNodeKey() override;
  float Probability() const override { return 0; }
  bool ShouldGenerateFirst() const override { return true; }
  std::optional<NodeInitProp> GetProp() const override { return _dropProp.Prop; }
  bool ShouldHighlight() const override { return _dropProp.ShouldHighlight; }

 private:
  LevelData::DropCollectProp _dropProp;
  PuzzleBlockNodeGenerator* _owner;
};

/// A group of generators, which are called its members. Asks them for a piece in this order: collectibles first, then
/// the members with a negative weight in turn, then the member that Pick() chooses.
class GroupGenerator : public IGenerator {
 public:
  void Add(std::unique_ptr<IGenerator> child);

  std::optional<NodeKey> GenerateNodeKey() override;
  float Probability() const override { return _totalProbability; }
  /// Returns the kinds of pieces that the generator's box on the board shows. Ignores the members of nested groups.
  std::vector<NodeInitProp> GetHighlightTypes() const override;

 protected:
  virtual std::optional<NodeKey> Pick() = 0;

  std::vector<std::unique_ptr<IGenerator>> _generatorList;
  float _totalProbability = 0;

 private:
  std::optional<NodeKey> GenerateCycleKey();

  std::vector<std::unique_ptr<IGenerator>> _firstGeneratoeList;
  std::vector<std::unique_ptr<IGenerator>> _cycleList;
  std::vector<int> _cycleTime;  // pieces that each member of _cycleList may still generate
  int _pointer = 0;
};

/// A group that picks a random member by weight. If that member can't generate a piece, it picks another one.
class ProbalityGenerator : public GroupGenerator {
 protected:
  std::optional<NodeKey> Pick() override { return GetProbalityKey(); }

 private:
  static constexpr float eps = 0.00001f;

  std::optional<NodeKey> GetProbalityKey();
  IGenerator* Draw(float totalWeight) const;

  std::vector<const IGenerator*> _excluded;  // members that failed in this draw; a field only to reuse its memory
};

/// A group that picks its members one after another.
class SequenceGenerator : public GroupGenerator {
 protected:
  /// Continues with the first member after the last one.
  std::optional<NodeKey> Pick() override;

 private:
  int now = 0;
};

class GeneratorHelper {
 public:
  /// True if no more pieces of this kind may appear now. For collectibles, pass the generator, too: they also need room
  /// in the columns below it.
  static bool ReachedLimit(const NodeInitProp& prop, PuzzleBlockNodeGenerator* generator = nullptr);
};
