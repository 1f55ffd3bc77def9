#pragma once
#include "core/records/Fields.h"
#include "practice/Calendar.h"

namespace practice {

/// When something of the world is on offer, in minutes from the platform's start.
struct Period {
    std::int32_t begins = -24 * 60;
    std::int32_t ends = 60 * 24 * 60;

    Velkor::DateTime Begin(const Calendar& calendar) const { return calendar.Start() + std::chrono::minutes(begins); }
    Velkor::DateTime End(const Calendar& calendar) const { return calendar.Start() + std::chrono::minutes(ends); }
    bool IsOver(const Calendar& calendar) const { return calendar.Now() >= End(calendar); }
    bool IsOpen(const Calendar& calendar) const { return calendar.Now() >= Begin(calendar) && !IsOver(calendar); }

    /// Tells `changed` when it opens (true) and when it closes, as far as that is still to come.
    void Watch(Calendar& calendar, const std::function<void(bool)>& changed) const {
        if (Begin(calendar) > calendar.Now()) calendar.At(Begin(calendar), [changed] { changed(true); });
        if (!IsOver(calendar)) calendar.At(End(calendar), [changed] { changed(false); });
    }

    /// Among the fields of what it belongs to.
    void Fields(Velkor::FieldVisitor& v) {
        v.I32("begins", begins);
        v.I32("ends", ends);
    }
};

}
