/*
 * Builds the panel that tells the player the table's stakes, rules and winds. The scene is loaded
 * hidden. `setTableInfo` then writes the text from `gp` and the table's data, and
 * `switchTableInfo` and `closeTableInfo` fade the root in and out. Showing the panel doesn't
 * refresh it, so the text is as old as the last `setTableInfo`.
 */
#include "games/mahjong/views/hud/TableInfoView.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/wire/Codes.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using Velkor::Sprintf;
namespace RuleOption = Mj::RuleOption;

namespace {

constexpr float kFade = 0.2f;

// A table with 0 rounds is described as a quarter round: base 100 and tai value 20 give "100/20
// 1/4圈", while 2 rounds give "100/20  2圈".
std::string Describe(const TableInfo& table) {
    std::string text = gp->kind == MJKIND_16 ? "台灣16張  " : "香港13張  ";
    text += table.rounds ? Sprintf("%d/%d  %d圈 \n", gp->base, gp->taiValue, int{table.rounds})
                         : Sprintf("%d/%d  1/4圈 \n", gp->base, gp->taiValue);

    // Stays empty unless the winds count at this table. The remainder keeps the index within the
    // wind names, so a hand wind of 5 reads entry 1.
    std::string winds;
    if (table.flags & RuleOption::WindByWind)
        winds = std::string(Res::WIND_CHARACTERS[gp->roundWind % kSeats]) + "風" + Res::WIND_CHARACTERS[gp->handWind % kSeats];
    text += Sprintf("%s   %s", Velkor::NarrowString(table.serverTitle), winds) + Sprintf("\n出牌秒數：%d秒", gp->turnSeconds) + "\n\n";

    std::string rules;
    if (table.flags & RuleOption::AllPay) rules += "全沖 ";
    if (table.flags & RuleOption::FourWinds) rules += "四風連打 ";
    if (gp->minimumTai > 0) rules += Sprintf("%d台起胡", gp->minimumTai);
    return rules.empty() ? text : text + rules + "\n\n";
}

}

bool TableInfoView::Init() {
    m_root = &AddScreenScene(*this, GameFile("Csd/Play/Tips/TableInfoZoomIn.csb"));
    m_root->SetY(m_root->Position().y - engine::Screen::Points(130));
    m_goldCard = NodeIn(*m_root, "TableInfoGoldCard");
    m_changeCard = NodeIn(*m_root, "TableInfoChangeCard");
    for (Node* part : {m_root.Get(), m_goldCard.Get(), m_changeCard.Get()}) part->SetVisible(false);
    return true;
}

void TableInfoView::switchTableInfo() {
    // A closing fade that is still running ends by hiding the node, which would take away the
    // panel just shown.
    m_root->StopAllActions();
    m_root->SetVisible(true);
    m_root->RunAction(engine::FadeIn(kFade));
}

void TableInfoView::closeTableInfo() {
    m_root->StopAllActions();
    m_root->RunAction(engine::Sequence({engine::FadeOut(kFade), engine::HideNode()}));
}

void TableInfoView16::setTableInfo() {
    const PlayDataMgr& data = *PlayDataMgr::Instance();
    const TableInfo table = data.getTableInfo();
    m_goldCard->SetVisible(table.flags & RuleOption::GoldCards);
    if (data.getUserChangeCard() > 0) m_changeCard->SetVisible(true);
    PvMobile::WriteText(*m_root, "TableInfoText", Describe(table));
}

}
