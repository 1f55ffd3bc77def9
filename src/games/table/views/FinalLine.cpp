#include "games/table/views/FinalLine.h"

#include "engine/Loop.h"
#include "games/table/views/Idioms.h"
#include "ui/texts/TextFit.h"

namespace Table {

using namespace PvMobile;

namespace {

constexpr float kAvatarX = 50;  // from the screen's left edge

}

void FinalLine::Fill(engine::Size page, bool isOwn, const std::string& nickname, const std::string& total, const std::string& third) {
    constexpr ui::Look kFigure = Bold(40, {255, 192, 0}, ui::kBlack);
    SetContentSize(page);
    // clang-format off
    m_view.Build(*this, {"CommonResource/CommonGameUI/Result/", {
        {"ownLine",   ui::Picture, "FinalResult_SelfBg.png", "", {0.400f, 0.5f}, {.hidden = !isOwn}},
        {"namePlate", ui::Picture, "FinalResult_NameBg.png", "", {0.162f, 0.5f}},
        {"nickname",  ui::Text,    "",                       "", {0.100f, 0.5f}, Bold(26, ui::kWhite, {}, 0, ui::kLeft)},
        {"total",     ui::Text,    total,                    "", {0.415f, 0.5f}, kFigure},
        {"third",     ui::Text,    third,                    "", {0.610f, 0.5f}, kFigure},
    }});
    // clang-format on
    // Not written in the row above: there, a nickname that begins with "STRING_" would be taken for the key of a text.
    m_view.Write("nickname", nickname);
    Node& name = m_view.Node("nickname");
    ShrinkWithMargin(name, m_view.Node("namePlate").BoundingBox().MaxX() - name.Position().x);
}

engine::Vec2 FinalLine::GetAvatarPosition() {
    const Node* name = m_view.Find("nickname");
    return name ? engine::Vec2{engine::Screen::VisibleOrigin().x + kAvatarX, NodeToWorld(name->Position()).y} : engine::Vec2();
}

}
