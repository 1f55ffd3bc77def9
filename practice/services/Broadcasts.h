#pragma once
#include "models/wire/table/BroadcastRecords.h"
#include "practice/Module.h"

namespace practice {

/// Sends the messages of the marquee: texts from Hub::Broadcast, big wins, and announcements of other modules.
class Broadcasts : public ServicePart {
public:
    struct Piece {
        Pv2::MsgColor colour;
        std::wstring text;
    };

    explicit Broadcasts(Hub& hub);

    /// Sends a message to all players. With a `gameId`, the tables of other games don't show it.
    void Announce(const std::vector<Piece>& line, std::uint32_t gameId = 0) const;
    void AnnounceJackPot(const Player& winner, const std::wstring& place, std::uint32_t coins) const;

    void OnCommand(Player&, const Message&) override {}
    void OnBroadcast(const std::wstring& text, std::uint32_t colour) override;
    void OnRound(const Round& round) override;

private:
    struct Settings {
        std::uint32_t bigWin = 50000;  // least win in one round that is announced, in coins

        void Fields(Velkor::FieldVisitor& v) { v.U32("bigWin", bigWin); }
    };

    Settings m_settings;
};

}
