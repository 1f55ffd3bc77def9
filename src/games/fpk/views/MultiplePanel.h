/*
 * Declares the panel where a win is staked again and again. One `State` tells how far the current
 * guess is, and the last result is kept beside it. The public methods take in the history and
 * results; the private click handlers belong to the player's choices, to another round and to
 * taking the win.
 */
#pragma once
#include "games/fpk/room/CommandMgr.h"
#include "games/table/views/CardNode.h"
#include "ui/View.h"

namespace FPK {

/// The view for double-up: the player stakes the win on a guess about the next card, as often as the server allows.
class MultiplePanel : public engine::Node {
public:
    enum State { Choosing, Waiting, Turning, Ended };

    static MultiplePanel* Create(CommandMgr* commandMgr) { return engine::Make<MultiplePanel>(commandMgr); }
    using Node::Init;
    bool Init(CommandMgr* commandMgr);

    // The amount is kept nowhere but in the view's text, so the view has to be built first.
    void SetWinUpMax(std::uint32_t amount) { m_view.Write("poolMax", std::to_string(amount)); }
    void InitDoubleUp();
    void OnDoubleUpHistory(const FPK_DOUBLE_UP_HISTORY& history);
    void OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result);

    State GetState() const { return m_state; }
    // Looks at the stored result alone, not at `m_state`, so the answer means something only after
    // a result has come in.
    bool HasLost() const { return m_result.result == DoubleUp::Lost; }

private:
    void InitHsitoryCard(const Hand& history);
    void SetWinUpPool(std::uint32_t amount) { m_view.Write("pool", std::to_string(amount)); }
    void SwitchAll(bool on);
    void EnableCorners(bool take, bool again);

    void OnClickDoubleUp(FPK_DU_CHOICE_TYPE choice);
    void OnClickMultiple();
    void OnClickTake();
    void End();

    void ShowCardEnd();
    void ShowEffect(bool isWin);

    engine::Strong<CommandMgr> m_commandMgr;
    State m_state = Choosing;
    FPK_DOUBLE_UP_RESULT m_result;
    PvMobile::ui::View m_view;
    engine::Strong<Table::CardNode> m_card;
    engine::Strong<engine::Node> m_history;
};

}
