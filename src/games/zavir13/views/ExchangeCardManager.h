#pragma once
#include <optional>

#include "core/time/TimedBool.h"
#include "games/zavir13/views/ExchangeRow.h"
#include "games/zavir13/views/QuestionPanel.h"

namespace Zavir13 {

/// The exchange of up to three cards: asks the player, lets them choose cards, and shows the new ones.
class ExchangeCardManager : public engine::Node {
public:
    static constexpr float kSeconds = 20;

    struct Calls {
        engine::Callback<void(const std::vector<tagPK13_CARD>&)> chosen;
        engine::Callback<void()> takenOver;  // called if the server decides before the player does
        engine::Callback<void(const Hand&)> finished;
    };

    static ExchangeCardManager* Create(Calls calls) { return engine::Make<ExchangeCardManager>(std::move(calls)); }
    using Node::Init;
    bool Init(Calls calls);

    void Clear();  // ends the exchange, and forgets its result
    void Initialize(const Hand& hand);
    void ReceiveChangeData(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged) { m_assignData = exchanged; }  // may come before `Initialize`
    void MainProcess();  // call it every frame during the exchange

private:
    enum class Step { Begin, Choosing, Chosen, Flying, AwaitingData, Opening, Showing, ClosingUp, Done };

    void SendChangeCardYes();
    void SendChangeCardNo();
    void OnChangeCardTimeUp() { SendChangeCardYes(); }
    void EndChoice();
    void GoTo(Step step, std::uint32_t afterMilliseconds = 0);
    void SetExchangeDataToPoker();

    Calls m_calls;
    engine::Strong<QuestionPanel> m_panel;
    engine::Strong<ExchangeRow> m_handCards;
    Step m_exchangeState = Step::Done;
    Velkor::TimedBool m_timer;  // delay before the current step acts
    bool m_choiceSent = false;
    std::optional<tagPK13_SERVER_ASSIGN_TREE_CARDS> m_assignData;
};

}
