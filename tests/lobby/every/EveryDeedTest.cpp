/*
 * Puts each row of DeedRow::All() through the pairs of a trouble and an ending, and compares a
 * count from the practice platform before and after. MeetWith opens the page, sets the trouble and
 * taps; the ending restores the services; ComeAgainAndSeeTheSame then reopens the page and
 * compares what it shows. The helpers report failure by throwing, and the test catches this, signs
 * in anew and goes on with the next pair. The pairs of a row share one player, so each of them has
 * to end in the lobby with its faults cleared.
 */
#include <gtest/gtest.h>

#include "engine/widgets/Button.h"
#include "engine/widgets/MenuItem.h"
#include "tests/lobby/every/DeedRow.h"
#include "tests/support/Shown.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SwitchLayer.h"

// Tests that the actions of Deeds.cpp are done once, whatever happens to their answers or services.
namespace {

using namespace PvMobile;
using practice::ServiceFault;

// Seconds of the app's time
constexpr float kFrame = 0.1f;
constexpr float kImpatient = 4;  // without a message, the player taps again after this time
// The first limits one unbroken stretch of loading. The second is how long the player waits after
// the tap. The third is how long DoItAgain keeps trying, and also the wait of the ending in which
// the player does nothing.
constexpr float kLongestLoading = 16, kTrouble = 16, kLongestRecovery = 60;

constexpr std::uint32_t kUnknownResult = 77;

bool IsLoading() { return LoadingView::Instance()->getIsLoading(); }

class EveryDeed : public testing::TestWithParam<DeedRow> {
protected:
    // The trouble starts only when the button, and the question if there is one, is already on the
    // screen, so it can't hit the requests that open the page. Entries that name no second
    // function get the impatient tap.
    struct Trouble {
        const char* name;
        void (*before)(EveryDeed&);  // called before the tap that sends the request
        void (*after)(EveryDeed&) = [](EveryDeed& deed) { deed.TapImpatiently(); };
    };
    static const Trouble kTroubles[];
    struct Ending {
        const char* name;
        void (*then)(EveryDeed&);
    };
    static const Ending kEndings[];

    EveryDeed() { Live(2); }  // until the services have sent what they know

    void Spoil(ServiceFault::Kind kind, std::uint32_t value = 0) {
        player.platform.FaultService({kind, row.service, row.answer, value, "", 0});
    }
    // A row that names no keeper silences the service that does the action.
    void SilenceKeeper() { player.platform.FaultService({.address = row.keeper.value_or(row.service), .times = 0}); }
    void Switch(bool isOn) { player.platform.SwitchService(row.service.service, isOn); }
    // Undoes both sorts of trouble, faults and a switched-off service, so that an ending needn't
    // know which one it follows.
    void EndTrouble() {
        player.platform.ClearFaults();
        Switch(true);
    }

    // The player's actions

    void Open() {
        if (player.PageType() == row.page) return;
        player.Open(row.page);
        Live(1);
    }

    void Reach() {
        if (row.reach) row.reach(player);
    }

    void GoOut() {
        if (player.PageType() == LOBBY_LAYER_MAIN) return;  // the app has already returned there
        player.Back();
        Live(2);
        if (player.PageType() != LOBBY_LAYER_MAIN) throw std::runtime_error("the back key doesn't lead out");
    }

    /// Lets time pass. The player reads each message box and presses OK.
    void Live(float seconds) {
        for (float passed = 0; passed < seconds; passed += kFrame) {
            player.app.Step(kFrame);
            // The time carries over from one call to the next, and a single frame without the
            // loading view resets it. A view that stays through several short waits is therefore
            // still noticed.
            loadingFor = IsLoading() ? loadingFor + kFrame : 0;
            if (loadingFor > kLongestLoading) throw std::runtime_error("the loading view stays");
            // A box is answered only when no loading view is shown. What it said is kept, because
            // TapImpatiently decides by it whether to tap again.
            if (player.Find("boxOk") && !IsLoading()) told += "[" + player.AnswerBox() + "]";
        }
    }

    /// Does the action once. Returns early if its button isn't there, or opens no message box although the player must confirm.
    void Do(const Trouble* trouble = nullptr) {
        Reach();
        const engine::Node* const button = test::Shown(*player.Page(), row.button);
        if (!button) return;
        if (row.asks) {
            player.Tap(*button);
            for (float passed = 0; !player.HasBox(); passed += kFrame) {
                // Leaves before the trouble is set, so an action that can't be started causes no
                // fault.
                if (passed > 1) return;
                player.app.Step(kFrame);
            }
        }
        if (trouble) trouble->before(*this);
        // If the row asks, the button has been tapped above and it is the OK in the box that sends
        // the request. Otherwise this tap sends it. Either way the trouble is set just before.
        row.asks ? static_cast<void>(player.AnswerBox()) : player.Tap(*button);
        if (trouble) trouble->after(*this);
    }

    void TapImpatiently() {
        Live(kImpatient);
        // Any message since MeetWith cleared the text keeps the player from tapping again. The
        // second attempt is made without a trouble, so it neither sets the fault anew nor ends up
        // here once more.
        if (told.empty()) Do();
    }

    void MeetWith(const Trouble& trouble) {
        if (row.prepare) row.prepare(player.platform);
        Open();
        // Messages that came while the page opened must not count as an answer to the tap.
        told.clear();
        const std::int64_t before = Done();
        Do(&trouble);
        Live(kTrouble);
        // Not being done at all is accepted, since a trouble may stop the request. From a count of
        // 3, both 3 and 4 pass, and 5 throws.
        if (Done() > before + 1) throw std::runtime_error("it was done twice");
    }

    void DoItAgain() {
        if (row.prepare) row.prepare(player.platform);
        const std::int64_t before = Done();
        // Tries after 0, 5, 10 and so on up to 60 seconds of waiting, at most 13 times. The page
        // is opened in each round because the app may have closed it.
        for (float passed = 0; Done() == before; passed += 5) {
            if (passed > kLongestRecovery) throw std::runtime_error("it can't be done again");
            Open();
            Do();
            Live(5);
        }
        // The loop ends at the first change, so this notices a single round that raised the count
        // by two.
        if (Done() != before + 1) throw std::runtime_error("then it was done twice");
    }

    void ComeAgainAndSeeTheSame() {
        if (player.PageType() != row.page) return;  // the player has left the page, or the app has closed it
        const Sight before = See();
        GoOut();
        Open();
        const Sight now = See();
        // What has gone is compared with what has been added. The two texts agree when both are
        // empty, and a failure prints them both.
        EXPECT_EQ(Missing(before, now), Missing(now, before)) << "the page shows something else when it is opened again";
    }

    /// Returns the texts of the page and its disabled buttons, without countdowns. The mark of claimed tasks (完成) doesn't count, because
    /// these tasks move to the end of the list, out of view, when the page is opened again.
    using Sight = std::set<std::string>;
    Sight See() {
        Reach();
        Live(1);
        Sight sight;
        for (const std::string& text : player.Texts(player.Page())) {
            // Any text with this colon is left out: "09:59" is, but so is a fixed label that
            // contains one.
            if (text.find(':') == text.npos && text != "完成") sight.insert(text);
        }
        const auto lookAt = [&](const auto& buttons) {
            for (const auto* button : buttons) {
                if (!button->IsEnabled()) sight.insert(button->Name() + " is grey");
            }
        };
        lookAt(player.All<engine::MenuItem>(player.Page()));
        lookAt(player.All<engine::Button>(player.Page()));  // pages that scripts draw have these
        return sight;
    }
    static std::string Missing(const Sight& from, const Sight& in) {
        std::string missing;
        for (const std::string& text : from) {
            if (!in.contains(text)) missing += "[" + text + "]";
        }
        return missing;
    }

    // Without a sum of its own, a row is measured by ana's money. If one deed is worth 100, a rise
    // from 500 to 600 takes the count from 5 to 6. The division drops remainders, so a change
    // smaller than the worth may not be seen.
    std::int64_t Done() {
        std::int64_t sum = 0;
        player.platform.Run([&](practice::Hub& hub) { sum = row.sum ? row.sum(hub) : hub.GetPlayer("ana").Money(); });
        return sum / row.worth;
    }

    // Must stay above the player, whose initializer reads the row's changes; members are
    // initialized in the order of their declaration.
    const DeedRow& row = GetParam();
    InLobby player{{.changes = row.changes}};
    std::string told;
    float loadingFor = 0;
};

// clang-format off
const EveryDeed::Trouble EveryDeed::kTroubles[] = {
    {"its answer is late",                    [](EveryDeed& deed) { deed.Spoil(ServiceFault::Delay, 12000); }},
    {"its answer is lost",                    [](EveryDeed& deed) { deed.Spoil(ServiceFault::Lose); }},
    {"it is refused",                         [](EveryDeed& deed) { deed.Spoil(ServiceFault::Refuse, deed.row.refusal); }},
    {"its result is unknown",                 [](EveryDeed& deed) { deed.Spoil(ServiceFault::Refuse, kUnknownResult); }},
    {"the player's new state isn't reported", [](EveryDeed& deed) { deed.SilenceKeeper(); }},
    {"the service goes away before it",       [](EveryDeed& deed) { deed.Switch(false); }},
    {"the service goes away after it",        [](EveryDeed& deed) { deed.Spoil(ServiceFault::Lose); },
                                              [](EveryDeed& deed) { deed.Switch(false), deed.TapImpatiently(); }},
    {"the player goes to another app",        [](EveryDeed& deed) { deed.Spoil(ServiceFault::Delay, 3000); },
                                              [](EveryDeed& deed) { deed.player.GoAway(std::chrono::minutes(1)); }},
};
// Each ending restores the services. In the first one the page is left before that, so the page
// isn't open when they return; in the other two it can still be.
const EveryDeed::Ending EveryDeed::kEndings[] = {
    {"the player leaves meanwhile", [](EveryDeed& deed) { deed.GoOut(), deed.EndTrouble(); }},
    {"the player does it again",    [](EveryDeed& deed) { deed.EndTrouble(), deed.DoItAgain(); }},
    {"the player only waits",       [](EveryDeed& deed) { deed.EndTrouble(), deed.Live(kLongestRecovery); }},
};
// clang-format on

TEST_P(EveryDeed, IsDoneOnceAndCanBeDoneAgain) {
    for (const Trouble& trouble : kTroubles) {
        for (const Ending& ending : kEndings) {
            SCOPED_TRACE(std::string(trouble.name) + ", and " + ending.name);
            // A throw gives up this pair only; the remaining pairs still run.
            try {
                MeetWith(trouble);
                ending.then(*this);
                ComeAgainAndSeeTheSame();
                GoOut();
            } catch (const std::exception& error) {
                player.Picture(row.name + ", " + trouble.name);
                ADD_FAILURE() << error.what() << "; the player has read " << told;
                // The services come back before the new sign-in, which needs them. The loading
                // time starts from zero, or the stretch that caused the failure would count
                // against the next pair.
                EndTrouble();
                player.SignOut();
                player.SignIn("ana");
                loadingFor = 0;
                Live(2);
            }
        }
    }
}

TEST_P(EveryDeed, IsDoneOnceIfThePlayerTapsAgainWhileThePhoneHangs) {
    using enum engine::Input::Phase;
    if (row.prepare) row.prepare(player.platform);
    Open();
    Reach();
    const std::int64_t before = Done();
    const engine::Vec2 place = test::Middle(test::Need(*player.Page(), row.button));
    // Both taps are queued before the app takes a step, so the second one is already there when
    // the first is handled. The place is worked out beforehand, as the button may be gone by then.
    for (const auto phase : {Began, Ended, Began, Ended}) engine::Input::InjectTouch(phase, place);
    player.app.Step(1);
    Live(kTrouble);
    // There is no trouble here, so unlike in MeetWith the action has to be done exactly once.
    EXPECT_EQ(Done(), before + 1) << told;
}

// The row's name becomes part of the test's name, so it must be unique and consist of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(, EveryDeed, testing::ValuesIn(DeedRow::All()), [](const auto& info) { return info.param.name; });

}
