#pragma once
#include "engine/tree/Layer.h"
#include "games/fantan/views/results/FinalResultData.h"
#include "games/fantan/wire/PlayRecords.h"
#include "games/table/views/FinalSheet.h"

namespace Fantan {

class PlayerManager;

/// The final result: what each player has won or lost in the whole game, a button to leave and, if that is possible, one for another game.
/// The first player of the server's record is at the bottom.
class FinalResultManager : public engine::Layer {
public:
    /// `onTap` is called for every tap on a button, but only the first tap decides.
    static FinalResultManager* Create(bool mayContinue, engine::Callback<void()> onTap);
    ~FinalResultManager() override;

    // Functions that write the players' lines. Call one of them when this layer is on the screen.
    void SetData(const PlayerManager& players, const taFT_GAME_FINISH& finish);
    void SetForceFinishData(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& finish);
    void SetFakeData();

    const std::vector<engine::Vec2>& GetAvatorPosition() const { return m_avatarPoints; }  // by view; (0, 0) if the player has no line

    bool GetReJoin() const { return m_reJoin; }

private:
    void Initialize(bool mayContinue);
    void Fill(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& lines, const std::function<int(int line)>& continueState);
    FinalResultData& AddLine(int line, const FinalResultData::Figures& figures);

    void ContinueSelected() { Select(true); }
    void LeaveSelected() { Select(false); }
    void Select(bool continues);

    engine::Callback<void()> m_onTap;
    Table::FinalSheet m_sheet;
    std::vector<engine::Vec2> m_avatarPoints;
    bool m_selected = false, m_reJoin = false;
};

}
