#include "puzzle/play/records/ReloadGameCommand.h"

#include "PuzzleDumpInfo.pb.h"

ReloadGameCommand::ReloadGameCommand(const Puzzle::PuzzleGameFullInfo& save)
    : info(std::make_shared<Puzzle::PuzzleGameFullInfo>(save)) {}
