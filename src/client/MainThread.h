#pragma once
#include <chrono>
#include <functional>
#include <string>

/// Calls `question` on the main thread, waits, and returns its result. Returns an empty text on a timeout, for example while the app ends.
/// `patience` is the timeout in real time. It is short by default, because the main thread may itself be waiting for the calling thread.
std::string AskMainThread(std::function<std::string()> question, std::chrono::seconds patience = std::chrono::seconds(2));
