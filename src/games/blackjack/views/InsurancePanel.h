#pragma once
#include "games/blackjack/views/AskPanel.h"

namespace BlackJack {

class CommandMgr;

/// Asks whether the player buys insurance, and sends the answer to the server. If the time runs out, the answer is no.
class InsurancePanel : public engine::Node {
public:
    static InsurancePanel* create(CommandMgr* manager) { return engine::Make<InsurancePanel>(manager); }
    InsurancePanel();
    ~InsurancePanel() override;
    using Node::Init;
    bool Init(CommandMgr* manager);

    void Show() { m_question->Show(); }
    void Hide() { m_question->Hide(); }

private:
    void OnBuyInsurance();
    void OnNotBuyInsurance();

    engine::Strong<CommandMgr> m_manager;
    engine::Strong<AskPanel> m_question;
};

}
