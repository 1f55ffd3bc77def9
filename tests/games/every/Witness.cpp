/*
 * Compares the seats and losses that the platform knows with what the screen shows, frame by
 * frame. `Hear` collects the requests to leave, which excuse a seat that the screen no longer
 * shows. `Look` reads the message box, fetches seats and losses from the hub in one `Run`, judges
 * the losses, and then looks for each seat on the screen. Losses reach it through a hub module
 * that gathers them between two looks. Findings end in `Complain`, which holds the first one until
 * `TakeComplaint` fetches it.
 */
#include "tests/games/every/Witness.h"

#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/table/stage/PlayStageBase.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/rooms/GameCommonLayer.h"
#include "net/PlatformGames.h"
#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/Mail.h"
#include "tests/support/MahjongFinger.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBox.h"
#include "ui/layers/SwitchLayer.h"

using namespace PvMobile;

namespace {

// Milliseconds on the app's clock
constexpr std::uint64_t kTimeToShow = 1500;   // for the screen to show a seat, after the app has learnt of it
constexpr std::uint64_t kLongestFrame = 500;  // a longer one means that the player was in another app

bool HasTable(const practice::Seat& seat) {
    const auto* room = dynamic_cast<const practice::TableRoom*>(&seat.room);
    return room && room->FindDealer(seat);
}

bool ContainsAny(const std::string& text, std::initializer_list<const char*> words) {
    return std::ranges::any_of(words, [&](const char* word) { return text.find(word) != std::string::npos; });
}

// A question without these words isn't remembered, so a loss that follows is judged as if it
// hadn't been asked.
bool NamesAPrice(const std::string& question) { return ContainsAny(question, {"扣", "不退回"}); }

MsgBox* ShownBox() {
    for (engine::Node* node : engine::Loop::RunningScene()->Children()) {
        if (auto* box = dynamic_cast<MsgBox*>(node); box && box->IsVisible()) return box;
    }
    return nullptr;
}

/// The game that the lobby's page belongs to. The catalogue doesn't list all pages.
GameClientId GameOfPage(LOBBY_LAYER_TYPE page) {
    if (page == LOBBY_LAYER_SLOT) return GameClient::BigTwo;  // the slot machine joins a room of that game
    if (page == LOBBY_LAYER_MJ_CONTEST) return GameClient::Mahjong;
    return CrossGame::Instance()->GetGameClientId(page);
}

}

/// Records what players have lost by leaving tables.
class Witness::Losses : public practice::Module {
public:
    using Module::Module;
    // Looks only at the player's latest letter, so the letter must be written before the forfeit
    // is told. The colon and minus before the number and the space after it keep 500 from matching
    // 1500 or 5000.
    void OnForfeit(const practice::Forfeit& forfeit) override {
        const practice::Letter* const letter = m_hub.Find<practice::Mail>()->LatestOf(forfeit.player);
        const bool isInLetter = letter && letter->text.find("：-" + std::to_string(forfeit.coins) + " ") != std::string::npos;
        m_all.push_back({forfeit.room.GetTheme().name, forfeit.coins, forfeit.staked, forfeit.leastFine, isInLetter});
    }
    // Empties the list, so that each loss is judged once.
    auto Take() { return std::exchange(m_all, {}); }

private:
    static const Kind s_kind;
    std::vector<Loss> m_all;
};
const practice::Module::Kind Witness::Losses::s_kind = Kind::Of<Losses>("losses");

// A request to leave excuses its seat until the server permits joining a game with the same index.
// From then on the seat is watched again.
void Witness::Hear(const practice::Heard& message) {
    if (message.server != "base") return;
    if (message.way == practice::Heard::Received && message.message.type == Pv2::U2B_REQUEST_LEAVE_GAME)
        m_wantedToLeave.insert(message.message.Read().ReadUint32());
    if (message.way == practice::Heard::Sent && message.message.type == Pv2::B2U_PERMIT_JOIN_GAME)
        m_wantedToLeave.erase(message.message.Read().ReadObject<Pv2::PermitJoinGameContent>().gameIndex);
}

void Witness::Look() {
    const std::uint64_t tick = Velkor::TickClock::Now(), frame = tick - std::exchange(m_tick, tick);
    const bool isConnected = m_player.user.GetUserClient()->IsConnected();
    // The clock for the deadlines advances only by short frames with a connection: a frame of 100
    // ms adds 100, one of 600 ms adds nothing.
    if (frame < kLongestFrame && isConnected) m_time += frame;
    // Comes before the losses are judged, so that a yes noticed in this frame already counts for
    // them.
    LookAtBox();

    std::vector<Place> places;
    std::vector<Loss> losses;
    std::uint64_t timeToArrive = 0;
    m_player.platform.Run([&](practice::Hub& hub) {
        for (const practice::Player* player : hub.Online()) {
            timeToArrive = std::max(timeToArrive, player->base->GetStream().TimeToArrive());
            for (const auto& seat : player->Seats()) {
                if (seat->IsHere()) places.push_back({seat->room.GetTheme().name, seat->room.GameId(), seat->index, HasTable(*seat)});
            }
        }
        losses = hub.Find<Losses>()->Take();
    });
    // `m_deafRooms` still holds the rooms of the previous look here, because a seat that was just
    // lost may be missing from `places`. This also has to precede `LookAtPlace`, which forgets the
    // confirmed question when the player gets to a new table.
    for (const Loss& loss : losses) {
        if (!m_deafRooms.contains(loss.room)) Judge(loss);
    }

    const auto isGone = [&](std::uint32_t seat) { return std::ranges::count(places, seat, &Place::seat) == 0; };
    // If a seat that is gone kept its old deadline, the same number would cause a complaint as
    // soon as it came back unseen.
    std::erase_if(m_unseen, [&](const auto& entry) { return isGone(entry.first); });
    std::erase_if(m_tables, isGone);
    m_deafRooms.clear();
    for (const Place& place : places) {
        LookAtPlace(place, timeToArrive);
        if (HasAskedToLeave(place.seat)) m_deafRooms.insert(place.room);
    }
}

// --- Where the player is

void Witness::LookAtPlace(const Place& place, std::uint64_t timeToArrive) {
    if (!place.hasTable)
        m_tables.erase(place.seat);
    else if (m_tables.insert(place.seat).second)
        m_confirmed.clear();
    if (HasAskedToLeave(place.seat) || Sees(place)) {
        m_unseen.erase(place.seat);
        return;
    }
    // `try_emplace` sets the deadline in the first frame that doesn't show the seat, and later
    // frames get the stored one. With `m_time` at 10000 and 200 ms for commands to arrive, it is
    // 11700.
    std::uint64_t& deadline = m_unseen.try_emplace(place.seat, m_time + timeToArrive + kTimeToShow).first->second;
    if (m_time <= deadline) return;
    Complain(Velkor::Sprintf("the player is %s %s, but the app doesn't show it", place.hasTable ? "at a table of" : "in", place.room));
    // The largest value can't be passed, so there is one complaint until the seat is seen or gone,
    // which erases the entry.
    deadline = ~0ull;
}

// Goes from what covers the screen to what lies beneath: a loading view counts as showing any
// place, then a table or play stage decides by its game alone, and only then does the lobby's page
// count.
bool Witness::Sees(const Place& place) const {
    if (LoadingView::Instance()->getIsLoading()) return true;
    if (MahjongFinger::Table()) return place.gameId == Pv2::PlatformGame::Mahjong;
    if (dynamic_cast<Ruv2::PlayStage*>(engine::Loop::RunningScene())) return place.gameId == Pv2::PlatformGame::BigTwo;
    const SwitchLayer* page = m_player.Page();
    const GameClientId id = GameOfPage(m_player.PageType());
    if (!page || CrossGame::Instance()->GetGameId(id) != place.gameId) return false;
    const bool isRoomList = id == GameClient::Mahjong || dynamic_cast<const GameCommonLayer*>(page);
    // The right page is enough for a seat without a table, and for pages that aren't room lists. A
    // room list must also show the table or the wait for it.
    if (!place.hasTable || !isRoomList) return true;
    const auto isTable = [](const engine::Node* node) { return node->IsVisible() && dynamic_cast<const Table::PlayStageBase*>(node); };
    return std::ranges::any_of(page->Children(), isTable) || m_player.Find("WaitJoinLayer");
}

// --- What leaving costs the player

void Witness::LookAtBox() {
    MsgBox* const box = ShownBox();
    const auto* ok = dynamic_cast<engine::MenuItem*>(box ? box->Find("boxOk") : nullptr);  // some boxes have no button
    // The button was pressed in the last frame and is no longer the box's button, which counts as
    // a yes. The old pointer is only compared, since its node may be deleted. `m_question` still
    // holds the last frame's text, so it must be refreshed after this.
    if (m_pressed && m_pressed != ok) {
        Velkor::Trace::WriteInfo("Witness: the player says yes to \"%s\"", m_question);
        if (NamesAPrice(m_question)) m_confirmed = m_question;
    }
    m_pressed = ok && ok->IsSelected() ? ok : nullptr;
    m_question.clear();
    for (const std::string& line : box ? m_player.Texts(box) : std::vector<std::string>()) m_question += line;
}

void Witness::Judge(const Loss& loss) {
    const std::string what = Velkor::Sprintf("leaving %s has cost the player %d", loss.room, loss.coins);
    Velkor::Trace::WriteInfo("Witness: %s", what);
    // Without a least penalty the limit is the largest number, so the comparison below can't fail.
    const std::int64_t leastFine = loss.leastFine.value_or(INT64_MAX);
    if (m_confirmed.empty()) {
        if (!loss.isInLetter) Complain(what + ", but neither a question nor a letter named this amount");
        if (loss.coins > leastFine)
            Complain(Velkor::Sprintf("%s, but no question warned of more than the least penalty of %d", what, leastFine));
        return;
    }
    // Some questions name no amount. They mean the player's bet ("不退回": not returned), or the room's least penalty.
    const auto end = m_confirmed.find_last_of("0123456789");
    // Takes the last number in the text. In "扣 2080" the first character has three bytes, so `end`
    // is 7, `begin` is 4, and four digits are read. If the text starts with the digits, `npos + 1`
    // gives 0.
    const auto begin = m_confirmed.find_last_not_of("0123456789", end) + 1;
    const std::int64_t named = m_confirmed.find("不退回") != std::string::npos ? loss.staked
                               : end == std::string::npos                      ? leastFine
                                                                               : std::stoll(m_confirmed.substr(begin, end + 1 - begin));
    // Paying less than the question said is fine; only a higher cost is a complaint.
    if (loss.coins > named) Complain(Velkor::Sprintf("%s, but the question said %d", what, named));
}

void Witness::Complain(const std::string& what) {
    Velkor::Trace::WriteWarning("Witness: %s", what);
    // Later findings only go to the trace, so the texts below belong to the frame of the first
    // one.
    if (!m_complaint.empty()) return;
    m_complaint = what + "; the screen says:";
    for (const std::string& text : m_player.Texts()) m_complaint += " [" + text + "]";
}

std::string Witness::TakeComplaint() { return std::exchange(m_complaint, {}); }
