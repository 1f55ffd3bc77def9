/*
 * Wraps an `AskPanel` with the insurance question and turns its outcome into one request to
 * `CommandMgr`. The second button and the end of the countdown share a handler, so both decline.
 */
#include "games/blackjack/views/InsurancePanel.h"

#include "games/blackjack/room/CommandMgr.h"

namespace BlackJack {

// Defined here, where `CommandMgr` is a complete type; the header only declares it.
InsurancePanel::InsurancePanel() = default;
InsurancePanel::~InsurancePanel() = default;

bool InsurancePanel::Init(CommandMgr* manager) {
    m_manager = manager;
    m_question = AskPanel::create({.countdown = 2.9f,
                                   .question = "莊家明牌有A，是否購買保險？",
                                   .onFirstButton = {this, &InsurancePanel::OnBuyInsurance},
                                   .onSecondButton = {this, &InsurancePanel::OnNotBuyInsurance},
                                   .onTimeUp = {this, &InsurancePanel::OnNotBuyInsurance}});
    AddChild(m_question, 0, "insuranceQuestion");
    return true;
}

void InsurancePanel::OnBuyInsurance() { m_manager->RequestInsurance(true); }
void InsurancePanel::OnNotBuyInsurance() { m_manager->RequestInsurance(false); }

}
