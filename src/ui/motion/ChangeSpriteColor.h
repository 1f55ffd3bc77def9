#pragma once
#include <string>

namespace engine {
class Label;
class Sprite;
}

namespace PvMobile {

/// Makes pictures and texts brighter or grey. Returns null if a picture can't be read.
class ChangeSpriteColor {
public:
    static engine::Sprite* CreateAddColorSprite(const std::string& file, int red, int green, int blue);  // skips very transparent pixels
    static engine::Sprite* CreateGraySprite(const std::string& file, float brightness);
    /// Also adds a glow in the old colour. Values above 255 start again at 0, so a white text becomes dark.
    static void ChangeColorOfLabel(engine::Label* label, int red, int green, int blue);
    static void ChangeLabelToGray(engine::Label* label, float brightness);
};

}
