#pragma once
#include <array>
#include <deque>
#include <map>
#include <memory>

#include "core/FiniteState.h"
#include "engine/tree/Layer.h"
#include "lobby/avatar/emoticon/EmoticonObjectEntry.h"
#include "models/table/EmotionModel.h"
#include "ui/View.h"
#include "ui/layout/BasePanel.h"

class BaseCell;

namespace engine {
class FlickAnimation;
class Menu;
}

namespace PvMobile {

class EmoticonPanelObject;

/// The emotes of a table: a button, the panel that it opens, and the animations at the seats.
///     m_emoticons = EmoticonPanel::create(userClient, gameClient, {0.05f, 0.3f});
///     AddPanel(m_emoticons, z);
///     AddChild(m_emoticons->m_animateNode, overTheTable);
class EmoticonPanel : public engine::Layer, public BasePanel, public Pv2::EmotionModelCallbacks {
public:
    static EmoticonPanel* create(Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient, engine::Vec2 iconPosition,
                                 int /*unused*/ = 0) {
        return engine::Make<EmoticonPanel>(userClient, gameClient, iconPosition);
    }
    EmoticonPanel();
    ~EmoticonPanel() override;
    using Layer::Init;
    bool Init(Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient, engine::Vec2 iconPosition);
    /// `Init` calls this. Call it again whenever the player joins a room later, because each join creates a new game client.
    void OnJoinGame(Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient);

    // Positions are fractions of the screen.
    void SetIconPosition(engine::Vec2 position);
    void SetAnimatePosition(const std::vector<engine::Vec2>& bySeat) { m_positions = bySeat; }
    void SetPlayerAccountId(const std::vector<std::uint32_t>& bySeat);
    std::uint32_t getUserId() const { return m_userId; }
    void setUserId(std::uint32_t accountId) { m_userId = accountId; }

    void SetPanelShow(bool show);
    void ClearAnimateQueue();  // the emote that is playing continues
    void ClearAndHide();
    void SendCommand(std::uint8_t type) const;

    void OnEmotionRoleInfo(const std::vector<Pv2::NewRoleData>& roles) override;
    void OnEmotionPaidRoleInfo(const std::vector<Pv2::RolePaidInfo>& paid) override;
    void OnEmotionInfo(Pv2::EmotionInfo info) override;
    void OnEmotionRefuse(Pv2::EmotionRefuse refusal) override;
    void OnEmotionPurchaseResult() const;

    engine::Strong<engine::Node> m_animateNode;

protected:
    void OnFrame(float) override;

private:
    enum class State { WaitForRoles, BuildTabs, Running };
    enum AnimateOwnwer { OWNER_SELF, OWNER_OTHERS };

    /// Plays one emote after the other.
    struct AnimateObj {
        engine::Strong<engine::FlickAnimation> animation;
        std::string asset;
        std::deque<Pv2::EmotionInfo> queue;
    };

    void BuildLayout();
    void TakeTouches();
    void InitEmoticonObjects();
    void ResetMenuList();
    void OnTableMenuClick(engine::Object* sender);
    void OnEmoticonClick(BaseCell* sender);
    void OnBuyEmoticonClick(std::uint8_t roleId);

    void RequestAnimation(const Pv2::EmotionInfo& info);
    void AddAnimateQueue(AnimateOwnwer owner, const Pv2::EmotionInfo& info);
    void CheckAnimation(AnimateOwnwer owner);
    void RunAnimate(const EmoticonObjectEntry& entry, AnimateObj& slot, std::uint8_t facialId, engine::Vec2 position);
    bool LoadAnimation(AnimateObj& slot, const std::string& file);
    void OnAnimateFinishCallback(engine::FlickAnimation* animation);

    std::uint32_t m_userId = 0;
    std::unique_ptr<Pv2::EmotionModel> m_model;
    Velkor::FiniteState<State> m_state;
    std::vector<engine::Vec2> m_positions;
    std::map<std::uint32_t, engine::Vec2> m_seats;                        // positions by account id
    std::vector<EmoticonObjectEntry> m_entries;                           // the sets of emotes (roles) that the platform has sent
    std::map<std::uint8_t, EmoticonObjectEntry, std::greater<>> m_roles;  // the sets that have a tab, by id
    std::array<AnimateObj, 2> m_slots;

    ui::View m_view;
    engine::Strong<engine::Node> m_panelNode;
    engine::Strong<engine::Menu> m_tabMenu;
    std::vector<engine::Strong<EmoticonPanelObject>> m_tabs;
};

}
