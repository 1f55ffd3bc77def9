#pragma once
#include <string_view>

#include "engine/Node.h"

namespace PvMobile {

// For nodes of loaded scene files. `Node::Find` finds one by name, `SceneFile::Copy` copies one with all in it.

/// Puts a node where another one stands in its parent, at the same z, and takes the old one away. With `takeLook` the new one also
/// takes over name, tag, place, shape and look. Gives the new one back; without a parent there is nothing to do.
void PutInPlace(engine::Node& old, engine::Node& fresh, bool takeLook);
template <class T>
T* PutInPlaceOf(engine::Node* old, T* fresh, bool takeLook = true) {
    if (old && fresh) PutInPlace(*old, *fresh, takeLook);
    return fresh;
}

/// Finds a text of a loaded tree, whichever kind it is, and writes into it. False when there is none of that name.
bool WriteText(engine::Node& root, std::string_view name, const std::string& text);

}
