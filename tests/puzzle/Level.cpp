#include "puzzle/Level.h"

#include <filesystem>
#include <fstream>

#include "content/GameAssetManager.h"
#include "engine/core/objects/Scenes.h"
#include "engine/core/objects/Template.h"
#include "engine/files/Quoted.h"
#include "engine/files/assets/Resources.h"
#include "engine/files/network/Http.h"
#include "engine/files/text/Json.h"
#include "player/UserInfoManager.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/view/PuzzleViews.h"

namespace {

constexpr const char* DrawnName = "Drawn";

/// Adds the settings that every level needs (moves and targets), if the level's text doesn't contain them.
std::string AddMissingSettings(std::string_view drawn) {
  size_t first = drawn.find_first_not_of(" \n");
  std::string margin(first - (drawn.rfind('\n', first) + 1), ' ');
  std::string text = std::string(drawn) + "\n";
  if (drawn.find("moves ") == drawn.npos) text += margin + "moves 50\n";
  if (drawn.find("targets") == drawn.npos) text += margin + "targets Egg 1\n";  // never met: the level goes on
  return text;
}

std::string OutputOf(const std::string& command) {
  std::string output;
  FILE* pipe = popen(command.c_str(), "r");
  for (int letter; (letter = fgetc(pipe)) != EOF;) output += static_cast<char>(letter);
  // The tool itself prints the errors in the level's text.
  if (const int status = pclose(pipe)) throw std::runtime_error(Format("the level tool has ended with {0}", status));
  return output;
}

std::filesystem::path BuildFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path(); }

/// Converts a level from its text format to JSON with the game's level tool. Caches the result, so that each text is
/// converted only once.
const Json& ConvertLevel(std::string_view drawn, const std::string& file) {
  static std::unordered_map<std::string, Json> known;
  std::string text = AddMissingSettings(drawn);
  if (!known.contains(text)) {
    std::ofstream(file) << text;
    const std::string tool = BuildFolder() / "../../tools/levels/show.py";
    known[text] = Json::Parse(OutputOf(ShellQuoted(tool) + " " + ShellQuoted(file) + " --unchecked"));
  }
  return known[text];
}

}  // namespace

void LevelTest::SetUp() {
  EngineTest::SetUp();
  std::filesystem::create_directory_symlink(BuildFolder() / "content/package", folder + "/package");
  Resources::Start();
  SetReachability(NetworkType::None);
  PuzzleViews::Headless = true;
  Tessel::Construct::UserInfoManager::Instance()->PostInit();
}

void LevelTest::TearDown() {
  for (const auto& farewell : _farewells) farewell();
  GameLevelManager::UseForceTestLevel = false;
  GameLevelManager::ResetHiddenParam(false);
  GameLevelManager::LeaveLevelClearScene();
  SetReachability({});
  EngineTest::TearDown();
}

Ref<GameData> LevelTest::PrepareLevel(std::string_view drawn, int seed) {
  const Json& level = ConvertLevel(drawn, folder + "/" + DrawnName + ".level");
  auto entry = level["entry"].To<LevelArrangeData::LevelArrangeItem>();
  Json file = Json::Members();
  file.Set("type", "GameData");
  file.Set("fields", level["asset"]);
  entry.LevelAsset = Template::ReadAsset(file, DrawnName).As<GameData>();
  entry.LevelAsset->SetName(DrawnName);
  entry.Seed = seed;

  auto catalogue = GameAssetManager::Instance()->LoadUnRecycleAsset<LevelArrangeData>(LevelArrangeData::DATA_PATH);
  auto* earlier = catalogue->GetGameData(DrawnName);
  (earlier ? *earlier : catalogue->ExtraLevels.emplace_back()) = entry;
  GameLevelManager::Instance()->SetLevelFromExtern(DrawnName, "", "", "");
  return entry.LevelAsset;
}

void LevelTest::Enter() {
  Scenes::Load("PuzzleGame");
  Frames();
}

void LevelTest::Open(std::string_view drawn, int seed) {
  if (PuzzleGameMain::IsGamePlaying()) Leave();
  PrepareLevel(drawn, seed);
  Enter();
}

void LevelTest::OpenWithoutRefill(std::string_view drawn) {
  if (PuzzleGameMain::IsGamePlaying()) Leave();
  for (GameLevelData& board : PrepareLevel(drawn)->Boards)
    for (LevelData::BlockData& cell : board.PuzzleBlocks) cell.InvalidBlock |= std::exchange(cell.Generating, false);
  Enter();
}

void LevelTest::SkipOpening() {
  Await([] { return Game().State() >= GameState::Running; });
  WaitUntilIdle();
}

void LevelTest::StartLevel(std::string_view drawn, int seed) {
  Open(drawn, seed);
  SkipOpening();
}

void LevelTest::Leave() {
  GameMain::Instance()->LeaveScene();
  Frames();
}

void LevelTest::StartSwap(FastVector2Int from, FastVector2Int to) {
  MarlowFramework::MarlowEventManager::instance()->Raise(
      ForceSwitchCommand(Board().CoordToIndex(from), Board().CoordToIndex(to)));
}

void LevelTest::Swap(FastVector2Int from, FastVector2Int to) {
  StartSwap(from, to);
  WaitUntilIdle();
}

void LevelTest::WaitUntilIdle() {
  int still = 0;
  Await([&] {
    still = Scene().IsSceneIdle() && Scene().IsInIdle() && PuzzleGameMain::CanPlayerClick() ? still + 1 : 0;
    return still > 3 || Game().IsGameEnd();
  });
}

bool LevelTest::PlayToEnd() {
  for (int tries = 0; !Game().IsGameEnd() && tries < 1000; ++tries) {
    if (auto move = PotentialPopGroup::GetPotentialSwitch(Board()))
      Swap(move->MatchPositionFrom, move->MatchPositionTo);
    else
      Frames(60);  // no move is possible: wait for the automatic reshuffle
  }
  EXPECT_TRUE(Game().IsGameEnd()) << Board().ToString();
  return Game().Level->TrueForWin();
}

void LevelTest::Await(const std::function<bool()>& reached) {
  for (int frame = 0; !reached(); ++frame) {
    if (frame == 120 * 60) throw std::runtime_error("the level stands still:\n" + Board().ToString());
    Frames();
  }
}
