#pragma once
#include "framework/RuntimeSingleton.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/layers/PopableElementType.h"

/// The scores that decide to which cells planes fly. Besides the normal scores, there are alternative sets that make a
/// level easier or harder.
class PlaneTargetConfiguration : public RuntimeSingleton<PlaneTargetConfiguration> {
 public:
  /// The score of a kind of piece. If `nodeType` is None, it is the score of a kind of layer.
  struct Pair {
    PopableElementType poppable = PopableElementType::None;
    NodeType nodeType = NodeType::None;
    int Score = 0;
  };
  struct PlaneConfiguration {
    std::vector<Pair> DropScores;
    int CannotDropScore = 0;
    std::vector<Pair> GrassScores;
    std::vector<Pair> NoGrassScores;
    std::vector<Pair> IceScores;
    std::vector<Pair> NoIceScores;
    std::vector<Pair> JellyScores;
    std::vector<Pair> NoJellyScores;
    std::vector<Pair> WaterDropScores;
    std::vector<Pair> NoWaterDropScores;
    std::vector<Pair> BaseScores;
    std::vector<Pair> TargetScores;
  };

  PROPERTY int DifficultID() const { return _difficultID; }
  void SetDifficultID(int value) { _difficultID = value; }
  /// True if the level uses one of the alternative sets, and false if it uses the normal scores.
  bool Satisfy() const;

  /// Scores of the cells through which a collectible has to fall.
  PROPERTY const std::vector<Pair>& DropScores() const;
  PROPERTY int CannotDropScore() const;
  /// XScores() rates cells with the layer X, and NoXScores() cells without it, if X is a target of the level.
  PROPERTY const std::vector<Pair>& GrassScores() const;
  PROPERTY const std::vector<Pair>& NoGrassScores() const;
  PROPERTY const std::vector<Pair>& IceScores() const;
  PROPERTY const std::vector<Pair>& NoIceScores() const;
  PROPERTY const std::vector<Pair>& JellyScores() const;
  PROPERTY const std::vector<Pair>& NoJellyScores() const;
  PROPERTY const std::vector<Pair>& WaterDropScores() const;
  PROPERTY const std::vector<Pair>& NoWaterDropScores() const;
  PROPERTY const std::vector<Pair>& BaseScores() const;
  PROPERTY const std::vector<Pair>& TargetScores() const;

  float sMultiBoardStartShowTime = 1;
  std::vector<Pair> sDropScores;
  int sCannotDropScore = 200;
  std::vector<Pair> sGrassScores;
  std::vector<Pair> sNoGrassScores;
  std::vector<Pair> sIceScores;
  std::vector<Pair> sNoIceScores;
  std::vector<Pair> sWaterDropScores;
  std::vector<Pair> sNoWaterDropScores;
  std::vector<Pair> sJellyScores;
  std::vector<Pair> sNoJellyScores;
  std::vector<Pair> sBaseScores;
  std::vector<Pair> sTargetScores;
  std::vector<PlaneConfiguration> sPlaneDifficultControl;

 private:
  const PlaneConfiguration& Row() const;

  int _difficultID = -1;
};
