/*
 * Turns an amount of money into a scattered pile of chip pictures with a plate for the number in
 * front. `GetTokens` chooses the chip values, `AddTokenImg` adds a sprite for each, and `m_amount`
 * keeps the running total for the label. `UpdateToken` replaces the pile, while `AddToken` adds to
 * it.
 */
#include "games/blackjack/views/Token.h"

#include "core/Random.h"
#include "engine/pictures/Sprite.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

constexpr int kValues[] = {25000, 20000, 10000, 5000, 2500, 2000, 1000, 500, 200, 100, 50, 20, 10, 6, 4, 2};
constexpr std::size_t kMostChips = 60;  // more would only cover each other
constexpr std::uint32_t kScatter = 20;  // pixels

// The cast comes before the subtraction, because unsigned numbers would wrap around below zero.
float Scatter() { return static_cast<float>(Velkor::GenRandomUint(0, 2 * kScatter)) - kScatter; }

}

bool Token::Init() {
    SetPassesOpacity(true);
    m_chips = Node::Create();
    m_chips->SetPassesOpacity(true);
    AddChild(m_chips);
    m_amountPlate = Sprite::Create(GameFile("UserInfo/TokenBg.png"));  // keeps the amount readable in front of the chips
    m_amountPlate->SetPassesOpacity(true);
    m_amountPlate->SetPosition(DisplayFix::Points(Vec2{0, -30}));
    m_label = ui::MakeText("", {.size = 20, .outline = ui::kBlack, .outlineWidth = 1});
    m_label->SetAnchor(ui::kCentre);
    m_label->SetPosition(DisplayFix::Center(m_amountPlate));
    m_amountPlate->AddChild(m_label);
    AddChild(m_amountPlate, 1);
    setShowText(false);
    return true;
}

std::vector<int> Token::GetTokens(Money amount) {
    std::vector<int> chips;
    for (const int value : kValues) {
        // Takes the largest chip that still fits: 1236 becomes 1000, 200, 20, 10 and 6. At 60
        // chips the rest is left out of the picture, but `AddToken` still counts it.
        for (; amount >= value && chips.size() < kMostChips; amount -= value) chips.push_back(value);
    }
    return chips;
}

void Token::UpdateToken(Money amount) {
    // An unchanged amount keeps its chips where they lie instead of scattering them anew.
    if (amount == m_amount) return;
    Reset();
    AddToken(amount);
}

void Token::AddToken(Money amount) {
    // Only the added amount is split, so 500 on top of 500 shows two chips of 500, not one of
    // 1000.
    for (const int value : GetTokens(amount)) AddTokenImg(value);
    m_amount += amount;
    m_label->SetText(std::to_string(m_amount));
}

void Token::AddTokenImg(int value) {
    Sprite* chip = Sprite::Create(ChipPicture(value));
    chip->SetScale(0.4f);
    chip->SetPosition(DisplayFix::Points(Vec2{Scatter(), Scatter()}));
    m_chips->AddChild(chip);
}

void Token::Reset() {
    m_chips->RemoveAllChildren();
    m_amount = 0;
}

}
