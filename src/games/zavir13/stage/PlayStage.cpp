/*
 * Runs a game at the table as a state machine, from the announcement of a game to the final result
 * and the way back to the lobby. StageProcess takes a command from the queue and then lets Step
 * act on the current state; the handlers fill m_round and m_game, and the states poll these until
 * they can go on. A Round lasts from one PlayInit to the next, a Game from one GameInit to the
 * next. Once the player is leaving, GoTo holds back the states of a game. InitStage must run
 * first, because it builds the views the states use.
 */
#include "games/zavir13/stage/PlayStage.h"

#include "app/SoundController.h"
#include "app/text/MultiLanguage.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/table/rules/MayContinue.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/room/CommandMgr.h"
#include "games/zavir13/room/Events.h"
#include "games/zavir13/rules/CardGen.h"
#include "games/zavir13/stage/PlayerManager.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/Dealer.h"
#include "games/zavir13/views/ExchangeCardManager.h"
#include "games/zavir13/views/ProfileManager.h"
#include "games/zavir13/views/SpecialCardManager.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"
#include "games/zavir13/views/results/FinalResultManager.h"
#include "games/zavir13/views/results/ResultManager.h"
#include "games/zavir13/views/showdown/ShowCardManager.h"
#include "games/zavir13/wire/Codes.h"
#include "lobby/ranking/RankingPanel.h"
#include "net/PlatformGames.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layers/MsgBoxMgr.h"

namespace Zavir13 {

using namespace engine;
using Table::Quit, Table::Remove, Table::SeatMarks;
namespace Trace = Velkor::Trace;

namespace {

// Depths for the children of m_root and of the frame. The board for arranging cards has the
// highest value, above even the ranking panel, and the blinking special-hand notice shares
// kExchangeZ with the exchange view.
enum Depth {
    kDealerZ = 200,
    kSpecialOfferZ = 5000,
    kShowdownZ = 6000,
    kNetworkZ = 9000,
    kResultZ = 10000,
    kFinalResultZ = 11000,
    kExchangeZ = 12170,
    kProfilesZ = 12900,
    kRankingIconZ = 13000,
    kBroadcastZ = 14000,
    kSystemZ = 15000,
    kRankingPanelZ = 25001,
    kBoardZ = 130001,
};

// The showdown stays for at least 15 s; the result of a round stays for 8 s before NextRound takes
// over.
constexpr std::uint32_t kShowdownMilliseconds = 15000, kResultMilliseconds = 8000;
// Compared with both exchangedCount and playedCount, so neither the exchange nor the showdown
// waits for a report from the fourth seat.
constexpr int kMostOfTheTable = 3;  // players who must be done before the round continues

}

// The opening is given SendCommand as its way out, so what it sends is logged and sent just like
// the stage's own commands.
PlayStage::PlayStage() : m_opening("PK13", [this](const Pv2::Command& command) { SendCommand(command); }) {
    Trace::WriteInfo("PlayStage:: PlayStage()");
}

// Defined here because the header only forward-declares the view classes its members hold, while
// their full types are included above.
PlayStage::~PlayStage() = default;

// commandMgr must not be null: BuildScene and PlayInit use it without a check.
bool PlayStage::Init(CommandMgr* commandMgr) {
    m_commandMgr = commandMgr;
    SetName("playStage");
    SetVisible(false);
    return Layer::Init();
}

void PlayStage::OnEnter() {
    Layer::OnEnter();
    // The subscription lasts from OnEnter to OnExit. In between, a confirmed wish to leave, sent
    // by DoBackToLobbyCallback, arrives in GameInterrupt.
    m_onPlayerLeaves = Events::Listen(kPlayerLeaves, {this, &PlayStage::GameInterrupt});
}

void PlayStage::OnExit() {
    m_onPlayerLeaves.End();
    Layer::OnExit();
}

void PlayStage::InitStage() {
    // The scene is built once and survives ResetStage. Later calls just set the flag again,
    // without which StageProcess and GameInterrupt do nothing.
    if (!m_root) BuildScene();
    m_initialised = true;
}

void PlayStage::BuildScene() {
    m_root = Layer::Create();
    AddChild(m_root);
    m_root->AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 0}));
    AddTable(*m_root);
    SetContainer(m_root, 0);
    m_frame.Build(*m_root, *this,
                  {.gameClientId = m_commandMgr->GetGameClientId(),
                   .gameId = Pv2::PlatformGame::ThirteenCards,
                   .clickSound = PvMobile::SoundFile("CommonResource/Sound/Common/Sound_Click.mp3"),
                   .systemZ = kSystemZ,
                   .networkZ = kNetworkZ,
                   .rankingIconZ = kRankingIconZ,
                   .rankingPanelZ = kRankingPanelZ,
                   .broadcastZ = kBroadcastZ},
                  {this, &PlayStage::BackToLobbyCallback});

    // Created before the profile manager, which is handed the same shared player data.
    m_playerMgr = std::make_shared<PlayerManager>();
    m_dealer = Dealer::Create();
    // When the exchange is taken over, the count of players who are done rises to at least 3 and
    // never drops: 1 becomes 3, 4 stays 4. AreAllReady then depends only on startPlay.
    m_exchangeMgr = ExchangeCardManager::Create({
        .chosen = {this, &PlayStage::SendExchangeCard},
        .takenOver = {this, [this] { m_round.exchangedCount = std::max(m_round.exchangedCount, kMostOfTheTable); }},
        .finished = {this, &PlayStage::ExchangeCardFinished},
    });
    m_resultMgr = ResultManager::Create();
    m_finalResultMgr = FinalResultManager::Create({this, &PlayStage::OnFinalResultChosen});
    m_profileMgr = ProfileManager::Create(m_playerMgr);
    // Hidden until GameEnter shows it, or FinalScore if the game ends before that.
    m_profileMgr->SetVisible(false);
    m_root->AddChild(m_dealer, kDealerZ, "dealer");
    m_root->AddChild(m_exchangeMgr, kExchangeZ, "exchange");
    m_root->AddChild(m_resultMgr, kResultZ, "roundResult");
    m_root->AddChild(m_finalResultMgr, kFinalResultZ, "finalResult");
    m_root->AddChild(m_profileMgr, kProfilesZ, "profiles");
}

void PlayStage::ResetStage() {
    Trace::WriteInfo("PlayStage::ResetStage()");
    // Once m_leaving is set, this is the one place that clears it, because GoTo refuses the states
    // that would. A stage that isn't reset after leaving can't play another game.
    m_initialised = m_startAnnounced = m_leaving = false;
    m_commands.clear();
    // Set directly instead of through GoTo. The views stay as they are; GameInit clears them when
    // the next game starts.
    m_state = PS_NONE;
    SoundController::Instance()->SoundControlerUnloadAllSound();
}

// False as long as the scene isn't built. ReceiveForceBackToGame uses the answer to choose between
// another game and the lobby.
bool PlayStage::GetReJoin() const { return m_finalResultMgr && m_finalResultMgr->Continues(); }

// Also called shortly after a new game has begun. If that game has ended already, its own final result stays visible.
void PlayStage::ClearFinalResult() {
    if (m_finalResultMgr && !m_game.IsOver()) m_finalResultMgr->Clear();
}

int PlayStage::GetSeatById(Table::PlayerId id) const { return m_playerMgr->SeatOf(id); }

void PlayStage::SetPlayerBankrupt(int seat) { m_profileMgr->Marks().Set(SeatMarks::Bankrupt, seat); }

// emplace never replaces an entry: if the key has a file already, the old file stays.
bool PlayStage::UpdateUserImageFile(const std::wstring& key, const std::string& file) { return m_userImages.emplace(key, file).second; }

std::string PlayStage::GetUserImageFile(const std::wstring& key) const {
    // An unknown key gives a warning and an empty string, so callers must expect an empty file
    // name.
    if (const auto image = m_userImages.find(key); image != m_userImages.end()) return image->second;
    Trace::WriteWarning("Could not found user image file : OrvelOID: %s", key);
    return {};
}

// --- States

void PlayStage::StageProcess() {
    if (!m_initialised) return;
    // Tells the frame whether a round is being played; the result of a round and the final result
    // don't count.
    m_frame.Process(State() >= PS_PLAY_INIT && State() <= PS_SHOW_CARD_END);
    // The command is handled before the step, so what it stores can take effect in the same tick.
    ProcessCommand();
    Step(m_state.Tick());
}

void PlayStage::GoTo(GameState state, const char* line) {
    // Example: after PS_INTERRUPT (33), a late GoTo(PS_PLAY_CARD) is dropped without a trace line,
    // while PS_BACK_TO_LOBBY (34) still gets through. This relies on the leaving states having the
    // highest values in the enum, so a new state of a game belongs before PS_GAME_FREE.
    if (m_leaving && state < PS_GAME_FREE) return;
    m_leaving = state >= PS_GAME_FREE;
    if (line) Trace::WriteInfo(line);
    m_state = state;
}

void PlayStage::Step(GameState state) {
    switch (state) {
        case PS_NONE:
            // Commands from before the announcement of this game are old: process them all now.
            while (!m_startAnnounced && !m_commands.empty()) ProcessCommand();
            // The loop above stops at the announcement. Commands queued behind it belong to the
            // new game and must wait until GameInit has wiped m_game, or their data would be lost.
            if (m_startAnnounced) GameInit();
            return;
        case PS_GAME_INIT:
            return GoTo(PS_PLAY_INIT, "To PS_PLAY_INTI");
        case PS_PLAY_INIT:
            return PlayInit();
        case PS_ENTER:
            return GameEnter();
        case PS_DECIDE_ORDER:
            Trace::WriteInfo("PlayStage::DecideOrder");
            return GoTo(PS_DEALS, "To PS_DEALS");
        case PS_DEALS:
            return Deal();
        case PS_DEALING:
            return AwaitExchange();
        case PS_CHANGE_3_CARDS:
            return StartExchange();
        case PS_CHANGE_3_CARDS_ING:
            // The state moves on when the view calls ExchangeCardFinished.
            return m_exchangeMgr->MainProcess();
        case PS_CHANGE_3_CARDS_FINISH:
            SendCommand({PK13_CLIENT_GAME_THREE_CARDS_FINISH, Table::Request{1}}, "PS_CHANGE_3_CARDS_FINISH");
            return GoTo(PS_PLAY_CARD);
        case PS_PLAY_CARD:
            return PlayCard();
        case PS_READY_TO_SHOW:
            return ReadyToShow();
        case PS_SHOW_CARD:
            return ShowCard();
        case PS_SHOW_CARD_ING:
            m_showCardMgr->ShowTimeProcess();
            if (!m_showCardMgr->IsFinished()) return;
            m_dealer->ClearCard();
            return GoTo(PS_SHOW_CARD_END);
        case PS_SHOW_CARD_END:
            // If the showdown's views are done after 9 s, the stage waits here for another 6 s; if
            // they take 20 s, it goes on at once. ReceiveGamePause restarts the time.
            if (m_showCardCounter.IsDue()) GoTo(PS_SCORE);
            return;
        case PS_SCORE:
            return Score();
        case PS_SCORE_ING:
            // No click is needed to go on from the result of a round.
            if (m_state.Elapsed() >= kResultMilliseconds) NextRound();
            return;
        case PS_FINAL_SCORE:
            return FinalScore();
        case PS_GAME_FREE:
            m_resultMgr->Clear();
            m_finalResultMgr->Clear();
            SendCommand({PK13_CLIENT_GAME_REQ_FIRST_DATA, Table::Request{0}});
            // The argument doesn't matter here: in PS_GAME_FREE, GameOver chooses Quit::AfterGame.
            return GameOver(false);
        case PS_INTERRUPT:
            // inRound is false from Score until the next PlayInit, so leaving while the result is
            // shown counts as leaving between rounds.
            return GameOver(!m_game.inRound);
        case PS_BACK_TO_LOBBY:
            // This state is stepped in every tick, but the lobby must be told just once.
            if (m_state.IsEntered()) Events::Send(RoomEvent::kLeftPlay);
            return;
        case PS_DECIDE_SEAT:
            Trace::WriteInfo("PS_DECIDE_SEAT");
            return Trace::WriteInfo("PlayStage::DecideSeat");
        case PS_SHOW_MEDAL:
            return Trace::WriteInfo("PS_SHOW_MEDAL");
        case PS_SHOW_PRESENT:
            return Trace::WriteInfo("PS_SHOW_PRESENT");
        case PS_SPECIAL_CARD:
        case PS_FINAL_SCORE_ING:
        case PS_GAME_OVER:
            return;  // wait for the player or the server
    }
}

void PlayStage::GameInit() {
    // Uses up the announcement, so that PS_NONE can't start the same game twice. m_round is left
    // to PlayInit, which runs at the start of each round.
    m_startAnnounced = m_finalResultConfirmed = false;
    m_game = {};
    m_playerMgr->ClearAllUser();
    m_profileMgr->SetIsAble(false);
    m_profileMgr->Reset();
    m_finalResultMgr->Clear();
    ClearTable();
    GoTo(PS_GAME_INIT);
}

// Also called when some of these views were never opened, for example at the start of the first
// game. It removes the showdown too, so anything still needed from it must be read before, as
// Score does.
void PlayStage::ClearTable() {
    m_dealer->ClearCard();
    m_exchangeMgr->Clear();
    m_resultMgr->Clear();
    RemoveIsSpecial();
    Remove(m_specialCardMgr);
    Remove(m_sortCardMgr);
    Remove(m_showCardMgr);
}

void PlayStage::ShowCorners(bool on) {
    m_frame.Ranking().SetIsShowRankingIcon(on);
    m_frame.ShowSystemButton(on);
    // Hiding the corners closes an open system menu; showing them again doesn't reopen it.
    if (!on) m_frame.CloseSystemMenu();
}

void PlayStage::PlayInit() {
    // Emptying playBase lets ReceivePlayBase accept the next deal, and makes ReceivePlayWin ignore
    // a repeated result of the last round.
    m_round = {};
    m_game.inRound = true;
    ClearTable();
    ShowCorners(true);
    m_frame.Ranking().UpdateRankingData();
    m_finalResultMgr->ForgetChoice();
    // Sent before the first round as well, when there hasn't been a result yet.
    SendCommand({PK13_CLIENT_RESULT_OK, Table::Request{0}}, "SendCommand  PK13_CLIENT_RESULT_OK");
    Trace::WriteInfo("To GNS_TRANSMITTER_1");
    // roundPlayed becomes true in NextRound, so the opening is played before the first round and
    // skipped before later ones.
    m_game.roundPlayed ? m_opening.Skip() : m_opening.Begin(m_commandMgr->m_ownId);
    GoTo(PS_ENTER, "To PS_ENTER");
}

void PlayStage::GameEnter() {
    // Catches a finish that arrives after NextRound has already chosen another round. No deal may
    // follow it, so waiting for one could last forever.
    if (m_game.IsOver()) {
        Trace::WriteInfo("遊戲中強制進入總結算");
        return GoTo(PS_FINAL_SCORE, "To PS_FINAL_SCORE");
    }
    // The opening's Step comes first in the condition, so it advances in every tick even while the
    // deal is still missing. The states after this one rely on playBase being set.
    if (!m_opening.Step() || !m_round.playBase) return;
    m_profileMgr->SetVisible(true);
    m_profileMgr->SetFadeEffect(true, true);
    GoTo(PS_DECIDE_ORDER, "To PS_DECIDE_ORDER");
}

void PlayStage::Deal() {
    Trace::WriteInfo("PlayStage::Deal");
    SendCommand({PK13_CLIENT_GAME_PLAY_START, Table::Request{1}}, "SendCommandToGame  PK13_CLIENT_GAME_PLAY_START");
    // The state runs ahead of the dealing animation. With the exchange rule, AwaitExchange waits
    // for the server's offer next; StartExchange and PlayCard then wait for dealDone.
    GoTo(m_tableInfo.special & SPECIAL_EXCHANGE_THREE ? PS_DEALING : PS_PLAY_CARD);
    m_dealer->Dealing({this, [this] { m_round.dealDone = true; }});
    // Undoes the fade that GameEnter has switched on, and enables the profiles.
    const auto clearView = [this] {
        m_profileMgr->SetIsAble(true);
        m_profileMgr->SetFadeEffect(false, false);
    };
    Once("playersSeen", 1, {this, clearView});
}

void PlayStage::AwaitExchange() {
    // An empty value means that the server hasn't decided yet. False is a decision, and leads
    // straight to PS_PLAY_CARD.
    if (!m_round.exchangeOffered) return;
    m_round.exchanges = *m_round.exchangeOffered;
    if (m_round.exchanges) Trace::WriteInfo("To PS_CHANGE_3_CARDS, before State :%d", m_state);
    GoTo(m_round.exchanges ? PS_CHANGE_3_CARDS : PS_PLAY_CARD);
}

void PlayStage::StartExchange() {
    if (!m_round.dealDone) return;
    m_exchangeMgr->Initialize(m_round.playBase->cards);
    ShowSpecialCardBeforeChange();
    m_profileMgr->ShowWaiting(ExchangeCardManager::kSeconds);
    // Some players may have decided before the countdowns start here. ShowWaiting covers the whole
    // table, so the countdowns of the seats remembered by Receive3CardDecision are stopped again.
    for (const int seat : m_round.decidedSeats) m_profileMgr->DisableCountdown(seat);
    m_dealer->HideCard();
    GoTo(PS_CHANGE_3_CARDS_ING);
}

void PlayStage::ShowSpecialCardBeforeChange() {
    // The notice needs both the rule for whole hands and a dealt hand that is special already, so
    // the player sees what an exchange could break up.
    if (!(m_tableInfo.special & SPECIAL_WHOLE_HANDS) || !IsSpecialPack(CardGen(m_round.playBase->cards).CheckSpecialType())) return;
    ui::View view;
    // clang-format off
    view.Build(*m_root, {std::string(kPlayFolder) + "SpecialCard/", {
        {"specialNotice", ui::Node,    "",                                "",              {0.5f, 0.12f}, {.z = kExchangeZ}},
        {"ground",        ui::Picture, "IMG_SPECIAL_CARD_BG.png",         "specialNotice", {},            {.scale = 1.2f}},
        {"words",         ui::Picture, "IMG_SPECIAL_CARD_IS_SPECIAL.png", "specialNotice"},
    }});
    // clang-format on
    m_specialNotice = &view.Node("specialNotice");
    // The fade runs on the parent node, and the two pictures fade along because it passes its
    // opacity on. One cycle takes 1.2 + 0.8 + 0.8 + 0.3 = 3.1 s.
    m_specialNotice->SetPassesOpacity(true);
    m_specialNotice->RunAction(Forever(Sequence({Delay(1.2f), FadeOut(0.8f), Delay(0.8f), FadeIn(0.3f)})));
}

void PlayStage::RemoveIsSpecial() { Remove(m_specialNotice); }

void PlayStage::ExchangeCardFinished(const Hand& hand) {
    RemoveIsSpecial();
    // The new hand replaces the dealt one, so the check for a special hand, the board and the
    // showdown all use the cards after the exchange.
    m_round.playBase->cards = hand;
    m_dealer->SetCardData(*m_round.playBase);
    GoTo(PS_CHANGE_3_CARDS_FINISH);
}

// Without an exchange there is nothing to wait for. Otherwise it takes the server's go-ahead
// (startPlay) and three players who are done; two decisions and one departure are enough, as
// ReceivePlayerLeave counts too.
bool PlayStage::AreAllReady() const { return !m_round.exchanges || (m_round.startPlay && m_round.exchangedCount >= kMostOfTheTable); }

bool PlayStage::CheckIsCouldSendOkForSpecialCard() const {
    if (!AreAllReady()) Trace::WriteInfo("Start :: PlayCard: m_startPlay return");
    return AreAllReady();
}

void PlayStage::PlayCard() {
    // The server may offer an exchange although the table's rules don't include it.
    if (m_round.exchangeOffered == true && !m_round.exchanges) return AwaitExchange();
    // Polled in each tick. A result from the server ends the wait for the exchange, but not the
    // wait for the dealing animation. After an exchange, exchanges is still true, so the line
    // above doesn't send the stage back to it.
    if (!m_round.dealDone || !(AreAllReady() || m_round.receivedResult)) return;
    Trace::WriteInfo("Start :: PlayCard : exchanged player : %d", m_round.exchangedCount);
    m_exchangeMgr->Clear();
    m_dealer->HideCard();
    if (m_round.receivedResult) {  // the player is late: the server has arranged their cards
        OpenShowdown(m_round.playBase->cards);
        // Tries at once in this tick; if fewer than three players have played, PS_SHOW_CARD keeps
        // trying.
        return ShowCard();
    }

    // Sending sets cardSent, and the closed panel marks the hand as declared, so ReadyToShow goes
    // on to the showdown without opening the board.
    const auto declare = [this](const tagPK13_CLIENT_STAGE_CARD& declaration) {
        SendArrangement(declaration);
        ShowSortCardPanel(false);
    };
    SpecialCardManager* offer = SpecialCardManager::Create({
        .mayDeclare = {this, &PlayStage::CheckIsCouldSendOkForSpecialCard},
        .declared = {this, declare},
        .declined = {this, [this] { ShowSortCardPanel(true); }},
    });
    // The offer is needed to examine the hand, but it is kept in m_specialCardMgr and added to the
    // scene just when there is something to declare.
    if (!(m_tableInfo.special & SPECIAL_WHOLE_HANDS) || !offer->CheckSpecialType(m_round.playBase->cards)) return ShowSortCardPanel(true);
    m_specialCardMgr = offer;
    offer->Initialize(m_round.playBase->cards);
    m_root->AddChild(offer, kSpecialOfferZ, "specialOffer");
    GoTo(PS_SPECIAL_CARD);
}

void PlayStage::ShowSortCardPanel(bool open) {
    m_frame.CloseSystemMenu();
    // Not opening the board means that the whole hand was declared as special; OpenShowdown and
    // ReadyToShow depend on this flag.
    m_round.specialDeclared = !open;
    if (!open) return GoTo(PS_READY_TO_SHOW);

    // The arrangement is stored as well as sent, because ReadyToShow takes the cards for the
    // showdown from the player manager.
    const auto arranged = [this](const DEALLPUTCARD& arrangement) {
        SendArrangement(arrangement);
        m_playerMgr->SetSendCard(arrangement);
    };
    const auto extended = [this] { SendCommand({PK13_CLIENT_GAME_PAUSE, Table::Request{0}}); };
    // The corners stay hidden while the board is open; ReadyToShow brings them back.
    ShowCorners(false);
    m_sortCardMgr = SortCardManager::Create(m_round.playBase->cards, m_tableInfo.seconds, {{this, arranged}, {this, extended}});
    m_root->AddChild(m_sortCardMgr, kBoardZ);
    GoTo(PS_READY_TO_SHOW, "To PS_READY_TO_SHOW");
}

void PlayStage::ReadyToShow() {
    // The offer's own callback led to this state. Removing the offer here, in a later step, avoids
    // destroying it while that callback is still running.
    Remove(m_specialCardMgr);
    // The stage waits here while the player arranges the cards.
    if (!m_round.cardSent) return;
    Remove(m_sortCardMgr);
    ShowCorners(true);
    // A declared hand was never stored in m_sentCards, so the dealt cards are sorted and shown
    // instead.
    OpenShowdown(m_round.specialDeclared ? CardManager::SortCards(m_round.playBase->cards) : PlacesOf(m_playerMgr->m_sentCards));
}

void PlayStage::OpenShowdown(const Hand& ownCards) {
    m_showCardMgr = ShowCardManager::Create();
    m_showCardMgr->Initialize(ownCards, m_round.specialDeclared);
    m_root->AddChild(m_showCardMgr, kShowdownZ, "showdown");
    GoTo(PS_SHOW_CARD, "To PS_SHOW_CARD");
}

void PlayStage::ShowCard() {
    // Tried in each tick until three players have played and the result is there. std::exchange
    // returns the old flag, so ShowRandomExtended is called just once in a round.
    if (m_round.playedCount < kMostOfTheTable || !m_round.receivedResult) {
        if (!std::exchange(m_round.randomExtendShown, true)) m_profileMgr->ShowRandomExtended();
        return;
    }
    m_profileMgr->DisableCountdown();
    const auto seatOf = [this](Table::PlayerId id) { return GetSeatById(id); };
    m_showCardMgr->ShowCard(Showdown(m_playerMgr->m_lastResult, seatOf, m_tableInfo.special & SPECIAL_DOUBLE_MID_FULL_HOUSE));
    m_showCardCounter.Start(kShowdownMilliseconds);
    GoTo(PS_SHOW_CARD_ING, "Switching to PS_SHOW_CARD_ING");
}

void PlayStage::Score() {
    Trace::WriteInfo("PlayStage::Socre");
    m_game.inRound = false;
    m_frame.ResetBroadcast();
    ShowCorners(false);
    m_profileMgr->SetIsAble(false);
    // These marks stand for players who left during the round, and end with it.
    m_profileMgr->Marks().Clear(SeatMarks::RedMan);

    // Reads from the showdown, which therefore has to exist until here; it is removed by
    // ClearTable in NextRound.
    m_resultMgr->ShowResult(*m_playerMgr, m_showCardMgr->GetResultEntry());
    for (const tagPK13_PLAYER_RESULT& player : m_playerMgr->m_lastResult.players) {
        if (player.money == 0) SetPlayerBankrupt(GetSeatById(player.id));
    }
    m_profileMgr->ShowCrown();
    m_profileMgr->SetRoundResultPosition(m_resultMgr->GetAvatarPosition());
    GoTo(PS_SCORE_ING);
}

void PlayStage::NextRound() {
    // Counted before SetTableInfoData writes the text: after the first of four rounds, the table
    // shows round 2 of 4.
    ++m_game.round;
    m_game.roundPlayed = true;
    m_frame.Ranking().UpdateRankingData();
    // A finish that arrived during the round takes effect here, after its result has been shown.
    if (m_game.IsOver()) {
        Trace::WriteInfo("按下小結算ok 進入總結算");
        return GoTo(PS_FINAL_SCORE, "To PS_FINAL_SCORE");
    }
    Trace::WriteInfo("按下小結算中的回到遊戲");
    GoTo(PS_PLAY_INIT, "To PS_PLAY_INIT");
    ClearTable();
    SetTableInfoData();
    m_profileMgr->UpdateProfile();
}

void PlayStage::FinalScore() {
    Trace::WriteInfo("PS_FINAL_SCORE");
    // A question still open from the round is withdrawn, as the final result brings its own
    // choice.
    PvMobile::MsgBoxMgr::GetInstance()->WithdrawLeaveQuestion();
    ClearTable();
    ShowCorners(false);
    m_frame.ResetBroadcast();
    const bool assigns = m_commandMgr->GetServerSetting().isAutoAllocate;
    const bool mayContinue = Table::MayContinue(m_commandMgr->GetJoinedTheme().themeName, assigns);
    // If both kinds of finish have arrived, the regular one is shown. The other branch reads
    // forceFinish unchecked, which holds because this state is entered only when IsOver() is true.
    if (m_game.finish) {
        Trace::WriteInfo("PS_FINAL_SCORE _ m_receivedFinalScore");
        m_finalResultMgr->Initialize({mayContinue, assigns, m_tableInfo.base, m_tableInfo.rounds});
        m_finalResultMgr->SetData(*m_playerMgr, *m_game.finish);
    } else {
        Trace::WriteInfo("PS_FINAL_SCORE _ m_forcedFinish");
        m_finalResultMgr->Initialize({mayContinue, assigns});
        m_finalResultMgr->SetForceFinishData(*m_playerMgr, *m_game.forceFinish);
    }
    // Needed if the game ended in GameEnter before the profiles were first shown.
    m_profileMgr->SetVisible(true);
    m_profileMgr->SetFinalResultPosition(m_finalResultMgr->GetAvatarPosition());
    m_profileMgr->Marks().ShowEndMarks();
    GoTo(PS_FINAL_SCORE_ING);
}

// --- Leaving

void PlayStage::OnFinalResultChosen() {
    // Choosing to continue isn't a final confirmation: the stage then asks for new data and stays
    // in PS_FINAL_SCORE_ING until ReceiveGameStart.
    m_finalResultConfirmed = !GetReJoin();
    ReceiveForceBackToGame();
}

void PlayStage::BackToLobbyCallback() {
    PlayClick();
    const std::string question =
        PvMobile::MultiLanguage::LocalizedString("MSG_PLAY_BACK_TO_LOBBY", PvMobile::LocaleTable("Lua/Zavir13Resource/Locale/Localizable"));
    // A yes goes through DoBackToLobbyCallback and the event kPlayerLeaves to GameInterrupt; until
    // then the game runs on behind the question.
    PvMobile::MsgBoxMgr::GetInstance()->AskToLeave(question, {this, &PlayStage::DoBackToLobbyCallback});
}

bool PlayStage::AskToLeave() {
    // The result tells whether the question was asked.
    if (m_leaving) return false;  // already leaving
    BackToLobbyCallback();
    return true;
}

void PlayStage::DoBackToLobbyCallback() { Events::Send(kPlayerLeaves); }

void PlayStage::GameInterrupt() {
    if (!m_initialised) return;
    m_finalResultConfirmed = true;
    // The earlier choice is dropped before the state changes, because ReceiveForceBackToGame looks
    // at it when the server sends the player back.
    m_finalResultMgr->ForgetChoice();
    GoTo(PS_INTERRUPT);
}

void PlayStage::GameOver(bool betweenRounds) {
    // After the end of a game, the player isn't at the table any more, and there is nothing to leave.
    if (State() == PS_INTERRUPT && m_game.IsOver()) return GoTo(PS_BACK_TO_LOBBY);
    // PS_GAME_FREE comes first and overrides betweenRounds, which matters for PS_INTERRUPT alone.
    const Quit::Reason reason = State() == PS_GAME_FREE ? Quit::AfterGame : betweenRounds ? Quit::BetweenRounds : Quit::InRound;
    SendCommand({PK13_CLIENT_GAME_QUIT, Quit{m_commandMgr->m_ownId, reason}}, "SendCommand PK13_CLIENT_GAME_QUIT");
    PvMobile::LoadingView::Instance()->AlphaLoading();
    // Nothing happens in this state by itself. The loading view stays until a command such as
    // PK13_SERVER_GAME_FORCE_BACK moves the stage on to the lobby.
    GoTo(PS_GAME_OVER);
}

}
