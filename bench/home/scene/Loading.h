#pragma once

/// Registers the benchmark "Loading", but only if no other benchmark runs: --benchmark_filter=Loading. It starts the
/// game's scripts, which can't be stopped again and would disturb the other benchmarks.
void RegisterLoadingWhenAsked();
