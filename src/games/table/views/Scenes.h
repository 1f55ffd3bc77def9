#pragma once
#include <string>

#include "engine/tree/Node.h"

// Functions that load scene files for the views. If a file or node is missing, they report it and return an empty node instead.
namespace Table {

engine::Node& LoadScene(const std::string& file);
/// Adds a scene that fills the visible screen.
engine::Node& AddScreenScene(engine::Node& parent, const std::string& file, int z = 0);
/// Adds a scene in its own size, in the middle of the screen.
engine::Node& AddCentredScene(engine::Node& parent, const std::string& file, int z = 0);

template <class T = engine::Node>
T* NodeIn(engine::Node& root, std::string_view name) {
    T* node = root.FindOf<T>(name);
    return node ? node : T::Create();
}

}
