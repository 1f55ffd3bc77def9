/*
 * Supplies the top bar's pictures and loads scene files fitted to the visible screen. Picture
 * names come from a function that first makes sure of their sheet, so ask it again each time a
 * picture is set.
 */
#include "lobby/menus/Bars.h"

#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/scenes/SceneFile.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

std::string TopBarPicture(const std::string& file) {
    const std::string folder = "Lua/LobbyMenuResource/TopBar/Img/";
    // The sheet may not be loaded yet, or was removed from memory because no picture of it was in use.
    if (!engine::SpriteFrames::Find(folder + file)) engine::SpriteFrames::AddSheet(folder + "TopBar.plist");
    return folder + file;
}

// The sprite is made only to be measured. Nothing is cached, so each call makes another one.
float GetTopBgHeight() { return engine::Sprite::Create(TopBarPicture())->ContentSize().height; }

engine::Node* LoadScreen(const std::string& sceneFile, engine::Vec2 anchor) {
    engine::Node* root = engine::SceneFile::Load(sceneFile);
    if (!root) root = engine::Node::Create();
    root->SetContentSize(engine::Screen::VisibleSize());
    root->SetAnchor(anchor);
    // The same anchor names a point of the root and of the screen, so the root covers the screen
    // whichever is chosen: {1, 1} lays upper right corner on upper right corner.
    root->SetPosition(DisplayFix::Percent(anchor));
    return root;
}

engine::Node* LoadScreenMask() {
    engine::Node* mask = LoadScreen("CommonResource/CommonUI/MaskLayer.csb", {1, 1});
    mask->SetVisible(false);
    return mask;
}

}
