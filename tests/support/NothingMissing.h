#pragma once
#include <gtest/gtest.h>

#include <set>

#include "engine/system/Missing.h"
#include "support/TraceLines.h"

/// Fails the test for each picture, sound, font, scene file, node or text key that the app needs during this object's lifetime and that
/// doesn't exist.
class NothingMissing {
public:
    /// Ignores names that contain one of the texts in `excused`, for things that the test removes on purpose.
    explicit NothingMissing(std::vector<std::string> excused = {}) : m_excused(std::move(excused)) {}

    ~NothingMissing() {
        const auto all = m_lines.All();
        for (const std::string& line : std::set(all.begin(), all.end())) {
            const auto holds = [&line](std::string_view part) { return line.find(part) != line.npos; };
            if (line.starts_with(engine::kMissingMark) && std::none_of(m_excused.begin(), m_excused.end(), holds)) ADD_FAILURE() << line;
        }
    }

private:
    std::vector<std::string> m_excused;
    TraceLines m_lines{Velkor::Trace::Warning};
};
