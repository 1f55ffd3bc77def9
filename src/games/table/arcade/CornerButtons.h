#pragma once
#include <initializer_list>

#include "ui/View.h"

namespace Table {

/// The pictures of a button in a lower corner of the screen, and which corner that is.
struct CornerLook {
    const char* pictures;
    engine::Vec2 corner;
};

namespace Corner {
// clang-format off
inline constexpr CornerLook kGreenLeft  {"Btn_{Green_Normal,Green_Push,Gray_Left}.png",                PvMobile::ui::kLeftBottom};
inline constexpr CornerLook kBlueLeft   {"Btn_{Blue_Normal,Blue_Push,Gray_Left}.png",                  PvMobile::ui::kLeftBottom};
inline constexpr CornerLook kYellowLeft {"Btn_{Yellow_Normal_Left,Yellow_Push_Left,Gray_Left}.png",    PvMobile::ui::kLeftBottom};
inline constexpr CornerLook kGreyLeft   {"Btn_Gray_Left.png",                                          PvMobile::ui::kLeftBottom};
inline constexpr CornerLook kPurpleRight{"Btn_{Purple_Normal,Purple_Push,Gray_Right}.png",             PvMobile::ui::kRightBottom};
inline constexpr CornerLook kYellowRight{"Btn_{Yellow_Normal_Right,Yellow_Push_Right,Gray_Right}.png", PvMobile::ui::kRightBottom};
inline constexpr CornerLook kRedRight   {"Btn_{Red_Normal,Red_Push,Gray_Right}.png",                   PvMobile::ui::kRightBottom};
// clang-format on
}

struct CornerButton {
    const char* name;
    CornerLook look;
    const char* caption;  // picture file, such as "Str_Deal.png"
    engine::Slot onClick;
    bool hidden = false;
};

/// Adds the buttons as menu items of the view. If several have the same corner, the last one is in front.
void AddCornerButtons(PvMobile::ui::View& view, engine::Node& root, std::initializer_list<CornerButton> buttons, int z = 0);
void AddCaption(engine::Node& button, const char* caption);

/// Adds the button "back" in the upper left corner.
void AddBackButton(PvMobile::ui::View& view, engine::Node& root, engine::Slot onClick, int z = 0);

}
