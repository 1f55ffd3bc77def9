/*
 * Lays out one row of product tiles and turns a tap on a tile into a noted choice. `Init` sets the
 * size of the row, and `InitProductList` computes the places of the tiles from it, so `Init` has
 * to run first. Each tile carries its own copy of its product, which a tap stores in the row
 * together with the type for others to read.
 */
#include "lobby/store/DepositCell.h"

#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "lobby/menus/Bars.h"
#include "ui/View.h"

namespace PvMobile {

using engine::Screen;
using Velkor::Sprintf;

namespace {

const std::string kFolder = "CommonResource/Deposit/";
// Two rows take 88% of that area, which leaves room for the top of a third.
constexpr float kRowShare = 0.44f;  // height of a row, as a fraction of the screen below the top bar
constexpr engine::Rgb kRim{90, 45, 10};
constexpr int kLastCoinPicture = 14, kLastDiamondPicture = 10;

/// Returns a picture of coins or diamonds. The later the product comes in the list, the more of them the picture shows, up to the last
/// picture.
std::string PictureOf(Pv2::PrizeKind kind, int number) {
    // Number 12 gives diamond picture 10 but coin picture 12, because the two series end at
    // different numbers.
    if (kind == Pv2::PrizeKind::Diamond) return Sprintf("IMG_DEPOSIT_DIAMOND_%02d.png", std::min(number, kLastDiamondPicture));
    return Sprintf("IMG_DEPOSIT_ICOIN_%02d.png", std::min(number, kLastCoinPicture));
}

engine::LookItem* MakeTile(const Pv2::ProductInfo& product, int number) {
    auto* tile = engine::LookItem::CreateFromFiles(kFolder + "IMG_DEPOSIT_ITEM_BG.png", kFolder + "IMG_DEPOSIT_ITEM_BG.png");
    // Both states use the same file, so this slight tint is what shows the press.
    if (engine::Node* pressed = tile->Pressed()) pressed->SetColour({250, 250, 250});
    tile->SetName("product" + std::to_string(number));
    ui::View view;
    // clang-format off
    view.Build(*tile, {kFolder, {
        {"heap",        ui::Picture, PictureOf(product.kind, number), "", {0.50f, 0.52f},  {.scale = 0.9f}},
        {"price",       ui::Text,    "",                              "", {0.50f, 0.135f}, {.size = 26, .colour = ui::kBlack}},
        {"name",        ui::Text,    "",                              "", {0.05f, 0.90f},  {.anchor = ui::kLeft, .outline = kRim, .shadow = ui::kBlack}},
        {"description", ui::Text,    "",                              "", {0.05f, 0.79f},  {.anchor = ui::kLeft, .size = 16, .colour = ui::kYellow, .outline = kRim, .shadow = ui::kBlack}},
    }});
    // clang-format on
    view.Write("price", Sprintf("%s$ %d", product.currencyId, static_cast<int>(product.price)));
    view.Write("name", product.name);
    view.Write("description", product.description);
    return tile;
}

}

bool DepositCell::Init() {
    const float bar = GetTopBgHeight();
    // With a screen 720 high and a bar of 80, a row is 0.44 * 640 = 281.6 high.
    SetContentSize({Screen::VisibleSize().width, kRowShare * (Screen::VisibleSize().height - bar)});
    return BaseCell::Init();
}

void DepositCell::InitProductList(std::span<const Pv2::ProductInfo> products, int rowIndex) {
    auto* menu = engine::Menu::Create();
    AddChild(menu);
    int place = 0;
    for (const Pv2::ProductInfo& product : products) {
        // The number counts through the whole list, from 0: place 1 in row 2 is 1 + 2 * 4 = 9. It
        // selects the picture and the name of the tile.
        engine::LookItem* const tile = MakeTile(product, place + rowIndex * static_cast<int>(kProductsPerRow));
        const float width = tile->ContentSize().width;
        // The free width is split into five equal gaps. A row 1280 wide with tiles of 280 has gaps
        // of 32, and place 1 has its centre at 32 + 312 + 140 = 484. The divisor doesn't depend on
        // the number of products, so a shorter row keeps the same columns.
        const float gap = (ContentSize().width - kProductsPerRow * width) / (kProductsPerRow + 1);
        tile->SetPosition(gap + (gap + width) * static_cast<float>(place) + width / 2, ContentSize().height / 2);
        tile->SetTag(place++);
        // The product is captured by value, because the span doesn't own the elements and a tap
        // comes long after this call.
        tile->OnClick({this, [this, product] { OnMenuItemClick(product); }});
        menu->AddChild(tile);
    }
}

void DepositCell::OnMenuItemClick(const Pv2::ProductInfo& product) {
    setProductInfo(product);
    // Nothing in this class sets the type back to `NOTHING_CHOSEN`. That is left to callers of
    // `setType`.
    setType(PRODUCT_CHOSEN);
}

}
