#pragma once
#include <string>

#include "engine/Callback.h"

namespace engine {
class Action;
class Node;
}

// The small things that every table does alike.
namespace Table {

void PlaySound(const std::string& file);

/// "+5", "0", "-3"
std::string SignedText(std::int64_t amount);

/// Hides a stamp that is larger than it shall be, and lets it hit the table after the delay.
void StampIn(engine::Node& stamp, float delay, engine::Callback<void()> onHit = {});

}
