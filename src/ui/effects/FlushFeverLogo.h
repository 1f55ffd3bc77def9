#pragma once
#include <array>

#include "engine/pictures/Sprite.h"

namespace PvMobile {

enum LOGO_SUIT { SUIT_DIAMOND, SUIT_CLUB, SUIT_HEART, SUIT_SPADE, SUIT_NONE };

/// The suits on the flush-fever pictures, by `LOGO_SUIT`.
std::string FlushFeverPicture(int suit, const char* look);  // "Gray", "Normal", "Light", "Big"

/// The bar over the table with the four suits: grey, lit while the bet counts, and each brighter once it is collected.
class FlushFeverLogo : public engine::Node {
public:
    static FlushFeverLogo* Create() { return engine::Make<FlushFeverLogo>(); }
    bool Init() override;

    void SetLogoLight(bool on);
    bool IsLit() const { return m_isLit; }
    void SetSuitLight(int suit);
    void ResetLogo();

private:
    using Icons = std::array<engine::Strong<engine::Sprite>, SUIT_NONE>;

    void ShowSuitAction(engine::Sprite& icon);

    Icons m_grey, m_normal, m_light;
    bool m_isLit = false;
};

}
