/*
 * Fills one player's line of a round's result with the settlement, the small cards and the reasons
 * for the points. `SetData` comes first, because it empties `m_smallCards` and builds the row to
 * which `ProcessResultData` and `ShowEvents` then add their nodes. A player left with no money
 * gets a bankrupt stamp, whose callback darkens the collected cards and plays a sound.
 */
#include "games/zavir13/views/results/ResultData.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "games/table/views/Sounds.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr Table::ResultRowLook kLook{.coin = {0.8f, 0.2f}, .amount = {0.91f, 0.2f}, .bankrupt = {0.91f, 0.6f}, .bankruptZ = 10};
constexpr float kCardScale = 0.45f;
constexpr float kEventsX = 0.197f, kEventsWidth = 0.175f;  // fractions of the row's width

// Gives 24 for 3 lines, 22 for 4 and 18 for 6. Other counts get 27, which `ShowEvents` can still
// scale down.
float EventFontSize(int count) { return count >= 3 && count <= 6 ? static_cast<float>(30 - 2 * count) : 27; }

}

ResultData::~ResultData() { Trace::WriteInfo("ResultData::~ResultData"); }

void ResultData::SetData(const std::string& nickname, const tagPK13_PLAYER_RESULT& result, bool isSelf, bool isWinner) {
    // These sums are only used for the trace; the row itself shows `result.settlement`.
    const int normal = result.scores[0] + result.scores[1] + result.scores[2], special = result.scores[kPiles];
    Trace::WriteInfo("ResultData::SetData");
    Trace::WriteInfo("玩家(%s), 一般得分(%d), 特殊加分(%d), 總計(%d), 總金額(%d), 是不是玩家本人(%d), 是不是贏家(%d)", nickname, normal,
                     special, normal + special, result.money, isSelf, isWinner);
    m_smallCards.clear();
    Build(kLook, isSelf, isSelf, nickname, result.settlement);
    // The cards are darkened through a callback, as `ProcessResultData` adds them only after this
    // method.
    if (result.money == 0) ShowBankruptAct(0.1f, {this, &ResultData::OnSoundStamp});
}

void ResultData::ProcessResultData(const tagPK13_CLIENT_STAGE_CARD& arrangement) {
    const Hand places = PlacesOf(arrangement);
    for (int index = 0; index < kHandSize; ++index) {
        const int pile = PileOfPlace(index);
        Table::CardNode* card = m_smallCards.emplace_back(CardManager::GetSmallCard(places[index]));
        card->SetScale(kCardScale);
        // Each card is 0.036 of the width further right, plus 0.05 where a new pile begins: index
        // 2 in pile 0 is at 0.477, index 3 in pile 1 at 0.563.
        card->SetPosition(DisplayFix::Percent(&Ground(), {0.405f + 0.036f * index + 0.05f * pile, pile == THROW_FIRST ? 0.63f : 0.64f}));
        Ground().AddChild(card);
    }
}

void ResultData::OnSoundStamp() {
    DarkCard();
    PvMobile::PlaySound(Table::kStampSound);
}

void ResultData::DarkCard() {
    for (const auto& card : m_smallCards) card->SetTint({180, 180, 180});
}

void ResultData::ShowEvents(const std::vector<ResultEntry>& entries) {
    const int count = static_cast<int>(entries.size());
    const Size ground = Ground().ContentSize();
    const ui::Look letters = Bold(EventFontSize(count));
    for (int index = 0; index < count; ++index) {
        const ResultEntry& entry = entries[index];
        Label* name = ui::MakeText(GetResultString(entry.type, entry.pile), letters);
        // A negative number brings its own sign, so only the others need a plus; 0 appears as +0.
        Label* points = ui::MakeText(Velkor::Sprintf(entry.score < 0 ? "%d" : "+%d", entry.score), letters);
        name->SetAnchor(ui::kLeft);
        points->SetAnchor(ui::kLeft);
        points->SetX(1.05f * name->ContentSize().width);

        // Scale the line down if it would reach the cards or its neighbours.
        const float width = points->BoundingBox().MaxX(), fullHeight = points->ContentSize().height;
        const float scale = std::min({1.0f, kEventsWidth * ground.width / width, ground.height / count / fullHeight});
        const float height = fullHeight * scale, gap = (ground.height - count * height) / (count + 1);
        Node* line = Node::Create();
        line->AddChild(name);
        line->AddChild(points);
        line->SetScale(scale);
        line->SetPosition(kEventsX * ground.width, ground.height - gap * (index + 1) - height * (index + 0.5f));
        Ground().AddChild(line, 0, "event" + std::to_string(index));
    }
}

std::string ResultData::GetResultString(ShowCardType type, int pile) {
    constexpr const char* kShowdownNames[] = {"中墩葫蘆", "衝三", "雙怪衝三", "全壘打", "打槍"};
    // The names follow the order of the enum from `SHOW_MID_PILE_FULL_HOUSE` on, so the two must
    // change together.
    if (type >= SHOW_MID_PILE_FULL_HOUSE && type <= SHOW_GUN) return kShowdownNames[type - SHOW_MID_PILE_FULL_HOUSE];
    // The names for the middle pile must be tested before the general table, whose range includes
    // these two types.
    if (pile == THROW_SECOND && type == PACK_FOUR_OF_A_KIND) return "中墩鐵支";
    if (pile == THROW_SECOND && type == PACK_GRAND_STRAIGHT) return "中墩同花順";
    return type >= ShowCardType{PACK_FOUR_OF_A_KIND} && type <= ShowCardType{PACK_DRAGON} ? PK13_HAND_NAMES[type] : "";
}

}
