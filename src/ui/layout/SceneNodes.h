#pragma once
#include <string_view>

#include "engine/widgets/Widget.h"

namespace PvMobile {

/// Adds a node above all that its new parent has; again, when something has come since.
void AddOnTop(engine::Node& parent, engine::Node& node);

// For nodes of loaded scene files. `Node::Need` finds one by name, `SceneFile::Copy` copies one with all in it.

/// Puts a node where another one stands in its parent, at the same z, and takes the old one away. With `takeLook` the new one also
/// takes over name, tag, place, shape and look. Gives the new one back; without a parent there is nothing to do.
void PutInPlace(engine::Node& old, engine::Node& fresh, bool takeLook);
template <class T>
T* PutInPlaceOf(engine::Node* old, T* fresh, bool takeLook = true) {
    if (old && fresh) PutInPlace(*old, *fresh, takeLook);
    return fresh;
}

/// A widget of a derived class that looks and answers like this one, with copies of its children. Null for null.
template <class Fresh>
Fresh* CopyAs(engine::Widget* source) {
    Fresh* fresh = source ? Fresh::Create() : nullptr;
    if (!fresh) return nullptr;
    fresh->CopyFrom(source);
    fresh->CopyChildrenFrom(source);
    return fresh;
}
/// Puts such a copy in place of the `Old` of that name. One that is a `Fresh` already is given as it is; null when there is none.
template <class Fresh, class Old>
Fresh* CopyInPlace(engine::Node* root, std::string_view name) {
    Old* old = root ? root->FindOf<Old>(name) : nullptr;
    if (auto* done = dynamic_cast<Fresh*>(old)) return done;
    return PutInPlaceOf(old, CopyAs<Fresh>(old), false);
}

/// Writes into a text, whichever kind it is. False when the node is none.
bool WriteText(engine::Node* node, const std::string& text);
/// The same by its name in a loaded tree.
inline bool WriteText(engine::Node& root, std::string_view name, const std::string& text) { return WriteText(root.Need(name), text); }

}
