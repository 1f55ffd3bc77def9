#pragma once
#include "games/table/wire/Records.h"
#include "tests/support/Resources.h"
#include "tests/support/Shown.h"
#include "tests/support/SignedIn.h"

/// A card game's play stage, with the test in the place of the server. The clock moves only with the frames.
template <class CommandMgr, class PlayStage>
class ScriptedStage {
public:
    struct Wire : CommandMgr {
        bool Init() { return true; }
        void SendCommand(const Pv2::Command& command) override { sent.push_back(command); }
        using CommandMgr::m_joinedTheme, CommandMgr::m_serverSetting;
        std::vector<Pv2::Command> sent;
    };

    /// `Until…` run frames until the condition is true. They throw if it still isn't after two minutes on the clock.
    void Until(const std::string& what, const std::function<bool()>& condition) {
        for (int step = 0; !condition(); ++step) {
            if (step > kMostSteps) throw std::runtime_error("waited in vain for " + what + " in state " + std::to_string(stage.State()));
            app.Step(kStep);
        }
    }
    void Until(decltype(std::declval<PlayStage>().State()) state) {
        Until("state " + std::to_string(state), [&] { return stage.State() == state; });
    }
    engine::Node& UntilShown(const std::string& name) {
        Until(name, [&] { return test::Shown(stage, name); });
        return test::Need(stage, name);
    }
    /// Waits for the stage's next command of this type and returns it. Skips the commands before it.
    Pv2::Command Await(std::uint8_t code) {
        const auto next = [&] { return std::ranges::find(wire->sent.begin() + m_read, wire->sent.end(), code, &Pv2::Command::Type); };
        Until("command " + std::to_string(code), [&] { return next() != wire->sent.end(); });
        m_read = next() - wire->sent.begin() + 1;
        return wire->sent[m_read - 1];
    }
    void Pass(float seconds) {
        for (; seconds > kStep / 2; seconds -= kStep) app.Step(kStep);
    }

    /// `SentCodes` returns the types of all commands that the stage has sent. `TakeSent` returns only the new ones: those sent after the
    /// last command that `Await` or the previous `TakeSent` has returned.
    std::vector<int> SentCodes() const { return CodesFrom(0); }
    std::vector<int> TakeSent() { return CodesFrom(std::exchange(m_read, std::ssize(wire->sent))); }

    Resources resources;
    SignedIn player{{.faster = 0}};
    Headless& app = player.app;
    engine::Strong<Wire> wire = engine::Make<Wire>();
    PlayStage& stage = app.Add(PlayStage::Create(wire));

protected:
    void Begin(Table::PlayerId ownId) {
        wire->m_ownId = ownId;
        wire->m_serverSetting.isAutoAllocate = true;
        stage.InitStage();
        stage.SetVisible(true);
        player.EachFrame([this] { stage.StageProcess(); });
    }

private:
    static constexpr float kStep = 0.1f;
    static constexpr int kMostSteps = 1200;

    std::vector<int> CodesFrom(std::ptrdiff_t first) const {
        std::vector<int> codes;
        for (const Pv2::Command& command : std::span(wire->sent).subspan(first)) codes.push_back(command.Type());
        return codes;
    }

    std::ptrdiff_t m_read = 0;
};
