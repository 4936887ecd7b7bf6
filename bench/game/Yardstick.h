#pragma once

/// Returns the processor time that this thread needs to draw one blended image over the whole screen. Drawing times are
/// measured in this unit, so that results of different machines can be compared. Needs LP_NUM_THREADS=0, because
/// otherwise other threads do the drawing.
double SecondsOfAPaintedScreen();
