#pragma once
#include "core/records/Fields.h"
#include "practice/Calendar.h"

namespace practice {

/// The time in which something is offered, in minutes from the platform's start.
struct Period {
    std::int32_t begins = -24 * 60;
    std::int32_t ends = 60 * 24 * 60;

    Velkor::DateTime Begin(const Calendar& calendar) const { return calendar.Start() + std::chrono::minutes(begins); }
    Velkor::DateTime End(const Calendar& calendar) const { return calendar.Start() + std::chrono::minutes(ends); }
    bool IsOver(const Calendar& calendar) const { return calendar.Now() >= End(calendar); }
    bool IsOpen(const Calendar& calendar) const { return calendar.Now() >= Begin(calendar) && !IsOver(calendar); }

    /// Calls `changed(true)` when the period begins and `changed(false)` when it ends, except for moments that have already passed.
    void Watch(Calendar& calendar, const std::function<void(bool)>& changed) const {
        if (Begin(calendar) > calendar.Now()) calendar.At(Begin(calendar), [changed] { changed(true); });
        if (!IsOver(calendar)) calendar.At(End(calendar), [changed] { changed(false); });
    }

    /// A record that contains a period can call this from its own `Fields`. In the JSON files of practice/world, `begins` and `ends` are
    /// then written directly in that record, and not in an object of their own.
    void Fields(Velkor::FieldVisitor& v) {
        v.I32("begins", begins);
        v.I32("ends", ends);
    }
};

}
