#pragma once
#include <memory>

#include "engine/Loop.h"

/// The app, as the loop starts it.
std::unique_ptr<engine::Application> MakeApplication();
