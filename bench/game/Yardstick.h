#pragma once

/// The processor time that this thread takes to paint the whole screen once with a picture that is blended over it. On
/// another machine, what a frame takes grows and shrinks with it. Only with LP_NUM_THREADS=0 does this thread paint.
double SecondsOfAPaintedScreen();
