#pragma once
#include <cstdint>
#include <ctime>

double SecondsOf(clockid_t clock);

/// How often this thread has asked for memory: code, scripts and libraries alike, but not the rasteriser.
int64_t AllocationsOfThread();
/// Each of them leaves its stack in that open file; -1 ends it.
void TraceAllocations(int file);

/// Off, the game makes every picture and hands it over, but nobody paints it: as if a graphics chip did, at no cost.
void Rasterise(bool on);
/// What this thread has spent painting, or waiting for those who do.
double RasteriserSeconds();
/// Its processor time for that: all of it with LP_NUM_THREADS=0, when nobody else paints.
double PaintingSeconds();
/// Its processor time for the rasteriser's making room for a picture, which it fills with zeros.
double RoomMakingSeconds();

/// Everything that a Ref can point to.
int TrackedThings();
int BusListeners();
int RunningTimers();
/// Changes in the frame in which a screenplay begins, ends or goes on to its next step, and in no other.
int64_t ScreenplayProgress();
