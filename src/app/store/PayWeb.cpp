/*
 * Builds the bar that goes with the host's payment page. `Init` lays out the bar, the back button
 * and the plate with the money, then gives the host the login code. The back button only informs
 * `PayWebCallbacks`; the page is hidden by `HidePayWeb`, which the destructor also calls.
 */
#include "app/store/PayWeb.h"

#include "app/device/HostFunctions.h"
#include "app/device/WebCorss.h"
#include "app/store/StoreBridge.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"

namespace PvMobile {
namespace {

using engine::Screen;

// The anchor is the middle of the right edge, so a longer text grows to the left and its right end
// stays in place.
engine::Label* MakeText(const std::string& text, float pixels) {
    engine::Label* label = engine::Label::Create(text, "Courier-Bold", Screen::Points(pixels));
    label->SetAnchor(1, 0.5f);
    return label;
}

}

PayWeb* PayWeb::CreatePayWeb(const PayWebEntry& entry) { return engine::Make<PayWeb>(entry); }

PayWeb::~PayWeb() { HidePayWeb(); }

bool PayWeb::Init(const PayWebEntry& entry) {
    m_callbacks = entry.callbacks;

    constexpr float kTop = 1200;
    auto* bar = engine::Sprite::Create("PaymentPic_ubar.png");
    // A bar 100 high gives y = 1150. The button and the plate use the same y.
    const float y = kTop - bar->ContentSize().height / 2;
    bar->SetPosition(Screen::WindowSize().width / 2, y);
    AddChild(bar);

    auto* back = engine::LookItem::CreateFromFiles("PaymentPic_back1.png", "PaymentPic_back2.png", "", {this, &PayWeb::OnClickBackBtn});
    back->SetAnchor(0, 0.5f);
    back->SetPosition(8, y);
    AddChild(engine::Menu::Create({back}));

    auto* plate = engine::Sprite::Create("PaymentPic_money.png");
    plate->SetAnchor(1, 0.5f);
    plate->SetPosition(Screen::VisibleOrigin().x + Screen::VisibleSize().width, y);
    AddChild(plate);

    m_money = MakeText(std::to_string(entry.amount), 44);
    m_money->SetColour({255, 255, 16});
    // The number ends at 0.8333 of the plate's width, so at about 200 on a plate 240 wide.
    m_money->SetPosition(plate->ContentSize().At(0.8333f, 0.5f));
    plate->AddChild(m_money);

    auto* text = MakeText(entry.text, 40);
    // With x = 0 and the anchor on the right, this text ends at the plate's left edge and lies
    // outside it.
    text->SetPosition(bar->ContentSize().At(0, 0.5f));
    plate->AddChild(text);

    SetPosition(Position() + Screen::VisibleOrigin() + engine::Vec2{0, Screen::VisibleSize().height});
    setUserLC(entry.loginCode);  // for the payment page, which the host loads
    return true;
}

void PayWeb::SetMoney(const std::string& text) {
    // Before `Init` there is no label, and the text is dropped.
    if (m_money) m_money->SetText(text);
}

void PayWeb::HidePayWeb() { WebCorss::Instance()->HideWeb(); }

void PayWeb::OnClickBackBtn(engine::Object* sender) {
    if (m_callbacks) m_callbacks->OnClickBack(sender);
}

}
