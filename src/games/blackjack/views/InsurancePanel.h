#pragma once
#include "games/blackjack/views/AskPanel.h"

namespace BlackJack {

class CommandMgr;

/// The offer of insurance. Each time it is shown the server gets one answer; who lets its clock run out buys none.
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
