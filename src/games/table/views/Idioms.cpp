#include "games/table/views/Idioms.h"

#include "engine/motion/Action.h"

namespace Table {

using namespace engine;

std::string SignedText(std::int64_t amount) { return (amount > 0 ? "+" : "") + std::to_string(amount); }

void StampIn(Node& stamp, float delay, Callback<void()> onHit) {
    stamp.SetOpacity(0);
    stamp.RunAction(Sequence({Delay(delay), Together({FadeIn(0.2f), ExponentialIn(ScaleTo(0.2f, 1))}), Call([onHit] { onHit(); })}));
}

}
