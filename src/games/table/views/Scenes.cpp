/*
 * Loads scene files and centres them on the screen below a given parent. A file that can't be
 * loaded yields a new empty node, so callers can use the returned reference without a null check.
 */
#include "games/table/views/Scenes.h"

#include "engine/Loop.h"
#include "engine/scenes/SceneFile.h"
#include "ui/layout/DisplayFix.h"

namespace Table {

using namespace engine;

namespace {

Node& AddInMiddle(Node& parent, Node& scene, int z) {
    scene.SetAnchor(0.5f, 0.5f);
    scene.SetPosition(PvMobile::DisplayFix::Center());
    parent.AddChild(&scene, z);
    return scene;
}

}

Node& LoadScene(const std::string& file) {
    Node* scene = SceneFile::Load(file);
    return scene ? *scene : *Node::Create();
}

Node& AddScreenScene(Node& parent, const std::string& file, int z) {
    Node& scene = LoadScene(file);
    // The size from the file is replaced before centring, so the scene's edges meet those of the
    // visible screen.
    scene.SetContentSize(Screen::VisibleSize());
    return AddInMiddle(parent, scene, z);
}

Node& AddCentredScene(Node& parent, const std::string& file, int z) { return AddInMiddle(parent, LoadScene(file), z); }

}
