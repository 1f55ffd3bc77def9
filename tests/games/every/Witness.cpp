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
#include "tests/support/MahjongFinger.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBox.h"
#include "ui/layers/SwitchLayer.h"

using namespace PvMobile;

namespace {

// Milliseconds of the app's time, after what he has to know has arrived
constexpr std::uint64_t kTimeToShow = 1500, kTimeToTell = 20000, kTimeToRead = 500;
constexpr std::uint64_t kLongestFrame = 500;

/// What leaving has cost, as the platform's dealers tell it.
class Forfeits : public practice::Module {
public:
    using Module::Module;
    void OnForfeit(const practice::Player&, const practice::Room& room, std::int64_t coins) override {
        m_all.emplace_back(room.GetTheme().name, coins);
    }
    auto Take() { return std::exchange(m_all, {}); }

private:
    std::vector<std::pair<std::string, std::int64_t>> m_all;
};
const practice::Module::Kind s_forfeits = practice::Module::Kind::Of<Forfeits>("forfeits");

bool HasTable(const practice::Seat& seat) {
    const auto* room = dynamic_cast<const practice::TableRoom*>(&seat.room);
    return room && room->FindDealer(seat);
}

bool ContainsAny(const std::string& text, std::initializer_list<const char*> words) {
    return std::ranges::any_of(words, [&](const char* word) { return text.find(word) != std::string::npos; });
}

/// None: it doesn't say that leaving costs anything. It may leave the amount open, as for a bet.
std::optional<std::int64_t> CostNamedIn(const std::string& question) {
    if (!ContainsAny(question, {"扣", "不退回"})) return {};
    const auto end = question.find_last_of("0123456789");
    if (end == std::string::npos) return INT64_MAX;
    const auto begin = question.find_last_not_of("0123456789", end) + 1;
    return std::stoll(question.substr(begin, end + 1 - begin));
}

bool TellsThatHeIsOut(const std::string& text) { return ContainsAny(text, {"已離開", "中斷", "請離"}); }

MsgBox* ShownBox() {
    for (engine::Node* node : engine::Loop::RunningScene()->Children()) {
        if (auto* box = dynamic_cast<MsgBox*>(node); box && box->IsVisible()) return box;
    }
    return nullptr;
}

/// The game that the lobby's page belongs to. The catalogue doesn't list all of them.
GameClientId GameOfPage(LOBBY_LAYER_TYPE page) {
    if (page == LOBBY_LAYER_SLOT) return GameClient::BigTwo;  // it sits in a room of that game
    if (page == LOBBY_LAYER_MJ_CONTEST) return GameClient::Mahjong;
    return CrossGame::Instance()->GetGameClientId(page);
}

}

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
    if (frame < kLongestFrame && isConnected) m_time += frame;
    LookAtBox();

    std::vector<Place> places;
    std::vector<std::pair<std::string, std::int64_t>> forfeits;
    std::uint64_t timeToArrive = 0;
    m_player.platform.Run([&](practice::Hub& hub) {
        for (const practice::Player* player : hub.Online()) {
            timeToArrive = std::max(timeToArrive, player->base->GetStream().TimeToArrive());
            for (const auto& seat : player->Seats()) {
                if (seat->IsHere()) places.push_back({seat->room.GetTheme().name, seat->room.GameId(), seat->index, HasTable(*seat)});
            }
        }
        forfeits = hub.Find<Forfeits>()->Take();
    });
    for (const auto& [room, coins] : forfeits) {
        if (!m_deafRooms.contains(room)) Judge(room, coins, timeToArrive);
    }
    for (const Loss& loss : m_unexplained) {
        if (m_time > loss.deadline) Complain(loss.what);
    }
    std::erase_if(m_unexplained, [this](const Loss& loss) { return m_time > loss.deadline; });

    const auto isGone = [&](std::uint32_t seat) { return std::ranges::count(places, seat, &Place::seat) == 0; };
    std::erase_if(m_unseen, [&](const auto& entry) { return isGone(entry.first); });
    std::erase_if(m_tables, isGone);
    m_deafRooms.clear();
    for (const Place& place : places) {
        LookAtPlace(place, timeToArrive);
        if (HasAskedToLeave(place.seat)) m_deafRooms.insert(place.room);
    }
}

// --- Where he is

void Witness::LookAtPlace(const Place& place, std::uint64_t timeToArrive) {
    if (!place.hasTable)
        m_tables.erase(place.seat);
    else if (m_tables.insert(place.seat).second)
        m_accepted.reset();
    if (HasAskedToLeave(place.seat) || Sees(place)) {
        m_unseen.erase(place.seat);
        return;
    }
    std::uint64_t& deadline = m_unseen.try_emplace(place.seat, m_time + timeToArrive + kTimeToShow).first->second;
    if (m_time <= deadline) return;
    Complain(Velkor::Sprintf("he is %s %s, and sees nothing of it", place.hasTable ? "at a table of" : "in", place.room));
    deadline = ~0ull;
}

bool Witness::Sees(const Place& place) const {
    if (LoadingView::Instance()->getIsLoading()) return true;
    if (MahjongFinger::Table()) return place.gameId == Pv2::PlatformGame::Mahjong;
    if (dynamic_cast<Ruv2::PlayStage*>(engine::Loop::RunningScene())) return place.gameId == Pv2::PlatformGame::BigTwo;
    const SwitchLayer* page = m_player.Page();
    const GameClientId id = GameOfPage(m_player.PageType());
    if (!page || CrossGame::Instance()->GetGameId(id) != place.gameId) return false;
    const bool isRoomList = id == GameClient::Mahjong || dynamic_cast<const GameCommonLayer*>(page);
    if (!place.hasTable || !isRoomList) return true;
    const auto isTable = [](const engine::Node* node) { return node->IsVisible() && dynamic_cast<const Table::PlayStageBase*>(node); };
    return std::ranges::any_of(page->Children(), isTable) || m_player.Find("WaitJoinLayer");
}

// --- What it costs him

void Witness::LookAtBox() {
    MsgBox* const box = ShownBox();
    const auto* ok = dynamic_cast<engine::MenuItem*>(box ? box->Find("boxOk") : nullptr);  // some have no button
    if (m_pressed && m_pressed != ok) {
        Velkor::Trace::WriteInfo("Witness: he says yes to \"%s\"", m_question);
        if (const auto cost = CostNamedIn(m_question)) Accept(*cost);
    }
    m_pressed = ok && ok->IsSelected() ? ok : nullptr;
    m_question.clear();
    for (const std::string& line : box ? m_player.Texts(box) : std::vector<std::string>()) m_question += line;
    if (!box || box->Find("boxCancel") || !TellsThatHeIsOut(m_question)) {
        m_readSince.reset();
        return;
    }
    if (!m_readSince) m_readSince = m_tick;
    if (!m_pressed && m_tick - *m_readSince < kTimeToRead) return;
    m_toldAt = m_time;
    m_unexplained.clear();
}

// The platform may have put him out just before.
void Witness::Accept(std::int64_t cost) {
    m_accepted = cost;
    std::erase_if(m_unexplained, [cost](const Loss& loss) { return loss.coins <= cost; });
}

void Witness::Judge(const std::string& room, std::int64_t lost, std::uint64_t timeToArrive) {
    Velkor::Trace::WriteInfo("Witness: leaving %s costs him %d", room, lost);
    if (m_accepted && lost > *m_accepted)
        return Complain(Velkor::Sprintf("leaving %s has cost him %d, and the question said %d", room, lost, *m_accepted));
    const bool isTold = m_toldAt && m_time - *m_toldAt < kTimeToShow;
    if (m_accepted || isTold) return;
    m_unexplained.push_back(
        {Velkor::Sprintf("leaving %s has cost him %d, and nobody told him", room, lost), lost, m_time + timeToArrive + kTimeToTell});
}

void Witness::Complain(const std::string& what) {
    Velkor::Trace::WriteWarning("Witness: %s", what);
    if (!m_complaint.empty()) return;
    m_complaint = what + "; the screen says:";
    for (const std::string& text : m_player.Texts()) m_complaint += " [" + text + "]";
}

std::string Witness::TakeComplaint() { return std::exchange(m_complaint, {}); }
