#include "puzzle/play/drops/DynamicDropConfiguration.h"

#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/run/PuzzleGameMain.h"

float DynamicDropConfiguration::GetCalculatedWeight(const std::vector<LevelData::DropProp>& list, int index) const {
  float weight = list.at(index).ForceWeight;
  Ref<GameMain> scene = GameMain::Instance();
  if (weight <= 0 || !scene->DynamicDropRate) return weight;

  const PuzzleGameLevel& level = *PuzzleGameMain::Instance()->Level;
  int movesPast = level.Data()->LeftStep - level.LeftStep - scene->DynamicRateAfterStep;
  if (movesPast <= 0) return weight;

  int colours = PuzzleGameMain::PuzzleScene()->CurrentBoard()->DefaultColorCount();
  auto rate = std::ranges::find(ReplaceDropRates, colours, &DropRate::ColorNum);
  if (rate == ReplaceDropRates.end() || rate->StepProps.empty()) return weight;

  const std::vector<float>& weights = rate->StepProps[(movesPast - 1) % rate->StepProps.size()].Prop;
  auto place =
      std::count_if(list.begin(), list.begin() + index, [](const auto& entry) { return entry.ForceWeight > 0; });
  return place < std::ssize(weights) ? weights[place] : weight;
}
