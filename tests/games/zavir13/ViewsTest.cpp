/*
 * Plays special hands through the views of a thirteen-card game, from the offer to declare them to
 * the showdown with its score, and then loads the effect and gun pictures. The practice dealer
 * scores each hand against three plain ones, and its result drives the showdown view. The views
 * are added to a headless app that is stepped by hand, and each is removed from its parent before
 * the next hand.
 */
#include <gmock/gmock.h>

#include "games/zavir13/rules/Checks.h"
#include "games/zavir13/views/SpecialCardManager.h"
#include "games/zavir13/views/showdown/EffectManager.h"
#include "games/zavir13/views/showdown/GunManager.h"
#include "games/zavir13/views/showdown/ShowCardManager.h"
#include "practice/games/zavir13/rules/Score.h"
#include "tests/games/zavir13/Hands.h"
#include "tests/practice/ThirteenCards.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/NothingMissing.h"
#include "tests/support/Resources.h"

namespace thirteen {
namespace {

namespace dealer = practice::thirteen;

class ThirteenShowdown : public testing::Test {
protected:
    NothingMissing nothingMissing;
    HostAnswers host;
    Resources resources;
    Headless app;
};

TEST_F(ThirteenShowdown, EverySpecialHandIsOfferedAndShownWithItsCards) {
    // These three piles serve as the hand of every opponent, so only the tested hand is special.
    const dealer::Piles plain = dealer::Lay(HandOf("c2 d4 h7  c5 d5 c8 d8 sJ  h3 h6 h9 hQ hK"));
    // The type moves up by one at the end of each round, so kSpecialHands must list its hands in
    // the order of the enum, starting with this value.
    ShowCardType type = PACK_THREE_SAME_FLOWER;
    for (const char* words : test::kSpecialHands) {
        SCOPED_TRACE(words);
        const Hand hand = test::ThirteenHand(words);
        ShowCardType declared = PACK_NONE;
        const auto declare = [&](const DEALLPUTCARD& declaration) { declared = declaration.piles[0].type; };
        // The offer is built twice for each hand: the first round declines and must declare
        // PACK_NONE, the second accepts and must declare the hand's own type.
        for (const auto& [button, expected] : {std::pair<const char*, ShowCardType>("specialNo", PACK_NONE), {"specialYes", type}}) {
            auto& offer = app.Add(SpecialCardManager::Create({[] { return true; }, declare}));
            ASSERT_TRUE(offer.CheckSpecialType(hand));
            offer.Initialize(hand);
            app.Tap(Need(offer, button));
            EXPECT_EQ(declared, expected);
            offer.RemoveFromParent();
        }
        // A player who declines must be able to arrange the cards in piles.
        const Suggestions suggestions(hand);
        ASSERT_FALSE(suggestions.Groups().empty());
        // The first suggestion of the first group is enough; reading it back as an arrangement
        // must give no error.
        EXPECT_FALSE(CheckCardError(ReadArrangement(PlacesOf(suggestions.Groups().front().front()))));

        const auto result = dealer::Score({101, 102, 103, 104}, {dealer::Declare(hand), plain, plain, plain}, false);
        auto& showdown = app.Add(ShowCardManager::Create());
        showdown.Initialize(hand, true);
        // The lambda turns player ids into seats, so 101 to 104 become 0 to 3 and the tested hand
        // sits at seat 0.
        showdown.ShowCard(Showdown(result, [](Table::PlayerId id) { return static_cast<int>(id) - 101; }, false));
        bool celebrated = false;
        // The limit of 60 steps ends the loop even if the showdown never finishes; the check after
        // it then fails.
        for (int second = 0; second < 60 && !showdown.IsFinished(); ++second) {
            app.Step(1);
            showdown.ShowTimeProcess();
            // Banner and effect may be gone by the end, so each step adds to the flag instead of
            // testing once. Both must be visible in the same step.
            celebrated |= Shown(showdown, "words/" + EffectManager::GetBannerByType(type)) && Shown(showdown, "effect");
        }
        EXPECT_TRUE(showdown.IsFinished());
        // Types above PACK_TWELVE_KING are expected to finish without a banner and effect.
        EXPECT_EQ(celebrated, type <= ShowCardType{PACK_TWELVE_KING});
        for (const Card card : hand) EXPECT_TRUE(Shown(Need(showdown, "piles0"), NameOf(card)));
        // Each of the three opponents pays the full score of the hand, so a hand worth 4 would
        // show 12.
        EXPECT_EQ(dynamic_cast<engine::Label&>(Need(showdown, "total")).Text(), std::to_string(3 * GetSpecialCardScore(type)));
        showdown.RemoveFromParent();
        ++type;
    }
}

TEST_F(ThirteenShowdown, EveryEffectAndGunHasItsPictures) {
    for (ShowCardType type = 0; type <= SHOW_GUN; ++type) EffectManager::GetEffectByType(type);
    GunManager& guns = app.Add(GunManager::Create());
    for (int shooter = 0; shooter < Table::kSeats; ++shooter) {
        // All pairs of seats are tried, including a seat with itself, for which no gun may be
        // shown.
        for (int target = 0; target < Table::kSeats; ++target)
            EXPECT_EQ(Shown(*guns.PlayGun(shooter, target), "gun") != nullptr, shooter != target);
    }
}

}
}
