#pragma once
#include "core/FiniteState.h"
#include "core/time/TimedBool.h"
#include "engine/tree/Node.h"
#include "games/zavir13/rules/Showdown.h"

namespace Zavir13 {

class GunManager;
class ScoreBanners;
class ShowCardData;

/// The showdown of a round. It covers the table, and shows in this order: the wait for the opponents, each pile from the weakest to the
/// strongest player, double monsters, guns, a home run, special hands, and the total.
class ShowCardManager : public engine::Node {
public:
    static ShowCardManager* Create() { return engine::Make<ShowCardManager>(); }
    ShowCardManager();
    ~ShowCardManager() override;

    void Initialize(const Hand& ownCards, bool isOwnSpecial);  // shows the player's cards during the wait for the opponents
    void ShowCard(Showdown showdown);
    void ShowTimeProcess();  // call it every frame after `ShowCard`
    bool IsFinished() const { return m_state.Current() == ST_FINISH; }
    const std::vector<ResultEntry>& GetResultEntry() const { return m_showdown.breakdown; }

private:
    enum ShowTimeStage {
        ST_SHOW_BANNER,
        ST_START,
        ST_PILE_ONE,
        ST_CLEAR_PILE_ONE,
        ST_PILE_TWO,
        ST_CLEAR_PILE_TWO,
        ST_PILE_THREE,
        ST_CLEAR_PILE_THREE,
        ST_MONSTER,
        ST_CLEAR_MONSTER,
        ST_GUN,
        ST_CLEAR_GUN,
        ST_HOME_RUN,
        ST_CLEAR_HOME_RUN,
        ST_SPECIAL,
        ST_CLEAR_SPECIAL,
        ST_TOTAL,
        ST_FINISH,
        ST_WAIT_FINISH,
    };

    void ShowWaiting(const Hand& ownCards, bool isOwnSpecial);
    void GoTo(ShowTimeStage stage, std::uint32_t afterMilliseconds = 0);
    void GoOn();  // requests the next stage, after a pause; a table in this function has the stages in their order
    /// Returns the index of the next item to show in the current `ShowTimeStage`, and lets this item stay for the given time. Returns
    /// nullopt after the last of the `count` items.
    std::optional<std::size_t> NextItem(std::size_t count, std::uint32_t milliseconds);

    void ShowBanner();
    void ShowSpecialCardsWaiting(bool show);
    void StepPile(int pile);
    void ClearPile(int pile);
    void StepWholeHands(const Showdown::Lines& lines, ShowTimeStage nextIfEmpty);
    void GunShow();
    void StepHomeRun();
    void Celebrate(const ShowEntry& line);
    void AddEffect(engine::Node& effect);
    void ClearEffects();
    void ReorderToShow(engine::Node& node);

    Showdown m_showdown;
    Velkor::FiniteState<ShowTimeStage> m_state;
    Velkor::TimedBool m_timer;  // delay before the next step
    std::size_t m_index = 0;    // index of the next item to show in the current `ShowTimeStage`

    std::array<engine::Strong<ShowCardData>, Table::kSeats> m_showCardData;
    engine::Strong<ScoreBanners> m_scores;
    engine::Strong<GunManager> m_gunManager;
    engine::Strong<engine::Node> m_waitingView;
    std::vector<engine::Strong<engine::Node>> m_effects;  // visible until their `ShowTimeStage` ends
};

}
