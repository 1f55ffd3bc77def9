// Measures an idle step of the service manager with all its models, and for comparison a frame of an empty scene.
#include <benchmark/benchmark.h>

#include "tests/support/SignedIn.h"

namespace {

void IdleStepOfTheManager(benchmark::State& state) {
    SignedIn player;
    player.Settle();
    for (auto _ : state) player.manager.ProcessCommand();
}
BENCHMARK(IdleStepOfTheManager)->MinTime(0.2);

void IdleFrame(benchmark::State& state) {
    Headless app;
    for (auto _ : state) engine::Loop::Step(1.0f / 60);
}
BENCHMARK(IdleFrame)->MinTime(0.2);

}
