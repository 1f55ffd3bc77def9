#pragma once
#include <memory>

#include "engine/Loop.h"

inline constexpr char kAppTitle[] = "Sorvanta";  // title of the window, and of the message after a fatal error

/// Creates the application for `engine::Loop::Run`. Its destructor disconnects the player from the platform.
std::unique_ptr<engine::Application> MakeApplication();
