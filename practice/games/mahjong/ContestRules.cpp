#include "practice/web/Page.h"

// The web page that the contests' page shows as their rules.
namespace practice::web {
namespace {

constexpr char kRules[] = R"(<!DOCTYPE html><html lang="zh-Hant"><meta charset="utf-8"><title>比賽規則</title>
<body style="background:#161230;color:#fff;font:24px sans-serif;margin:32px">
<h1 style="color:#ffd966">麻將比賽規則</h1>
<ol>
<li>比賽期間在比賽廳館打完的牌局，都會計入積分。</li>
<li>每局的輸贏換成積分；帶著積分道具入桌，可以得到額外積分。</li>
<li>中途離開牌局會扣留 5 底，並記錄敗績與斷線 1 場。</li>
<li>比賽結束後依積分排名，獎勵請至【信件】查看。</li>
</ol></body></html>)";

const Page s_rules("/mahjong/contest-rules", [](Hub&, const Request&) -> Answer { return {200, kRules, "text/html; charset=utf-8"}; });

}
}
