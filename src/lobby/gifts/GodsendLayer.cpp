#include "lobby/gifts/GodsendLayer.h"

#include <algorithm>

#include "app/names/SharedNames.h"
#include "app/settings/ConfigReader.h"
#include "app/web/WebSprite.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/widgets/LookItem.h"
#include "lobby/gifts/GodsendMenu.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "ui/Sounds.h"
#include "ui/WebPicture.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/BasePanel.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using namespace engine;

constexpr std::uint32_t kLongestWait = 3000;
constexpr float kPrizeBoxScale = 0.8f, kDescriptionMargin = 30, kDescriptionHeight = 70;
constexpr const char* kSequences[] = {"", "appear", "enlarge", "disappear", "", "light", "narrow", "showMoney", ""};  // by step

// clang-format off
const ui::Rows kGift{"CommonResource/Godsend/", {
    {"",            ui::Fill,       "",                         "",         ui::kCentre,    {.colour = ui::kBlack, .opacity = 140}},
    {"giftCard",    ui::Mirrored,   "Godsend_Bg.png",           "",         ui::kCentre},
    {"picture",     ui::WebPicture, "Godsend_Gift.png",         "giftCard", {0.5f, 0.565f}, {.box = {335, 200}}},
    {"description", ui::Text,       "",                         "giftCard", {0.5f, 0.2f},   {.size = 34, .colour = {51, 0, 0}, .align = AlignX::Centre}},
    {"prizeBox",    ui::Picture,    "Godsend_PrizeDesc_Bg.png", "giftCard", {0.5f, 0.31f},  {.scale = kPrizeBoxScale}},
    {"prize",       ui::Text,       "",                         "giftCard", {0.5f, 0.31f},  {.size = 32, .shadow = ui::kBlack, .shadowOffset = {2, -2}}},
    {"",            ui::Picture,    "Godsend_Title.png",        "giftCard", {0.49f, 0.864f}},
    {"claimGift",   ui::MenuItem,   "Godsend_Btn_{Normal,Down}.png", "giftCard", {0.5f, 0.08f}},
    {"waiting",     ui::Picture,    "/CommonResource/Avatar/AvatarLoading.png", "", ui::kCentre, {.z = 2, .hidden = true}},
}};
// clang-format on

}

GodsendLayer::GodsendLayer() : PopoverLayer(LOBBY_LAYER_GOD_SEND) {}
GodsendLayer::~GodsendLayer() = default;

bool GodsendLayer::Init(Node& host) {
    m_model = Pv2::PokerServiceManager::Instance()->GetGodsendModel();
    if (!m_model) return false;
    SetVisible(false);
    m_view.Build(*this, kGift);
    m_view.OnClick("claimGift", {this, &GodsendLayer::OnBtnRecvGift});
    m_animation = AnimationCreater::GetFlick("CommonResource/Godsend/Godsend_Animation.flick");
    if (m_animation) {
        m_animation->SetAnchor(ui::kCentre);
        m_animation->SetPosition(DisplayFix::Percent({0.514f, 0.532f}));
        AddChild(m_animation, 1);
    }

    TouchListener* touches = TouchListener::Create();
    touches->swallows = touches->staysWithNode = true;
    touches->began = {this, [this] { return IsWholeChainVisible(); }};
    touches->ended = {this, &GodsendLayer::OnTouchEnded};
    Input::Add(touches, this);
    m_onResult = Events::Listen(kGodsendGiftResult, {this, &GodsendLayer::OnRecvGiftResult});
    m_onTimeUp = Events::Listen(kGodsendGiftTimeUp, {this, [this] { SetGodsendLayer(false); }});
    host.AddChild(this, 10);
    return true;
}

// --- Showing and hiding

void GodsendLayer::RunShow() {
    if (!m_model->IsRecvGiftNotice()) return;
    ShowGift(m_model->GetGiftInfo());
    SetGodsendLayer(true);
    m_view.Hide("giftCard");
    m_view.MenuItem("claimGift").SetEnabled(false);
    UpdateAnimation(APPEAR);
}

void GodsendLayer::ShowGift(const Pv2::GiftInfo& gift) {
    const std::string pattern = ConfigReader::Instance()->GetConfigData("CDNUrl") + "rd2/Common/Godsend/%s.png";
    ui::LoadWebPicture(m_view.WebPicture("picture"), {"", pattern.c_str(), "Godsend"}, gift.image);

    std::string prize = Pv2::Poker::PokerCommon::GetCommonAwardString(gift.prizeCode, gift.prizeName, gift.count);
    std::ranges::replace(prize, '\n', ' ');  // the box holds one line
    m_view.Write("prize", prize);
    Node& box = m_view.Node("prizeBox");
    const float room = box.ContentSize().width * kPrizeBoxScale, wanted = m_view.Node("prize").ContentSize().width;
    ShrinkToWidth(m_view.Node("prize"), room);
    box.SetScaleX(std::min(room, wanted + 2 * kDescriptionMargin) / box.ContentSize().width);

    m_view.Write("description", Velkor::NarrowString(gift.description));
    Node& description = m_view.Node("description");
    ShrinkWithMargin(description, m_view.Node("giftCard").ContentSize().width - kDescriptionMargin);
    const float height = description.ContentSize().height, most = Screen::Points(kDescriptionHeight);
    if (height > most) description.SetScale(std::min(description.Scale(), most / (height + 10)));
}

void GodsendLayer::SetGodsendLayer(bool show) {
    if (!show && !IsVisible()) return;
    MsgBoxMgr::GetInstance()->setDelayShow(show);
    if (show) return Show();
    EndWait();
    if (m_animation) m_animation->Stop();
    Hide();
}

void GodsendLayer::OnExit() {
    if (IsVisible()) MsgBoxMgr::GetInstance()->setDelayShow(false);
}

void GodsendLayer::UpdateAnimation(int step) {
    if (step == ENLARGE) PlaySound(SoundFile("CommonResource/Sound/RefillWheel/SoundSpecial.mp3"));
    if (step == SHOW_MONEY) PlaySound(SoundFile("CommonResource/Sound/Slot/SlotWin.mp3"));
    if (step == DISAPPEAR || step == NARROW) m_view.Show("giftCard", step == DISAPPEAR);
    const bool rests = step == WAIT_FOR_PLAYER || step == OVER;
    if (m_animation) m_animation->SetVisible(!rests);
    if (step == WAIT_FOR_PLAYER) return m_view.MenuItem("claimGift").SetEnabled(true);
    if (step == OVER) return SetGodsendLayer(false);

    if (!m_animation || !m_animation->PlaySequence(kSequences[step], false)) return UpdateAnimation(step + 1);
    m_animation->OnFinished({this, [this, step] { UpdateAnimation(step + 1); }});
}

// --- The claim

void GodsendLayer::OnTouchEnded(const Touch& touch) {
    if (!m_view.MenuItem("claimGift").IsEnabled() || !BasePanel::IsTouched(&m_view.Node("giftCard"), touch.location)) return;
    Velkor::Trace::WriteInfo("  onTouchEnded ");
    OnBtnRecvGift();
}

void GodsendLayer::OnBtnRecvGift() {
    m_model->RequestRecvGift();
    m_view.MenuItem("claimGift").SetEnabled(false);
    m_answerDue.Start(kLongestWait);
    m_view.Show("waiting");
    m_view.Node("waiting").RunAction(Forever(RotateBy(1, 360)));
}

void GodsendLayer::EndWait() {
    m_answerDue.Stop();
    m_view.Node("waiting").StopAllActions();
    m_view.Hide("waiting");
}

void GodsendLayer::MainProcess() {
    if (!m_answerDue.IsDue()) return;
    Velkor::Trace::WriteInfo(" wait server gift time up ");
    SetGodsendLayer(false);
}

void GodsendLayer::OnRecvGiftResult() {
    EndWait();
    const int result = m_model->GetResult();
    if (result == Pv2::GIFT_GIVEN) return IsVisible() ? UpdateAnimation(LIGHT) : void();
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    TellPlayer(result == Pv2::GIFT_EXPIRED ? "禮物已過期。" : "伺服器忙線中，請稍後再試。", {this, [this] { SetGodsendLayer(false); }});
}

}
