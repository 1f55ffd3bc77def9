/*
 * Runs the player's controls at the bottom of the table: chips and the deal button for betting,
 * four action buttons, the split question, the automatic bet and the seat menu. `ChangeState` sets
 * the basic look for each phase, and `OpenBets` or `UpdateActionMenu` then narrows it to what the
 * player can afford and may do. Clicks end in requests to `CommandMgr`. `m_composed` holds the bet
 * being put together, and `m_preBet` the last one, which can be repeated by hand or automatically.
 */
#include "games/blackjack/views/PlayMenu.h"

#include "engine/motion/Action.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "games/blackjack/room/CommandMgr.h"
#include "games/blackjack/room/Events.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Scenes.h"
#include "lobby/ranking/GameRanking.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

constexpr char kWaitingForBets[] = "等待其他玩家下注";
constexpr char kActionButton[] = "Action_{Normal,Push,Disable}.png";
constexpr float kChipScale = 1.08f, kPressedChipScale = 0.85f;
constexpr Vec2 kCaptionPlace{0.5f, 0.57f};

// clang-format off
const ui::Rows kControls{GameFile("Menu/"), {
    {"watch",      ui::Button,  "Watch_{Normal,Push}.png",  "",          ui::kRightTop,  {.offset = {-140, -43}, .hidden = true}},
    {"ranking",    ui::Button,  "/CommonResource/PokerRanking/RankButton_{Normal,Light}.png",
                                                            "",          ui::kRightTop,  {.offset = {-330, -43}, .hidden = true}},
    {"chip0",      ui::Button,  "Bargaining_2.png",         "bar",       {0.130f, 0.3f}, {.scale = kChipScale, .tag = 2}},
    {"chip1",      ui::Button,  "Bargaining_2.png",         "bar",       {0.268f, 0.3f}, {.scale = kChipScale, .tag = 2}},
    {"chip2",      ui::Button,  "Bargaining_2.png",         "bar",       {0.406f, 0.3f}, {.scale = kChipScale, .tag = 2}},
    {"chip3",      ui::Button,  "Bargaining_2.png",         "bar",       {0.544f, 0.3f}, {.scale = kChipScale, .tag = 2}},
    {"deal",       ui::Button,  kActionButton,              "bar",       {0.71f, 0.3f}},
    {"",           ui::Picture, "ActionText_Deal.png",      "deal",      kCaptionPlace},
    {"hint",       ui::Picture, "DealHint.png",             "deal",      ui::kTop,       {.hidden = true}},
    {"hintAmount", ui::Text,    "",                         "hint",      {0.5f, 0.65f},  {.size = 28, .colour = {60, 30, 10}}},
    {"hit",        ui::Button,  kActionButton,              "bar",       {0.71f, 0.3f}},
    {"",           ui::Picture, "ActionText_Hit.png",       "hit",       kCaptionPlace},
    {"stand",      ui::Button,  kActionButton,              "bar",       {0.52f, 0.3f}},
    {"",           ui::Picture, "ActionText_Stand.png",     "stand",     kCaptionPlace},
    {"double",     ui::Button,  kActionButton,              "bar",       {0.33f, 0.3f}},
    {"",           ui::Picture, "ActionText_Double.png",    "double",    kCaptionPlace},
    {"surrender",  ui::Button,  kActionButton,              "bar",       {0.14f, 0.3f}},
    {"",           ui::Picture, "ActionText_Surrander.png", "surrender", kCaptionPlace},
}};
// clang-format on

constexpr std::string_view kChips[] = {"chip0", "chip1", "chip2", "chip3"};  // a chip's tag is its value
// Split is missing because it is offered as a question and not as a button. The actions are bits
// that can be combined in a mask.
constexpr std::pair<std::string_view, PLAYER_ACTION> kActions[] = {
    {"hit", PA_HIT}, {"stand", PA_STAND}, {"double", PA_DOUBLE}, {"surrender", PA_SURRENDER}};

}

PlayMenu* PlayMenu::create(CommandMgr* manager, Node* table, PlayerInfo* seats, TipActor* tips, PlayMenuCallback* callback) {
    return Make<PlayMenu>(manager, table, seats, tips, callback);
}

PlayMenu::PlayMenu() = default;
PlayMenu::~PlayMenu() = default;

// --- Building

bool PlayMenu::Init(CommandMgr* manager, Node* table, PlayerInfo* seats, TipActor* tips, PlayMenuCallback* callback) {
    m_manager = manager;
    m_seats = seats;
    m_tips = tips;
    m_callback = callback;
    SetContentSize(DisplayFix::GetParentSize(nullptr));
    SetAnchor(ui::kCentre);
    SetPosition(DisplayFix::Center());

    Node* bar = &Table::LoadScene(GameFile("Menu/MenuBg.csb"));
    bar->SetAnchor(ui::kBottom);
    bar->SetPosition(DisplayFix::Percent(this, ui::kBottom));
    // Must come before `Build`, because the rows in `kControls` name "bar" as their parent.
    AddChild(bar, -7, "bar");
    m_view.Build(*this, kControls);

    m_sitMenu.Build(*table, {this, [this](int seat) { m_manager->RequestChangeSeat(seat); }});
    m_view.OnClick("watch", {this, [this] {
                                 // Watching is requested as a change to the dealer's seat number.
                                 m_manager->RequestChangeSeat(kDealerSeat);
                                 PlayClick();
                             }});
    m_view.OnClick("ranking", [] {
        Events::Send(RoomEvent::kShowRank);
        PlayClick();
    });
    InitBetMenu();
    InitActionMenu();
    InitAutoMenu();
    InitWaitTip();
    // Must follow the four calls above, as it uses the toggle, the split question and the waiting
    // text that they create.
    ChangeState(MENU_WAIT_ROUND);
    WantFrames();
    return true;
}

void PlayMenu::InitBetMenu() {
    for (const std::string_view name : kChips) {
        Button* chip = &m_view.Button(name);
        // `place` is the position at the time of building, so repeated presses can't make the chip
        // drift. A pressed chip sits 5 points lower and shrinks from 1.08 to 0.85; any touch event
        // other than a move or a new press restores it.
        const auto press = [chip, place = chip->Position()](Object*, WidgetTouch touch) {
            if (touch == WidgetTouch::Moved) return;
            const bool isDown = touch == WidgetTouch::Began;
            chip->SetPosition(place - DisplayFix::Points(Vec2{0, isDown ? 5.0f : 0}));
            chip->SetScale(isDown ? kPressedChipScale : kChipScale);
        };
        chip->OnTouch(press);
        // The value is read at the click and not captured here, since `SetBetNumber` changes the
        // tags later.
        chip->OnClick({this, [this, chip] { OnBetClick(chip->Tag()); }});
    }
    m_view.OnClick("deal", {this, [this] { ReqestBet(); }});

    // The hint's lower tip points at the upper edge of the button "deal".
    Node& hint = m_view.Node("hint");
    hint.SetAnchor(0.5f, 0.1f);
    const Vec2 down = DisplayFix::Points(Vec2{0, -10});
    hint.RunAction(Forever(Table::ToAndFro(0.5f, down)));
}

void PlayMenu::InitActionMenu() {
    for (const auto& row : kActions) {
        m_view.OnClick(row.first, {this, [this, action = row.second] {
                                       PlayClick();
                                       Act(action);
                                   }});
    }
    // Only the first button gets a handler, which sends the split.
    m_splitQuestion = AskPanel::create({.question = "是否分牌？", .onFirstButton = {this, [this] { Act(PA_SPLIT); }}});
    AddChild(m_splitQuestion, 5, "splitQuestion");
}

void PlayMenu::InitAutoMenu() {
    const std::string pushed = GameFile("Menu/AutoBtnPush.png"), disabled = GameFile("Menu/AutoBtnDisable.png");
    // The click sounds only when the toggle is switched on.
    const auto onSwitch = [this] {
        if (IsAutoBet()) PlayClick();
    };
    // Index 0 is off. The second item uses the pushed picture as its normal look, so the button
    // seems to stay down while it is on.
    m_autoBet = ToggleItem::Create(
        {LookItem::CreateFromFiles(GameFile("Menu/AutoBtnNormal.png"), pushed, disabled), LookItem::CreateFromFiles(pushed, {}, disabled)},
        {this, onSwitch});
    Node& bar = m_view.Node("bar");
    m_autoBet->SetName("autoBet");
    m_autoBet->SetPosition(DisplayFix::Percent(&bar, {0.915f, 0.335f}));
    bar.AddChild(Menu::Create({m_autoBet}));
    ResetAutoBet();
}

void PlayMenu::InitWaitTip() {
    m_waitTip = Table::WaitingText::Create({.size = 48, .colour = {226, 215, 124}, .outline = Rgb{30, 9, 1}, .outlineWidth = 3});
    m_waitTip->SetPosition(DisplayFix::Points(Vec2{415, 40}));
    m_view.Node("bar").AddChild(m_waitTip);
}

// --- States

void PlayMenu::ChangeState(State state) {
    // clang-format off
    constexpr struct {
        const char* waitTip;
        ButtonState bets, actions;
    } kLooks[] = {
        {"等待新局",      BTN_HIDDEN,   BTN_HIDDEN},    // MENU_WAIT_ROUND
        {nullptr,         BTN_NORMAL,   BTN_HIDDEN},    // MENU_BET
        {kWaitingForBets, BTN_HIDDEN,   BTN_HIDDEN},    // MENU_WAIT_BET
        {nullptr,         BTN_HIDDEN,   BTN_SHOWN},     // MENU_ACTION
        {nullptr,         BTN_HIDDEN,   BTN_DISABLED},  // MENU_WAIT_ACTION
        {nullptr,         BTN_DISABLED, BTN_DISABLED},  // MENU_LOCK
        {"請選擇座位",    BTN_HIDDEN,   BTN_HIDDEN},    // MENU_CHOOSE_SEAT
    };
    // This checks only the number of rows. Their order must be kept in step with the enum by hand,
    // because the state is the index.
    static_assert(std::size(kLooks) == MENU_CHOOSE_SEAT + 1);
    // clang-format on
    const auto& look = kLooks[m_state = state];
    look.waitTip ? m_waitTip->Show(look.waitTip) : m_waitTip->Hide();
    SetBetButtons(look.bets);
    SetActionButtons(look.actions);
    if (state != MENU_ACTION) m_splitQuestion->Hide();
    // Must come after `SetBetButtons`, which has just enabled all chips, because `OpenBets`
    // disables those that are too expensive.
    if (state == MENU_BET) OpenBets();
    // The table has already disabled the buttons, but that doesn't make them visible. This second
    // call shows them and leaves them disabled.
    if (state == MENU_WAIT_ACTION) SetActionButtons(BTN_SHOWN);
    if (state == MENU_CHOOSE_SEAT) m_autoBet->SetEnabled(false);
}

// `m_preBet` is kept, so that the next round can repeat the bet.
void PlayMenu::ResetData() {
    m_composed = 0;
    m_hasBet = m_awaitsBetResult = false;
}

// Visibility and use are separate. `BTN_DISABLED` greys a button but leaves it hidden if it was
// hidden, `BTN_SHOWN` only makes it visible, and the other two states set both. `MENU_LOCK` relies
// on this to grey whatever is on the screen.
void PlayMenu::SetButton(std::string_view name, ButtonState state) {
    Button& button = m_view.Button(name);
    if (state != BTN_DISABLED) button.SetVisible(state != BTN_HIDDEN);
    if (state == BTN_SHOWN) return;
    const bool isOn = state == BTN_NORMAL;
    button.SetEnabled(isOn);
    button.SetBright(isOn);
    button.SetOpacity(isOn ? 255 : 200);
    // A disabled chip is also darkened, while other buttons only become more transparent.
    button.SetColour(isOn || !name.starts_with("chip") ? kWhite : Rgb{77, 77, 77});
    // The hint points at the deal button, so it goes when that button can't be used.
    if (name == "deal" && !isOn) m_view.Hide("hint");
}

void PlayMenu::SetBetButtons(ButtonState state) {
    for (const std::string_view chip : kChips) SetButton(chip, state);
    SetButton("deal", state);
}

void PlayMenu::SetActionButtons(ButtonState state) {
    for (const auto& [name, action] : kActions) SetButton(name, state);
}

void PlayMenu::EnableSitMenu(bool enable) {
    m_sitMenu.Enable(enable);
    UpdateSitMenu();
}

void PlayMenu::EnableWatchBtn(bool enable) { SetButton("watch", enable ? BTN_NORMAL : BTN_HIDDEN); }

void PlayMenu::OnFrame(float) {
    GameRanking::ProcessRankCommand(GameClient::Blackjack);
    // Checked in each frame, so the button follows the ranking without a call from elsewhere.
    m_view.Show("ranking", GameRanking::HasRank(GameClient::Blackjack));
}

// --- Bets

void PlayMenu::SetBetNumber(const std::vector<int>& values) {
    // Surplus values are ignored. If there are fewer values than chips, the remaining chips keep
    // their old picture and value.
    for (std::size_t i = 0; i < std::min(values.size(), std::size(kChips)); ++i) {
        const std::string picture = ChipPicture(values[i]);
        m_view.Button(kChips[i]).SetPictures(picture, picture, picture);
        m_view.Button(kChips[i]).SetTag(values[i]);
    }
}

void PlayMenu::OpenBets() {
    // Read once when betting opens. The checks on chips and on the automatic bet compare with this
    // amount, so it must be set before `CheckAutoBet`.
    m_money = m_seats->GetMoney(m_manager->GetOwnSeat());
    if (!CheckAutoBet()) {
        // Must come before `UpdateBetMenu`, which hides the hint again if the deal button ends up
        // disabled.
        CheckRepeatBet();
        return UpdateBetMenu();
    }
    ReqestBet();
    // Gives the look of `MENU_WAIT_BET`, but `m_state` stays `MENU_BET`.
    m_waitTip->Show(kWaitingForBets);
    SetBetButtons(BTN_HIDDEN);
}

void PlayMenu::OnBetClick(int value) {
    // Ignores the click if the bet has been sent, if the chip costs more than the player has left,
    // or if the limit is already reached.
    if (m_hasBet || m_composed + value > m_money || m_composed >= m_manager->GetLimits().maxBet) return;
    m_composed += value;
    m_view.Write("hintAmount", std::to_string(m_composed));
    UpdateBetMenu();
    m_callback->OnClickBet(value);
}

void PlayMenu::UpdateBetMenu() {
    // With a limit of 1000, money of 5000 and 700 composed, the room is 300: a chip of 500 is
    // disabled and one of 100 stays. Chips are only switched off here; `ChangeState` enables them
    // again for the next bet.
    const Money room = std::min<Money>(m_manager->GetLimits().maxBet, m_money) - m_composed;
    for (const std::string_view chip : kChips) {
        if (m_view.Button(chip).Tag() > room) SetButton(chip, BTN_DISABLED);
    }
    // Without any chips chosen, the button still works if there is an earlier bet to repeat.
    SetButton("deal", m_manager->IsOnTable() && (m_preBet != 0 || m_composed != 0) ? BTN_NORMAL : BTN_DISABLED);
}

void PlayMenu::CheckRepeatBet() {
    m_view.Show("hint", m_preBet != 0);
    m_view.Write("hintAmount", std::to_string(m_preBet));
}

void PlayMenu::SendBet(Money amount) {
    // `exchange` sets the flag and returns its old value, so a second call sends nothing. Away
    // from the table, the flag isn't touched.
    if (!m_manager->IsOnTable() || std::exchange(m_hasBet, true)) return;
    // An amount of 0 is a pass, which has no bet result to wait for.
    m_awaitsBetResult = amount != 0;
    amount == 0 ? m_manager->RequestPass() : m_manager->RequestBet(static_cast<std::uint32_t>(amount));
    SetPreBet(amount);
}

void PlayMenu::SetPreBet(Money amount) {
    // A pass doesn't erase the last real bet.
    if (amount != 0) m_preBet = amount;
    CheckAutoBet();
}

bool PlayMenu::CheckAutoBet() {
    // With an earlier bet of 500 and money of 300, the toggle is switched off and the earlier bet
    // is forgotten, so it isn't offered for repeating either.
    if (m_preBet == 0 || m_preBet > m_money)
        ResetAutoBet();
    else
        m_autoBet->SetEnabled(true);
    return IsAutoBet();
}

void PlayMenu::ResetAutoBet() {
    m_autoBet->SetIndex(0);
    m_autoBet->SetEnabled(false);
    m_preBet = 0;
}

// --- Actions

void PlayMenu::UpdateActionMenu(const ActionAckData& demand) {
    // Doubling and splitting need a further stake as large as the bet on the first hand. An amount
    // exactly equal to it is enough.
    const bool canAffordAnother = m_seats->GetMoney(demand.seat) >= m_seats->GetSeatBetCount(demand.seat, 0);
    // Clears just these two bits and leaves the other permissions as they came.
    const int allowed = canAffordAnother ? demand.allowed : demand.allowed & ~(PA_DOUBLE | PA_SPLIT);
    // A forbidden action stays visible but grey only if `ChangeState` has shown the buttons
    // before, since `BTN_DISABLED` doesn't show them.
    for (const auto& [name, action] : kActions) SetButton(name, allowed & action ? BTN_NORMAL : BTN_DISABLED);
    const bool maySplit = (allowed & PA_SPLIT) != 0;
    maySplit ? m_splitQuestion->Show() : m_splitQuestion->Hide();
}

void PlayMenu::Act(PLAYER_ACTION action) {
    m_manager->RequestAction(action);
    m_tips->StopCountDown();
    m_splitQuestion->Hide();
    // Prevents a second answer to the same demand. The next `UpdateActionMenu` enables the buttons
    // again.
    SetActionButtons(BTN_DISABLED);
}

}
