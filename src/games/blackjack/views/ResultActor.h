#pragma once
#include "games/blackjack/rules/SeatMoney.h"
#include "games/blackjack/views/CardResultEffect.h"
#include "games/blackjack/wire/Records.h"
#include "ui/View.h"

namespace BlackJack {

/// The banners over the hands, and the large display of the local player's win.
class ResultActor : public engine::Node {
public:
    static ResultActor* create(engine::Node* table) { return engine::Make<ResultActor>(table); }
    using Node::Init;
    bool Init(engine::Node* table);

    // Return the name of a banner; empty if there is none.
    static std::string GetKindName(BJ_CARD_KIND kind);
    static std::string GetResultName(BJ_RESULT_TYPE result);

    void ShowCardKind(const CardResult& result);  // shows the hand's result; if it has none, shows its kind
    void ShowCardResult(const CardResult& result) { ShowResult(result); }
    /// Returns false if the result has no banner.
    bool ShowResult(const CardResult& result) { return Show(result, GetResultName(result.resultType)); }
    void ShowResult(const std::vector<CardResult>& results);
    void TestResult(const std::string& name);  // shows a banner at the middle seat and the dealer, to check its file
    void HideResult(int seat);
    void HideAllResult();

    void ShowMyWin(Money amount);
    void HideMyWin() { SetVisible(false); }

private:
    void InitResult(engine::Node& table);
    void InitWinMoney();
    bool Show(const CardResult& result, const std::string& name);

    std::array<std::vector<engine::Strong<CardResultEffect>>, kSeats + 1> m_banners;  // by seat and hand
    engine::Strong<engine::FlickAnimation> m_win;
    PvMobile::ui::View m_view;
};

}
