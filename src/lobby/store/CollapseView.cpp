/*
 * Picks one product that suits a missing amount and offers it in a dialog. `FollowLogin` creates
 * the model that requests the product lists, and `updateAndroid` keeps that model working. `Show`
 * and `ShowWithDiamond` choose by price, then hand the product to `Offer`, which builds the nodes
 * and attaches the layer to the current stage. They adjust title or icon only afterwards, because
 * each offer builds its nodes anew. The buttons close the dialog before they act, and the same
 * instance serves the next offer.
 */
#include "lobby/store/CollapseView.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/input/Covers.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/Scene.h"
#include "lobby/store/DepositModelAndroid.h"
#include "models/missions/DepositFavorModel.h"
#include "ui/Sounds.h"
#include "ui/buttons/MouseSense.h"
#include "ui/layers/Boxes.h"
#include "ui/motion/SheetLoan.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {

using Pv2::PrizeKind, Pv2::ProductInfo;
using Velkor::Sprintf;

namespace {

// A double, so that the division in `FirstSufficient` keeps the fraction: 250 missing coins need a
// price of 2.5, and a product at 2 isn't enough.
constexpr double kCoinsPerDollar = 100;
constexpr float kTitleWidth = 580;
constexpr char kFont[] = "CommonResource/Collapse/CollapseNum.fnt";

// clang-format off
const ui::Rows kRows{"CommonResource/Collapse/", {
    {"shade",        ui::Fill,       "",                                       "",         ui::kCentre,    {.colour = ui::kBlack, .opacity = 200}},
    {"content",      ui::Node,       "",                                       "",         ui::kCentre,    {.box = {960, 520}}},
    {"",             ui::Picture,    "BGcover.png",                            "content",  ui::kCentre},
    {"",             ui::Picture,    "BGcover_money.png",                      "content",  {0.62f, 0.51f}},
    {"figure",       ui::Picture,    "",                                       "content",  {0.18f, 0.52f}},
    {"icon",         ui::Picture,    "iconImg.png",                            "content",  {},             {.anchor = ui::kRight}},
    {"title",        ui::Text,       "財產不足，立即補充GO！",                 "content",  {0.62f, 0.78f}, {.size = 40, .shadow = ui::kBlack}},
    {"amount",       ui::BitmapText, "300000",                                 "content",  {0.65f, 0.51f}, {.font = kFont, .scale = 1.6f}},
    {"buyRecharge",  ui::MenuItem,   "Collapse_PurchaseBtn_{Normal,Push}.png", "content",  {0.50f, 0.26f}, {.scale = 1.4f}},
    {"",             ui::Text,       "TWD$",                                   "buyRecharge", {0.30f, 0.55f}, {.shadow = ui::kBlack}},
    {"price",        ui::BitmapText, "3000",                                   "buyRecharge", {0.70f, 0.55f}, {.font = kFont, .scale = 0.8f}},
    {"moreRecharge", ui::MenuItem,   "Collapse_MoreBtn_{Normal,Push}.png",     "content",  {0.80f, 0.26f}},
    {"",             ui::Text,       "更多",                                   "moreRecharge", ui::kCentre, {.size = 30, .shadow = ui::kBlack}},
    {"closeRecharge", ui::MenuItem,  "/CommonResource/News/News_Close_{Normal,Selected}.png", "content", {0.98f, 0.96f}},
    {"note",         ui::Text,       "此項目不與其他儲值優惠併用。",           "content",  {0.32f, 0.02f}, {.anchor = ui::kRightBottom, .size = 20, .colour = ui::kRed, .outline = ui::kBlack}},
}};
// clang-format on

/// Returns the end of the list if no product is enough.
auto FirstSufficient(const std::vector<ProductInfo>& products, int neededAmount) {
    // This takes the first match in list order, so the result is the cheapest sufficient product
    // only if the list ascends by price.
    return std::ranges::find_if(products, [&](const ProductInfo& product) { return product.price >= neededAmount / kCoinsPerDollar; });
}

}

CollapseView* CollapseView::GetInstance() {
    if (!g_CollapseView) g_CollapseView = new CollapseView;
    return g_CollapseView;
}

CollapseView::CollapseView() {
    Layer::Init();
    SetName("quickRecharge");
    StopWheel(*this);
    engine::Covers::Add(*this);
    FollowLogin();
}

/// The products depend on the player, and every login has a user client of its own.
void CollapseView::FollowLogin() {
    const auto& userClient = UserApplication::sharedUserApplication()->GetUserClient();
    // An expired pointer locks to null, so a new client also counts as a change when the old one
    // is already gone. With the same client, the model and its lists stay.
    if (m_userClient.lock() == userClient) return;
    m_userClient = userClient;
    // The assignment destroys the model of the previous client before the lists are requested
    // through the new one.
    m_model = std::make_unique<DepositModelAndroid>(userClient);
    // The flags, true for money and false for diamonds, are the same ones that `Show` and
    // `ShowWithDiamond` pass when they read the lists.
    m_model->RequestProductList(PrizeKind::Money, true);
    m_model->RequestProductList(PrizeKind::Diamond, false);
}

// Defined here because the header only declares `DepositModelAndroid`, and destroying the
// `unique_ptr` needs the complete type.
CollapseView::~CollapseView() = default;

void CollapseView::updateAndroid(float) {
    // The login check comes first, so that `Process` runs on the model of the present client.
    FollowLogin();
    m_model->Process();
}

bool CollapseView::Show(int neededAmount, const std::string& title, bool showMore) {
    std::vector<ProductInfo> products;
    m_model->GetProductList(PrizeKind::Money, products, true);
    // Only products with this mark in their id take part in the quick offer. If none has it, no
    // dialog opens.
    std::erase_if(products, [](const ProductInfo& product) { return product.productId.find(".hide_") == std::string::npos; });
    if (products.empty()) return false;

    // Offer not the first product that is enough, but the next larger one, if there is one.
    const auto sufficient = FirstSufficient(products, neededAmount);
    // With prices 30, 100 and 300, a need of 2500 coins means a price of 25: 30 is enough, so 100
    // is offered. A need of 20000 means 200, where 300 is the last product and is offered itself.
    // A need of 50000 means 500, which no product reaches, so the last one is offered although it
    // doesn't cover the amount.
    if (!Offer(products.end() - sufficient > 1 ? sufficient[1] : products.back(), showMore)) return false;
    // An empty title keeps the text from `kRows`. A title from an earlier offer can't remain,
    // because `Offer` has just rebuilt the nodes.
    if (!title.empty()) m_view.Write("title", title);
    ShrinkToWidth(m_view.Node("title"), engine::Screen::Points(kTitleWidth));
    // The tag is written only once the offer is open, so a refused offer leaves the earlier value
    // in place.
    UserPreferences::Instance()->SetKeyAndInteger(kDepositTag, DEPOSIT_TAG_COINS);
    return true;
}

bool CollapseView::ShowWithDiamond(int neededAmount, bool showMore) {
    std::vector<ProductInfo> products;
    m_model->GetProductList(PrizeKind::Diamond, products, false);
    if (products.empty()) return false;

    // Unlike `Show`, this offers the first sufficient product itself, and the last one if none is
    // enough.
    const auto sufficient = FirstSufficient(products, neededAmount);
    ProductInfo product = sufficient == products.end() ? products.back() : *sufficient;
    product.productId = Sprintf("com.orvel.RORoz2diamond_%d", product.price);
    if (!Offer(product, showMore)) return false;
    SheetLoan sheet;
    sheet.Add("CommonResource/Deposit/Recharge.plist");
    // The rows start with the coin icon, so the diamond can replace it only after `Offer` has
    // built them.
    m_view.Picture("icon").SetPicture("RechargeDiamon4.png");
    m_view.Node("icon").SetScale(0.8f);
    UserPreferences::Instance()->SetKeyAndInteger(kDepositTag, DEPOSIT_TAG_DIAMONDS);
    return true;
}

bool CollapseView::Offer(const ProductInfo& product, bool showMore) {
    engine::Scene* const stage = MsgBoxMgr::GetInstance()->GetNowGameStage();
    // The refusal comes before `InitView`, so it leaves the present nodes and `m_productId`
    // untouched.
    if (IsAppleTest() || !stage) return false;
    InitView(showMore);
    m_productId = product.productId;
    m_view.Write("price", Sprintf("%.0f", product.price));
    // The unit is cut off: "300000ｉ幣" becomes "300000". If the name lacks the unit, `find` returns
    // `npos` and the whole name is shown.
    m_view.Write("amount", product.name.substr(0, product.name.find("ｉ幣")));
    const engine::Rect amount = m_view.Node("amount").BoundingBox();
    // The icon is anchored at its right edge, so it ends where the number begins. The box must be
    // measured after the text is written, because the width depends on the digits.
    m_view.Node("icon").SetPosition(amount.MinX(), amount.Centre().y);

    AddBelowBox(*stage, *this);
    SetTakesTouches(true);
    return true;
}

void CollapseView::InitView(bool showMore) {
    // The old nodes and the view that refers to them are dropped together. The handlers below have
    // to be connected each time, since `Build` creates new menu items.
    RemoveAllChildren();
    m_view = {};
    m_view.Build(*this, kRows);
    m_view.Picture("figure").SetPicture(Sprintf("CommonResource/RefillWheel/RefillWheel_Beauty%02d.png", Velkor::GenRandomUint(0, 1)));
    m_view.Show("moreRecharge", showMore);
    m_view.OnClick("buyRecharge", {this, &CollapseView::OnClickBuy});
    m_view.OnClick("moreRecharge", {this, &CollapseView::OnClickMore});
    m_view.OnClick("closeRecharge", {this, &CollapseView::OnClickClose});
}

void CollapseView::OnClickBuy() {
    // Closing clears the nodes but not `m_productId`, so the request that follows still knows the
    // product.
    OnClickClose();
    ReqPurchase();
}

void CollapseView::ReqPurchase() const {
    // A build that isn't released requests this fixed id, whatever product the dialog shows.
    Pv2::DepositFavorModel::Instance()->ReqProduct(IsReleased() ? m_productId : "android.test.purchased");
}

void CollapseView::OnClickMore() {
    OnClickClose();
    engine::Events::Send(LobbyEvent::kDeposit);
}

void CollapseView::OnClickClose() {
    // `g_CollapseView` keeps its value, so the next `GetInstance` returns this same object, with
    // its model and lists.
    RemoveAllChildren();
    m_view = {};
    RemoveFromParent();
    PlayClick();
}

bool CollapseView::Close() {
    // The layer has a parent just while the offer is open, so this serves as the open flag.
    if (!Parent()) return false;
    OnClickClose();
    return true;
}

void CollapseView::OnUserCancelPurchase() { MsgBoxMgr::GetInstance()->CloseTopBox(); }

void CollapseView::BuyProductComplete() {
    MsgBoxMgr::GetInstance()->CloseTopBox();
    OnClickClose();
}

}
