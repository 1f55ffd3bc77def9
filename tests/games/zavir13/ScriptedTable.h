#pragma once
#include "games/zavir13/room/CommandMgr.h"
#include "games/zavir13/stage/PlayStage.h"
#include "games/zavir13/wire/Codes.h"
#include "practice/games/zavir13/rules/Score.h"
#include "tests/games/zavir13/Hands.h"
#include "tests/support/ScriptedStage.h"

namespace thirteen {

/// The play stage of thirteen-card poker, with the test in the place of the server. Results come from the practice platform's rules.
class ScriptedTable : public ScriptedStage<CommandMgr, PlayStage> {
public:
    static constexpr Table::SeatIds kIds = {103, 101, 102, 104};  // player ids by screen seat
    static constexpr int kBase = 10, kPurse = 5000;

    ScriptedTable() {
        wire->m_joinedTheme.themeTitle = L"新手廳";
        Begin(kIds[0]);
    }

    template <class... Record>
    void Tell(ServerCode code, const Record&... record) {
        stage.OnCommand(Pv2::Command(code, record...));
        app.Step();
    }

    /// Sends the stage what it waits for between the filling of the table and the first deal.
    void Open(std::uint8_t special = 0, std::uint8_t rounds = 2) {
        constexpr const wchar_t* kNames[] = {L"安娜", L"阿土伯", L"暱稱一共七個字", L"小美"};
        constexpr int kListed[] = {1, 2, 0, 3};
        Tell(PK13_SERVER_GAME_START);
        Await(PK13_CLIENT_GAME_PLAY_READY);
        Tell(PK13_SERVER_GAME_INFO_SINGLE_TABLE,
             tagPK13_SERVER_INFO_SINGLE_TABLE{{.number = 1, .seconds = 40, .rounds = rounds, .base = kBase, .special = special}});
        Await(PK13_CLIENT_GAME_INFOREQ_SINGLE_TABLE_USER);
        tagPK13_SINGLE_TABLE_PLAYER_INFO info;
        for (int i = 0; i < Table::kSeats; ++i) info.players[i] = {.id = kIds[kListed[i]], .money = kPurse, .nickname = kNames[kListed[i]]};
        Tell(PK13_SERVER_GAME_INFO_SINGLE_TABLE_USER, info);
    }

    void Deal(const std::string& hand, std::uint8_t multiplier = 1, const std::string& cut = "h7") {
        Until(PS_ENTER);
        Tell(PK13_SERVER_GAME_PLAY_BASE, tagPK13_SERVER_PLAY_BASE{multiplier, cut.empty() ? CARD_NONE : CardOf(cut), HandOf(hand)});
        Await(PK13_CLIENT_GAME_PLAY_START);
        for (const Table::PlayerId id : kIds) Tell(PK13_SERVER_GAME_PLAY_START, Table::IdWithValue{id, 1});
    }

    /// Arranges the local player's cards by the first suggestion, and sends them.
    void Arrange() {
        Until(PS_READY_TO_SHOW);
        Tap("suggestion0");
        Tap("send");
        Until(PS_SHOW_CARD);
    }

    /// Returns the result of these hands, which are in the order of the screen seats. A hand lists its cards pile by pile. One that begins
    /// with "!" is declared as a special hand.
    static tagPK13_SERVER_GAME_RESULT Judge(const std::array<std::string, Table::kSeats>& hands) {
        namespace dealer = practice::thirteen;
        std::array<dealer::Piles, Table::kSeats> piles;
        for (int seat = 0; seat < Table::kSeats; ++seat)
            piles[seat] = hands[seat][0] == '!' ? dealer::Declare(HandOf(hands[seat].substr(1))) : dealer::Lay(HandOf(hands[seat]));
        tagPK13_SERVER_GAME_RESULT result = dealer::Score(kIds, piles, false);
        for (tagPK13_PLAYER_RESULT& block : result.players) {
            block.cumulative = block.settlement = dealer::Total(block) * kBase;
            block.money = kPurse + block.settlement;
        }
        return result;
    }

    void Settle(const tagPK13_SERVER_GAME_RESULT& result) {
        for (const Table::PlayerId id : kIds) Tell(PK13_SERVER_GAME_PLAY_THROW, tagPK13_PLAYER_TURN{id});
        Tell(PK13_SERVER_GAME_PLAY_WIN, result);
    }

    void Tap(const std::string& name) { app.Tap(Need(app.Scene(), name)); }
    std::string Text(const std::string& within, const std::string& name) {
        return dynamic_cast<engine::Label&>(Need(Need(stage, within), name)).Text();
    }
};

}
