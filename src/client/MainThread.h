#pragma once
#include <chrono>
#include <functional>
#include <string>

/// Has a question of another thread answered on the main thread, and waits. Empty when no answer comes, as while the app ends.
/// The patience is in real seconds, and short for a caller that the main thread may itself be waiting for.
std::string AskMainThread(std::function<std::string()> question, std::chrono::seconds patience = std::chrono::seconds(2));
