#pragma once
#include "puzzle/play/drops/IGenerator.h"
#include "puzzle/play/levels/LevelData.h"

class PuzzleBlockNodeGenerator;

/// One kind of piece.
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

/// Pieces that are to be brought down, as far as the region's ration goes.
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

/// Asks those that go first, then those with a negative weight in turn, and only then picks among the rest.
class GroupGenerator : public IGenerator {
 public:
  void Add(std::unique_ptr<IGenerator> child);

  std::optional<NodeKey> GenerateNodeKey() override;
  float Probability() const override { return _totalProbability; }
  /// Of its own members only.
  std::vector<NodeInitProp> GetHighlightTypes() const override;

 protected:
  virtual std::optional<NodeKey> Pick() = 0;

  std::vector<std::unique_ptr<IGenerator>> _generatorList;
  float _totalProbability = 0;

 private:
  std::optional<NodeKey> GetCycleKey();

  std::vector<std::unique_ptr<IGenerator>> _firstGeneratoeList;
  std::vector<std::unique_ptr<IGenerator>> _cycleList;
  std::vector<int> _cycleTime;  // uses left
  int _pointer = 0;
};

/// Picks by weight, and again without a member that has nothing to give.
class ProbalityGenerator : public GroupGenerator {
 protected:
  std::optional<NodeKey> Pick() override { return GetProbalityKey(); }

 private:
  static constexpr float eps = 0.00001f;

  std::optional<NodeKey> GetProbalityKey();
  IGenerator* Draw(float totalWeight) const;

  std::vector<const IGenerator*> _excluded;  // in this draw; kept for its memory
};

/// Picks one after the other.
class SequenceGenerator : public GroupGenerator {
 protected:
  std::optional<NodeKey> Pick() override;

 private:
  int now = 0;
};

class GeneratorHelper {
 public:
  /// With a generator cell the lines below it must have room, too.
  static bool ReachedLimit(const NodeInitProp& prop, PuzzleBlockNodeGenerator* generator = nullptr);
};
