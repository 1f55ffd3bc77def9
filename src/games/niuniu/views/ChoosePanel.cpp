/*
 * Shows the terms of a seat and turns the player's choice into a request to the server. The panel
 * is built hidden, and each `ShowChoose` reads the money, limits and fee again before it appears.
 * A click sends the request and closes the panel without waiting for the answer, which the layer
 * handles.
 */
#include "games/niuniu/views/ChoosePanel.h"

#include "app/gateway/UserApplication.h"
#include "core/text/Format.h"
#include "engine/widgets/LookItem.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"
#include "ui/Sounds.h"

namespace NiuNiu {
namespace {

using namespace PvMobile;

// clang-format off
const ui::Rows kPanel{GameFile(""), {
    {"chooseTitle", ui::Picture,  "BankerChoose.png",                           "", {0.500f, 0.675f}},
    {"terms",       ui::Text,     "",                                           "", {0.500f, 0.565f}, QuestionLook(28)},
    {"asBanker",    ui::MenuItem, "Button/BtnBanker{Normal,Press,Disable}.png", "", {0.385f, 0.425f}},
    {"asPlayer",    ui::MenuItem, "Button/BtnPlayer{Normal,Press,Disable}.png", "", {0.615f, 0.425f}},
}};
// clang-format on

}

bool ChoosePanel::Init(CommandMgr* commandMgr) {
    if (!Layer::Init()) return false;
    m_commandMgr = commandMgr;
    AddMask(*this, 50);
    AddBand(m_view, *this);
    m_view.Build(*this, kPanel);
    m_view.OnClick("asBanker", {this, &ChoosePanel::OnClickBanker});
    m_view.OnClick("asPlayer", {this, &ChoosePanel::OnClickPlayer});
    // The panel stays hidden until the layer enters `NIU_NIU_INIT` and calls `ShowChoose`.
    HideChoose();
    return true;
}

void ChoosePanel::ShowChoose() {
    const std::uint32_t money = UserApplication::sharedUserApplication()->GetMoney(), fee = m_commandMgr->GetCommissionValue();
    // Sets the text and both buttons together, so nothing remains from the previous time the panel
    // was open.
    const auto offer = [this](const std::string& terms, bool mayBank, bool mayPlay) {
        m_view.Write("terms", terms);
        m_view.MenuItem("asBanker").SetEnabled(mayBank);
        m_view.MenuItem("asPlayer").SetEnabled(mayPlay);
    };
    if (money < m_commandMgr->MoneyForBanker())
        offer(Velkor::Sprintf("莊家財產需大於 %d ｉ幣\n每回合桌費 %d ｉ幣", m_commandMgr->GetBankerLimit(), fee), false, true);
    else if (money < m_commandMgr->MoneyForPlayer())
        offer(Velkor::Sprintf("閒家最低押注 %d ｉ幣\n每回合桌費 %d ｉ幣", m_commandMgr->GetSetting().minBet, fee), false, false);
    else
        offer(Velkor::Sprintf("每回合桌費 %d ｉ幣", fee), true, true);
    SetVisible(true);
}

void ChoosePanel::Choose(bool isBanker) {
    // `isBanker` is the only difference between the two buttons. The panel then closes, so a
    // second click can't send another request.
    m_commandMgr->RequestAllocateRoom(isBanker);
    PlayClick();
    HideChoose();
}

}
