/*
 * Plays the board on which thirteen cards are arranged into piles of three, five and five. Taps
 * and drags go to the nodes by name, and the results are read back from the slots, the hand row
 * and the visible buttons. The practice dealer's own rules judge the piles, so the app's
 * suggestions and type names are checked against a second implementation. Arrangements that the
 * board sends are collected in `sent`.
 */
#include <gmock/gmock.h>

#include "engine/widgets/MenuItem.h"
#include "games/zavir13/views/arrangement/ArrangeRow.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"
#include "games/zavir13/views/arrangement/Trick.h"
#include "practice/games/zavir13/rules/Judge.h"
#include "tests/games/zavir13/Hands.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/NothingMissing.h"
#include "tests/support/Resources.h"

namespace thirteen {
namespace {

using namespace std::chrono_literals;
using engine::Vec2;
using std::to_string;
namespace dealer = practice::thirteen;

// Holds each type that has a button, from a pair to a straight flush.
constexpr char kEveryType[] = "h4 c9 d9 h9 s9 s10 sJ sQ sK cA dA hA sA";
constexpr char kFine[] = "c2 d4 h7  c5 d5 c8 d8 sJ  h3 h6 h9 hQ hK";  // high card, two pairs, flush

class ThirteenBoard : public testing::Test {
protected:
    // Replaces an earlier board and forgets what it sent, so one test can try several hands.
    // `extensions` is not reset.
    void Open(const std::string& hand, int seconds = 40) {
        if (board) board->RemoveFromParent();
        sent.clear();
        board = &app.Add(SortCardManager::Create(HandOf(hand), seconds,
                                                 {[this](const DEALLPUTCARD& piles) { sent.push_back(piles); }, [this] { ++extensions; }}));
    }
    engine::Node& Node(const std::string& name) { return Need(*board, name); }
    Vec2 On(const std::string& name) { return Corner(Node(name)); }
    bool IsEnabled(const std::string& name) { return dynamic_cast<engine::MenuItem&>(Node(name)).IsEnabled(); }
    void Tap(const std::string& name) {
        app.Tap(On(name));
        app.Step(0.1f);
    }
    void Drag(const std::string& from, Vec2 to) {
        app.Drag(On(from), to, 50ms, true);
        app.Step(0.1f);
    }

    /// Puts the cards into the slots one by one, in this order.
    void Lay(const std::string& places, int count = kHandSize) {
        for (int place = 0; place < count; ++place) {
            // A tap raises the card in the row, and the button of the pile then takes what is
            // raised. Place 3, for example, is the first of the second pile.
            app.Tap(Corner(Node(NameOf(HandOf(places)[place]))));
            Tap("pile" + to_string(PileOfPlace(place)));
        }
    }

    /// Returns the cards that the player sees in the slots. "-" is a free slot, and "^" marks a raised card.
    std::string Slots(int count = kHandSize) {
        std::string names;
        for (int index = 0; index < count; ++index) {
            const auto& card = board->Slot(index).GetCardEntry().m_cardSprite;
            // A card that belongs to the slot but lies elsewhere counts as raised. One that is
            // still moving would look the same, so the board must have come to rest.
            const bool liesThere = card && card->Position() == Node("slot" + to_string(index)).Position();
            names += (index ? " " : "") + (liesThere ? card->Name() : card ? "^" + card->Name() : "-");
        }
        return names;
    }
    // Looks at the hand row only. A raised card in a slot is not among these.
    std::vector<tagPK13_CARD> Raised() {
        std::vector<tagPK13_CARD> cards;
        for (const CardEntry& entry : board->HandRow().Entries()) {
            if (entry.m_state == CardEntry::Raised) cards.push_back(entry.m_cardInfo.Code());
        }
        return cards;
    }
    // Returns the visible buttons counted from one: "23" means that the nodes pile1 and pile2
    // show.
    std::string PileButtons() {
        std::string shown;
        for (int pile = 0; pile < kPiles; ++pile) shown += Shown(*board, "pile" + to_string(pile)) ? to_string(pile + 1) : "";
        return shown;
    }
    void Pass(int seconds) {
        for (int step = 0; step < 10 * seconds; ++step) app.Step(0.1f);
    }

    NothingMissing nothingMissing;
    // The app comes after the host and the resources, so it is destroyed before them.
    HostAnswers host;
    Resources resources;
    Headless app;
    SortCardManager* board = nullptr;
    std::vector<DEALLPUTCARD> sent;
    int extensions = 0;
};

TEST_F(ThirteenBoard, EverySuggestionOnEveryPageLaysWhatItsButtonSays) {
    Open(kEveryType);
    const Suggestions suggestions(HandOf(kEveryType));
    const auto& groups = suggestions.Groups();
    ASSERT_GT(groups.size(), 3u);
    for (std::size_t group = 0; group < groups.size(); ++group) {
        // A page has three buttons: group 4 is button 1 of the second page.
        const int button = group % 3;
        Tap("suggestion" + to_string(button));
        const auto laid = dealer::Lay(HandOf(Slots()));
        EXPECT_FALSE(dealer::IsFouled(laid));
        EXPECT_TRUE(Shown(*board, "number" + to_string(group)));
        for (int pile = 0; pile < kPiles; ++pile) {
            EXPECT_EQ(laid.piles[pile].type, groups[group].front().piles[pile].type);
            EXPECT_EQ(dynamic_cast<engine::Label&>(Node("typeName" + to_string(3 * button + pile))).Text(),
                      PK13_HAND_NAMES[laid.piles[pile].type]);
        }
        // The next button is enabled only if there is a group for it.
        if (button < 2) EXPECT_EQ(IsEnabled("suggestion" + to_string(button + 1)), group + 1 < groups.size());
        // Turning the last page leads back to the first, which the check after the loop relies on.
        if (button == 2 || group + 1 == groups.size()) Tap("page");
    }
    EXPECT_TRUE(Shown(*board, "number0"));

    Open(kEveryType);
    const auto several = std::ranges::find_if(groups, [](const Arrangements& group) { return group.size() > 2; });
    // The group must be on the first page, as no page is turned here. This also fails if no group
    // was found, since there are more than three.
    ASSERT_LT(several - groups.begin(), 3);
    // Each press on the same button lays the next arrangement of its group. With three of them,
    // the presses lay numbers 1, 2, 0 and 1.
    for (std::size_t press = 1; press <= several->size() + 1; ++press) {
        Tap("suggestion" + to_string(several - groups.begin()));
        EXPECT_EQ(dealer::Lay(HandOf(Slots())), dealer::Lay(PlacesOf((*several)[press % several->size()]))) << press;
    }

    Tap("send");
    // The second tap must not send the hand again.
    Tap("send");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_TRUE(std::ranges::is_permutation(PlacesOf(sent[0]), HandOf(Slots())));
}

TEST_F(ThirteenBoard, TypeButtonsRaiseTheirCardsAndPileButtonsOfferWhereTheyFit) {
    Open(kEveryType);
    for (int button = 0; button < 8; ++button) {
        SCOPED_TRACE(button);
        Tap("type" + to_string(button));
        auto cards = Raised();
        ASSERT_EQ(cards.size(), button == 0 ? 2u : button == 2 ? 3u : 5u);
        // Five cards don't fit into the first pile, which has three places.
        EXPECT_EQ(PileButtons(), cards.size() == 5 ? "23" : "123");
        // A pair alone is no full pile. The c2 fills it up without changing its type, as the hand
        // has no other two.
        if (button == 0) cards.push_back(CardOf("c2"));
        // A straight or flush may even be a straight flush.
        EXPECT_THAT(dealer::Rate(cards).type, testing::AnyOf(eCARD_PACK(button + 1), PACK_GRAND_STRAIGHT));
    }
    const std::string first = Names(Raised());
    // The hand has two straight flushes, s9 to sK and s10 to sA, so the button alternates between
    // them.
    Tap("type7");
    EXPECT_NE(Names(Raised()), first);
    Tap("type7");
    EXPECT_EQ(Names(Raised()), first);

    Tap("pile2");
    EXPECT_EQ(board->HandRow().Entries().size(), 8u);
    EXPECT_EQ(PileButtons(), "");
    // With five spades gone, no straight flush is left. Four of a kind still is, and only the
    // second pile has room for its five cards.
    EXPECT_FALSE(IsEnabled("type7"));
    Tap("type6");
    EXPECT_EQ(PileButtons(), "2");
}

TEST_F(ThirteenBoard, ASlideCarriesTheRaisedCardAlongTheRow) {
    Open(kFine);
    app.Drag(Corner(Node("c2")), Corner(Node("c5")));
    EXPECT_EQ(Names(Raised()), "c5");
    app.Tap(Corner(Node("c5")));
    EXPECT_EQ(Names(Raised()), "");
    EXPECT_EQ(PileButtons(), "");

    // Two cards leave one place free in the first pile, so its button can only show for a single
    // raised card.
    Lay(kFine, 2);
    Tap("type0");
    app.Tap(Corner(Node("c8")));
    app.Drag(Corner(Node("d8")), Corner(Node("hK")));
    EXPECT_EQ(PileButtons(), "123") << "only one card must be raised now: a pair wouldn't fit into the first pile";
}

TEST_F(ThirteenBoard, CardsOnSlotsAreSwappedDraggedAndTakenBack) {
    Open(kFine);
    Lay(kFine, 5);
    EXPECT_EQ(Slots(7), "c2 d4 h7 c5 d5 - -");

    Tap("slot0");
    EXPECT_EQ(Slots(7), "^c2 d4 h7 c5 d5 - -");
    Tap("slot0");
    EXPECT_EQ(Slots(7), "c2 d4 h7 c5 d5 - -");
    // A tap on a second slot swaps its card with the raised one.
    Tap("slot0");
    Tap("slot3");
    EXPECT_EQ(Slots(7), "c5 d4 h7 c2 d5 - -");

    app.Press(On("slot2"));
    app.Move({600, 450});
    EXPECT_TRUE(Node("h7").ToWorld().Apply(engine::Rect({}, Node("h7").ContentSize())).Contains({600, 450}))
        << "the card must follow the finger";
    // A cancelled touch must bring the card back to its slot.
    engine::Input::CancelTouches();
    app.Run(200ms);
    EXPECT_EQ(Slots(7), "c5 d4 h7 c2 d5 - -");

    // A drag moves a card to a free slot. Onto an occupied one it changes nothing, unlike the two
    // taps above.
    Drag("slot2", On("slot6"));
    EXPECT_EQ(Slots(7), "c5 d4 - c2 d5 - h7");
    Drag("slot0", On("slot3"));
    EXPECT_EQ(Slots(7), "c5 d4 - c2 d5 - h7");
    // Dropped below the slots, the card returns to the row and is sorted in by rank.
    Drag("slot0", On("slot0") - Vec2{0, 60});
    EXPECT_EQ(Slots(7), "- d4 - c2 d5 - h7");
    EXPECT_EQ(Names(board->HandRow().Codes()), "h3 c5 h6 c8 d8 h9 sJ hQ hK");

    Tap("type0");
    Tap("suggestion0");
    EXPECT_FALSE(Shown(*board, "type0"));
    Drag("slot12", On("slot12") - Vec2{0, 60});
    EXPECT_FALSE(Shown(*board, "send"));
    // The row holds just the card taken back, so the list of names is the name of its node.
    app.Tap(Corner(Node(Names(board->HandRow().Codes()))));
    EXPECT_EQ(PileButtons(), "3") << "only this card must be raised, not the pair that a button raised earlier";
    Tap("suggestion0");
    Tap("recycle");
    EXPECT_EQ(Slots(3), "- - -");
    Lay(kFine);
    Tap("send");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_THAT(sent[0].piles, testing::ElementsAre(testing::Field(&Pile::type, PACK_SINGLE), testing::Field(&Pile::type, PACK_TWO_PAIRS),
                                                    testing::Field(&Pile::type, PACK_SAME_FLOWER)));
}

TEST_F(ThirteenBoard, AThumbThatRestsOnAPileKeepsNobodyFromTheOthers) {
    Open(kFine);
    Lay(kFine, 5);
    app.Press(On("slot4"), 1);
    app.Run(1s);
    Tap("slot0");
    EXPECT_EQ(Slots(7), "^c2 d4 h7 c5 d5 - -");
    // Letting go after a long press must not count as a tap on slot 4. Otherwise c2 would change
    // places with d5 instead of c5.
    app.Release(On("slot4"), 1);
    Tap("slot3");
    EXPECT_EQ(Slots(7), "c5 d4 h7 c2 d5 - -");
}

TEST_F(ThirteenBoard, AFouledOrDumpedHandShakesAndStays) {
    // In the first hand the flush in the middle beats the two pairs at the back. The second hand
    // has only high cards in all piles.
    for (const auto& [places, warning] :
         {std::pair("c2 d4 h7  h3 h6 h9 hQ hK  c5 d5 c8 d8 sJ", "foul"), {"c2 d4 c5  d5 h7 c8 h3 sJ  d8 h6 h9 hQ hK", "dump"}}) {
        SCOPED_TRACE(warning);
        Open(kFine);
        Lay(places);
        Tap("send");
        // The warning must move from one step to the next, which shows that it shakes.
        const Vec2 before = Node(warning).Position();
        app.Step(0.1f);
        EXPECT_NE(Node(warning).Position(), before);
        Pass(2);
        EXPECT_FALSE(Shown(*board, warning));
        EXPECT_TRUE(sent.empty());
    }
}

TEST_F(ThirteenBoard, TheClockSendsTheBoardWhenItCanAndElseASuggestion) {
    // The first board is complete and valid, the second is fouled, and the third has only six
    // cards laid when the time is up.
    const struct {
        const char* places;
        int laid;
        bool isSentAsLaid;
    } cases[] = {
        {"c2 c5 d5  d4 h7 c8 d8 sJ  h3 h6 h9 hQ hK", 13, true},
        {"c2 d4 h7  h3 h6 h9 hQ hK  c5 d5 c8 d8 sJ", 13, false},
        {"hQ hK c2  h3 h6 h9 d4 h7  c5 d5 c8 d8 sJ", 6, false},
    };
    for (const auto& [places, laid, isSentAsLaid] : cases) {
        SCOPED_TRACE(places);
        Open(kFine, 5);
        Lay(places, laid);
        Pass(6);
        ASSERT_EQ(sent.size(), 1u);
        EXPECT_FALSE(dealer::IsFouled(sent[0]));
        EXPECT_TRUE(std::ranges::is_permutation(PlacesOf(sent[0]), HandOf(kFine)));
        EXPECT_EQ(dealer::Lay(PlacesOf(sent[0])) == dealer::Lay(HandOf(places)), isSentAsLaid);
    }
}

TEST_F(ThirteenBoard, TimeIsExtendedOnce) {
    Open(kFine, 5);
    Tap("clock");
    Tap("extend");
    EXPECT_EQ(extensions, 1);
    // Without the extension the board would be sent after 5 seconds. With it, the clock runs out
    // between about 19 and 21 seconds.
    Pass(19);
    EXPECT_TRUE(sent.empty());
    Pass(2);
    EXPECT_EQ(sent.size(), 1u);
}

}
}
