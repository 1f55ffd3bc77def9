/*
 * Runs the emotes of a table, from the platform's list of sets to the animation at a seat. The
 * sets arrive first and wait in `m_entries`; the message about paid sets then makes the next frame
 * build the tabs from them. After that, each frame looks at two queues, one for the player's own
 * emotes and one for everybody else's, and starts the next emote where nothing is playing. A click
 * on an emote only fills the queue, and the others at the table are told when its turn comes. Seat
 * positions must be set before the account ids, because the ids are matched to them once.
 */
#include "lobby/avatar/emoticon/EmoticonPanel.h"

#include "app/settings/UserPreferences.h"
#include "app/web/WebClient.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/input/Covers.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "lobby/avatar/emoticon/EmoticonCell.h"
#include "lobby/avatar/emoticon/EmoticonPanelObject.h"
#include "net/IUserClient.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/motion/ChangeSpriteColor.h"

namespace PvMobile {

using namespace engine;
using Velkor::NarrowString, Velkor::Sprintf;
using Velkor::Trace::WriteInfo;

namespace {

constexpr Size kPanelSize{1136, 350};
constexpr std::size_t kLongestQueue = 30, kDroppedAtOnce = 15;
constexpr int kPressedLighter = 70;

// clang-format off
const ui::Rows kIcon{kEmoticonFolder, {
    {"emoticonIcon", ui::MenuItem, "Emoticon_Icon_{Normal,Push}.png", "", {}, {.hidden = true}},
}};

const ui::Rows kPanel{kEmoticonFolder, {
    {"shade",        ui::Fill,     "",                         "", {},        {.anchor = ui::kLeftBottom, .colour = ui::kBlack, .opacity = 150}},
    {"ground",       ui::Picture,  "Emoticon_Bg.png",          "", ui::kLeft, {.anchor = ui::kLeft, .box = kPanelSize}},
    {"emoticonBack", ui::MenuItem, "Emoticon_Back_Normal.png", "", {},        {.anchor = ui::kLeftBottom}},
}};
// clang-format on

void RequestFlickAssets(const EmoticonObjectEntry& entry) {
    // An animation needs both files. Each is saved under the set's own name, which is the name
    // that `FindAnimation` looks for later.
    for (const char* ending : {".flick", ".png"}) {
        const std::string file = entry.roleName + ending;
        WebClient::SendHttpRequest({.url = entry.Address(file), .tag = file, .inWritableFolder = true});
    }
}

/// Returns the name of the animation file of this set of emotes. If it isn't on the device, requests it and returns an empty name.
std::string FindAnimation(const EmoticonObjectEntry& entry) {
    std::string file = entry.roleName;
    if (AnimationCreater::IsFlickFileExist(file)) return file;
    RequestFlickAssets(entry);
    // The caller has to do without the animation this time. Once the files have arrived, a later
    // call finds them.
    return {};
}

}

EmoticonPanel::EmoticonPanel() = default;

EmoticonPanel::~EmoticonPanel() {
    // The model has this panel as its delegate, so it is ended before the panel goes away.
    if (m_model) m_model->End();
}

bool EmoticonPanel::Init(Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient, Vec2 iconPosition) {
    if (!Layer::Init()) return false;
    SetName("emoticons");
    // The layout comes first, because `SetIconPosition` looks up the button that it creates.
    BuildLayout();
    SetIconPosition(iconPosition);
    OnJoinGame(userClient, gameClient);
    return true;
}

void EmoticonPanel::OnJoinGame(Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient) {
    // If either client is null, nothing changes: a model from an earlier room stays in use.
    if (!userClient || !gameClient) return;
    if (m_model) m_model->End();
    m_userId = userClient->GetAccountId();
    m_model = std::make_unique<Pv2::EmotionModel>(userClient, gameClient);
    m_model->SetCallBackDelegate(this);
    m_model->Init();
    // `OnFrame` uses `m_model` without a check, so frames are requested only after the model
    // exists.
    WantFrames();
}

void EmoticonPanel::BuildLayout() {
    // This node isn't added to the layer. The owner places it over the table, so emotes there
    // don't depend on whether this layer is visible.
    m_animateNode = Node::Create();
    m_panelNode = Node::Create();
    m_panelNode->SetName("emoticonPanel");
    m_panelNode->SetContentSize({Screen::VisibleSize().width, Screen::Points(kPanelSize.height)});
    m_panelNode->SetPosition(Screen::VisibleOrigin());
    m_panelNode->SetVisible(false);
    m_panel = m_panelNode;
    m_menu = this;

    m_view.Build(*this, kIcon);
    m_view.Build(*m_panelNode, kPanel);
    // There is no separate picture for the pressed state of this button, so the normal one is made
    // lighter, by the same amount in red, green and blue.
    m_view.MenuItem("emoticonBack")
        .SetPressed(ChangeSpriteColor::CreateAddColorSprite(kPanel.folder + "Emoticon_Back_Normal.png", kPressedLighter, kPressedLighter,
                                                            kPressedLighter));
    m_view.OnClick("emoticonIcon", {this, [this] { SetPanelShow(true); }});
    m_view.OnClick("emoticonBack", {this, [this] { SetPanelShow(false); }});
    m_tabMenu = Menu::Create();
    m_panelNode->AddChild(m_tabMenu);
    TakeTouches();
}

// The panel's node listens, because this layer is behind the table's buttons.
void EmoticonPanel::TakeTouches() {
    TouchListener* touches = TouchListener::Create();
    touches->swallows = touches->staysWithNode = true;
    // Accepts a touch anywhere on the screen while the panel is shown, not only on the panel.
    // Otherwise `ended` would never hear of a touch outside, which is what closes the panel.
    touches->began = {this, [this](Touch&) { return m_panelNode->IsWholeChainVisible(); }};
    touches->ended = {this, [this](Touch& touch) {
                          if (!IsTouched(m_panelNode, touch.location)) SetPanelShow(false);
                      }};
    Input::Add(touches, m_panelNode);
    Covers::Add(*m_panelNode);
}

void EmoticonPanel::SetIconPosition(Vec2 position) { m_view.Node("emoticonIcon").SetPosition(DisplayFix::Percent(position)); }

void EmoticonPanel::SetPlayerAccountId(const std::vector<std::uint32_t>& bySeat) {
    m_seats.clear();
    // Stops at the shorter list: with five ids and three positions, only the first three players
    // get a seat. The positions are copied, so after `SetAnimatePosition` this method must be
    // called again. If an id occurs twice, its first seat counts.
    for (std::size_t seat = 0; seat < std::min(bySeat.size(), m_positions.size()); ++seat)
        m_seats.try_emplace(bySeat[seat], m_positions[seat]);
}

void EmoticonPanel::SetPanelShow(bool show) {
    m_panelNode->SetVisible(show);
    // The button and the panel are never shown together. Without tabs the button stays hidden too,
    // since the panel would have nothing to offer.
    m_view.Show("emoticonIcon", !show && !m_tabs.empty());
}

void EmoticonPanel::ClearAnimateQueue() {
    for (AnimateObj& slot : m_slots) slot.queue.clear();
}

void EmoticonPanel::ClearAndHide() {
    if (m_tabs.empty()) return;
    SetVisible(false);
    ClearAnimateQueue();
    // This also turns the button on again inside the hidden layer, so that the player finds the
    // button, not an open panel, when the owner shows the layer again.
    SetPanelShow(false);
}

void EmoticonPanel::SendCommand(std::uint8_t type) const {
    if (!m_model) return WriteInfo("Error, MotionModle == NULL");
    m_model->SendEmotionCommand(Pv2::Command(type));
}

void EmoticonPanel::OnFrame(float) {
    // Tabs are built only below this line, so while this holds from the start, the button never
    // appears.
    if (IsAppleTest()) return;
    m_model->ProcessCommand();
    switch (m_state.Tick()) {
        case State::WaitForRoles:
            break;
        case State::BuildTabs:
            InitEmoticonObjects();
            ResetMenuList();
            // Leaves the panel open or closed as it was. The call is needed for the button, whose
            // visibility depends on whether there are tabs now.
            SetPanelShow(m_panelNode->IsVisible());
            m_state = State::Running;
            break;
        case State::Running:
            // The player's own emotes have their own slot, so they needn't wait for those of the
            // others, who all share the second one.
            CheckAnimation(OWNER_SELF);
            CheckAnimation(OWNER_OTHERS);
            break;
    }
}

// Messages from the platform

void EmoticonPanel::OnEmotionRoleInfo(const std::vector<Pv2::NewRoleData>& roles) {
    // The new entries start as unpaid, and the state doesn't change here. The tabs are built only
    // when the list of paid sets follows.
    m_entries = std::vector<EmoticonObjectEntry>(roles.begin(), roles.end());
    // The names come from the platform and become parts of file paths and addresses, so a set with
    // an unsuitable name is dropped before anything uses it.
    std::erase_if(m_entries, [](const EmoticonObjectEntry& entry) { return !entry.HasPlainNames(); });
}

void EmoticonPanel::OnEmotionPaidRoleInfo(const std::vector<Pv2::RolePaidInfo>& paid) {
    for (const Pv2::RolePaidInfo& info : paid) {
        for (EmoticonObjectEntry& entry : m_entries) {
            if (entry.role.roleId != info.roleId) continue;
            entry.paid = true;
            entry.paidUntil = info.paidUntil;
        }
    }
    // Also happens if the list is empty, so a player who has bought nothing still gets tabs. Each
    // later message rebuilds them with the new dates.
    m_state = State::BuildTabs;
}

void EmoticonPanel::OnEmotionInfo(Pv2::EmotionInfo info) {
    // The player's own emote was already put in a queue by the click. Adding it here as well would
    // play it twice.
    if (info.accountId == m_userId) return WriteInfo("收到自己發出的");
    AddAnimateQueue(OWNER_OTHERS, info);
}

void EmoticonPanel::OnEmotionRefuse(Pv2::EmotionRefuse refusal) {
    WriteInfo("EmoticonPanel::OnEmotionRefuse");
    WriteInfo("roleId[%d] faceId[%d] reason[%d]", refusal.value1, refusal.value2, refusal.value3);
}

void EmoticonPanel::OnEmotionPurchaseResult() const { WriteInfo("EmoticonPanel::OnEmotionPurchaseResult"); }

// The tabs

void EmoticonPanel::InitEmoticonObjects() {
    // `std::exchange` empties `m_tabs` at once, while the old tabs live until the loop ends and
    // can take their nodes out of the panel.
    for (const auto& tab : std::exchange(m_tabs, {})) tab->RemoveFromPanel();
    m_roles.clear();
    // The map sorts from the highest id to the lowest and so decides the order of the tabs: sets
    // 3, 7 and 5 appear as 7, 5, 3. If an id occurs twice, the first entry is kept.
    for (const EmoticonObjectEntry& entry : m_entries) m_roles.try_emplace(entry.role.roleId, entry);
    for (const auto& [roleId, entry] : m_roles) {
        m_tabs.emplace_back(EmoticonPanelObject::Create(entry, {this, &EmoticonPanel::OnTableMenuClick},
                                                        [] { WriteInfo("EmoticonPanel::OnWebImgLoaded"); }));
        // The result isn't needed. The call requests missing files now, so that they may be there
        // when the first emote is played.
        FindAnimation(entry);
    }
}

void EmoticonPanel::ResetMenuList() {
    Size row;
    for (const auto& tab : m_tabs) {
        // The tag is the role id, set when the tab was created from this same map, so `at` finds
        // an entry.
        const EmoticonObjectEntry& entry = m_roles.at(static_cast<std::uint8_t>(tab->getButton()->Tag()));
        m_tabMenu->AddChild(tab->getButton());
        row = {row.width + tab->getButton()->ContentSize().width, tab->getButton()->ContentSize().height};

        tab->getTable()->SetTablePosition(DisplayFix::Percent(m_panelNode, {0.5f, 0.65f}));
        tab->getTable()->SetDotMenuPosition(nullptr, DisplayFix::Percent(m_panelNode, {0.5f, 0.3f}));
        tab->getDateInfo()->SetPosition(DisplayFix::Percent(m_panelNode, {0.98f, 0.3f}));
        m_panelNode->AddChild(tab->getTable());
        m_panelNode->AddChild(tab->getDateInfo());

        tab->InitTable(entry, {this, &EmoticonPanel::OnEmoticonClick});
        tab->SetDateInfo(entry);
        // Each rebuild therefore returns to the first tab, whichever one was selected before.
        tab->SetSelected(tab.Get() == m_tabs.front().Get());
    }
    m_tabMenu->AlignInRow(0);
    // The menu is placed by its middle. With three buttons of 120 and a back button of 100, x is
    // 180 + 100 = 280, so the row begins at 100, right beside the back button.
    m_tabMenu->SetPosition(row.width / 2 + m_view.Node("emoticonBack").ContentSize().width, row.height / 2);
}

void EmoticonPanel::OnTableMenuClick(Object* sender) {
    const auto* button = dynamic_cast<ToggleItem*>(sender);
    if (!button) return;
    // Sets every tab, including the one clicked, so a click on the selected tab leaves it
    // selected.
    for (const auto& tab : m_tabs) tab->SetSelected(tab->IsObject(button));
}

void EmoticonPanel::OnEmoticonClick(BaseCell* sender) {
    const auto* cell = dynamic_cast<EmoticonCell*>(sender);
    // The tabs may have been rebuilt since the cell was created, so its set is looked up again.
    if (!m_panelNode->IsVisible() || !cell || !m_roles.contains(cell->roleId)) return;
    const EmoticonObjectEntry& entry = m_roles.at(cell->roleId);
    const Pv2::NewRoleData& role = entry.role;
    if (entry.IsEnableUse()) {
        RequestAnimation({m_userId, cell->roleId, cell->facialId});
        SetPanelShow(false);
    } else if (entry.IsLimited()) {
        TellPlayer(Sprintf("%s\n可取得此限量貼圖喔！", NarrowString(role.text3)));
    } else {
        const std::string question = Sprintf("確認以%dｉ幣\n購買整套%s貼圖", role.cost, NarrowString(role.text2)) +
                                     Sprintf("使用期限：%s", role.payTime.Format("%Y/%m/%d"));
        // The id is copied because `role` refers into `m_roles`, which may be rebuilt before the
        // player answers.
        AskPlayer(question, {this, [this, roleId = role.roleId] { OnBuyEmoticonClick(roleId); }});
    }
}

void EmoticonPanel::OnBuyEmoticonClick(std::uint8_t roleId) {
    WriteInfo("EmoticonPanel::OnBuyEmoticonClick");
    // The set isn't marked as paid here. That waits for `OnEmotionPaidRoleInfo`, which also
    // rebuilds the tabs.
    m_model->SendEmotionCommand(Pv2::Command(Pv2::EmotionCode::Purchase, Pv2::PurchaseRequest{.roleId = roleId}));
}

// Playing

void EmoticonPanel::RequestAnimation(const Pv2::EmotionInfo& info) {
    AddAnimateQueue(info.accountId == m_userId ? OWNER_SELF : OWNER_OTHERS, info);
}

void EmoticonPanel::AddAnimateQueue(AnimateOwnwer owner, const Pv2::EmotionInfo& info) {
    auto& queue = m_slots[owner].queue;
    // The size is checked before the new emote is added, so a queue can reach 31. The next emote
    // then removes the 15 oldest, which leaves 16, and becomes the 17th.
    if (queue.size() > kLongestQueue) queue.erase(queue.begin(), queue.begin() + kDroppedAtOnce);
    queue.push_back(info);
}

void EmoticonPanel::CheckAnimation(AnimateOwnwer owner) {
    AnimateObj& slot = m_slots[owner];
    // A visible animation means that the slot is busy. It becomes free when the fade at the end
    // has hidden the animation.
    if (slot.queue.empty() || (slot.animation && slot.animation->IsVisible())) return;
    const Pv2::EmotionInfo info = slot.queue.front();
    // Removed before the lookup, so that an emote of an unknown set is skipped and doesn't hold up
    // the queue.
    slot.queue.pop_front();
    const auto role = m_roles.find(info.roleId);
    if (role == m_roles.end()) return WriteInfo("沒有這個表情 roleId[%u] facialId[%u]", info.roleId, info.facialId);

    // Sent when the emote's turn comes, not at the click, so emotes that were cleared from the
    // queue are never sent. It doesn't depend on whether the animation can be shown on this
    // device.
    if (owner == OWNER_SELF) m_model->SendEmotiomToGroup(info.roleId, info.facialId);
    const auto seat = m_seats.find(info.accountId);
    RunAnimate(role->second, slot, info.facialId, seat == m_seats.end() ? Vec2() : DisplayFix::Percent(seat->second));
}

void EmoticonPanel::RunAnimate(const EmoticonObjectEntry& entry, AnimateObj& slot, std::uint8_t facialId, Vec2 position) {
    const std::string file = FindAnimation(entry);
    // Without its files the emote is skipped, not put back in the queue.
    if (file.empty() || !LoadAnimation(slot, file)) return;
    // If the animation lacks this emote, it must not be shown: it would never end, and would block the slot.
    if (!slot.animation->PlaySequence(entry.FaceName(facialId), false)) return;
    slot.animation->SetPosition(position);
    // The fade after the previous emote left the opacity at 0.
    slot.animation->SetOpacity(255);
    slot.animation->SetVisible(true);
}

bool EmoticonPanel::LoadAnimation(AnimateObj& slot, const std::string& file) {
    // Emotes of one set share an animation file, so the loaded one is used again. After a failed
    // load `animation` is null, and the next call tries again although `asset` already matches.
    if (slot.animation && slot.asset == file) return true;
    if (slot.animation) slot.animation->RemoveFromParent();
    slot.asset = file;
    slot.animation = AnimationCreater::GetFlick(file);
    if (!slot.animation) return false;

    FlickAnimation& animation = *slot.animation;
    animation.SetName("sticker");
    // Multiplies the scale that the animation came with, for example 0.5 to 0.6. A reused
    // animation doesn't get here, so it doesn't grow each time.
    animation.SetScale(animation.Scale() * 1.2f);
    animation.SetAnchor(ui::kCentre);
    // Stays hidden until `RunAnimate` has found the emote in it, because a visible animation
    // blocks the slot.
    animation.SetVisible(false);
    // Lets the background picture, which is added below as a child, fade together with the emote.
    animation.SetPassesOpacity(true);
    animation.OnFinished({this, &EmoticonPanel::OnAnimateFinishCallback});
    ui::View().Build(animation,
                     {kEmoticonFolder, {{"", ui::Picture, "Emoticon_Animate_Bg.png", "", ui::kCentre, {.scale = 1.5f, .z = -1}}}});
    m_animateNode->AddChild(&animation);
    return true;
}

// Hides the animation but keeps it, so that the slot can use it again. The slot stays busy during
// the 0.2 seconds of the fade.
void EmoticonPanel::OnAnimateFinishCallback(FlickAnimation* animation) { animation->RunAction(Sequence({FadeOut(0.2f), HideNode()})); }

}
