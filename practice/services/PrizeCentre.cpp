/*
 * Serves a page that lists the sender's waiting prizes and lets them collect all at once. The
 * button posts the field "collect", and Mail::Collect then empties the list while the page shows
 * what was in it. If the form is posted again, the check for an empty list comes first and nothing
 * is collected twice.
 */
#include "practice/Hub.h"
#include "practice/services/Mail.h"

namespace practice::web {
namespace {

std::string ListOf(const Mail::Prizes& prizes) {
    std::string list;
    for (const auto& [letter, prize] : prizes) list += "<li>" + Escaped(prize) + "</li>";
    return "<ul>" + list + "</ul>";
}

/// The prize centre, where players collect the prizes that letters tell them about.
const Page s_prizeCentre("/Games/Mobile/Brisk/InGame/Prize/Action.aspx", [](Hub& hub, const Request& request) -> Answer {
    const Player* const player = FindSender(hub, request);
    if (!player) return {403, "請重新登入"};
    Mail& mail = *hub.Find<Mail>();
    std::string page = "<!DOCTYPE html><meta charset=\"utf-8\"><title>領獎中心</title><h1>領獎中心</h1>";
    if (mail.PrizesOf(*player).empty())
        page += "<p>目前沒有待領的獎品</p>";
    else if (request.Field("collect").empty())
        page += "<p>待領的獎品：</p>" + ListOf(mail.PrizesOf(*player)) +
                R"(<form method="post"><input type="hidden" name="collect" value="1"><button>全部領取</button></form>)";
    else
        page += "<p>領取完成：</p>" + ListOf(mail.Collect(*player));
    return {200, page};
});

}
}
