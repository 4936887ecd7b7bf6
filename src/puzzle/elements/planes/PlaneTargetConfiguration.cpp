#include "puzzle/elements/planes/PlaneTargetConfiguration.h"

using Scores = std::vector<PlaneTargetConfiguration::Pair>;

bool PlaneTargetConfiguration::Satisfy() const {
  return _difficultID >= 0 && _difficultID < std::ssize(sPlaneDifficultControl);
}

const PlaneTargetConfiguration::PlaneConfiguration& PlaneTargetConfiguration::Row() const {
  return sPlaneDifficultControl.at(_difficultID);
}

int PlaneTargetConfiguration::CannotDropScore() const { return Satisfy() ? Row().CannotDropScore : sCannotDropScore; }

const Scores& PlaneTargetConfiguration::DropScores() const { return Satisfy() ? Row().DropScores : sDropScores; }

const Scores& PlaneTargetConfiguration::GrassScores() const { return Satisfy() ? Row().GrassScores : sGrassScores; }

const Scores& PlaneTargetConfiguration::NoGrassScores() const {
  return Satisfy() ? Row().NoGrassScores : sNoGrassScores;
}

const Scores& PlaneTargetConfiguration::IceScores() const { return Satisfy() ? Row().IceScores : sIceScores; }

const Scores& PlaneTargetConfiguration::NoIceScores() const { return Satisfy() ? Row().NoIceScores : sNoIceScores; }

const Scores& PlaneTargetConfiguration::JellyScores() const { return Satisfy() ? Row().JellyScores : sJellyScores; }

const Scores& PlaneTargetConfiguration::NoJellyScores() const {
  return Satisfy() ? Row().NoJellyScores : sNoJellyScores;
}

const Scores& PlaneTargetConfiguration::WaterDropScores() const {
  return Satisfy() ? Row().WaterDropScores : sWaterDropScores;
}

const Scores& PlaneTargetConfiguration::NoWaterDropScores() const {
  return Satisfy() ? Row().NoWaterDropScores : sNoWaterDropScores;
}

const Scores& PlaneTargetConfiguration::BaseScores() const { return Satisfy() ? Row().BaseScores : sBaseScores; }

const Scores& PlaneTargetConfiguration::TargetScores() const { return Satisfy() ? Row().TargetScores : sTargetScores; }
