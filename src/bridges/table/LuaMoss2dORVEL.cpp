/*
 * Recolours a picture file for a script and returns it inside a node of this class. Both static
 * functions pass their sprite to `Holding`, which makes it a child. The script then moves, scales
 * or hides the node, and the picture follows. A script can also construct a node without a
 * picture.
 */
#include "bridges/table/LuaMoss2dORVEL.h"

#include "engine/pictures/Sprite.h"
#include "ui/motion/ChangeSpriteColor.h"

namespace PvMobile {
namespace {

/// Returns a new node with the picture in it, or without a child if the picture couldn't be read.
LuaMoss2dORVEL* Holding(engine::Sprite* picture) {
    auto* const node = engine::Make<LuaMoss2dORVEL>();
    // A missing picture still gives a node, so a script can place the result without a check. The
    // result is null only if the node itself couldn't be created.
    if (node && picture) node->AddChild(picture);
    return node;
}

LuaMoss2dORVEL* CreateAddColorSprite(const std::string& file, int red, int green, int blue) {
    return Holding(ChangeSpriteColor::CreateAddColorSprite(file, red, green, blue));
}

LuaMoss2dORVEL* CreateGraySprite(const std::string& file, float brightness) {
    return Holding(ChangeSpriteColor::CreateGraySprite(file, brightness));
}

}

void LuaMoss2dORVEL::RegisterLua() {
    engine::ScriptNamespace("PvMobile")
        .Class<LuaMoss2dORVEL, Node>("LuaMoss2dORVEL")
        .Has({
            engine::Constructor<LuaMoss2dORVEL>(),
            engine::Static("CreateAddColorSprite", &CreateAddColorSprite),
            engine::Static("CreateGraySprite", &CreateGraySprite),
            {"SetPosition", [](LuaMoss2dORVEL& self, engine::Vec2 position) { self.SetPosition(position); }},
            {"SetScale", [](LuaMoss2dORVEL& self, float scale) { self.SetScale(scale); }},
            {"SetVisible", [](LuaMoss2dORVEL& self, bool visible) { self.SetVisible(visible); }},
        });
}

}
