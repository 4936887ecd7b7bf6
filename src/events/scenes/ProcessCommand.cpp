#include "events/scenes/ProcessCommand.h"

void TimeDelayCommand::Execute() { _timeStamp = Clock::ExactTime(); }

bool TimeDelayCommand::CommandFinished() const { return _delayTime < Clock::ExactTime() - _timeStamp; }

void NextFrameCommand::Execute() { curFrameCount = Clock::Frame(); }

bool NextFrameCommand::CommandFinished() const { return Clock::Frame() != curFrameCount; }
