/*
 * Answers each request with a new page: the fixed rules, then a section for each contest whose
 * room exists and is a mahjong room. A section has the contest's condition and end, its awards and
 * its standing.
 */
#include "net/PlatformGames.h"
#include "practice/Hub.h"
#include "practice/services/contests/Contests.h"
#include "practice/web/Page.h"

// The web page with the rules of mahjong's contests, which the app shows on the page of the contests. It also lists each contest's prizes
// and ranking.
namespace practice::web {
namespace {

// The five bases that are held back from a player who leaves are also `kHeldBases` in
// MahjongDealer.cpp, and the two must agree.
constexpr char kRules[] = R"(<!DOCTYPE html><html lang="zh-Hant"><meta charset="utf-8"><title>比賽規則</title>
<style>body{background:#161230;color:#fff;font:24px sans-serif;margin:32px}h1{color:#ffd966}</style>
<h1>麻將比賽規則</h1>
<ol>
<li>比賽期間在比賽廳館打完的牌局，都會計入積分。</li>
<li>贏牌得積分，輸牌不扣分；帶著積分道具入桌，胡牌時可以得到額外積分。</li>
<li>中途離開牌局會扣留 5 底，並記錄敗績與斷線 1 場。</li>
<li>比賽結束後依積分排名，獎勵請至【信件】查看。</li>
</ol>
)";

const Page s_rules("/mahjong/contest-rules", [](Hub& hub, const Request&) -> Answer {
    // This is a copy, so the sections of earlier requests don't pile up.
    std::string page = kRules;
    const auto add = [&page](const char* element, const std::wstring& text) {
        page += Element(element, Velkor::NarrowString(text)) + "\n";
    };
    for (const Contest& contest : hub.Find<Contests>()->All()) {
        const Room* const room = hub.FindRoom(contest.plan.theme);
        if (!room || room->GameId() != Pv2::PlatformGame::Mahjong) continue;
        add("h1", contest.plan.name);
        add("p", contest.Descriptions().front().conditionDescription + L"得 1 分，" +
                     Velkor::WidenString(contest.Info().endTime.ToStringWithoutSecond()) + L" 結束");
        for (const Pv2::AwardDescription& award : contest.Awards()) {
            if (award.orderIndex) add("p", award.rankDescription + L"：" + award.awardDescription);
        }
        // The numbers of this list serve as the ranks, so the standing must have its players in
        // the order of their rank.
        page += "<ol>\n";
        for (const Pv2::PlayerInfo& player : contest.GetStanding().players)
            add("li", player.nickname + L"：" + std::to_wstring(player.score) + L" 分");
        page += "</ol>\n";
    }
    return {200, page, "text/html; charset=utf-8"};
});

}
}
