#pragma once
#include <array>

#include "engine/pictures/Sprite.h"

namespace PvMobile {

enum LOGO_SUIT { SUIT_DIAMOND, SUIT_CLUB, SUIT_HEART, SUIT_SPADE, SUIT_NONE };

/// The path of a suit's picture. `suit` is a `LOGO_SUIT`, and `look` is "Gray", "Normal", "Light" or "Big".
std::string FlushFeverPicture(int suit, const char* look);

/// The bar above the table that shows the four suits. They are coloured while the stake can win free games, and grey otherwise. During the
/// free games, the suits that have won them shine.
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
