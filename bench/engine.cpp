#include <benchmark/benchmark.h>

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/tree/Scene.h"

namespace {

constexpr int kNodes = 5000, kGroups = 50, kActions = 500;

/// Runs frames with 5,000 nodes. Either none of them moves, or a tenth.
void StepOfIdleAndMovingNodes(benchmark::State& state) {
    using namespace engine;
    Loop::StartHeadless();
    Loop::RunScene(Scene::Create());
    const auto moving = static_cast<int>(state.range(0));
    for (int i = 0; i < kGroups; ++i) {
        Node* group = Node::Create();
        Loop::RunningScene()->AddChild(group);
        for (int j = 0; j < kNodes / kGroups; ++j) {
            Node* node = Node::Create();
            node->SetPosition(static_cast<float>(i), static_cast<float>(j));
            group->AddChild(node);
            if (j < moving / kGroups) node->RunAction(Forever(Sequence({MoveBy(1, {10, 0}), MoveBy(1, {-10, 0})})));
        }
    }
    for (auto _ : state) Loop::Step();
    Loop::ShutDown();
}
BENCHMARK(StepOfIdleAndMovingNodes)->Arg(0)->Arg(kActions)->Unit(benchmark::kMicrosecond);

/// For comparison: does the same calculations in an array of structs, where a tenth moves. A frame with these nodes can hardly take less
/// time.
void WalkOverStructs(benchmark::State& state) {
    struct Thing {
        engine::Vec2 position, by{0.1f, 0};
        engine::Affine toParent, toWorld;
        float passed = 0;
        bool visible = true;
        char rest[160];  // makes the struct about as large as a node
    };
    std::vector<Thing> things(kNodes);
    const engine::Affine world;
    for (auto _ : state) {
        for (int i = 0; i < kNodes; ++i) {
            Thing& thing = things[static_cast<std::size_t>(i)];
            if (i % (kNodes / kActions) == 0) {
                thing.passed += 1.0f / 60;
                thing.position += thing.by;
                thing.toParent.tx = thing.position.x;
                thing.toParent.ty = thing.position.y;
            }
            if (thing.visible) thing.toWorld = thing.toParent.Then(world);
        }
        benchmark::DoNotOptimize(things.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(WalkOverStructs)->Unit(benchmark::kMicrosecond);

}
