#pragma once
#include "engine/system/Http.h"
#include "practice/Platform.h"

/// The practice platform, and the client's own web addresses lead to it, whatever port it has.
struct PracticeWeb {
    explicit PracticeWeb(const practice::Options& options = {}) : platform(options) {
        engine::Http::SetDetour("127.0.0.1:8085:127.0.0.1:" + std::to_string(platform.Port("web")));
    }
    ~PracticeWeb() { engine::Http::SetDetour({}); }

    /// How often a path has been asked for since the last call.
    std::map<std::string, int> TakeAsked() {
        std::map<std::string, int> asked;
        for (const practice::Heard& heard : platform.TakeHeard()) {
            if (heard.server == "web") ++asked[heard.user];
        }
        return asked;
    }

    practice::Platform platform;
};
