/*
 * Offers the player to declare a special hand, and reports the answer through `m_calls`.
 * `CheckSpecialType` stores the kind in `m_specialKind`, from which `Initialize` takes the text
 * and `SendOk` the declaration. The yes button and the end of the clock both lead to `SendOk`, the
 * no button to `Cancel`.
 */
#include "games/zavir13/views/SpecialCardManager.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "games/zavir13/rules/CardGen.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/HandCardsButton.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

SpecialCardManager* SpecialCardManager::Create(Calls calls) {
    auto* offer = engine::Make<SpecialCardManager>();
    offer->m_calls = std::move(calls);
    return offer;
}

bool SpecialCardManager::CheckSpecialType(const Hand& hand) {
    m_specialKind = CardGen(hand).CheckSpecialType();
    return IsSpecialPack(m_specialKind);
}

void SpecialCardManager::Initialize(const Hand& hand) {
    constexpr float kSeconds = 10;
    constexpr ui::Look kLetters = Bold(36, {246, 246, 230}, engine::Rgb{39, 26, 17}, 3);
    constexpr char kOrnament[] = "/CommonResource/CommonGameUI/ChangeCard/IMG_FLOWER_TATTOO.png";
    const std::string folder = std::string(kPlayFolder) + "SpecialCard/";
    // A kind worth 3 is shown as its name followed by "+3墩".
    const std::string worth = Velkor::Sprintf("%s+%d墩", PK13_HAND_NAMES.at(m_specialKind), GetSpecialCardScore(m_specialKind));
    // clang-format off
    m_panel = QuestionPanel::Create({"special", 0.57f, folder + "IMG_SPECIAL_CARD_NO.png", folder + "IMG_SPECIAL_CARD_YES.png", 0.05f}, {folder, {
        {"leftOrnament",  ui::Picture, kOrnament,                    "frame", {0.2f, 0.8f},   {.flipX = true}},
        {"rightOrnament", ui::Picture, kOrnament,                    "frame", {0.8f, 0.8f}},
        {"title",         ui::Picture, "IMG_SPECIAL_CARD_LABEL.png", "frame", {0.5f, 0.81f}},
        {"worth",         ui::Text,    worth,                        "frame", {0.5f, 0.58f},  kLetters},
        {"question",      ui::Text,    "是否直接翻牌?",              "frame", {0.5f, 0.445f}, kLetters},
    }});
    // clang-format on
    m_panel->Yes().OnClick({this, &SpecialCardManager::SendOk});
    m_panel->No().OnClick({this, &SpecialCardManager::Cancel});
    AddChild(m_panel);

    Trace::WriteInfo("SpecialCardManager::Initialize saveCards");
    int index = 0;
    for (const Card card : CardManager::SortCards(hand)) {
        Trace::WriteInfo("第 %d 張牌 花色(%d) 數字(%d)", index, card.Suit(), card.Number());
        Table::CardNode* sprite = CardManager::GetCardSprite(card);
        sprite->SetScale(kHandScale);
        sprite->SetAnchor(ui::kBottom);
        // These are the places of the touchable rows: card 0 is at 0.06 of the screen's width, and
        // card 12 at 0.06 + 12 * 0.073 = 0.936.
        sprite->SetPosition(DisplayFix::Percent({HandCardsButton::HomeX(index++), 0.01f}));
        AddChild(sprite);
    }
    m_panel->Ask(kSeconds, {this, &SpecialCardManager::OnSpecialCardTimeUp});
}

void SpecialCardManager::SendOk() {
    // If declaring isn't allowed at this moment, the panel stays open and nothing is reported.
    // This also applies when the time is up.
    if (!m_calls.mayDeclare()) return;
    Hide();
    tagPK13_CLIENT_STAGE_CARD declaration;
    // A special hand counts as a whole, so its kind is repeated as the type of every pile.
    for (int pile = 0; pile < kPiles; ++pile) {
        Trace::WriteInfo("PK13_CLIENT_GAME_PLAY_THROW 第(%d)墩 權值(%d)", pile, m_specialKind);
        declaration.piles[pile].type = m_specialKind;
    }
    m_calls.declared(declaration);
}

void SpecialCardManager::Cancel() {
    // The panel closes first, so that its clock is no longer running when the callback reacts.
    // `SendOk` keeps the same order.
    Hide();
    m_calls.declined();
}

}
