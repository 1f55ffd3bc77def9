/*
 * Builds one line of a round's result on a background node, to which the later effects are
 * attached too. `Build` has to come first, because the stamp and the stars need that background
 * and the stamp also reads the look stored there. A further `Build` starts from nothing and so
 * discards the effects of the round before.
 */
#include "games/table/views/ResultRow.h"

#include "app/names/SharedNames.h"
#include "engine/motion/Action.h"
#include "games/table/views/Idioms.h"
#include "ui/effects/FlashStar.h"

namespace Table {

using namespace PvMobile;

namespace {

constexpr char kFolder[] = "CommonResource/CommonGameUI/Result/";
constexpr float kTextWidth = 0.16f;  // as a fraction of the row's background
/// Places and scales.
constexpr std::pair<engine::Vec2, float> kStars[] = {{{0.28f, 0.85f}, 1}, {{0.55f, 0.55f}, 0.8f}, {{0.7f, 0.85f}, 0.8f}};

}

void ResultRow::Build(const ResultRowLook& look, bool isOwn, bool leads, const std::string& nickname, std::int64_t amount) {
    // Everything below the row goes, including what a derived class has added to `Ground`, so such
    // content must be added again after each `Build`. The view is reset as well, so that its names
    // don't lead to the removed nodes.
    RemoveAllChildren();
    m_look = look;
    m_view = {};
    const engine::Rgb nameColour = leads ? ui::kWhite : engine::Rgb{96, 227, 225};
    const engine::Rgb amountColour = leads ? engine::Rgb{244, 244, 244} : engine::Rgb{205, 205, 205};
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"ground",   ui::Picture, isOwn ? "head_BG.png" : "other_head_BG.png",     "",       {},          {.anchor = ui::kBottom}},
        {"coin",     ui::Picture, "AwardIcoin.png",                                "ground", look.coin,   {.scale = 0.8f}},
        {"head",     ui::Picture, leads ? "head_back.png" : "other_head_back.png", "ground", look.head},
        {"nickname", ui::Text,    "", "ground", look.name,   {.anchor = look.nameAnchor, .size = 20, .font = FONT_BOLD, .colour = nameColour,
                                                              .outline = ui::kBlack, .outlineWidth = 1}},
        {"amount",   ui::Text,    "", "ground", look.amount, {.size = 36, .font = FONT_BOLD, .colour = amountColour}},
    }});
    // clang-format on
    Ground().SetPosition(0, 0);
    WriteToFit(m_view, "nickname", nickname, kTextWidth * Ground().ContentSize().width);
    // The text may reach equally far to both sides of its place, and on the right it must stop at
    // 0.99 of the background. With `amount.x` at 0.92, that leaves 2 * 0.07 = 0.14 of the width.
    WriteToFit(m_view, "amount", SignedText(amount), 2 * (0.99f - look.amount.x) * Ground().ContentSize().width);
}

void ResultRow::ShowBankruptAct(float delay, engine::Callback<void()> onHit) {
    // The stamp starts at three times its size because `StampIn` shrinks it to 1.
    const ui::Look large{.scale = 3, .z = m_look.bankruptZ};
    m_view.Build(*this, {kFolder, {{"bankruptStamp", ui::Picture, "IMG_BANKRUPT_ACT.png", "ground", m_look.bankrupt, large}}});
    StampIn(m_view.Node("bankruptStamp"), delay, std::move(onHit));
}

void ResultRow::ShowStars(float delay) {
    for (const auto& [place, scale] : kStars) {
        engine::Sprite* star = FlashStar::GetFlashStar();
        star->SetPosition(DisplayFix::Percent(&Ground(), place));
        star->SetScale(scale);
        star->SetRotation(45);
        // The star is added at once but stays hidden until its own action shows it, so the caller
        // needs no timer.
        star->SetVisible(false);
        star->RunAction(engine::Sequence({engine::Delay(delay), engine::ShowNode()}));
        Ground().AddChild(star, 1);
    }
}

// The result suits `SeatLayer::MoveAvatars`, which takes world coordinates and hides the avatar
// for (0, 0), as returned here while there is no "head".
engine::Vec2 ResultRow::GetAvatarPosition() {
    const engine::Node* head = m_view.Find("head");
    return head ? Ground().NodeToWorld(head->Position()) : engine::Vec2();
}

}
