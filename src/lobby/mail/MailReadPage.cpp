#include "lobby/mail/MailReadPage.h"

#include "core/text/Format.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

bool MailReadPage::Init(const std::string& senderName, const std::string& title, const std::string& date, int mailIndex,
                        engine::Size size) {
    if (!Layer::Init()) return false;
    m_senderName = senderName;
    m_title = title;
    m_mailIndex = mailIndex;
    // clang-format off
    m_view.Build(*this, {"CommonResource/CommonUI/LobbyGame/", {
        {"sheet",   ui::NineSlice, "CommonUI_LobbyGame_RedBlock.png",    "",      {0.50f, 0.005f}, {.anchor = ui::kBottom, .box = size}},
        {"sender",  ui::Text,      "",                                   "sheet", {0.05f, 0.95f},  {.anchor = ui::kLeftTop, .size = 32}},
        {"title",   ui::Text,      "",                                   "sheet", {0.05f, 0.85f},  {.anchor = ui::kLeftTop, .size = 32}},
        {"date",    ui::Text,      date,                                 "sheet", {0.95f, 0.95f},  {.anchor = ui::kRightTop, .size = 32}},
        {"line",    ui::Picture,   "CommonUI_LobbyGame_Simple_Line.png", "sheet", {0.01f, 0.75f},  {.anchor = ui::kLeft, .box = {0.98f * size.width, 0}}},
    }});
    // clang-format on
    engine::Node& sheet = m_view.Node("sheet");
    m_window = engine::ScrollView::Create({0.9f * size.width, 0.7f * size.height});
    m_window->SetDirection(engine::ScrollDirection::Down);
    m_window->SetAnchor(ui::kLeftTop);
    m_window->SetPosition(DisplayFix::Percent(&sheet, {0.05f, 0.7f}));
    sheet.AddChild(m_window);
    m_view.Build(*m_window,
                 {"", {{"content", ui::Text, "", "", {}, {.anchor = ui::kLeftBottom, .size = 32, .box = {0.9f * size.width, 0}}}}});
    m_view.Write("sender", Velkor::Sprintf("寄件者 : %s", senderName));
    m_view.Write("title", title);
    m_sign = LoadingView::MakeSign();
    m_sign->SetPosition(DisplayFix::Percent(&sheet, {0.5f, 0.4f}));
    sheet.AddChild(m_sign, 0, "awaited");
    return true;
}

void MailReadPage::AddContent(const std::string& text) {
    EndWait();
    m_view.Write("content", text);
    m_window->SetInnerSize(m_view.Node("content").ContentSize());
    m_window->SetOffset(m_window->MinOffset());  // to the beginning of the text
}

}
