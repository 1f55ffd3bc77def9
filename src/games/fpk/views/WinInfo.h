#pragma once
#include "games/fpk/wire/Records.h"
#include "ui/effects/MoneyEffect.h"

namespace FPK {

/// Shows the win, or the part of it that hasn't been added to the player's money yet.
class WinInfo : public engine::Node {
public:
    static WinInfo* Create() { return engine::Make<WinInfo>(); }
    bool Init() override;

    std::int64_t GetWinMoney() const { return m_winMoney; }
    void OnSetWinMoney(std::int64_t amount);
    void OnGameResult(std::int64_t amount);  // shows `amount` as the win, with jumping digits
    void OnFeverResult(std::int64_t amount) { OnSetWinMoney(m_winMoney + amount); }
    void OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result);

private:
    std::int64_t m_winMoney = 0;
    engine::Strong<PvMobile::MoneyEffect> m_figure;
};

}
