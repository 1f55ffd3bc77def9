#pragma once
#include "games/blackjack/rules/SeatMoney.h"
#include "games/blackjack/views/CardResultEffect.h"
#include "games/blackjack/wire/Records.h"
#include "ui/View.h"

namespace BlackJack {

/// The banners over the hands, and the player's own win over the whole table.
class ResultActor : public engine::Node {
public:
    static ResultActor* create(engine::Node* table) { return engine::Make<ResultActor>(table); }
    using Node::Init;
    bool Init(engine::Node* table);

    // Of a banner; empty: there is none.
    static std::string GetKindName(BJ_CARD_KIND kind);
    static std::string GetResultName(BJ_RESULT_TYPE result);

    void ShowCardKind(const CardResult& result);  // its result where it has one, else its kind
    void ShowCardResult(const CardResult& result) { ShowResult(result); }
    bool ShowResult(const CardResult& result) { return Show(result, GetResultName(result.resultType)); }  // false: it has no banner
    void ShowResult(const std::vector<CardResult>& results);
    void TestResult(const std::string& name);  // over the middle seat and the dealer, for a look at a banner's file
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
