/*
 * Shows covered cards in two ways: the local player's cards are added one by one as sprites, while
 * each opponent's pile is built once and then only switches its pictures and number. A flying card
 * heads for `GetTarget`, and the pile or row is updated separately, through `SetCount` or
 * `AddOwn`.
 */
#include "games/fantan/views/CoverPiles.h"

#include "core/text/Format.h"
#include "engine/Loop.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"

namespace Fantan {

using engine::Vec2;

namespace {

struct Pile {
    Vec2 place, target;
    float letters;
};

// clang-format off
constexpr Pile kPiles[kSeats] = {
    {},
    {{0.94f, 0.7455f}, {0.94f, 0.79f}, 39},
    {{0.70f, 0.8255f}, {0.70f, 0.87f}, 32},
    {{0.06f, 0.7455f}, {0.06f, 0.79f}, 32},
};
// clang-format on
constexpr const char* kPictures[] = {"one", "two", "three"};  // for more than three cards, all pictures are shown

}

bool CoverPiles::Init() {
    // Seat 0 gets no pile, because its cards lie in a row. So `SetCount` is meant for views 1 to
    // 3.
    for (int view = 1; view < kSeats; ++view) {
        constexpr ui::Look kPicture{.anchor = ui::kBottom, .hidden = true};
        const ui::Look count{.size = kPiles[view].letters, .font = "Thonburi", .outline = ui::kBlack, .z = 5150, .hidden = true};
        // clang-format off
        m_piles[view].Build(*this, {GameFile("Play/Cards/"), {
            {"pile",  ui::Node,    "",                  "",     kPiles[view].place, {.anchor = ui::kLeftBottom, .box = {90, 110}}},
            {"one",   ui::Picture, "COVER_CARD_00.png", "pile", {},                 kPicture},
            {"two",   ui::Picture, "COVER_CARD_01.png", "pile", {},                 kPicture},
            {"three", ui::Picture, "COVER_CARD_02.png", "pile", {},                 kPicture},
            {"count", ui::Text,    "0",                 "pile", {0.2f, 0.5f},       count},
        }});
        // clang-format on
        m_piles[view].Node("pile").SetName("covered" + std::to_string(view));
    }
    return true;
}

Vec2 CoverPiles::GetTarget(int view) const {
    if (view != 0) return DisplayFix::Percent(kPiles[view].target);
    // Each card lies 0.027 of the width further right. With three cards covered, the next one goes
    // to 0.046 + 3 * 0.027 = 0.127.
    return DisplayFix::Percent({0.046f + 0.027f * m_ownCount, 0}) + DisplayFix::Points(Vec2{0, 3});
}

void CoverPiles::AddOwn(Card card) {
    Table::CardNode* sprite = CardManager::GetCardSprite(card, GetScale(0));
    sprite->SetTint({80, 80, 80});
    sprite->SetPosition(GetTarget(0));
    AddChild(sprite);
    // The count goes up only after the card is placed, because `GetTarget` derives the place from
    // it.
    ++m_ownCount;
}

void CoverPiles::SetCount(int view, int count) {
    ui::View& pile = m_piles.at(view);
    // Each picture shows a whole pile: a count of 2 shows only "two", a count of 5 shows all
    // three, and 0 shows none.
    for (int i = 0; i < std::ssize(kPictures); ++i) pile.Show(kPictures[i], count == i + 1 || count > std::ssize(kPictures));
    pile.Write("count", std::to_string(count));
    pile.Show("count", count != 0);
    engine::Log(Velkor::Sprintf("coverNum[%d]:%d", view, count));
}

}
