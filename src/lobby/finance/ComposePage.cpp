/*
 * Shows the recipes for composing items and follows one request at a time from the tap to its
 * result. `OnSendSynthesisRequest` remembers the recipe in `m_composing` and shows the loading
 * view. `OnComposed`, `OnDepot` or `OnFailed` then ends the wait and clears it.
 */
#include "lobby/finance/ComposePage.h"

#include <algorithm>
#include <map>

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

using Result = Pv2::ComposeVitemResult;
using Velkor::NarrowString, Velkor::Sprintf;

namespace {

constexpr float kRowHeight = 210;

// clang-format off
const std::map<int, const char*> kFailures = {
    {Result::DepotFull,        "您的寶物空間不足\n請增加收納盒\n或販賣更多寶物後再試"},
    {Result::PeriodOver,       "已超過合成期限\n合成失敗"},
    {Result::MaterialsMissing, "合成材料未齊全\n無法進行合成"},
    {Result::Failed,           "合成失敗"},
    {Result::FailedForNow,     "合成失敗\n請稍後再試"},
};
// clang-format on

void ShowFailure(int code) {
    if (code == Result::Busy) return TellOfBusyServer();
    // Unknown codes are replaced by `Failed`, which is in the map, so `at` can't throw.
    TellPlayer(kFailures.at(kFailures.contains(code) ? code : Result::Failed));
}

// Falls back to a plain success message if the name that it needs isn't known yet.
std::string ResultText(const SynthesisItemData& recipe, bool isAlternative, int count) {
    const VitemManager& catalogue = *VitemManager::Instance();
    VitemInfo product, alternative;
    if (!catalogue.FindVitemInfo(recipe.itemA, product)) return "合成成功";
    if (!isAlternative) return Sprintf("合成成功\n\n恭喜您獲得「%s」Ｘ%d", NarrowString(product.name), count);
    if (!catalogue.FindVitemInfo(recipe.itemB, alternative)) return "合成成功";
    return Sprintf("合成%s\n\n恭喜您獲得「%s」Ｘ%d", VitemComposeCellEntry::OutcomeWord(product, alternative),
                   NarrowString(alternative.name), count);
}

}

bool ComposePage::Init(engine::Size size, std::shared_ptr<IInventoryClient> inventory) {
    m_inventory = std::move(inventory);
    SetContentSize(size);
    m_table = Table::Create(size, engine::ScrollDirection::Down);
    AddChild(m_table);
    return true;
}

void ComposePage::CreateComposeCellEntry() {
    std::vector<SynthesisItemData> recipes;
    m_inventory->GetSynthesisItemData(recipes);
    const engine::Size rowSize{ContentSize().width, engine::Screen::Points(kRowHeight)};
    m_entries.clear();
    for (const SynthesisItemData& recipe : recipes) {
        // A recipe is already over at the exact moment of its `endTime`.
        if (Velkor::DateTime::Now() >= recipe.endTime) continue;
        // The callback captures its own copy of the recipe, because `recipes` is gone when the
        // player taps.
        m_entries.push_back({recipe, m_inventory, {this, [this, recipe] { OnSendSynthesisRequest(recipe); }}, rowSize});
    }
    RefreshVitemComposeView();
}

// Moves recipes whose materials are complete to the front and keeps the order within both groups.
// If only B and D of A, B, C, D are complete, the result is B, D, A, C.
void ComposePage::OrderVitemComposeCellEntry() { std::ranges::stable_partition(m_entries, &VitemComposeCellEntry::HasMaterials); }

void ComposePage::RefreshVitemComposeView() {
    OrderVitemComposeCellEntry();
    m_table->SetEntries(m_entries);
}

void ComposePage::OnSendSynthesisRequest(const SynthesisItemData& recipe) {
    // If the request can't be sent, nothing is remembered and no loading view appears.
    if (!m_inventory->RequestCompose(recipe.recipeId)) return TellOfBusyServer();
    m_composing = recipe;
    m_loading.Begin(LoadingHold::Translucent);
}

void ComposePage::OnComposed(bool isAlternative, int count) {
    StopWaiting();
    // The exchange empties `m_composing`, so a result is announced only once, and not at all if
    // `OnDepot` has already ended the wait.
    if (const auto recipe = std::exchange(m_composing, std::nullopt)) TellPlayer(ResultText(*recipe, isAlternative, count));
    RefreshVitemComposeView();
}

void ComposePage::OnDepot() {
    // The order matters: the recipe is only cleared once composing is possible again. Until then
    // the wait goes on, though the rows are refreshed in either case.
    if (m_inventory->CanTrade({ItemTrade::Compose}) && std::exchange(m_composing, std::nullopt)) StopWaiting();
    RefreshVitemComposeView();
}

void ComposePage::OnFailed(int code) {
    StopWaiting();
    m_composing.reset();
    ShowFailure(code);
}

}
