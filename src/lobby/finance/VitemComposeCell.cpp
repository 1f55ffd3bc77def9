#include "lobby/finance/VitemComposeCell.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/widgets/LookItem.h"
#include "lobby/finance/ItemFrame.h"
#include "ui/Sounds.h"
#include "ui/View.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

using Velkor::NarrowString, Velkor::Sprintf;

namespace {

constexpr std::uint32_t kSure = 100;  // percent
constexpr engine::Rgb kPale{230, 230, 230};
constexpr engine::Vec2 kSlots[Pv2::kMostMaterials] = {{0.37f, 0.8f}, {0.65f, 0.8f}, {0.37f, 0.5f},
                                                      {0.65f, 0.5f}, {0.37f, 0.2f}, {0.65f, 0.2f}};

// clang-format off
const ui::Rows kRow{kLobbyGameFolder, {
    {"line",    ui::Picture,  "CommonUI_LobbyGame_Simple_Line.png",                       "",        {},              {.anchor = ui::kLeft}},
    {"name",    ui::Text,     "虛寶",                                                     "",        {0.11f, 0.68f},  {.anchor = ui::kLeft, .size = 28}},
    {"",        ui::Picture,  "/CommonResource/Finance/Icoin36X36.png",                   "",        {0.11f, 0.48f},  {.anchor = ui::kLeft}},
    {"price",   ui::Text,     "",                                                         "",        {0.15f, 0.48f},  {.anchor = ui::kLeft, .size = 30, .font = "Helvetica"}},
    {"until",   ui::Node,     "",                                                         "",        {0.015f, 0.2f},  {.anchor = ui::kLeft}},
    {"compose", ui::MenuItem, "CommonUI_LobbyGame_YellowBtn{Normal,Selected,Enable}.png", "",        {0.93f, 0.5f},   {.scale = 0.7f}},
    {"",        ui::Text,     "合成",                                                     "compose", {0.5f, 0.525f},  {.size = 32, .colour = ui::kBlack}},
}};

const ui::Rows kUntil{"", {
    {"",     ui::Text, "期限至", "", {0, 0.5f},      {.anchor = ui::kLeft, .size = 22, .colour = kPale}},
    {"date", ui::Text, "",       "", {0.29f, 0.47f}, {.anchor = ui::kLeft, .size = 22, .colour = ui::kYellow}},
    {"",     ui::Text, "日止",   "", {0.8f, 0.5f},   {.anchor = ui::kLeft, .size = 22, .colour = kPale}},
}};

const ui::Rows kMaterial{"", {
    {"name",  ui::Text, "", "", {1.1f, 0.68f}, {.anchor = ui::kLeft}},
    {"count", ui::Text, "", "", {1.1f, 0.31f}, {.anchor = ui::kLeft, .font = "Helvetica"}},
}};
// clang-format on

std::size_t UsedSlots(const SynthesisItemData& recipe) { return std::min<std::size_t>(recipe.materialCount, Pv2::kMostMaterials); }

}

bool VitemComposeCellEntry::HasMaterials() const {
    for (std::size_t slot = 0; slot < UsedSlots(recipe); ++slot) {
        if (VitemManager::Instance()->GetVitemCount(recipe.materialIds[slot]) < recipe.materialAmounts[slot]) return false;
    }
    return true;
}

bool VitemComposeCell::Init(const VitemComposeCellEntry& entry) {
    m_entry = entry;
    const SynthesisItemData& recipe = entry.recipe;
    SetContentSize(entry.m_cellSize);
    ui::View view;
    view.Build(*this, kRow);
    view.Node("line").SetScaleX(ContentSize().width / view.Node("line").ContentSize().width);
    view.Node("until").SetContentSize(ui::MakeText("期限至 2015-08-07d 日止", {.size = 22})->ContentSize());
    view.Build(view.Node("until"), kUntil);
    view.Write("date", recipe.endTime.ToDateString());

    ItemFrame* const frame = ItemFrame::AddTo(*this, ItemFrame::Big, {0.015f, 0.6f}, 3);
    frame->SetAnchor(ui::kLeft);
    frame->ShowItem(recipe.itemA, ItemFrame::Description);
    if (VitemInfo product; VitemManager::Instance()->FindVitemInfo(recipe.itemA, product)) {
        WriteItemName(view, NarrowString(product.name));
        view.Write("price", std::to_string(product.value));
    }

    m_hasMaterials = entry.HasMaterials();
    for (std::size_t slot = 0; slot < Pv2::kMostMaterials; ++slot) m_hasMaterials &= AddMaterial(slot);
    m_compose = &view.MenuItem("compose");
    m_compose->SetName(Sprintf("compose%d", recipe.recipeId));
    view.OnClick("compose", {this, &VitemComposeCell::OnSynBtnClick});
    WantFrames();
    OnFrame(0);
    return true;
}

void VitemComposeCell::OnFrame(float) { m_compose->SetEnabled(m_hasMaterials && m_entry.inventory->CanTrade({ItemTrade::Compose})); }

bool VitemComposeCell::AddMaterial(std::size_t slot) {
    const bool isRight = slot % 2 == 1;
    ItemFrame* const frame = ItemFrame::AddTo(*this, ItemFrame::Small, kSlots[slot], isRight ? 1 : 2);
    if (slot >= UsedSlots(m_entry.recipe)) return true;
    const std::uint32_t vitemId = m_entry.recipe.materialIds[slot];
    frame->ShowItem(vitemId, ItemFrame::Source);

    VitemInfo item;
    if (!VitemManager::Instance()->FindVitemInfo(vitemId, item)) return false;
    ui::View view;
    view.Build(*frame, kMaterial);
    WriteItemName(view, NarrowString(item.name));
    view.Write("count", Sprintf("%d/%d", VitemManager::Instance()->GetVitemCount(vitemId), m_entry.recipe.materialAmounts[slot]));
    return true;
}

void VitemComposeCell::OnSynBtnClick() const {
    PlayButtonSound();
    const SynthesisItemData& recipe = m_entry.recipe;
    const std::string name = NarrowString(recipe.name);
    const std::uint32_t rate = recipe.itemC;
    if (rate >= kSure) return AskPlayer(Sprintf("您確定合成「%s」嗎？", name), m_entry.onConfirmed);

    const VitemManager& catalogue = *VitemManager::Instance();
    VitemInfo product, alternative;
    if (!catalogue.FindVitemInfo(recipe.itemA, product) || !catalogue.FindVitemInfo(recipe.itemB, alternative))
        return TellPlayer("資料讀取異常！\n請關閉合成介面，重新操作一次。");
    const std::string question =
        Sprintf("合成成功 %d ％\n「%s」(%d ｉ幣)\n合成%s %d ％\n「%s」(%d ｉ幣)\n\n您確定要進行合成嗎？", rate, name, product.value,
                m_entry.OutcomeWord(product, alternative), kSure - rate, NarrowString(alternative.name), alternative.value);
    AskPlayer(question, m_entry.onConfirmed);
}

}
