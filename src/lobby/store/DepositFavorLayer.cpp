/*
 * Presents the special offer, counts down its remaining time and starts the purchase. `Init`
 * builds the view from two tables and then registers the page for store callbacks. `ShowOffer`
 * notes the product id of the offer it displays, and `IsOver` compares that id with the model's
 * present offer, besides checking permission and time. `Update` sends `kSwitchLayer` as soon as
 * the offer is over, and a confirmed close sends the same event, so both ways out meet there.
 */
#include "lobby/store/DepositFavorLayer.h"

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "lobby/store/AppStoreProvider.h"
#include "lobby/store/FavorTime.h"
#include "models/PokerServiceManager.h"
#include "models/player/TitleSystemModel.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/SheetLoan.h"

namespace PvMobile {

using namespace engine;
using Pv2::DepositFavorModel;
using Velkor::Sprintf;

namespace {

const std::string kFolder = "CommonResource/Activity/Sale/";
constexpr char kBigFont[] = "CommonResource/BMFont/DepositFavor_BigNumber.fnt";
constexpr char kDiscountFont[] = "CommonResource/BMFont/DepositFavor_DiscountNumber.fnt";
constexpr Size kPanelSize{968, 666};
constexpr Vec2 kCoinSource{0.5f, 0.5f};
constexpr float kFlight = 0.3f, kBetweenCoins = 0.15f;
// These must match the names in `kPanel`. Their order is the order in which the coins fly.
constexpr const char* kCoins[] = {"coin0", "coin1", "coin2", "coin3"};

// clang-format off
const ui::Rows kGround{kFolder, {
    {"shade",  ui::Fill,    "",            "",      ui::kCentre, {.colour = ui::kBlack, .opacity = 170}},
    {"panel",  ui::Node,    "",            "",      ui::kCentre, {.box = kPanelSize}},
    {"ground", ui::Picture, "Sale_Bg.png", "panel", ui::kCentre},
    {"closeOffer", ui::MenuItem, "/CommonResource/CommonUI/CommonUI_Back_{Normal,Selected}.png", "", ui::kLeftTop, {.anchor = ui::kLeftTop, .offset = {8, -8}}},
}};

// Names without a folder are frames of the offer's sheet.
const ui::Rows kPanel{"", {
    {"centre",   ui::Picture,    "Sale_Center_Bg.png",         "",       {0.62f, 0.52f}},
    {"figure",   ui::Picture,    "",                           "",       {}, {.anchor = ui::kLeftBottom}},
    {"ribbon",   ui::Picture,    "Sale_Ribbon.png",            "",       {0.50f, 0.89f}},
    {"",         ui::Text,       "限時優惠",                   "ribbon", {0.50f, 0.55f}, {.size = 46, .shadow = ui::kBlack}},
    {"",         ui::Picture,    "Sale_Box.png",               "",       {0.47f, 0.70f}},
    {"price",    ui::BitmapText, "",                           "",       {0.65f, 0.70f}, {.font = kBigFont}},
    {"",         ui::Picture,    "Sale_Icoin.png",             "",       {0.47f, 0.575f}, {.scale = 0.7f}},
    {"base",     ui::BitmapText, "",                           "",       {0.65f, 0.575f}, {.font = kBigFont, .scale = 0.7f}},
    {"strike",   ui::Picture,    "Sale_Splitter.png",          "base",   ui::kCentre, {.rotation = -6}},
    {"",         ui::Picture,    "Sale_Icoin.png",             "",       {0.44f, 0.45f}},
    {"total",    ui::BitmapText, "",                           "",       {0.66f, 0.45f}, {.font = kBigFont, .scale = 1.35f}},
    {"timeBar",  ui::Picture,    "Sale_Time_Bg.png",           "",       {0.62f, 0.32f}},
    {"clock",    ui::Picture,    "CommonResource/ContestPanel/ContestPanel_Clock.png",    "timeBar", {0.13f, 0.5f}},
    {"hand",     ui::Picture,    "CommonResource/ContestPanel/ContestPanel_ClockPin.png", "clock",   ui::kCentre},
    {"timeLeft", ui::Text,       "",                           "timeBar", {0.58f, 0.5f}, {.size = 32}},
    {"coin0",    ui::Picture,    "Sale_Icoin_Single.png",      "",       {0.93f, 0.36f}, {.scale = 0.8f}},
    {"coin1",    ui::Picture,    "Sale_Icoin_Single.png",      "",       {0.86f, 0.20f}, {.scale = 1.2f}},
    {"coin2",    ui::Picture,    "Sale_Icoin_Single.png",      "",       {0.76f, 0.14f}, {.scale = 0.7f}},
    {"coin3",    ui::Picture,    "Sale_Icoin_Single.png",      "",       {0.12f, 0.85f}, {.scale = 0.9f}},
    {"badge",    ui::Picture,    "Sale.png",                   "",       {0.889f, 0.80f}, {.scale = 1.3f}},
    {"bonus",    ui::BitmapText, "",                           "badge",  ui::kCentre, {.font = kDiscountFont}},
    {"note",     ui::NineSlice,  "CommonResource/Activity/BoxMission/BoxMission_Award_Bg.png", "", {0.194f, 0.17f}, {.box = {265, 120}}},
    {"",         ui::Text,       "儲值後要在本遊戲領取，才能得到優惠喔！", "note", ui::kCentre, {.size = 22, .box = {245, 0}}},
    {"buyOffer", ui::MenuItem,   "Sale_Buy_{Normal,Push}.png", "",       {0.50f, 0.14f}},
}};
// clang-format on

/// Returns an animation: the node flies from a point in the panel to its present position, and grows to its present size.
Action* FlyIn(Node& node, float delay, float fromScale) {
    // The flight must be created before the lines below change the node, since it takes the
    // present position and scale as its targets.
    Action* const flight = Together({EaseOut(MoveTo(kFlight, node.Position())), ScaleTo(kFlight, node.Scale())});
    node.SetPosition(DisplayFix::Percent(node.Parent(), kCoinSource));
    node.SetScale(fromScale);
    // Hidden until its delay is over. Otherwise the waiting nodes would be seen as a small heap in
    // the middle of the panel.
    node.SetVisible(false);
    return Sequence({Delay(delay), ShowNode(), flight});
}

}

DepositFavorLayer::DepositFavorLayer()
    : SwitchLayer("DepositFavorLayer", LOBBY_LAYER_DEPOSITFAVOR), TracingStoreCallbacks("DepositFavorLayer") {}

bool DepositFavorLayer::Init(const DepositFavorPic& picture) {
    if (!SwitchLayer::Init()) return false;
    InitView(picture);
    // Registered last, so a page whose base fails to initialise never gets among the callbacks.
    AppStoreProvider::AddStoreCallback(this);
    return true;
}

void DepositFavorLayer::InitView(const DepositFavorPic& picture) {
    SheetLoan sheet;
    // The sheet must be added before `kPanel` is built, because the rows there look up its frames
    // by name.
    sheet.Add(kFolder + "DepositFavor-hd.plist");
    m_view.Build(*GetDynamicLayer(), kGround);
    Node& panel = m_view.Node("panel");
    // Rows of `kPanel` that name no parent go under the node passed here, so their fractions refer
    // to the panel and not to the screen.
    m_view.Build(panel, kPanel);

    Sprite& figure = m_view.Picture("figure");
    figure.SetPicture(picture.picture);
    figure.SetPosition(DisplayFix::Percent(&panel, picture.position));
    figure.SetScale(picture.scale);
    // Half a turn per second, so a full turn takes two. The hand is decoration and doesn't follow
    // the remaining time.
    m_view.Node("hand").RunAction(Forever(RotateBy(1, 180)));
    m_view.OnClick("closeOffer", {this, &DepositFavorLayer::OnBtnCloseClick});
    m_view.OnClick("buyOffer", {this, &DepositFavorLayer::ReqPurchase});

    ShowOffer();
    ShowDepositFavorAnimation();
    const auto titles = Pv2::PokerServiceManager::Instance()->GetTitleSystemModel();
    // The VIP look comes last, because it replaces the figure's picture, scale and position set
    // above. Without a title model, the normal look stays.
    if (titles && titles->IsTitleVip()) UpdateStyle(STYLE_VIP);
}

void DepositFavorLayer::ShowOffer() {
    const Pv2::PlayerFavorDetailData& offer = DepositFavorModel::Instance()->GetPlayerFavorDetailData();
    // The id must be stored before the call to `IsOver` at the end, which compares it with the
    // model.
    m_productId = offer.productId;
    Velkor::Trace::WriteInfo("Purchase:[%s]", m_productId);
    // In 64 bits the percentage below can't overflow: a bonus of 30,000,000 times 100 is
    // 3,000,000,000, more than a 32-bit int holds.
    const std::int64_t base = offer.baseAmount, bonus = offer.bonusAmount;
    m_view.Write("price", Sprintf("NT %d", offer.price));
    m_view.Write("base", Sprintf("%d", base));
    m_view.Write("total", Sprintf("%d", base + bonus));
    // The percentage is rounded down: a base of 3000 with a bonus of 1000 gives +33%. A base of 0
    // shows +0%, which avoids a division by zero.
    m_view.Write("bonus", Sprintf("+%d%%", base == 0 ? 0 : bonus * 100 / base));
    // The new text has changed the size of the base amount, so the line through it has to be
    // centred again.
    m_view.Node("strike").SetPosition(DisplayFix::Center(&m_view.Node("base")));
    // If the offer is already over, the time stays blank, and the next `Update` asks for the page
    // to be closed.
    if (!IsOver()) RefreshRemainingSeconds();
}

void DepositFavorLayer::UpdateStyle(StyleType style) {
    // `STYLE_NORMAL` changes nothing, so it doesn't undo an earlier VIP look.
    if (style != STYLE_VIP) return;
    m_view.Picture("ground").SetPicture(kFolder + "Sale_Bg_Vip.png");
    m_view.Picture("centre").SetPicture(kFolder + "Sale_Center_Bg_Vip.png");
    Sprite& figure = m_view.Picture("figure");
    figure.SetPicture("CommonResource/DepositFavor/DepositFavor_Beauty_Vip.png");
    figure.SetFlipped(true, false);
    // `InitView` took scale and position from the other picture, and the row anchors the figure at
    // its lower left corner. All three are replaced to put this picture in the centre of the
    // panel.
    figure.SetScale(1);
    figure.SetAnchor(ui::kCentre);
    figure.SetPosition(DisplayFix::Center(figure.Parent()));
}

void DepositFavorLayer::ShowDepositFavorAnimation() {
    // The coins start at 0, 0.15, 0.3 and 0.45 seconds, and the badge follows at 0.6. A flight
    // takes 0.3 seconds, so each one begins while the one before is halfway.
    float delay = 0;
    for (const char* name : kCoins) {
        Node& coin = m_view.Node(name);
        coin.RunAction(FlyIn(coin, delay, 0.2f));
        delay += kBetweenCoins;
    }
    Node& badge = m_view.Node("badge");
    // The pulse waits for the end of the flight, because both animate the scale of the badge and
    // would disturb each other.
    badge.RunAction(Sequence({FlyIn(badge, delay, 0.1f), Call({this, &DepositFavorLayer::RunDiscountAnimate})}));
}

void DepositFavorLayer::RunDiscountAnimate() {
    // The targets are absolute, not factors of the row's scale. The badge therefore shrinks from
    // 1.3 to 1.1 in the first step, and from then on swings between 0.9 and 1.1, with 1.2 seconds
    // for a round.
    m_view.Node("badge").RunAction(
        Forever(Sequence({EaseOut(ScaleTo(0.4f, 1.1f)), EaseIn(ScaleTo(0.4f, 0.9f)), EaseIn(ScaleTo(0.4f, 1))})));
}

// Also true if the next offer has already arrived, because the player hasn't seen its price.
bool DepositFavorLayer::IsOver() const {
    const DepositFavorModel& model = *DepositFavorModel::Instance();
    // The model is asked afresh on each call, so a change shows at the next `Update` without any
    // notice to the page.
    return !model.IsAllow() || IsFavorTimeUp() || model.GetPlayerFavorDetailData().productId != m_productId;
}

void DepositFavorLayer::Update(float) {
    // The function returns with the event, so the time text isn't written again for an offer that
    // is over.
    if (IsOver()) return Events::Send(LobbyEvent::kSwitchLayer, this);
    RefreshRemainingSeconds();
}

void DepositFavorLayer::RefreshRemainingSeconds() { m_view.Write("timeLeft", FavorTimeText("%02d分 %02d秒")); }

void DepositFavorLayer::ReqPurchase() {
    // The offer can end between the last `Update` and the tap, so it is checked again. The result
    // is kept so that `OnBtnCloseClick` can end the request.
    if (!IsOver()) m_loginCode = DepositFavorModel::Instance()->ReqPurchase({this, &DepositFavorLayer::TellNoResponse});
}

void DepositFavorLayer::TellNoResponse() {
    // The top box has to go before the message is shown. In the reverse order, this call could
    // close the message itself.
    MsgBoxMgr::GetInstance()->CloseTopBox();
    TellPlayer("購買服務無回應，請稍候再試。");
}

void DepositFavorLayer::BuyProductComplete() {
    TracingStoreCallbacks::BuyProductComplete();
    // Only the box is closed here. The page stays until `Update` finds that the offer is over.
    MsgBoxMgr::GetInstance()->CloseTopBox();
}

void DepositFavorLayer::OnBtnCloseClick() {
    // Once the player has confirmed, further taps don't bring the question back while the page is
    // leaving.
    if (!IsAtRest() || m_isCloseConfirmed) return;
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    m_loginCode.End();  // otherwise the host's store could open, and cover the question
    AskPlayer("離開後無法享有此儲值優惠，確定要離開嗎？", {this, &DepositFavorLayer::OnConfirmCloseClick});
}

void DepositFavorLayer::OnConfirmCloseClick() {
    // Set before the event is sent, so the guard in `OnBtnCloseClick` already holds while the
    // event is handled.
    m_isCloseConfirmed = true;
    PlayClick();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
