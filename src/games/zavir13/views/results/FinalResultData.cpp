/*
 * Lays out one player's line of the final result: a plate with the nickname, the signed total and,
 * for the local player only, a background. `Init` gives the row its size, `SetData` builds the
 * contents, and `GetAvatarPosition` then measures from the plate that `SetData` made.
 */
#include "games/zavir13/views/results/FinalResultData.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

const std::string kFolder = "CommonResource/CommonGameUI/Result/";

}

FinalResultData::~FinalResultData() { Trace::WriteInfo("FinalResultData::~~FinalResultData"); }

bool FinalResultData::Init() {
    // The size must be known before `SetData`, because `FinalResultManager` spaces the rows by it
    // as it creates them.
    SetContentSize({engine::Screen::VisibleSize().width, engine::Sprite::Create(kFolder + "FinalResult_SelfBg.png")->ContentSize().height});
    SetAnchor(ui::kCentre);
    return true;
}

void FinalResultData::SetData(const Figures& figures) {
    Trace::WriteInfo("( 0:可以繼續 1:自動配桌區 2:有人斷線 3:有人ｉ幣不足 4:有人點數不足(不顯示) )");
    Trace::WriteInfo("玩家(%s), 男的(%d), 名次(%d), 總輸贏(%d), 繼續嗎(%d)", figures.nickname, figures.isMale, figures.rank, figures.total,
                     figures.continueState);
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"ownGround", ui::Picture, "FinalResult_SelfBg.png", "", ui::kCentre,   {.hidden = !figures.isSelf}},
        {"plate",     ui::Picture, "FinalResult_NameBg.png", "", {0.30f, 0.5f}},
        {"nickname",  ui::Text,    "",                       "", {0.30f, 0.5f}, Bold(26)},
        {"total",     ui::Text,    "",                       "", {0.65f, 0.5f}, Bold(40, {255, 192, 0}, ui::kBlack)},
    }});
    // clang-format on
    constexpr float kFree = 0.85f;  // fraction of the plate's width; the avatar covers the rest
    Table::WriteToFit(m_view, "nickname", figures.nickname, kFree * m_view.Node("plate").ContentSize().width);
    m_view.Write("total", Table::SignedText(figures.total));
}

engine::Vec2 FinalResultData::GetAvatarPosition() {
    const engine::Node* plate = m_view.Find("plate");
    // The point lies 0.6 plate widths left of the plate's position, which is 180 points for a
    // plate 300 wide. The row must already be in its place, as the result is in world coordinates.
    return plate ? NodeToWorld(plate->Position() - plate->ContentSize().At(0.6f, 0)) : engine::Vec2();
}

}
