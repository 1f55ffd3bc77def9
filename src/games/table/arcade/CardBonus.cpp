/*
 * Decorates cards with a pulsing suit light and an amount, and keeps both kinds of node in lists
 * so that they can be removed later. Add fills the lists, Take counts the common amount down,
 * HideAmounts removes only the amounts, and Clear removes both.
 */
#include "games/table/arcade/CardBonus.h"

#include "engine/motion/Action.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"

namespace Table {

using namespace engine;
using namespace PvMobile;

LOGO_SUIT TransSuit(int cardSuit) {
    constexpr LOGO_SUIT kSuits[] = {SUIT_CLUB, SUIT_DIAMOND, SUIT_HEART, SUIT_SPADE};
    // A suit outside 0 to 3 gives SUIT_NONE, for which Add creates no light.
    return cardSuit >= 0 && cardSuit < std::ssize(kSuits) ? kSuits[cardSuit] : SUIT_NONE;
}

void CardBonus::Add(CardNode& card, std::optional<std::int64_t> amount) {
    if (const LOGO_SUIT suit = card.Face() ? TransSuit(card.Face()->suit) : SUIT_NONE; suit != SUIT_NONE) {
        Node* light = m_lights.emplace_back(Sprite::Create(FlushFeverPicture(suit, "Light")));
        light->SetPosition(card.ContentSize().At(0.77f, 0.55f));
        card.AddChild(light, 1, "suitLight");
        CardSuitAction(*light);
    }
    if (!amount) return;
    m_amount = *amount;
    MoneyEffect* money = m_amounts.emplace_back(MoneyEffect::Create(m_amount, kWinFont, 7, 1));
    money->SetScale(0.5f);
    money->SetAnchor(0.5f, 0.5f);
    money->SetPosition(card.ContentSize().At(0.5f, 0.2f));
    money->SetVisible(false);
    card.AddChild(money, 1, "cardBonus");
    money->RunAction(Sequence({Delay(0.75f), Call({money, &MoneyEffect::JumpMoney})}));
}

void CardBonus::CardSuitAction(Node& light) const {
    light.RunAction(Repeat(Sequence({Sound(m_suitSound), ScaleTo(0.15f, 1.5f), ScaleTo(0.2f, 1)}), 2));
}

void CardBonus::Take(std::int64_t step) {
    if (m_amounts.empty()) return;
    // The step is split among the cards: 90 on 3 cards takes 30 from each. With a step of 2 the
    // division gives 0, so m_leastStep keeps the amount moving.
    m_amount -= std::max<std::int64_t>(step / std::ssize(m_amounts), m_leastStep);
    for (const auto& money : m_amounts) money->SetValue(m_amount);
}

void CardBonus::HideAmounts() {
    for (const auto& money : std::exchange(m_amounts, {})) money->RemoveFromParent();
}

void CardBonus::Clear() {
    HideAmounts();
    for (const auto& light : std::exchange(m_lights, {})) light->RemoveFromParent();
}

}
