/*
 * Holds the decisions about a contest that its views share: whether it runs, which stakes count,
 * which room to join and how its headline award looks. Calls are independent of each other and
 * keep no state here. Room data comes from `ThemeInfoManager`, whose current game type decides how
 * a room is built. A headline's look is found by comparing its text with a small table, which both
 * `IsSum` and `ShowHeadline` consult.
 */
#include "lobby/contests/ContestRules.h"

#include <algorithm>

#include "core/text/Unicode.h"
#include "engine/pictures/Sprite.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerCommon.h"
#include "ui/texts/TextFit.h"

namespace PvMobile::Contest {
namespace {

struct HeadlineKind {
    std::wstring_view title;
    const char* icon;
    float scale;
    bool isSum;
};

// clang-format off
constexpr HeadlineKind kGift = {L"", "CommonResource/RefillWheel/RefillWheel_Item_Gift.png", 1, false};
constexpr HeadlineKind kHeadlines[] = {
    {L"現金",     "CommonResource/ContestPanel/IMG_CONTEST_NEW_PRIZE_MONEY.png", 0.515f, true},
    {L"ｉ幣",     "CommonResource/Deposit/IMG_DEPOSIT_ICOIN_02.png",             0.593f, true},
    {L"黃金積點", "CommonResource/Activity/IMG_GOLDEN_POINT.png",                1,      false},
};
// clang-format on

const HeadlineKind& KindOf(const Pv2::AwardDescription& headline) {
    // The whole text must equal a title. Any other headline counts as a gift, so it gets the gift
    // icon and isn't a sum.
    const auto* kind = std::ranges::find(kHeadlines, headline.rankDescription, &HeadlineKind::title);
    return kind == std::end(kHeadlines) ? kGift : *kind;
}

// `servers` must not be empty, because the result of the search is dereferenced. Servers that
// aren't for contests weigh 0, so with tai 30 (ordinary) and tai 10 (contest) the second one wins.
// Among equals the first is taken.
const Pv2::Poker::MjMobileGameServerInfo& ContestServer(const std::vector<Pv2::Poker::MjMobileGameServerInfo>& servers) {
    return *std::ranges::max_element(servers, {}, [](const auto& server) { return server.isContestServer ? server.tai : 0; });
}

}

bool IsRunning(const Pv2::PreRankingInfo& contest) {
    // Both ends count as running, so a contest still runs at the very moment of its `endTime`.
    return contest.rankingInfo.startTime <= contest.serverTime && contest.serverTime <= contest.rankingInfo.endTime;
}

std::vector<int> Stakes(const std::string& themeName, std::vector<Pv2::ConditionData> conditions) {
    for (Pv2::ConditionData& condition : conditions) {
        // Without this, a maximum of 0 would be handed on as a real limit. The conditions are a
        // copy, so the caller's stay as they were.
        if (condition.maxScore == 0) condition.maxScore = INT32_MAX;
    }
    return Pv2::Poker::PokerCommon::GetContestThemeScores(conditions, ThemeInfoManager::Instance()->GetThemeScores(themeName));
}

void ChooseRoom(const std::string& themeName, int stake, BasicThemeData& room) {
    const ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    switch (catalogue.GetGameType()) {
        case Pv2::GameFamily::Cards:
            room = catalogue.CreateOptionalThemeData(themeName, stake, true, catalogue.IsEnoughMoney(themeName, stake));
            break;
        case Pv2::GameFamily::Casino:
            room = catalogue.CreateCasinoOptionalThemeData(themeName);
            break;
        case Pv2::GameFamily::Mahjong:
            if (const auto servers = catalogue.GetExThemeInfo(themeName).setting.serverInfoList; !servers.empty())
                room = catalogue.CreateMJOptionalThemeData(themeName, ContestServer(servers));
            break;
        case Pv2::GameFamily::Other:
            break;
    }
}

const Pv2::AwardDescription* FindHeadline(const Pv2::AwardDescriptionGroup& awards) {
    // The result points into `awards`, so it is valid only as long as that group lives and isn't
    // changed.
    const auto headline = std::ranges::find(awards, 0, &Pv2::AwardDescription::orderIndex);
    return headline == awards.end() ? nullptr : &*headline;
}

bool IsSum(const Pv2::AwardDescription& headline) { return KindOf(headline).isSum; }

std::string AwardText(const Pv2::AwardDescription& award) {
    std::string text = Velkor::NarrowString(award.awardDescription);
    std::ranges::replace(text, '\t', ' ');
    return text;
}

void ShowHeadline(engine::Node& plate, const Pv2::AwardDescription& headline, engine::Node* text, float height) {
    const HeadlineKind& kind = KindOf(headline);
    auto* icon = engine::Sprite::Create(kind.icon);
    icon->SetScale(kind.scale);
    const engine::Size room = plate.ContentSize();
    const float iconWidth = icon->BoundingBox().size.width;
    // The icon is scaled and measured first, since the text may only use the width that it leaves.
    ShrinkToWidth(*text, room.width - iconWidth);
    const float textWidth = text->BoundingBox().size.width;
    // Half of the spare width goes to each side. On a plate 300 wide, an icon of 60 and a text of
    // 140 leave a gap of 50, so their centres lie at 80 and 180. The gap can't be negative, so the
    // icon never starts left of the plate.
    const float gap = std::max(0.0f, (room.width - iconWidth - textWidth) / 2);
    icon->SetPosition(gap + iconWidth / 2, room.height * height);
    text->SetPosition(gap + iconWidth + textWidth / 2, room.height * height);
    plate.AddChild(icon);
    plate.AddChild(text);
}

}
