#pragma once
#include <gtest/gtest.h>

#include "app/SoundController.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "tests/support/AtGame.h"
#include "tests/support/Footprint.h"
#include "tests/support/Shown.h"

/// A player at a game whose table is a page of the lobby. `Layer` is the class of that page, and has a `State()`.
template <class Layer, PvMobile::LOBBY_LAYER_TYPE kType>
class AtMachine : public AtGame {
public:
    /// `own` has changes to the room's own settings in practice/world, as the inside of a JSON object.
    AtMachine(const std::string& game, const std::string& room, const std::string& own)
        : AtGame({.changes = R"({"seed": 5, "games": [{"name": ")" + game + R"(", "themes": [{"name": ")" + room + R"(", "own": {)" + own +
                             "}}]}]}"}),
          m_room(room) {}

    void Lay(const std::string& cards) { platform.Lay(m_room, cards); }

    void Enter() {
        Open(kType);
        Until([this] { return Find("money") && Figure("money") > 0; });
        Run(std::chrono::milliseconds(300));
    }
    Layer& Game() const { return dynamic_cast<Layer&>(*Page()); }

    using AtGame::Until;
    void Until(const std::function<bool()>& condition, float seconds = 120) { Until("the machine", condition, Seconds(seconds)); }
    void Until(decltype(std::declval<Layer>().State()) state) {
        Until([&] { return Game().State() == state; });
    }

    /// Plays many rounds and checks that no nodes, textures or memory pile up after the tenth. Each call of `round` must end at the same
    /// point of the game.
    void PlayLong(int rounds, const std::function<void()>& round) {
        // Enough for a marquee text, a notice, the cards in dragon-gate's bonus box, and amounts with one more digit.
        constexpr test::Footprint kSlack{.nodes = 25, .textures = 10, .bytes = 512 << 10};
        test::ExpectNothingPilesUp(*this, 10, rounds, kSlack, [&](int) { round(); });
    }

    /// Opens the contest's ranking from the table, and closes it again.
    void LookAtRanking(const std::string& picture) {
        Tap("ranking");
        EXPECT_TRUE(AwaitText("排行榜"));
        Run(std::chrono::seconds(1));
        Picture(picture);
        Tap("close");
        Until([this] { return !Shows("排行榜"); }, 5);
    }

    static std::string Music() { return SoundController::Instance()->GetBackGroundMusic(); }
    std::string TextOf(const std::string& name) const {
        const engine::Node* node = Find(name);
        if (const auto* label = dynamic_cast<const engine::Label*>(node)) return label->Text();
        const auto* digits = dynamic_cast<const engine::BitmapText*>(node);
        return digits ? digits->Text() : throw std::runtime_error("no text " + name);
    }
    std::int64_t Figure(const std::string& name) const { return std::stoll(TextOf(name)); }
    std::int64_t Account() const { return platform.Money("ana"); }

    engine::Vec2 Middle(const std::string& name) const { return test::Middle(*Find(name)); }
    void PictureAfter(float seconds, const std::string& name) {
        if (!std::getenv("SORVANTA_PICTURES")) return;
        Run(Seconds(seconds));
        Picture(name);
    }

private:
    const std::string m_room;
};
