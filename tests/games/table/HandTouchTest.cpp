/*
 * Puts the hands of four games behind one small interface, AnyHand, and runs the same touch tests
 * on each of them. A test deals a hand, asks At for a point on a numbered card, sends touches
 * through the headless app and then compares Chosen and played with the card it aimed at. Chosen
 * is read live from the view, while played is a copy taken when the view reports a play. The kinds
 * differ in what a touch does: the two thirteen-card hands merely raise cards, Big Two can play
 * several at once, and Fantan and mahjong choose one at a time.
 */
#include <gmock/gmock.h>

#include "core/text/Format.h"
#include "games/fantan/views/HandCardsButton.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/ruv2/views/HandCardMgr.h"
#include "games/zavir13/views/ExchangeRow.h"
#include "games/zavir13/views/arrangement/ArrangeRow.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"
#include "tests/games/fantan/Deals.h"
#include "tests/games/ruv2/Hands.h"
#include "tests/games/zavir13/Hands.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/MahjongScene.h"
#include "tests/support/Resources.h"

// Touches the local player's hand as real fingers do, at Big Two, thirteen-card poker, Fantan and mahjong.
namespace {

using namespace std::chrono_literals;
using engine::Node, engine::Rect, engine::Vec2;
using testing::Contains, testing::Each, testing::ElementsAre, testing::IsEmpty;

/// A hand of cards or tiles during the player's turn, without a game. Cards are numbered from the left.
class AnyHand {
public:
    // Tests hold hands as AnyHand pointers. Most subclasses take their view off the scene here, so
    // that the next hand isn't covered by the last.
    virtual ~AnyHand() = default;
    virtual void Open(bool on) = 0;  // false: touches choose and play nothing
    virtual std::vector<int> Chosen() = 0;
    std::vector<int> Taken() { return played.empty() ? Chosen() : played; }

    /// Returns a point of the part of a card that the next card doesn't cover. `across` and `up` are fractions of its width and height.
    Vec2 At(int card, float across, float up) const {
        // The distance to the next card's left edge is the visible width. If the cards lie 40
        // apart, an `across` of 0.5 is 20 to the right of the left edge. The last card has no next
        // one, and asking for it throws std::out_of_range.
        const Rect& area = m_areas.at(card);
        return area.origin + Vec2{(m_areas.at(card + 1).MinX() - area.MinX()) * across, area.size.height * up};
    }

    // Stays empty until the view reports a play. A later play replaces it, and nothing clears it,
    // so each case needs a new hand.
    std::vector<int> played;

protected:
    // Must run while the view still holds its selection, since it copies whatever is chosen at
    // that moment.
    void Play() { played = Chosen(); }
    // Call it from left to right: the order of the calls gives the cards their numbers. The areas
    // are in world coordinates and are taken once, so a card that is raised later is still touched
    // where it lay at first.
    void Measure(const Node& sprite) { m_areas.push_back(sprite.Parent()->ToWorld().Apply(sprite.BoundingBox())); }
    std::vector<Rect> m_areas;
};

class ThirteenExchange : public AnyHand {
public:
    explicit ThirteenExchange(Headless& app) : m_row(app.Add(Zavir13::ExchangeRow::Create(kHand, nullptr))) {
        for (const auto& entry : m_row.Entries()) Measure(*entry.m_cardSprite);
    }
    ~ThirteenExchange() override { m_row.RemoveFromParent(); }
    // The row's flag has the opposite sense.
    void Open(bool on) override { m_row.m_touchLocked = !on; }
    std::vector<int> Chosen() override { return RaisedOf(m_row); }

    // Static, so that ThirteenBoard can read its own row with it. The result is in ascending
    // order.
    static std::vector<int> RaisedOf(const Zavir13::HandCardsButton& row) {
        std::vector<int> raised;
        for (int i = 0; i < std::ssize(row.Entries()); ++i) {
            if (row.Entries()[i].m_state == Zavir13::CardEntry::Raised) raised.push_back(i);
        }
        return raised;
    }
    static inline const Zavir13::Hand kHand = thirteen::HandOf("c2 d4 h7 c5 d5 c8 d8 sJ h3 h6 h9 hQ hK");

private:
    Zavir13::ExchangeRow& m_row;
};

class ThirteenBoard : public AnyHand {
public:
    explicit ThirteenBoard(Headless& app) : m_board(app.Add(Zavir13::SortCardManager::Create(ThirteenExchange::kHand, 40, {}))) {
        for (const auto& entry : m_board.HandRow().Entries()) Measure(*entry.m_cardSprite);
    }
    ~ThirteenBoard() override { m_board.RemoveFromParent(); }
    void Open(bool) override {}  // the board takes touches until its time is up
    std::vector<int> Chosen() override { return ThirteenExchange::RaisedOf(m_board.HandRow()); }

private:
    Zavir13::SortCardManager& m_board;
};

// Listens to the view itself, as the PlayerIntents passed to HandCardMgr. That base is complete
// before m_hand is initialized, so handing out `this` there is fine.
class BigTwo : public AnyHand, private Ruv2::PlayerIntents {
public:
    explicit BigTwo(Headless& app) : m_hand(app.Add(Ruv2::HandCardMgr::Create(this))) {
        m_hand.AddCards(Ruv2::CardsOf("3C 3D 4H 5S 6C 7D 9C 9D 9H 9S KC KD 2H"));
        Open(true);
        // The hand has other children besides its cards, and measuring those would shift the
        // numbers.
        for (const auto& child : m_hand.Children()) {
            if (dynamic_cast<const Table::CardNode*>(child.Get())) Measure(*child);
        }
    }
    ~BigTwo() override { m_hand.RemoveFromParent(); }
    void Open(bool on) override { m_hand.m_touchEnabled = on; }
    std::vector<int> Chosen() override {
        const Ruv2::Indexes indexes = m_hand.GetSelectedIndexes();
        return {indexes.begin(), indexes.end()};
    }

private:
    void OnSelectedCards(unsigned) override {}
    // Passing and keeping are recorded like a discard. A drag that sets off the wrong one with
    // cards chosen therefore shows up in `played`, where a test expecting it to be empty will
    // fail.
    void OnBtnDiscardClick() override { Play(); }
    void OnBtnPassClick() override { Play(); }
    void OnBtnKeepClick() override { Play(); }
    void OnBtnCancelKeepClick() override { Play(); }
    void OnBtnResetClick() override {}
    void OnBtnHandTypeClick(Ruv2::PokerHandType) override {}
    void OnBtnPauseClick() override {}
    void OnBtnChangeCardClick() override {}
    void OnBtnChangeNoCardClick() override {}
    void OnBtnAutoEnabledClick() override {}
    void OnBtnAutoDisabledClick() override {}

    Ruv2::HandCardMgr& m_hand;
};

// Within this class the plain name means the class, so the game's namespace has to be written as
// ::Fantan.
class Fantan : public AnyHand {
public:
    explicit Fantan(Headless& app)
        : m_hand(
              app.Add(::Fantan::HandCardsButton::Create(fantan::CardsOf("7H 7C 8C 9C 6C 5C 4C TC JC QC KC 2S KS"), {[this] { Play(); }}))) {
        m_hand.RefreshHandCard({});
        Open(true);
        // The view lists its cards from right to left, so they are measured backwards to give the
        // leftmost the number 0.
        for (auto entry = m_hand.GetCards().rbegin(); entry != m_hand.GetCards().rend(); ++entry) Measure(*entry->sprite);
    }
    ~Fantan() override { m_hand.RemoveFromParent(); }
    void Open(bool on) override { m_hand.SetLocked(!on); }
    std::vector<int> Chosen() override {
        const auto card = m_hand.GetSelectCard();
        if (!card) return {};
        const auto& all = m_hand.GetCards();
        // Turns the place in the view's list into a number from the left. With 13 cards, the last
        // entry is at 12 and gives 13 - 12 - 1 = 0, and the first gives 12.
        return {static_cast<int>(all.end() - std::ranges::find(all, *card, &::Fantan::CardEntry::card)) - 1};
    }

private:
    ::Fantan::HandCardsButton& m_hand;
};

// Has no destructor of its own, because the table stays in the scene and the next hand is laid
// over this one.
class Mahjong : public AnyHand {
public:
    explicit Mahjong(Headless& app) : m_table(TableIn(app)), m_hand(*m_table.getTouchMj()) {
        // Sixteen tiles in the hand and the one just drawn. No two are alike, so a wrong tile
        // can't pass for the right one.
        m_table.LayHand(0, "13579m 13579p 1357s 12z", "7z");
        m_table.getAlarmControl()->SetIsGetMj(true);
        Open(true);
        for (int slot = 0; slot < LumoMJ::TouchMj::kSlots; ++slot) m_areas.push_back(m_hand.getCardInitRect(slot));
    }
    void Open(bool on) override { m_hand.OpenTouch(on, true); }
    std::vector<int> Chosen() override {
        // kNone must not get into the result as if it were a slot.
        return m_hand.GetSelectedSlot() == LumoMJ::TouchMj::kNone ? std::vector<int>{} : std::vector{m_hand.GetSelectedSlot()};
    }

private:
    static MahjongScene& TableIn(Headless& app) {  // reuses the table, since a test may deal more than a hundred hands
        auto* table = app.Scene().ChildOf<MahjongScene>("table");
        if (!table) app.Scene().AddChild(table = engine::Make<MahjongScene>(), 0, "table");
        return *table;
    }

    MahjongScene& m_table;
    LumoMJ::TouchMj& m_hand;
    // The view tells of a play by sending a command through the global events. The subscription is
    // a member so that it ends with the hand; otherwise the callback would use a destroyed object
    // during the next one.
    engine::Subscription m_sent = engine::Events::Listen(LumoMJ::PlayEvent::kSendCommand, [this](const Pv2::Command&) { Play(); });
};

// A factory instead of a hand, because the views need the app of the running test.
struct Kind {
    const char* name;
    std::function<std::unique_ptr<AnyHand>(Headless&)> deal;
};
template <class Hand>
Kind Row(const char* name) {
    return {name, [](Headless& app) { return std::make_unique<Hand>(app); }};
}

class HandTouch : public testing::TestWithParam<Kind> {
protected:
    std::unique_ptr<AnyHand> Deal() {
        app.Run(500ms);  // so that no tap forms a double tap with one on the last hand
        return GetParam().deal(app);
    }

    // The order matters: the app is built after the answers and resources it relies on, and
    // destroyed before them. Hands are locals of the test bodies, so they are gone before the app
    // is.
    HostAnswers host;
    Resources resources;
    Headless app;
};
INSTANTIATE_TEST_SUITE_P(, HandTouch,
                         testing::Values(Row<ThirteenExchange>("ThirteenExchange"), Row<ThirteenBoard>("ThirteenBoard"),
                                         Row<BigTwo>("BigTwo"), Row<Fantan>("Fantan"), Row<Mahjong>("Mahjong")),
                         [](const auto& info) { return info.param.name; });

// Touches the middle of each of 16 strips, from about 3% to 97% of the height, near both edges of
// the visible part. With four slips that makes 128 hands for each kind.
TEST_P(HandTouch, ATapThatTremblesChoosesItsCardAndNothingElse) {
    constexpr int kCard = 6, kHeights = 16;
    for (int height = 0; height < kHeights; ++height) {
        for (const float across : {0.15f, 0.95f}) {
            // The finger strays by 11 units at most; the diagonal slip is about 10.6 long. That
            // must still count as a tap and not as a drag, even though it leaves the card at some
            // of these points.
            for (const Vec2 slip : {Vec2{0, 1}, {0, 11}, {-7, -8}, {11, 0}}) {
                const auto hand = Deal();
                const Vec2 at = hand->At(kCard, across, (height + 0.5f) / kHeights);
                const auto tap = [&] {
                    app.Press(at);
                    app.Move(at + slip);
                    app.Run(100ms);
                    app.Move(at);
                    app.Release(at + slip);
                };
                SCOPED_TRACE(Velkor::Sprintf("%g, %g and then %g, %g", at.x, at.y, slip.x, slip.y));
                tap();
                EXPECT_THAT(hand->Chosen(), ElementsAre(kCard));
                EXPECT_THAT(hand->played, IsEmpty());
                app.Run(200ms);
                tap();  // lowers the card again, or plays it
                if (hand->played.empty()) EXPECT_THAT(hand->Chosen(), IsEmpty());
                // Each also accepts an empty list, so this holds for games that lower the card on
                // the second tap as well as for those that play it.
                EXPECT_THAT(hand->played, Each(kCard));
            }
        }
    }
}

TEST_P(HandTouch, ADragUpTakesOneCardFromWhereverItBegins) {
    for (const float height : {0.05f, 0.2f, 0.4f, 0.9f}) {
        const auto hand = Deal();
        const Vec2 from = hand->At(6, 0.15f, height);
        // Taken covers both outcomes: the thirteen-card hands leave the card raised, and the
        // others play it.
        app.Drag(from, from + Vec2{0, 250}, 1s);
        EXPECT_THAT(hand->Taken(), ElementsAre(6)) << height;
    }
}

/// For games in which a drag upwards plays a card.
class PlayingTouch : public HandTouch {};
// The thirteen-card hands are left out because they never call Play, so `played` would stay empty.
INSTANTIATE_TEST_SUITE_P(, PlayingTouch, testing::Values(Row<BigTwo>("BigTwo"), Row<Fantan>("Fantan"), Row<Mahjong>("Mahjong")),
                         [](const auto& info) { return info.param.name; });

// The finger goes 150 sideways on its way 250 up and so passes over neighbouring cards. The card
// under the first touch has to remain the one that is played, even if the touch began close to a
// neighbour.
TEST_P(PlayingTouch, ASlantedDragPlaysNoNeighbour) {
    for (const float across : {0.05f, 0.95f}) {
        for (const float slant : {-150.f, 150.f}) {
            const auto hand = Deal();
            const Vec2 from = hand->At(6, across, 0.1f);
            app.Drag(from, from + Vec2{slant, 250}, 200ms);
            EXPECT_THAT(hand->played, ElementsAre(6)) << "touched at " << across << " of the card's width, with a slant of " << slant;
        }
    }
}

class SeveralTouch : public HandTouch {};
// Big Two alone, since Fantan and mahjong have one selected card at most.
INSTANTIATE_TEST_SUITE_P(, SeveralTouch, testing::Values(Row<BigTwo>("BigTwo")), [](const auto& info) { return info.param.name; });

TEST_P(SeveralTouch, ADragUpPlaysAllThatIsRaisedAndTheCardOnWhichItBegins) {
    // With one card raised, the drag begins on card 1, which still lies flat and has to join card
    // 0. With two, it begins on a card that is already raised, which must be neither lowered nor
    // left out.
    for (const int raised : {1, 2}) {
        for (const float slant : {-150.f, 0.f, 150.f}) {
            const auto hand = Deal();
            for (int card = 0; card < raised; ++card) {
                app.Tap(hand->At(card, 0.5f, 0.5f));
                app.Run(300ms);
            }
            const Vec2 from = hand->At(1, 0.5f, 0.5f);
            app.Drag(from, from + Vec2{slant, 250}, 200ms);
            EXPECT_THAT(hand->played, ElementsAre(0, 1)) << raised << " raised, with a slant of " << slant;
        }
    }
}

TEST_P(HandTouch, AFingerThatRestsGivesWayToTheNext) {
    for (const bool liesOnCard : {false, true}) {
        for (const bool cameInOthersTurn : {false, true}) {
            SCOPED_TRACE(std::string(liesOnCard ? "on a card" : "on the table") + (cameInOthersTurn ? " since the others' turn" : ""));
            const auto hand = Deal();
            // The thumb rests either on card 2 or on a point of the table away from the hand.
            const Vec2 thumb = liesOnCard ? hand->At(2, 0.5f, 0.5f) : Vec2{568, 300};
            // When the thumb comes down in the others' turn, the hand ignores it at first and is
            // opened while it is still there. ThirteenBoard can't be closed, so it runs the same
            // case twice.
            hand->Open(!cameInOthersTurn);
            app.Press(thumb, 1);
            app.Run(1s);
            hand->Open(true);
            app.Tap(hand->At(8, 0.5f, 0.5f));
            app.Run(300ms);
            // Contains rather than ElementsAre, because the resting thumb may have chosen card 2
            // too.
            EXPECT_THAT(hand->Chosen(), Contains(8));
            // The thumb now makes the movement that would play a card. Since another finger has
            // taken over, it must neither play anything nor undo the choice of card 8.
            app.Move(thumb + Vec2{0, 250}, 1);
            app.Release(thumb + Vec2{0, 250}, 1);
            EXPECT_THAT(hand->Chosen(), Contains(8));
            EXPECT_THAT(hand->played, IsEmpty());
        }
    }
}

TEST_P(HandTouch, ASecondFingerPlaysNothingDuringADrag) {
    // The second finger comes down either right after the movement or when the card has been held
    // still for a second.
    for (const auto pause : {0ms, 1000ms}) {
        // Card 6 is the one being dragged, and 9 is a bystander.
        for (const int brushed : {6, 9}) {
            const auto hand = Deal();
            const Vec2 from = hand->At(6, 0.5f, 0.5f), above = from + Vec2{0, 250};
            app.Press(from);
            // Ten moves of 25 units each, with no release, so the drag is still going on when the
            // second finger touches.
            for (int step = 1; step <= 10; ++step) app.Move(from + (above - from) * (0.1f * step));
            app.Run(pause);
            app.Press(hand->At(brushed, 0.5f, 0.5f), 1);
            app.Release(hand->At(brushed, 0.5f, 0.5f), 1);
            EXPECT_THAT(hand->played, IsEmpty());
            app.Release(above);
            // When the first finger lets go, the play may contain card 6 but not the brushed one.
            // An empty list passes as well, which the thirteen-card hands need.
            EXPECT_THAT(hand->played, Each(6));
        }
    }
}

}
