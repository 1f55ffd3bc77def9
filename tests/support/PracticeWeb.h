#pragma once
#include "engine/system/Http.h"
#include "practice/Platform.h"

/// A practice platform on any free port. The app's built-in web addresses are redirected to it.
struct PracticeWeb {
    explicit PracticeWeb(const practice::Options& options = {}) : platform(options) {
        engine::Http::SetDetour("127.0.0.1:8085:127.0.0.1:" + std::to_string(platform.Port("web")));
    }
    ~PracticeWeb() { engine::Http::SetDetour({}); }

    /// Returns how often each path was requested since the last call.
    std::map<std::string, int> TakeAsked() {
        std::map<std::string, int> asked;
        for (const practice::Heard& heard : platform.TakeHeard()) {
            if (heard.server == "web") ++asked[heard.user];
        }
        return asked;
    }

    practice::Platform platform;
};
