/*
 * Writes a player's figures to the trace and passes the visible ones to the base class's line;
 * sex, rank and continue state go only to the trace.
 */
#include "games/fantan/views/results/FinalResultData.h"

#include "core/trace/Trace.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

namespace {

// Zero counts as a gain and becomes "+0"; negative numbers bring their own sign.
std::string WithSign(std::int32_t amount) { return (amount >= 0 ? "+" : "") + std::to_string(amount); }

}

FinalResultData::~FinalResultData() { Trace::WriteInfo("FinalResultData::~~FinalResultData"); }

void FinalResultData::SetData(const Figures& figures, engine::Size panel) {
    Trace::WriteInfo("( 0:可以繼續 1:自動配桌區 2:有人斷線 3:有人ｉ幣不足 4:有人點數不足(不顯示) )");
    Trace::WriteInfo("玩家(%s), 男的(%d), 名次(%d), 總輸贏(%d), 經驗值(%d), 繼續嗎(%d)", figures.nickname, figures.isMale, figures.rank,
                     figures.total, figures.experience, figures.continueState);
    Fill(panel, figures.isSelf, figures.nickname, WithSign(figures.total), WithSign(figures.experience));
}

}
