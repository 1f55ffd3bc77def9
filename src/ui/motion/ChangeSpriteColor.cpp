/*
 * Makes recoloured copies of pictures and changes the colour of labels. The two sprite functions
 * hand a per-pixel change to one template, which edits the image while its texture is created and
 * remembers the texture for later sprites. The label functions work on the text colour directly
 * and remember nothing. Both grey functions share one formula, so a picture and a text with equal
 * colours get equal greys.
 */
#include "ui/motion/ChangeSpriteColor.h"

#include <algorithm>
#include <map>

#include "core/text/Format.h"
#include "engine/pictures/Image.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"

namespace PvMobile {

using engine::Rgba;
using engine::Sprite;
using engine::Texture;

namespace {

// Converts through int, so a value above 255 wraps instead of being an undefined conversion: 300
// becomes 44.
std::uint8_t LowByte(float value) { return static_cast<std::uint8_t>(static_cast<int>(value)); }

// Returns the brightness of a grey pixel. The weights add up to only 0.75 on purpose: the grey picture is also darker.
std::uint8_t Grey(std::uint8_t red, std::uint8_t green, std::uint8_t blue, float brightness) {
    const std::uint8_t grey =
        LowByte(0.225f * static_cast<float>(red) + 0.45f * static_cast<float>(green) + 0.075f * static_cast<float>(blue));
    // White gives 191 (191.25 cut off). A `brightness` of 1.5 then gives 286, which wraps to 30.
    return LowByte(static_cast<float>(grey) * brightness);
}

/// Creates a sprite with the changed picture. Sprites with the same picture share one texture.
template <class Change>
Sprite* Recoloured(const std::string& file, const std::string& how, Change change) {
    // The weak references don't keep a texture alive. Once it is gone, the next call finds an
    // empty entry and makes the picture again.
    static auto& made = *new std::map<std::string, engine::Weak<Texture>>;
    // `how` has to contain all values that influence `change`, or different pictures would share
    // an entry.
    engine::Weak<Texture>& texture = made[file + how];
    if (texture) return Sprite::Create(texture.Get());
    Texture* fresh = Texture::Create(file, [change](engine::Image& image) {
        for (std::size_t i = 0; i + 3 < image.pixels.size(); i += 4) change(&image.pixels[i]);
    });
    if (!fresh) return nullptr;
    texture = fresh;
    return Sprite::Create(fresh);
}

}

Sprite* ChangeSpriteColor::CreateAddColorSprite(const std::string& file, int red, int green, int blue) {
    constexpr int kFaint = 99;
    return Recoloured(file, Velkor::Sprintf("+%d,%d,%d", red, green, blue), [=](std::uint8_t* pixel) {
        if (pixel[3] <= kFaint) return;
        const int offsets[] = {red, green, blue};
        for (int i = 0; i < 3; ++i) pixel[i] = static_cast<std::uint8_t>(std::clamp(pixel[i] + offsets[i], 0, 255));
    });
}

Sprite* ChangeSpriteColor::CreateGraySprite(const std::string& file, float brightness) {
    return Recoloured(file, Velkor::Sprintf("grey%f", brightness), [=](std::uint8_t* pixel) {
        // The grey is computed before `fill_n` overwrites the channels it is made from. Alpha
        // stays as it is.
        if (pixel[3]) std::fill_n(pixel, 3, Grey(pixel[0], pixel[1], pixel[2], brightness));
    });
}

void ChangeSpriteColor::ChangeColorOfLabel(engine::Label* label, int red, int green, int blue) {
    const Rgba colour = label->TextColour();
    // Uses the colour read before the change, so the glow keeps the old one.
    label->SetGlow(colour);
    // Values above 255 are meant to start again at 0: a white text becomes dark.
    label->SetTextColour(Rgba(static_cast<std::uint8_t>(colour.r + red), static_cast<std::uint8_t>(colour.g + green),
                              static_cast<std::uint8_t>(colour.b + blue), colour.a));
}

void ChangeSpriteColor::ChangeLabelToGray(engine::Label* label, float brightness) {
    const Rgba colour = label->TextColour();
    const std::uint8_t grey = Grey(colour.r, colour.g, colour.b, brightness);
    label->SetTextColour(Rgba(grey, grey, grey, colour.a));
}

}
