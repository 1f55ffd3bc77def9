#pragma once
#include <gtest/gtest.h>

#include <thread>

#include "app/SoundController.h"
#include "engine/pictures/Texture.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"

/// A player at a game that is one page of the lobby and has a `State()`. Its frames are long, so that a round passes quickly.
template <class Layer, PvMobile::LOBBY_LAYER_TYPE kType>
class AtMachine : public InLobby {
public:
    using InLobby::InLobby;

    void Enter() {
        Open(kType);
        Until([this] { return Find("money") && Figure("money") > 0; });
        Run(std::chrono::milliseconds(300));
    }
    Layer& Game() const { return dynamic_cast<Layer&>(*Page()); }

    /// Throws when it doesn't come about.
    void Until(const std::function<bool()>& condition, float seconds = 120) {
        for (float passed = 0; !condition(); passed += kLongFrame) {
            if (passed > seconds) throw std::runtime_error("in vain; the screen says " + testing::PrintToString(Texts()));
            app.Step(kLongFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void Until(decltype(std::declval<Layer>().State()) state) {
        Until([&] { return Game().State() == state; });
    }
    void UntilShown(const std::string& node) {
        Until([&] { return Find(node); });
    }

    /// Each call of `round` ends at the same point of a round. At the end there is no more of anything than after ten.
    void PlayLong(int rounds, const std::function<void()>& round) {
        constexpr int kWarmUp = 10;
        // What comes and goes by itself: a broadcast, a notice, the cards in the box, a further digit, the first rare hand's pictures
        constexpr std::size_t kMoreNodes = 25, kMoreTextures = 10, kMoreBytes = 4 << 20;
        const auto measure = [this] {
            Forget();
            engine::Textures::RemoveUnused();
            return std::tuple(CountNodes(*engine::Loop::RunningScene()), engine::Textures::Count(), test::MemoryInUse());
        };
        for (int i = 0; i < kWarmUp; ++i) round();
        const auto [nodes, textures, bytes] = measure();
        for (int i = kWarmUp; i < rounds; ++i) round();
        const auto [nodesNow, texturesNow, bytesNow] = measure();
        EXPECT_LE(nodesNow, nodes + kMoreNodes);
        EXPECT_LE(texturesNow, textures + kMoreTextures);
        EXPECT_LE(bytesNow, bytes + kMoreBytes);
        std::printf("nodes %zu, %zu; textures %zu, %zu; bytes %zu, %zu\n", nodes, nodesNow, textures, texturesNow, bytes, bytesNow);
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

    engine::Vec2 Middle(const std::string& name) const { return Find(name)->NodeToWorld(Find(name)->ContentSize().At(0.5f, 0.5f)); }
    void PictureAfter(float seconds, const std::string& name) {
        if (!std::getenv("SORVANTA_PICTURES")) return;
        Run(Seconds(seconds));
        Picture(name);
    }

private:
    static std::size_t CountNodes(const engine::Node& node) {  // the hidden ones too
        std::size_t count = 1;
        for (const auto& child : node.Children()) count += CountNodes(*child);
        return count;
    }

    static constexpr float kLongFrame = 0.05f;
};
