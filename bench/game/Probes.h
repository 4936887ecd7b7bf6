#pragma once
#include <cstdint>
#include <ctime>

double SecondsOf(clockid_t clock);

/// Returns the number of allocations by this thread. Includes scripts and libraries, but not the rasteriser.
int64_t AllocationsOfThread();
/// Writes the call stack of each allocation to this file descriptor. Stops if it is -1.
void TraceAllocations(int file);

/// If false, all drawing calls are skipped. The game does its own work as usual, as if it had a graphics card that
/// needs no time.
void Rasterise(bool on);
/// Returns the wall time that this thread has spent on drawing, or on waiting for the rasteriser's threads.
double RasteriserSeconds();
/// Returns the processor time that this thread has spent on drawing. With LP_NUM_THREADS=0 this is all of the
/// rasteriser's work, because there are no other threads for it.
double PaintingSeconds();
/// Returns the processor time that this thread has spent on allocating textures and buffers. The rasteriser fills them
/// with zeros.
double GraphicsAllocationSeconds();

/// Returns the number of Tracked objects, to which a Ref can point.
int TrackedThings();
int BusListeners();
int RunningTimers();
/// Returns a number that only changes in frames in which a screenplay (a scripted scene with characters) begins, ends
/// or reaches its next step.
int64_t ScreenplayProgress();
