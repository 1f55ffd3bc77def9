/*
 * Builds the help panel of the box missions: a row of five cards, one for each box, above four
 * lines of rules. Init creates everything with placeholder texts, and Update later fills in the
 * awards and the limit on missions taken. The whole tree is prepared to share one opacity, which
 * lets ShowEffect fade the panel with a single action.
 */
#include "lobby/missions/boxes/BoxMissionDetailPanel.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/motion/Action.h"
#include "lobby/missions/MissionShared.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
using namespace engine;

namespace {

constexpr char kFolder[] = "CommonResource/Activity/BoxMission/";
constexpr float kFadeSeconds = 0.4f;
constexpr Size kPanelSize{900, 500};
constexpr ui::Look kRule{.anchor = ui::kLeft, .size = 28};

// clang-format off
constexpr std::pair<const char*, float> kBoxPictures[] = {
    {"BoxMission_Box_Small.png",  0.8f},
    {"BoxMission_Box_Small.png",  0.9f},
    {"BoxMission_Box_Small.png",  1},
    {"BoxMission_Box_Medium.png", 1},
    {"BoxMission_Box_Big.png",    1},
};
// The third rule is empty here because its number comes from the season, and Update writes it.
const ui::Rows kRules{kFolder, {
    {"",      ui::Text, "1. 每日中午12:00歸零重新計算。",                      "", {0.05f, 0.515f}, kRule},
    {"",      ui::Text, "2. 當日未領取的寶箱會被清空，請務必把握領取時間。",   "", {0.05f, 0.375f}, kRule},
    {"limit", ui::Text, "",                                                    "", {0.05f, 0.235f}, kRule},
    {"",      ui::Text, "4. 免費點數不列入儲值條件的計算。",                   "", {0.05f, 0.095f}, kRule},
}};
// clang-format on

void FadeAsOne(Node& node) {
    // Sets the flag on the node and on everything below it, so that a fade of the top node reaches
    // the texts inside the cards too.
    node.SetPassesOpacity(true);
    for (const auto& child : node.Children()) FadeAsOne(*child);
}

}

bool BoxDetail::Init(const std::string& picture, float scale, Type type) {
    const bool isVip = type == BOX_DETAIL_VIP;
    const ui::Look text{.size = 30, .colour = isVip ? Rgb{253, 220, 37} : kWhite, .shadow = kBlack};
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"card",   ui::Picture,    isVip ? "BoxMission_Box_Bg_Vip.png" : "BoxMission_Box_Bg.png"},
        {"",       ui::Picture,    picture,                   "card",  {0.5f, 0.25f},  {.anchor = ui::kBottom, .scale = scale}},
        {"points", ui::BitmapText, "0積分",                   "card",  {0.5f, 0.86f},  {.font = "CommonResource/BMFont/PvMobileSmallNumber.fnt"}},
        {"plate",  ui::NineSlice,  "BoxMission_Award_Bg.png", "card",  {0.5f, 0.195f}, {.box = {154, 72}}},
        {"name",   ui::Text,       "",                        "plate", {0.5f, 0.72f},  text},
        {"count",  ui::Text,       "",                        "plate", {0.5f, 0.28f},  text},
    }});
    // clang-format on
    return true;
}

void BoxDetail::Update(const Pv2::NewBoxAwardData& award) {
    m_view.Write("points", Velkor::Sprintf("%d積分", award.score));
    m_view.Write("name", Velkor::NarrowString(award.name));
    // Prizes counted in pieces read "X 3", others just "3".
    m_view.Write("count", Velkor::Sprintf(Mission::IsCountedInPieces(award.awardKind) ? "X %d" : "%d", award.count));
    // The labels are fitted after writing, since their width depends on the new text.
    FitLabelToBg(m_view.Node("name"));
    FitLabelToBg(m_view.Node("count"));
}

// Leaves a tenth of the plate free: on a plate 154 wide, a label may take up to 138.6.
void BoxDetail::FitLabelToBg(Node& label) { ShrinkToWidth(label, m_view.Node("plate").ContentSize().width * 0.9f); }

bool BoxMissionDetailPanel::Init() {
    SetContentSize(DisplayFix::Points(kPanelSize));
    SetAnchor(ui::kCentre);
    const std::string background = Mission::ForTitle("BoxMission_Help_Background.png");
    m_view.Build(*this, {kFolder, {{"", ui::NineSlice, background, "", ui::kCentre, {.box = kPanelSize}}}});
    m_view.Build(*this, kRules);
    for (const auto& [picture, scale] : kBoxPictures) {
        BoxDetail* card = BoxDetail::create(Mission::ForTitle(picture), scale,
                                            Mission::IsVip() ? BoxDetail::BOX_DETAIL_VIP : BoxDetail::BOX_DETAIL_NORMAL);
        // The size of m_cards is read before the new card is added, so it equals the card's index.
        // The five cards stand at 0.1, 0.3, 0.5, 0.7 and 0.9 of the width.
        card->SetPosition(DisplayFix::Percent(this, {0.1f + 0.2f * static_cast<float>(m_cards.size()), 0.78f}));
        AddChild(m_cards.emplace_back(card));
    }
    // Must follow the creation of all children, because nodes added later would not get the flag.
    FadeAsOne(*this);
    return true;
}

void BoxMissionDetailPanel::Update(const Pv2::NewBoxSetting& season, const std::vector<Pv2::NewBoxAwardData>& awards) {
    m_view.Write("limit", Velkor::Sprintf("3. 同時最多接取%d個任務，放棄該任務資料即清空。", season.maxTaken));
    // The shorter list sets the limit. With 3 awards, the last two cards keep the texts they had.
    for (std::size_t i = 0; i < std::min(awards.size(), m_cards.size()); ++i) m_cards[i]->Update(awards[i]);
}

void BoxMissionDetailPanel::ShowEffect(bool show) {
    // Stops a fade that is still running; otherwise a fade-out could hide the panel after it was
    // asked to show. When closing, the panel counts as visible until the 0.4 s are over.
    StopAllActions();
    RunAction(show ? Sequence({ShowNode(), FadeIn(kFadeSeconds)}) : Sequence({FadeOut(kFadeSeconds), HideNode()}));
}
