#pragma once
#include <functional>
#include <string>

/// Has a question of another thread answered on the main thread, and waits. Empty when no answer comes, as while the app ends.
std::string AskMainThread(std::function<std::string()> question);
