#pragma once
#include <string>

#include "engine/tree/Node.h"

// Scene files as the views use them. What is missing is reported, and a node that nobody sees takes its place.
namespace Table {

engine::Node& LoadScene(const std::string& file);
/// As large as the visible screen, in its middle.
engine::Node& AddScreenScene(engine::Node& parent, const std::string& file, int z = 0);
/// In its own size, with its middle in that of the screen.
engine::Node& AddCentredScene(engine::Node& parent, const std::string& file, int z = 0);

template <class T = engine::Node>
T* NodeIn(engine::Node& root, std::string_view name) {
    T* node = root.FindOf<T>(name);
    return node ? node : T::Create();
}

}
