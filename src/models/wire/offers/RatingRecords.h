#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum RatingPrizeCommand : std::uint8_t { RATING_PRIZE_INFO = 1, RATING_PRIZE_CLAIM = 2 };  // each is a request and its answer

struct RequestRatingPrizeInfo {
    int appVersion = 0;
    std::uint64_t deviceId = 0;
    std::string newDeviceId;

    void Fields(Velkor::FieldVisitor& v);
};

struct RatingPrizeReward {
    std::string prizeCode;
    std::wstring name;
    std::uint32_t count = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RatingPrizeInfo {
    enum Kind : std::uint8_t { None, InLobby, AtPlayEnd, Both };

    std::uint8_t kind = None;  // where the platform wants the prize to be offered
    std::vector<RatingPrizeReward> rewards;
    Velkor::DateTime startTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();
    /// At the end of a game, the offer is only meant for a player with a large win. At Big Two, it must be more than this many times the
    /// stake. At mahjong, it must be more than the base stake and this many tai.
    std::uint32_t winMultiple = 0;

    bool IsOfferedAtPlayEnd() const { return kind == AtPlayEnd || kind == Both; }
    void Fields(Velkor::FieldVisitor& v);
};

struct RatingPrizeResult {
    std::uint8_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
