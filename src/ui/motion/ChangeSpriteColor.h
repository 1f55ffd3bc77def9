#pragma once
#include <string>

namespace engine {
class Label;
class Sprite;
}

namespace PvMobile {

/// Brighter and grey looks of pictures and texts. Null for a picture that can't be read.
class ChangeSpriteColor {
public:
    static engine::Sprite* CreateAddColorSprite(const std::string& file, int red, int green, int blue);  // leaves faint pixels alone
    static engine::Sprite* CreateGraySprite(const std::string& file, float brightness);
    static void ChangeColorOfLabel(engine::Label* label, int red, int green, int blue);  // and glows in its old colour
    static void ChangeLabelToGray(engine::Label* label, float brightness);
};

}
