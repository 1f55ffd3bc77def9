#include "lobby/mail/MailCell.h"

#include "core/time/DateTime.h"
#include "ui/View.h"

namespace PvMobile {

std::string MailCell::DateText(std::int32_t sendTime) { return Velkor::DateTime::FromTimeT(sendTime).Format("%Y / %m / %d"); }

bool MailCell::Init(const MailCellEntry& entry) {
    SetContentSize(entry.m_cellSize);
    SetCallback(entry.m_onClick);
    const int opacity = entry.m_isRead ? 150 : 255;
    ui::View view;
    // clang-format off
    view.Build(*this, {"CommonResource/Mail/", {
        {"unread",  ui::Picture, "Mail_Point.png",                "", {0.050f, 0.50f}, {.hidden = entry.m_isRead}},
        {"tickBox", ui::Picture, "Mail_Btn_User_Select_grid.png", "", {0.125f, 0.50f}},
        {"tick",    ui::Picture, "Mail_Btn_User_Select_mark.png", "", {0.135f, 0.56f}, {.hidden = !entry.m_isSelected}},
        {"date",    ui::Text,    "",                              "", {0.230f, 0.50f}, {.anchor = ui::kLeft, .size = 32, .opacity = opacity}},
        {"sender",  ui::Text,    "",                              "", {0.500f, 0.57f}, {.anchor = ui::kLeftBottom, .size = 32, .opacity = opacity}},
        {"title",   ui::Text,    "",                              "", {0.500f, 0.43f}, {.anchor = ui::kLeftTop, .size = 28, .opacity = opacity}},
        {"line",    ui::Picture, "/CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_Simple_Line.png", "", {}, {.anchor = ui::kLeft, .box = {entry.m_cellSize.width, 0}}},
    }});
    // clang-format on
    view.Write("date", DateText(entry.m_sendTime));
    view.Write("sender", entry.m_peerName);
    view.Write("title", entry.m_title);
    return true;
}

}
