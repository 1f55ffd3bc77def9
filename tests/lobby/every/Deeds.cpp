/*
 * Builds the table of lobby actions that DeedRow::All hands to the tests. A row's world is JSON
 * text joined by World, with Many supplying lists long enough for repeated attempts. For an
 * attempt, `prepare` renews what the last one used up, `reach` goes from the page to the button,
 * and the difference between two results of `sum` is compared with `worth`. Since attempts may
 * fail on purpose, `prepare` and `reach` must cope with both a finished and an unfinished previous
 * attempt.
 */
#include "core/text/Format.h"
#include "engine/widgets/EditBox.h"
#include "models/mail/MailRecords.h"
#include "models/wire/chance/SlotRecords.h"
#include "models/wire/items/FinanceRecords.h"
#include "models/wire/items/InventoryRecords.h"
#include "models/wire/items/ShopRecords.h"
#include "models/wire/missions/BoxMissionRecords.h"
#include "models/wire/missions/DepositRecords.h"
#include "models/wire/missions/PrizeActivityRecords.h"
#include "models/wire/player/SignInRecords.h"
#include "practice/services/Mail.h"
#include "practice/services/chance/Slot.h"
#include "practice/services/items/Inventory.h"
#include "practice/services/mall/Mall.h"
#include "tests/lobby/every/DeedRow.h"
#include "tests/support/Shown.h"
#include "ui/lists/BaseTableView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Hub, practice::Platform;
using Pv2::ServiceType;

namespace {

// For rows whose action could also advance a task, as spins of the slot machine do.
constexpr char kNoTasks[] = R"("boxMissions": {"seasons!": []}, "prizeActivities": {"groups!": []})";
// Enough for many repeats: 500 boxes at 10 diamonds each, or 2500 props at 2.
constexpr char kRich[] = R"("accounts": [{"name": "ana", "balances!": [{"type": 2, "amount": 5000}]}])";
// The pot starts at 0 and gets no share of the bets, so it stays out of the sums.
constexpr char kStillJackPot[] = R"("slot": {"modes": [{"mode": 2, "bet": 1000, "jackPot": 0}], "jackPotShare": 0})";

std::int64_t Diamonds(Hub& hub) { return hub.GetPlayer("ana").Money(Pv2::CurrencyType::Diamond); }

/// Returns a JSON list with 36 copies of `entry`, in which "%d" becomes the copy's number.
std::string Many(const char* entry) {
    std::string list;
    // `entry` is a format string: it needs exactly one %d, which may also stand inside a JSON
    // string, as in the names of the prizes. The comma is written before each copy but the first,
    // since JSON allows none at the end.
    for (int i = 1; i <= 36; ++i) list += (i > 1 ? ", " : "") + Velkor::Sprintf(entry, i);
    return "[" + list + "]";
}

// Each member is a piece of the form "key": value without outer braces. The first one brings the
// opening brace and the others a comma, so the list must not be empty: members a and b become {a,
// b}.
std::string World(std::initializer_list<std::string> members) {
    std::string world;
    for (const std::string& member : members) world += (world.empty() ? "{" : ", ") + member;
    return world + "}";
}

// The item is a template argument, so that Held<2> is a plain function that fits `sum`.
template <std::uint32_t kItem>
std::int64_t Held(Hub& hub) {
    return hub.Find<practice::Inventory>()->DepotOf(hub.GetPlayer("ana")).Count(kItem);
}

// The pause lets the tab's content appear before the button on it is looked for.
void TapTab(InLobby& player, const char* text) {
    player.TapText(text);
    player.Run(300ms);
}

}

// The rows are built at the first call and live until the program ends, so references to them stay
// valid. `stock` must come first, because the rows copy it.
const std::vector<DeedRow>& DeedRow::All() {
    // Each combination uses one piece of item 1 and yields one of item 2, so 60 pieces last for 60
    // combinations.
    static const std::string stock = R"("inventory": {"stocks": [{"users": ["ana"], "items": [{"item": 1, "count": 60}]}],
        "recipes!": [{"id": 1, "name": "銅牌", "materials": [{"item": 1, "count": 1}], "product": {"item": 2, "count": 1}}]})";
    // The initializers must follow the order of DeedRow's fields. A row that leaves out `answer`
    // or `worth` still compiles, with 0 in its place.
    static const std::vector<DeedRow> rows = {
        {
            .name = "SellAnItem",
            .page = LOBBY_LAYER_FINANCE,
            .button = "sell1",
            .asks = true,
            .service = {ServiceType::Inventory},
            .answer = Pv2::INVENTORY_S2U_SOLD,
            .changes = World({stock}),
            .worth = 20,
        },
        {
            .name = "Combine",
            .page = LOBBY_LAYER_FINANCE,
            .reach = [](InLobby& player) { TapTab(player, "合成"); },
            .button = "compose1",
            .asks = true,
            .service = {ServiceType::Inventory},
            .answer = Pv2::INVENTORY_S2U_COMPOSED,
            .refusal = Pv2::ComposeVitemResult::DepotFull,
            .changes = World({stock}),
            // The depot needs many places, because after a lost answer, the app doesn't merge the new piece with the others.
            .prepare =
                [](Platform& platform) {
                    platform.Run([](Hub& hub) { hub.Find<practice::Inventory>()->DepotOf(hub.GetPlayer("ana")).boxes = 9; });
                },
            .worth = 1,
            .sum = Held<2>,
        },
        {
            .name = "BuyABox",
            .page = LOBBY_LAYER_FINANCE,
            .button = "buyBox",
            .asks = true,
            .service = {ServiceType::PokerOperation, 61},
            .keeper = practice::Address{ServiceType::Inventory},
            .answer = Pv2::SHOP_PURCHASE_DEPOT,
            .refusal = Pv2::TransactionResult::LimitReached,
            .changes = World({kRich}),
            .worth = -10,
            .sum = Diamonds,
        },
        {
            .name = "ClaimAPrize",
            .page = LOBBY_LAYER_FINANCE,
            .reach = [](InLobby& player) { TapTab(player, "領取專區"); },
            .button = "claim",
            .service = {ServiceType::Finance},
            .keeper = practice::Address{ServiceType::Inventory},
            .answer = Pv2::FINANCE_S2U_GET_RESULTS,
            .changes = World({R"("finance": {"waiting!": )" +
                              Many(R"({"users": ["ana"], "prize": {"code": "01010006", "amount": 1, "name": "%d"}})") + "}"}),
            .worth = 1,
            .sum = Held<6>,
        },
        {
            .name = "SignToday",
            .page = LOBBY_LAYER_SIGNIN,
            .button = "signToday",
            .service = {ServiceType::ZynRefill, 71},
            .answer = Pv2::SIGN_IN_S2U_SPENT,
            // The date is chosen so that the player completes a week with a sign-in whose answers are all lost. The page must then show
            // that the week is complete. Also, a new month begins before so many days are signed that the button for today is no longer on
            // the screen.
            .changes = World({kNoTasks, R"("start": "2031-01-24 07:00:00", "signIn": {"days!": [{"amount": 200, "name": "ｉ幣"}]})"}),
            .prepare = [](Platform& platform) { platform.Forward(24h); },
            .worth = 200,
        },
        {
            .name = "OpenAMissionBox",
            .page = LOBBY_LAYER_MISSION,
            .button = "getBox",
            .service = {ServiceType::ZynMission, 51},
            .answer = Pv2::MISSION_S2U_USER_MISSION_REPORT_ACK,
            .changes = World({R"("prizeActivities": {"groups!": []})"}),
            .prepare =
                [](Platform& platform) {
                    // The day must change before the rounds are reported, so that they count for
                    // the new day's box.
                    platform.Forward(24h);
                    for (int i = 0; i < 5; ++i) platform.ReportRound("ana", "P13Game_1", 10, -10);
                },
            .worth = 300,
        },
        {
            .name = "ClaimATask",
            .page = LOBBY_LAYER_MISSION,
            .reach = [](InLobby& player) { TapTab(player, "大廳任務"); },
            .button = "claimTask",
            .service = {ServiceType::ZynMission, 52},
            .answer = Pv2::PRIZE_ACTIVITY_S2U_REWARD_ACK,
            .changes =
                World({R"("prizeActivities": {"groups!": [{"id": 1, "name": "任務", "tasks": )" +
                       Many(R"({"id": %d, "name": "玩1局", "counts": "rounds", "target": 1, "prize": {"amount": 200, "name": "ｉ幣"}})") +
                       "}]}"}),
            .prepare = [](Platform& platform) { platform.ReportRound("ana", "P13Game_1", 10, -10); },
            .worth = 200,
        },
        {
            .name = "ClaimForPayingIn",
            .page = LOBBY_LAYER_MISSION,
            .reach =
                [](InLobby& player) {
                    TapTab(player, "儲值任務");
                    const auto isOpen = [](const auto& row) { return test::Shown(*row, "award"); };
                    // Searches each table on the page for its first row that shows an award button
                    // and scrolls there. If rows 0 to 2 show none and row 3 does, it scrolls to
                    // index 3; tables without such a row stay as they are.
                    for (BaseTableView* table : player.All<BaseTableView>()) {
                        const auto& rows = table->Cells();
                        if (const auto row = std::ranges::find_if(rows, isOpen); row != rows.end())
                            table->ScrollToIndex(row - rows.begin(), false);
                    }
                },
            .button = "award",
            .service = {ServiceType::PokerOperation, 65},
            .answer = Pv2::DEPOSIT_CHECK_ACTIVITY,
            .refusal = Pv2::CheckActivityResult::Expired,
            .changes = World(
                {R"("accounts": [{"name": "ana", "deposit": 1000}], "depositMissions": {"groups!": [{"id": 1, "name": "儲值", "steps": )" +
                 Many(R"({"id": %d, "target": 100, "prizes": [{"amount": 1000, "name": "ｉ幣"}]})") + "}]}"}),
            .worth = 1000,
        },
        {
            .name = "BuyAProp",
            .page = LOBBY_LAYER_STARAGENT,
            .reach = [](InLobby& player) { TapTab(player, "道具"); },
            .button = "buy1",
            .asks = true,
            .service = {ServiceType::ZynMechanics, 72},
            .answer = 6,  // result of a purchase
            .changes = World({kRich}),
            .worth = -2,
            .sum = Diamonds,
        },
        {
            .name = "ChooseAFigure",
            .page = LOBBY_LAYER_STARAGENT,
            .reach =
                [](InLobby& player) {  // the figure that the player doesn't use
                    for (const char* star : {"唐伯虎", "蘇小妹"}) {
                        // The figure in use shows no "choose" button. If the first tab opens that
                        // figure, the second pass goes on to the other one; if the button is
                        // already there, nothing is tapped.
                        if (!player.Find("choose")) TapTab(player, star);
                    }
                },
            .button = "choose",
            .service = {ServiceType::ZynMechanics, 72},
            .answer = 8,  // result of the choice
            .refusal = 3,
            .changes = World({R"("mall": {"free": [{"kind": 1, "id": 302, "name": "唐伯虎"}]})"}),
            .worth = 1,
            .sum =
                [last = 0, changes = 0](Hub& hub) mutable {
                    const int star = hub.Find<practice::Mall>()->StarOf(hub.GetPlayer("ana"));
                    // A figure's number is no amount, so this counts changes instead. If the
                    // figure goes from 301 to 302, the first call returns 1 and the next 2, a
                    // difference of 1; without a change, the result stays the same. The state
                    // lives in the lambda, so the count must be taken before and after each
                    // attempt.
                    return changes += std::exchange(last, star) != star;
                },
        },
        {
            .name = "BreakThePig",
            .page = LOBBY_LAYER_GOLDEN_PIG,
            .button = "break",
            .service = {ServiceType::ZynMechanics, 74},
            .answer = 4,  // result with the pig's content
            .changes = World({kNoTasks}),
            .prepare =
                [money = 0u](Platform& platform) mutable {
                    platform.Forward(24h);
                    // Breaking the pig pays coins, so an unchanged balance means that the last
                    // attempt failed. With 20000 coins, the first call compares 0 with 20000 and
                    // reports a round; after a successful break it compares 20000 with 20100 and
                    // reports another; after a refusal both are equal and it returns.
                    if (std::exchange(money, platform.Money("ana")) == platform.Money("ana")) return;  // the pig is still full
                    platform.ReportRound("ana", "Dice1", 10000, 0);
                },
            .worth = 100,
        },
        {
            .name = "SpinTheSlot",
            .page = LOBBY_LAYER_SLOT,
            .button = "spin",
            .service = practice::Slot::kAddress,
            .answer = Pv2::SlotCode::Prize,
            .changes = World({kNoTasks, kStillJackPot}),
            .prepare =
                [](Platform& platform) {
                    // 8, 7, 6 wins nothing, so a spin costs exactly its bet of 1000. Five stops
                    // are set, so that further spins in the same attempt lose as well.
                    for (int i = 0; i < 5; ++i) platform.StopSlotAt(8, 7, 6);
                },
            .worth = -1000,
        },
        {
            .name = "DeleteALetter",
            .page = LOBBY_LAYER_COLLECT,
            .reach =
                [](InLobby& player) {
                    // A letter may still be ticked after a failed attempt, and another tap would
                    // remove the tick.
                    if (!player.Find("tick")) player.Tap(*test::Shown(*player.Page(), "tickBox"));
                },
            .button = "delete",
            .service = practice::Mail::kAnswers,
            .answer = MailCode::Result,
            .refusal = static_cast<std::uint32_t>(-96),
            .prepare =
                [](Platform& platform) {
                    // Each attempt gets a new letter, so there is one to delete even if the last
                    // attempt succeeded.
                    platform.Run([](Hub& hub) { hub.Find<practice::Mail>()->Deliver(hub.GetPlayer("ana"), {"小博", "又來了", "一封信"}); });
                },
            .worth = -1,
            .sum = [](Hub& hub) -> std::int64_t { return hub.Find<practice::Mail>()->NumLetters(hub.GetPlayer("ana")); },
        },
        {
            .name = "SendALetter",
            .page = LOBBY_LAYER_COLLECT,
            .reach =
                [](InLobby& player) {
                    // After a failed attempt the form may still be open, and then there is no
                    // "write" button to tap.
                    if (player.Find("write")) player.Tap("write");
                    // The fields are dereferenced below without a check, so the form must be there
                    // first.
                    player.Await([&] { return player.Find("MailContent"); });
                    for (const auto& [field, text] : {std::pair{"MailReceiver", "小博"}, {"MailTitle", "今晚"}, {"MailContent", "八點見"}})
                        dynamic_cast<engine::EditBox&>(*player.Find(field)).SetText(text);
                },
            .button = "send",
            .service = practice::Mail::kAnswers,
            .answer = MailCode::Result,
            .refusal = static_cast<std::uint32_t>(-88),
            .worth = 1,
            .sum = [](Hub& hub) -> std::int64_t { return hub.Find<practice::Mail>()->NumLetters(hub.GetPlayer("bob")); },
        },
    };
    return rows;
}
