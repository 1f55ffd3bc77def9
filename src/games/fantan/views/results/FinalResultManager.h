#pragma once
#include "engine/tree/Layer.h"
#include "games/fantan/views/results/FinalResultData.h"
#include "games/fantan/wire/PlayRecords.h"
#include "games/table/views/FinalSheet.h"

namespace Fantan {

class PlayerManager;

/// What each has won in the whole game, from the first player up, and the choice between another game and leaving.
class FinalResultManager : public engine::Layer {
public:
    /// `onTap` comes with every tap on a button; only the first one chooses.
    static FinalResultManager* Create(bool mayContinue, engine::Callback<void()> onTap);
    ~FinalResultManager() override;

    // One of these, once it is on the screen.
    void SetData(const PlayerManager& players, const taFT_GAME_FINISH& finish);
    void SetForceFinishData(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& finish);
    void SetFakeData();
    const std::vector<engine::Vec2>& GetAvatorPosition() const { return m_avatarPoints; }  // by view; zero for one without a line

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
