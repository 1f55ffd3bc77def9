/*
 * Lays out the letter form on one sheet that hangs from the given corner down to the lower edge of
 * the visible screen. The two captions are built first, because their measured size decides how
 * high the single-line fields are and how much room is left beside them. The fields are then
 * stacked downwards along the right edge, each lowering a shared height, and the content field
 * takes what remains.
 */
#include "lobby/mail/MailWritePage.h"

#include "engine/Loop.h"
#include "ui/View.h"

namespace PvMobile {
namespace {

constexpr float kLineSpacing = 1.8f;  // height of a line, as a multiple of the caption's height
constexpr int kMostLine = 14, kMostContent = 200;

}

bool MailWritePage::Init(const std::string& receiver, const std::string& title, engine::Vec2 topLeft) {
    if (!Layer::Init()) return false;
    const engine::Size size{engine::Screen::VisibleSize().width, topLeft.y - engine::Screen::VisibleOrigin().y};
    auto* sheet = Node::Create();
    sheet->SetContentSize(size);
    sheet->SetAnchor(ui::kLeftTop);
    sheet->SetPosition(topLeft);
    AddChild(sheet);

    ui::View view;
    // clang-format off
    view.Build(*sheet, {"", {
        {"toCaption",    ui::Text, "收件者 :", "", {0.02f, 0.95f}, {.anchor = ui::kLeftTop, .size = 30}},
        {"titleCaption", ui::Text, "主　旨 :", "", {0.02f, 0.95f}, {.anchor = ui::kLeftTop, .size = 30}},
    }});
    // clang-format on
    const engine::Size caption = view.Node("toCaption").ContentSize();
    // With a caption 40 high, a line is 72 high. Its width leaves 1.3 caption widths free on the
    // left.
    const engine::Size line{size.width - 1.3f * caption.width, kLineSpacing * caption.height};
    // Both captions are built at the same spot, so this one has to move down by one line to stand
    // beside its field.
    view.Node("titleCaption").SetY(view.Node("toCaption").Position().y - line.height);

    float top = 0.99f * size.height;
    const auto addField = [&](const char* name, engine::Size box, int most, const char* placeholder, float fontSize) {
        const char* const font = ui::Look().font;
        auto* field = engine::EditBox::Create(box, "CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_RedBlock.png");
        field->SetFont(font, fontSize);
        field->SetTextColour(ui::kWhite);
        field->SetPlaceholderFont(font, fontSize);
        field->SetPlaceholder(placeholder);
        field->SetMaxLength(most);
        field->SetKind(engine::EditBox::Kind::SingleLine);
        field->SetSensitive(true);
        field->SetAnchor(ui::kRightTop);
        field->SetPosition(size.width, top);
        sheet->AddChild(field, 0, name);
        top -= box.height;
        return field;
    };
    m_receiver = addField("MailReceiver", line, kMostLine, " 請輸入收件者暱稱", 30);
    m_title = addField("MailTitle", line, kMostLine, " 請輸入主旨", 30);
    // Must come last, as `top` is now the height left over: on a sheet 1000 high with lines of 72,
    // that is 990 - 72 - 72 = 846.
    m_content = addField("MailContent", {size.width, top}, kMostContent, " 請輸入信件內容", 32);
    m_receiver->SetText(receiver);
    m_title->SetText(title);
    return true;
}

}
