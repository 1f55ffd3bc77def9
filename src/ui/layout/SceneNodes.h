#pragma once
#include <string_view>

#include "engine/widgets/Widget.h"

namespace PvMobile {

/// Adds a node in front of all other children of the parent. Call it again to bring the node back to the front.
void AddOnTop(engine::Node& parent, engine::Node& node);

// The functions below are mainly for nodes of scene files. To find such a node by its name, use `Node::Need`; to copy it with its children,
// use `SceneFile::Copy`.

/// Replaces a node in its parent by a new one with the same z. If `takeLook` is true, the new node also gets the old one's name, tag,
/// position, shape and look. Does nothing if the old node has no parent.
void PutInPlace(engine::Node& old, engine::Node& fresh, bool takeLook);
/// Like `PutInPlace`, for pointers that may be null. Returns the new node.
template <class T>
T* PutInPlaceOf(engine::Node* old, T* fresh, bool takeLook = true) {
    if (old && fresh) PutInPlace(*old, *fresh, takeLook);
    return fresh;
}

/// Creates a widget of the derived class `Fresh` with the properties and callbacks of `source`, and with copies of its children. Null if
/// `source` is null.
template <class Fresh>
Fresh* CopyAs(engine::Widget* source) {
    Fresh* fresh = source ? Fresh::Create() : nullptr;
    if (!fresh) return nullptr;
    fresh->CopyFrom(source);
    fresh->CopyChildrenFrom(source);
    return fresh;
}
/// Replaces the node with this name, which must be an `Old`, by a copy from `CopyAs`, and returns the copy. If the node is a `Fresh`
/// already, it stays and is returned. Null if there is no such node.
template <class Fresh, class Old>
Fresh* CopyInPlace(engine::Node* root, std::string_view name) {
    Old* old = root ? root->FindOf<Old>(name) : nullptr;
    if (auto* done = dynamic_cast<Fresh*>(old)) return done;
    return PutInPlaceOf(old, CopyAs<Fresh>(old), false);
}

/// Changes the text of a text node of any kind. Returns false if the node is no text.
bool WriteText(engine::Node* node, const std::string& text);
/// Changes the text of the node with this name below `root`. Returns false if the node is no text.
inline bool WriteText(engine::Node& root, std::string_view name, const std::string& text) { return WriteText(root.Need(name), text); }

}
