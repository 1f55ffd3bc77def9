#pragma once
#include <memory>

#include "engine/Loop.h"

inline constexpr char kAppTitle[] = "Sorvanta";  // what its window and its last message are called

/// The app, as the loop starts it. Its end is also the end of the player's stay on the platform.
std::unique_ptr<engine::Application> MakeApplication();
