#pragma once
#include "core/FiniteState.h"
#include "games/dragon/wire/Records.h"
#include "games/table/stage/States.h"
#include "ui/View.h"
#include "ui/motion/SheetLoan.h"

namespace engine {
class Particles;
}
class MaskLayer;

namespace DragonShoot {

/// The bonus for cards that have hit a post: a strip that collects them, and a box that opens with the fifth card and contains an award.
class CrashBonus : public engine::Node {
public:
    /// Adds the bonus's pictures to `host`. The caller must also add the returned node to a parent, because its timers only run there.
    static CrashBonus* Create(engine::Node* host) { return engine::Make<CrashBonus>(host); }
    CrashBonus();
    ~CrashBonus() override;
    using Node::Init;
    bool Init(engine::Node* host);

    void SetCrashBonusSetting(const CrashBonusSetting& setting) { m_setting = setting; }
    void InitCardList(const BonusPlayerData& data);  // shows the collection without an animation

    // When a card has hit a post: set the new records, call `ShowCrashBounsEffect`, and then `MainLoop` every frame until `IsFinish`.
    void SetBonusPlayerData(const BonusPlayerData& data) { m_playerData = data; }
    void SetBonusAward(const BonusAward& award) { m_award = award; }
    bool HasNewCard() const;
    void ShowCrashBounsEffect(engine::Node& dealtCard);
    void MainLoop();
    bool IsFinish();  // returns true once, after the end of the animation

private:
    enum BONUS_STATE {
        STATE_NONE,
        STATE_CRASH,
        STATE_CRASH_SHOW,
        STATE_CRASH_COMPLETE,
        STATE_AWARD,
        STATE_AWARD_RESLT,
        STATE_AWARD_COMPLETE
    };
    static const Table::StateRow<CrashBonus> kStates[STATE_AWARD_COMPLETE + 1];

    void AddCard(const BonusCard& card);
    void RemoveCards();
    void SetCrashMoney(std::uint32_t money);
    const BonusCard& GetLastCrashCard() const { return (m_award.cards.empty() ? m_playerData.cards : m_award.cards).back(); }

    void FlyOutCard();
    void FlyInCard(const BonusCard& card);
    void BurstCard(const BonusCard& card);
    void AwaitCard();

    void OpenCrashBonusBox();
    void SetCrashBonusResult();
    void OpenSmallBox2();
    void ChangeOpenBox(const char* picture, float scale);
    void AwaitBox();
    void ShowCrashBonusResult();
    void AwaitResult();
    void Reset();

    Velkor::FiniteState<BONUS_STATE> m_state;
    CrashBonusSetting m_setting;
    BonusPlayerData m_playerData;
    BonusAward m_award;

    PvMobile::ui::View m_view;
    std::array<engine::Strong<engine::Node>, kBoxSlots> m_slots, m_cards;
    engine::Strong<engine::Node> m_dealtCard;
    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::Particles> m_coins;
    PvMobile::SheetLoan m_burstFrames;
};

}
