#pragma once
#include <string>

namespace engine {
class Label;
class Sprite;
}

namespace PvMobile {

/// Makes pictures and texts brighter or grey. The functions that create a sprite return null if its picture can't be read.
class ChangeSpriteColor {
public:
    static engine::Sprite* CreateAddColorSprite(const std::string& file, int red, int green, int blue);  // skips very transparent pixels
    static engine::Sprite* CreateGraySprite(const std::string& file, float brightness);
    /// Adds the values to the label's colour, and a glow in the old colour. Sums above 255 start again at 0, so a white text becomes dark.
    static void ChangeColorOfLabel(engine::Label* label, int red, int green, int blue);
    static void ChangeLabelToGray(engine::Label* label, float brightness);
};

}
