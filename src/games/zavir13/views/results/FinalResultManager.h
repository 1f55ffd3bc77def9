#pragma once
#include "games/zavir13/wire/PlayRecords.h"
#include "ui/View.h"

namespace PvMobile {
class CountDownBar;
}

namespace Zavir13 {

class FinalResultData;
class PlayerManager;

/// The final result of a game. The player can leave or, if that is possible, play another game.
class FinalResultManager : public engine::Node {
public:
    struct Offer {
        bool mayContinue = false;
        bool serverAssignsTables = false;
        std::int32_t baseScore = 0;
        int rounds = 0;
    };

    /// `onChosen` is called when the choice between another game and leaving has been made, by the player or because the time is up.
    /// `Continues` returns this choice.
    static FinalResultManager* Create(engine::Callback<void()> onChosen);
    FinalResultManager();
    ~FinalResultManager() override;

    void Initialize(const Offer& offer);
    void SetData(const PlayerManager& players, const taPK13_GAME_FINISH& finish);
    void SetForceFinishData(const PlayerManager& players, const taPK13_GAME_FORCE_FINISH& finish);
    /// Positions by screen seat; (0, 0) if the result has no row for the player.
    const std::vector<engine::Vec2>& GetAvatarPosition() const { return m_avatarPlaces; }
    void Clear();

    bool Continues() const { return m_continue; }  // true if the player wants another game; also valid after `Clear`
    void ForgetChoice() { m_continue = false; }

private:
    void AddTotalCaption();
    void SetContinueBtn();
    void OnlyLeaveBtn();
    void FillRow(int row, const PlayerManager& players, Table::PlayerId id, int rank, std::int32_t total, Table::ContinueCode state);
    Table::ContinueCode GetContinueState(Table::PlayerId id, std::int32_t money, std::uint8_t continueCode) const;

    void ContinueSelected();
    void LeaveSelected();
    void Choose(bool continues);
    void OnResultTimeup();

    engine::Callback<void()> m_onChosen;
    Offer m_offer;
    PvMobile::ui::View m_view;
    std::array<engine::Strong<FinalResultData>, Table::kSeats> m_rows;
    std::vector<engine::Vec2> m_avatarPlaces;
    engine::Strong<PvMobile::CountDownBar> m_countdown;
    bool m_choiceMade = true, m_continue = false;
};

}
