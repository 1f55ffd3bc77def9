// Random touches and other acts all over the app, with the network delay of a phone and a platform that sometimes spoils an answer.
// What the player sees must fit what the platform knows about them: Witness.h has the rules, and Arrival.h those of the login stage.
// A failure names the last acts. Environment variables choose another run: SORVANTA_SEED, SORVANTA_ACTS (how many) and SORVANTA_LAG (see
// practice/wire/Lag.h). SORVANTA_PLACE=login tests only the login stage.
#include <gtest/gtest.h>

#include <deque>
#include <numeric>
#include <random>

#include "app/device/AppCross.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/widgets/MenuItem.h"
#include "engine/widgets/TableView.h"
#include "engine/widgets/Widget.h"
#include "net/link/LinkCommands.h"
#include "practice/wire/Lag.h"
#include "tests/games/every/Arrival.h"
#include "tests/support/Runs.h"

namespace {

using engine::Node, engine::Vec2;
using practice::GameFault, practice::ServiceFault;

// The default counts only if the variable isn't set. Text that doesn't start with a number gives
// 0, so SORVANTA_ACTS=all would run no acts.
int FromEnvironment(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

bool IsSetTo(const char* name, std::string_view value) {
    const char* text = std::getenv(name);
    return text && text == value;
}

/// The verification code is always the same, and one account has no nickname yet.
constexpr char kWorld[] =
    R"({"verifyCode": "2468", "accounts": [{"name": "new", "password": "new", "needsNickname": true, "money": 500}]})";

// Picks random acts by weight and carries them out through the app's touch input and the
// platform's faults. Act does one of them and GoHome brings app and platform back to a known
// state. The choices made here come from m_chance, so a seed repeats them as long as the app
// reacts the same way. Failed expectations of the rules aside, trouble shows as an exception,
// which the test catches.
class Finger {
public:
    explicit Finger(unsigned seed) : m_chance(seed) {
        // A lag chosen through the environment must not be overwritten here.
        if (!std::getenv("SORVANTA_LAG")) practice::Lag::Set(30, 1500);
    }

    void Act();
    void GoHome();
    std::string LastActs() const;
    void TellPlaces() const;

private:
    // A weight of 0 rules the act out in that place. The weights needn't add up to a round number,
    // since ActAs sums them itself.
    struct Kind {
        int inside, atLogin;  // how frequent the act is, compared with the others
        void (Finger::*act)();
    };
    static const Kind kKinds[];
    void ActAs(int Kind::* weight);

    // Returns 0 to count - 1. The count must not be 0, because the remainder would be undefined,
    // so callers check lists that can be empty.
    int Below(std::size_t count) { return static_cast<int>(m_chance() % count); }
    template <class List>
    auto OneOf(const List& list) {
        // Returns a copy, not a reference into the list.
        return list[Below(std::size(list))];
    }
    // The braces fix the order of the two draws, x before y, so a seed gives the same points with
    // any compiler.
    Vec2 Somewhere() { return {static_cast<float>(Below(1136)), static_cast<float>(Below(640))}; }
    void Note(const std::string& act);
    const GameRow* JoinedGame() const;

    void TapControl();
    void TapAnywhere();
    void TapWithTwoFingers();
    void Drag();
    void Type();
    void Back();
    void Wait();
    void VisitAGame();
    void JoinAContest();
    void Glance();
    void PlayProperly();
    void ThinkItOver();
    void GoToBackground();
    void DelayAnswer();
    void SpoilService();
    void SpoilGame();
    void LoseRequest();
    template <std::string (Arrival::*act)()>
    void Arrive();

    const bool m_keepsToLogin = IsSetTo("SORVANTA_PLACE", "login");
    // Members are initialised in the order of their declaration. m_visits is built from m_anyGame,
    // and m_arrival from m_visits and m_chance, so these must keep their order.
    std::mt19937 m_chance;
    // Brings only the changes to the world. Its enter, move and leave are empty functions, so
    // games are entered and played through the rows of GameRow::All() instead.
    const GameRow m_anyGame{.changes = kWorld};
    Visits m_visits{m_anyGame};
    InLobby& m_player = m_visits.player;
    Arrival m_arrival{m_visits, m_chance};
    std::deque<std::string> m_lastActs;
    std::map<std::string, int> m_actsByPlace;
};

// clang-format off
const Finger::Kind Finger::kKinds[] = {
    {450, 300, &Finger::TapControl},
    {150,  60, &Finger::TapAnywhere},
    { 20,  20, &Finger::TapWithTwoFingers},
    {100,  40, &Finger::Drag},
    { 10,  20, &Finger::Type},
    { 15,  20, &Finger::Back},
    {150, 120, &Finger::Wait},
    { 90,   0, &Finger::PlayProperly},
    { 10,   0, &Finger::ThinkItOver},
    {  3,  10, &Finger::GoToBackground},
    {  4,   0, &Finger::VisitAGame},
    {  2,   0, &Finger::JoinAContest},
    {  3,   0, &Finger::DelayAnswer},
    {  7,   0, &Finger::SpoilService},
    {  2,   0, &Finger::SpoilGame},
    {  1,   0, &Finger::LoseRequest},
    {  1,   0, &Finger::Arrive<&Arrival::LoseLink>},
    {  1,   0, &Finger::Arrive<&Arrival::StartAnew>},
    {  1,  10, &Finger::Arrive<&Arrival::HandOver>},
    {  0,  60, &Finger::Arrive<&Arrival::TypeLogin>},
    {  0,  30, &Finger::Arrive<&Arrival::FillForm>},
    {  0,  20, &Finger::Arrive<&Arrival::UseFacebook>},
    {  0,  50, &Finger::Arrive<&Arrival::SpoilServer>},
    {  0,  10, &Finger::Arrive<&Arrival::LoseNetwork>},
    {  0,  30, &Finger::Arrive<&Arrival::FindNetwork>},
    {  0,  20, &Finger::GoHome},
};

// Ways back to the login stage, for SORVANTA_PLACE=login.
constexpr std::string (Arrival::*kWaysOut[])() = {&Arrival::SignOut, &Arrival::StartAnew, &Arrival::LoseLink, &Arrival::HandOver};
// clang-format on

void Finger::Act() {
    // The place is taken before the act, so an act that leads elsewhere counts for where it began.
    // A joined game takes precedence over the page.
    const GameRow* game = JoinedGame();
    const std::string place = Arrival::Stage() ? "the login stage" : Translate(m_player.PageType());
    ++m_actsByPlace[game ? game->game : place];
    // When the run keeps to the login stage, any lobby page is left again by one of kWaysOut.
    // Without a page there is nothing to leave yet, so the finger waits.
    if (Arrival::Stage())
        ActAs(&Kind::atLogin);
    else if (m_keepsToLogin)
        m_player.Page() ? Note((m_arrival.*OneOf(kWaysOut))()) : Wait();
    else
        ActAs(&Kind::inside);
    m_player.app.Step(static_cast<float>(Below(100)) / 1000);
    // Asked anew, since the act or the step may have opened or closed the login stage.
    if (Arrival::Stage()) m_arrival.Look();
}

void Finger::ActAs(int Kind::* weight) {
    // Draws a lot below the sum of the weights and walks along the table until the lot is used up.
    // At login, a lot of 370 becomes 70 after TapControl, 10 after TapAnywhere and -10 at
    // TapWithTwoFingers, which is chosen. A weight of 0 leaves the lot as it is and is passed
    // over, and the walk ends within the table because the lot is smaller than the sum.
    int lot =
        Below(std::accumulate(std::begin(kKinds), std::end(kKinds), 0, [=](int sum, const Kind& kind) { return sum + kind.*weight; }));
    const Kind* kind = kKinds;
    while ((lot -= kind->*weight) >= 0) ++kind;
    (this->*kind->act)();
}

/// If the act isn't possible at the moment, taps something instead.
template <std::string (Arrival::*act)()>
void Finger::Arrive() {
    const std::string done = (m_arrival.*act)();
    done.empty() ? TapControl() : Note(done);
}

void Finger::GoHome() {
    Note("go home");
    // Network and faults come first, or an earlier act's trouble could spoil the way home.
    m_arrival.FindNetwork();
    m_player.platform.ClearFaults();
    m_visits.GoHome();
    if (m_player.user.GetUserName() != "ana") {  // an earlier act has signed in with another account
        m_player.SignOut();
        m_visits.GoHome();
    }
    // The platform's amount may reach the app late, so the two get time to agree. The comparison
    // is with ana's account, which is why any other account is signed out above.
    const auto agree = [this] { return m_player.Money() == m_player.platform.Money("ana"); };
    if (!m_player.Await(agree)) throw std::runtime_error("the app and the platform disagree about the player's money");
    // Paid after the comparison, so that a payment still on its way can't upset it. Without money
    // the finger could no longer play.
    if (m_player.Money() < 20000) m_player.platform.Pay("ana", 100000);
}

// Most acts are noted before they are done, so the list includes the one that fails. Acts of
// Arrival return their own description and are noted afterwards: if one throws, the list ends with
// the act before it.
void Finger::Note(const std::string& act) {
    m_lastActs.push_back(act);
    if (m_lastActs.size() > 40) m_lastActs.pop_front();
    Velkor::Trace::WriteInfo("Finger: %s", act);
}

std::string Finger::LastActs() const {
    std::string text;
    // Each act starts with a line break, so the text can follow an error message directly.
    for (const std::string& act : m_lastActs) text += "\n  " + act;
    return text;
}

void Finger::TellPlaces() const {
    for (const auto& [place, acts] : m_actsByPlace) Velkor::Trace::WriteInfo("Finger was: %d acts in %s", acts, place);
}

const GameRow* Finger::JoinedGame() const {
    // Rows can share a clientId, as the two of Fantan do. The first one registered is found then,
    // which does no harm there, as their functions are the same. The pointer leads into the list
    // of GameRow::All() and holds as long as no row is added.
    const auto row = std::ranges::find_if(GameRow::All(), [this](const GameRow& row) { return m_player.user.IsJoined(row.clientId); });
    return row == GameRow::All().end() ? nullptr : &*row;
}

void Finger::TapControl() {
    std::vector<Node*> controls = m_player.Nodes();
    // Keeps widgets that accept touches, and menu items and table cells in any case.
    std::erase_if(controls, [](Node* node) {
        const auto* widget = dynamic_cast<engine::Widget*>(node);
        return !(widget && widget->IsTouchEnabled()) && !dynamic_cast<engine::MenuItem*>(node) && !dynamic_cast<engine::TableCell*>(node);
    });
    // OneOf can't choose from an empty list.
    if (controls.empty()) return Wait();
    const Node& control = *OneOf(controls);
    Note("tap " + control.Name());
    m_player.Tap(control);
}

void Finger::TapAnywhere() {
    const Vec2 at = Somewhere();
    Note(Velkor::Sprintf("tap %d,%d", at.x, at.y));
    m_player.app.Tap(at);
}

void Finger::TapWithTwoFingers() {
    const Vec2 at = Somewhere();
    Note(Velkor::Sprintf("hold %d,%d", at.x, at.y));
    // The second finger, number 1, stays down while TapControl taps, so the app gets a tap during
    // a touch that is held elsewhere.
    m_player.app.Press(at, 1);
    TapControl();
    m_player.app.Release(at, 1);
}

void Finger::Drag() {
    const Vec2 from = Somewhere(), to = Somewhere();
    Note(Velkor::Sprintf("drag %d,%d to %d,%d", from.x, from.y, to.x, to.y));
    m_player.app.Drag(from, to, std::chrono::milliseconds(70), true);
}

void Finger::Type() {
    // Besides plain digits there are Chinese characters, format specifiers with quotes, and a
    // character that takes four bytes in UTF-8.
    const char* const kTexts[] = {"7", "123456", "小博", "%s%n&\"'", "😀"};
    Note("type");
    engine::Input::InjectText(OneOf(kTexts));
}

void Finger::Back() {
    Note("back");
    PvMobile::AppCross::Instance()->ClickBackBtn();
}

void Finger::Wait() {
    Note("wait");
    // Counts down to 0 inclusive, so there are one to four passes.
    for (int halves = Below(4); halves >= 0; --halves) m_visits.Pass();
}

// Enters a game directly, since random taps alone may never lead to a table.
void Finger::VisitAGame() {
    if (JoinedGame()) return Wait();
    GoHome();
    const GameRow row = OneOf(GameRow::All());
    Note("visit " + row.name);
    try {
        row.enter(m_player);
    } catch (const std::runtime_error&) {
        // The login stage shows if an earlier act has signed the player out. Then it's no error that they can't enter the game.
        if (!Arrival::Stage()) throw;
    }
    // One visit in three is broken off here. Of the others, one in three glances at other pages
    // first, which makes two in nine of all visits.
    if (Below(3) == 0) return Back();  // the player changes their mind
    if (Below(3) == 0) Glance();
    // Gives up after 20 passes without an error, since a spoiled answer or a glance elsewhere can
    // keep the player from joining.
    for (int halves = 0; halves < 20 && !JoinedGame(); ++halves) m_visits.Pass();
}

// The page of a game's contest also has a button that leads to a table.
void Finger::JoinAContest() {
    if (JoinedGame()) return Wait();
    GoHome();
    const char* const kCells[] = {"cell20", "cell23", "cell25", "cell31"};
    const char* const cell = OneOf(kCells);
    Note(std::string("join a contest of ") + cell);
    // Waits up to 20 passes for each button and two more before the tap. A button that doesn't
    // come is skipped, as TapAny then does nothing.
    for (const char* name : {cell, "optionContests", "contestInfo", "contestStart"}) {
        for (int halves = 0; halves < 20 && !m_player.Find(name); ++halves) m_visits.Pass();
        m_visits.Pass();
        m_visits.Pass();
        TapAny(m_player, {name});
    }
    if (Below(3)) Glance();
}

/// Opens other pages while the player waits for a table.
void Finger::Glance() {
    const char* const kElsewhere[] = {"HeadBtn", "MoreBtn", "NewsBtn", "ItemBtn", "MissonBtn", "buyRecharge", "moreRecharge"};
    // A page whose button isn't visible uses up a try as well, so fewer than three may open.
    for (int tries = 0; tries < 3; ++tries) {
        const char* const name = OneOf(kElsewhere);
        Note(std::string("glance at ") + name);
        m_player.app.Step(static_cast<float>(Below(100)) / 1000);
        TapAny(m_player, {name});
    }
}

void Finger::PlayProperly() {
    const GameRow* game = JoinedGame();
    if (!game) return TapControl();
    Note("play " + game->name);
    // Makes up to eight moves. The game is checked before each one, because the player may have
    // left the table in the meantime. A true from move ends the turn but doesn't leave the room;
    // that is up to other acts.
    for (int halves = 0; halves < 8 && JoinedGame() == game && !game->move(m_player); ++halves) m_visits.Pass();
}

/// Presses the back key, and answers the question whether to leave the table only after a while. Meanwhile, the game goes on.
void Finger::ThinkItOver() {
    if (!JoinedGame()) return Wait();
    Back();
    Note("think it over");
    // Between 0 and 29 passes. The question may be gone by then or may never have come, and TapAny
    // does nothing in that case.
    for (int halves = Below(30); halves > 0; --halves) m_visits.Pass();
    TapAny(m_player, {"boxOk"});
}

void Finger::GoToBackground() {
    Note("background");
    // Up to 119 seconds at the login stage and up to 39 elsewhere.
    m_player.GoAway(std::chrono::seconds(Below(Arrival::Stage() ? 120 : 40)));
}

void Finger::DelayAnswer() {
    const char* const server = Below(3) ? "base" : "web";
    Note(std::string("delay ") + server);
    m_player.platform.Fault({.kind = practice::Fault::Delay, .value = static_cast<std::uint32_t>(Below(6000)), .server = server});
}

void Finger::SpoilService() {
    constexpr std::pair<int, int> kAddresses[] = {{1, 64},  {5, -1},  {6, -1},  {10, 53}, {10, 54}, {10, 55}, {11, 59}, {11, 61},
                                                  {11, 65}, {22, 63}, {22, 71}, {23, 51}, {23, 52}, {24, 72}, {0, 12},  {0, 13}};
    const auto [service, outer] = OneOf(kAddresses);
    Note(Velkor::Sprintf("spoil service %d, %d", service, outer));
    m_player.platform.FaultService({.kind = Below(2) ? ServiceFault::Lose : ServiceFault::CutShort,
                                    .address = {static_cast<Pv2::ServiceType>(service), outer},
                                    .value = static_cast<std::uint32_t>(Below(12))});
}

void Finger::SpoilGame() {
    constexpr GameFault::Kind kFaults[] = {GameFault::Lose, GameFault::Delay, GameFault::CutShort};
    const GameFault::Kind kind = OneOf(kFaults);
    // Without a joined game the fault waits for one drawn by row, so a game with two rows is twice
    // as likely.
    const std::string game = JoinedGame() ? JoinedGame()->game : OneOf(GameRow::All()).game;
    Note(Velkor::Sprintf("spoil %s by %d", game, static_cast<int>(kind)));
    // The value's range depends on the kind: below 4000 for a delay, below 8 for the others.
    m_player.platform.FaultGame(
        {.kind = kind, .game = game, .value = static_cast<std::uint32_t>(Below(kind == GameFault::Delay ? 4000 : 8))});
}

void Finger::LoseRequest() {
    const int request = Below(2) ? Pv2::U2B_REQUEST_JOIN_GAME : Pv2::U2B_REQUEST_LEAVE_GAME;
    Note(Velkor::Sprintf("lose request %d", request));
    m_player.platform.Fault({.kind = practice::Fault::Ignore, .command = request});
}

TEST(RestlessFinger, BreaksNothingAndAlwaysFindsHome) {
    // With 1200 acts, the finger goes home after acts 400, 800 and 1200. A failure doesn't end the
    // run until there are 20 of them.
    constexpr int kStretch = 400, kMostFailures = 20;
    const int seed = FromEnvironment("SORVANTA_SEED", 1), acts = FromEnvironment("SORVANTA_ACTS", test::Runs(1200, 100000));
    Finger finger(static_cast<unsigned>(seed));
    int failures = 0;
    for (int act = 1; act <= acts && failures < kMostFailures; ++act) {
        try {
            finger.Act();
            // Skipped if the act itself throws, since both are in the same try block. The next way
            // home is then 400 acts later.
            if (act % kStretch == 0) finger.GoHome();
        } catch (const std::exception& error) {
            ADD_FAILURE() << "seed " << seed << ", act " << act << ": " << error.what() << finger.LastActs();
            ++failures;
        }
    }
    finger.TellPlaces();
}

}
