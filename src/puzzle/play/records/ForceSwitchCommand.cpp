#include "puzzle/play/records/ForceSwitchCommand.h"

#include "PuzzleDumpInfo.pb.h"

ForceSwitchCommand::ForceSwitchCommand(const Puzzle::ActionCommand& action)
    : command(std::make_shared<Puzzle::ActionCommand>(action)) {}

ForceSwitchCommand::ForceSwitchCommand(int switchFrom, int switchTo)
    : command(std::make_shared<Puzzle::ActionCommand>()) {
  command->mutable_action()->set_switchfrom(switchFrom);
  command->mutable_action()->set_switchto(switchTo);
}
