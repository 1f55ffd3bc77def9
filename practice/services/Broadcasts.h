#pragma once
#include "models/wire/table/BroadcastRecords.h"
#include "practice/Module.h"

namespace practice {

/// The marquee's messages: whatever Hub::Broadcast is given, big wins, and what other modules announce.
class Broadcasts : public ServicePart {
public:
    struct Piece {
        Pv2::MsgColor colour;
        std::wstring text;
    };

    explicit Broadcasts(Hub& hub);

    /// To everybody. With a game, of the tables only that game's show it, and hear it from their room.
    void Announce(const std::vector<Piece>& line, std::uint32_t gameId = 0) const;
    void AnnounceJackPot(const Player& winner, const std::wstring& place, std::uint32_t coins) const;

    void OnCommand(Player&, const Message&) override {}
    void OnBroadcast(const std::wstring& text, std::uint32_t colour) override;
    void OnRound(const Round& round) override;

private:
    struct Settings {
        std::uint32_t bigWin = 50000;  // coins in one round

        void Fields(Velkor::FieldVisitor& v) { v.U32("bigWin", bigWin); }
    };

    Settings m_settings;
};

}
