#pragma once
#include "lobby/pages/ScriptHost.h"
#include "models/contests/RankingMultipleModel.h"
#include "ui/layers/SwitchLayerLua.h"

class MaskLayer;
class MxMenuItemImageTag;

namespace PvMobile {

/// The full ranking of a game, in front of a darkened screen. A script draws it, and reads the data through `LuaRankingPanelV2`.
/// The panel is hidden until `RunShow`. After `RunHide`, and at the event `LobbyEvent::kLeftGame`, it removes itself from its parent.
class RankingPanelV2 : public SwitchLayerLua, public Pv2::RankingBaseModelCallbacks {
public:
    static constexpr char kName[] = "RankingPanelV2";

    static RankingPanelV2* Create(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient,
                                  LOBBY_LAYER_TYPE type, bool /*unused*/ = false);
    RankingPanelV2(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient, LOBBY_LAYER_TYPE type);
    ~RankingPanelV2() override;
    bool Init() override;

    void RunShow() override;
    void RunHide() override;
    void OnClickHideContest(engine::Object*) { RunHide(); }
    void KeyBackClicked(engine::Object*) override;
    void RequestRank();  // the answer goes to the script
    void Update();       // handles a command of the model; only needed if nothing else calls `ProcessRankingCommand`
    void Reset();

    std::shared_ptr<Pv2::RankingBaseModel> GetDefaultModel() const;
    bool IsShowIcon() const;
    bool IsOnRanking() const;

    MxMenuItemImageTag* CreateMenuItemTag(const std::string& image, const std::string& text, int tag);

protected:
    using SwitchLayerLua::Update;
    void Destroy() override { RemoveFromParent(); }
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    void OnRankingPlayerRankInfo() override;
    void OnRankingResult() override;

private:
    void Initailize();
    static engine::Node* CreateMenuItemSprite(const std::string& image, const std::string& overlay, const std::string& text);

    engine::Strong<MaskLayer> m_shade;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<Pv2::RankingMultipleModel> m_model;
    ScriptHost m_script;
    engine::Subscription m_onLeftGame;
};

}
