#pragma once

/// It starts the game's scripts, which stay for the whole process and would disturb the other benchmarks. So it is
/// there only when it is asked for alone: --benchmark_filter=Loading
void RegisterLoadingWhenAsked();
