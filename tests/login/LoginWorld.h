#pragma once
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/SecretStore.h"
#include "app/settings/UserPreferences.h"
#include "engine/widgets/EditBox.h"
#include "login/LoginModel.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/PracticeWeb.h"
#include "ui/layers/MsgBoxMgr.h"

/// An app without a window, with its host and a practice platform, from which it has loaded its configuration.
struct LoginWorld {
    explicit LoginWorld(const practice::Options& options = {}, std::uint32_t faster = 1) : web(options) {
        Velkor::TickClock::RunFaster(faster);
        PvMobile::LoginModel::s_port = web.platform.Port("account");
        PvMobile::ConfigReader& config = *PvMobile::ConfigReader::Instance();
        config.initWithUserClientInfo("", "");
        config.RequestConfigResource(PvMobile::CONFIG_URL, PvMobile::CONFIG_TAG_GAME_CONFIG);
        app.RunUntil([&] { return config.CheckCompleted(PvMobile::CONFIG_TAG_GAME_CONFIG); });
    }

    /// The input fields below this node, in the order of the tree.
    static std::vector<engine::EditBox*> Boxes(const engine::Node& node) {
        std::vector<engine::EditBox*> boxes;
        for (const auto& child : node.Children()) {
            if (auto* box = dynamic_cast<engine::EditBox*>(child.Get())) boxes.push_back(box);
            const auto below = Boxes(*child);
            boxes.insert(boxes.end(), below.begin(), below.end());
        }
        return boxes;
    }

    HostAnswers host;
    Headless app{Headless::Running};
    PracticeWeb web;
    practice::Platform& platform = web.platform;
};
