/*
 * Connects the ranking model to the Lua script that draws the ranking. The panel registers itself
 * as callback delegate of the default ranking; when that ranking reports data, the panel calls a
 * function in the script's table `RankingView`. Requests go the other way through `RequestRank`,
 * at each show and after a result. There may be no default ranking yet, so the methods check for
 * null and then do nothing or return false.
 */
#include "lobby/ranking/RankingPanelV2.h"

#include "app/names/LobbyEvents.h"
#include "lobby/ranking/DefaultRanking.h"
#include "ui/View.h"
#include "ui/buttons/MxMenuTag.h"
#include "ui/layers/MaskLayer.h"

namespace PvMobile {
namespace {

constexpr char kScript[] = "Lua/Connecter/RankingView.lua";
constexpr char kScriptTable[] = "RankingView";

}

// `ReleaseLater` comes before `Init`, so a panel whose `Init` fails is given up in the same way as
// a finished one, and the caller gets null.
RankingPanelV2* RankingPanelV2::Create(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient,
                                       LOBBY_LAYER_TYPE type, bool) {
    auto* panel = new RankingPanelV2(std::move(model), std::move(userClient), type);
    panel->ReleaseLater();
    return panel->Init() ? panel : nullptr;
}

RankingPanelV2::RankingPanelV2(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient,
                               LOBBY_LAYER_TYPE type)
    : SwitchLayerLua(kName, type), m_userClient(std::move(userClient)), m_model(std::move(model)) {}

RankingPanelV2::~RankingPanelV2() { LuaConnecter::GetInstance()->TryLuaCall(kScriptTable, "OnExit"); }

bool RankingPanelV2::Init() {
    if (!SwitchLayerLua::Init()) return false;
    SetVisible(false);
    // The name and the event are registered before `RegisterAndExecuteLua` runs the script further
    // down.
    m_script.Open(kName, this);
    m_script.Event("OnClickHideContest", {this, &RankingPanelV2::OnClickHideContest});
    m_onLeftGame = engine::Events::Listen(LobbyEvent::kLeftGame, {this, [this] { RemoveFromParent(); }});
    m_shade = MaskLayer::CreateMaskLayer({0, 0, 0, 130});
    m_shade->ShowMaskLayer(false);
    // The negative z order puts the shade behind children added at 0 or above.
    AddChild(m_shade, -1);
    RegisterAndExecuteLua(kScript, {});
    Initailize();
    return true;
}

// Ignores its second parameter, so `Init` passes an empty one. The text, which says that the
// contest failed to start, goes to `ScriptHost::Run` together with the handler that hides the
// panel.
void RankingPanelV2::RegisterAndExecuteLua(const std::string& scriptPath, const std::string&) {
    ScriptHost::Run(scriptPath, "競賽啟動失敗，請靜候片刻，感謝您的耐心等候。", {this, &RankingPanelV2::OnClickHideContest});
}

void RankingPanelV2::Initailize() {
    if (const auto ranking = GetDefaultModel()) ranking->SetCallBackDelegate(this);
}

void RankingPanelV2::RunShow() {
    // A call during a show or hide movement is dropped, so no second request is sent either.
    if (!IsAtRest()) return;
    m_shade->ShowMaskLayer(true);
    RequestRank();
    SwitchLayerLua::RunShow();
}

void RankingPanelV2::RunHide() {
    // Unlike `RunShow`, this passes the call on to the base class even during a movement; only the
    // shade is then left as it is.
    if (IsAtRest()) m_shade->ShowMaskLayer(false);
    SwitchLayerLua::RunHide();
}

// The page behind this panel gets the back key, too, and asks whether to leave it. If the player leaves, the panel mustn't cover the next
// page.
void RankingPanelV2::KeyBackClicked(engine::Object*) {
    if (IsVisible()) RunHide();
}

void RankingPanelV2::RequestRank() {
    Initailize();  // the list of rankings may have arrived since this panel was created
    // `m_model` has no check of its own here: the code relies on `DefaultRankingOf` finding no
    // ranking for a null model, which is the state after `Reset`.
    if (const auto ranking = GetDefaultModel()) m_model->RequestPlayerRankInfo(ranking->GetRankingId());
}

void RankingPanelV2::OnRankingPlayerRankInfo() { LuaConnecter::GetInstance()->TryLuaCall(kScriptTable, "OnRankingPlayerRankInfo"); }

void RankingPanelV2::OnRankingResult() {
    // The script first redraws with the data at hand, and again when the answer to the request
    // arrives.
    OnRankingPlayerRankInfo();
    RequestRank();  // the answer contains the player's final rank
}

void RankingPanelV2::Update() {
    if (m_model) m_model->ProcessRankingCommand();
}

void RankingPanelV2::Reset() {
    // Must come before `m_model` is cleared, because `GetDefaultModel` finds the ranking through
    // it.
    if (const auto ranking = GetDefaultModel()) ranking->RemoveCallBackDelegate(this);
    m_model = nullptr;
    m_userClient = nullptr;
}

std::shared_ptr<Pv2::RankingBaseModel> RankingPanelV2::GetDefaultModel() const { return DefaultRankingOf(m_model); }

bool RankingPanelV2::IsShowIcon() const {
    const auto ranking = GetDefaultModel();
    return ranking && ranking->HasRanking();
}

// `IsShowIcon` is true only if there is a default ranking, so it must stay on the left: it guards
// the dereference on the right.
bool RankingPanelV2::IsOnRanking() const { return IsShowIcon() && GetDefaultModel()->IsRankingRunning(); }

// Both states use the same picture and text; only the overlay differs.
MxMenuItemImageTag* RankingPanelV2::CreateMenuItemTag(const std::string& image, const std::string& text, int tag) {
    auto* item = MxMenuItemImageTag::Create(CreateMenuItemSprite(image, "ContestDetail_Button_Normal.png", text),
                                            CreateMenuItemSprite(image, "ContestDetail_Button_Selected.png", text), tag, {});
    item->SetAnchor(ui::kLeft);
    return item;
}

engine::Node* RankingPanelV2::CreateMenuItemSprite(const std::string& image, const std::string& overlay, const std::string& text) {
    engine::Node* sprite = ui::Make({"", ui::Picture, image});
    // clang-format off
    ui::View().Build(*sprite, {"CommonResource/ContestDetailPanel/Button/", {
        {"overlay", ui::Picture, overlay,                             "",        {0.5f, 0.1f}},
        {"text",    ui::Text,    text,                                "overlay", ui::kCentre, {.size = 26, .outline = ui::kBlack}},
        {"marker",  ui::Picture, "ContestDetail_Button_Splitter.png", "",        ui::kRight},
    }});
    // clang-format on
    return sprite;
}

}
