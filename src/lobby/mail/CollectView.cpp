#include "lobby/mail/CollectView.h"

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/settings/UserPreferences.h"
#include "engine/Loop.h"
#include "engine/widgets/Button.h"
#include "lobby/pages/MemberSite.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr float kTitleHeight = 60;

// clang-format off
const ui::Rows kRecordTitles{"CommonResource/CommonUI/LobbyGame/", {
    {"", ui::Text,    "獲得時間",                         "", {0.10f, 0.5f}, {.size = 28}},
    {"", ui::Text,    "道具名稱",                         "", {0.32f, 0.5f}, {.size = 28}},
    {"", ui::Text,    "獲得來源",                         "", {0.54f, 0.5f}, {.size = 28}},
    {"", ui::Text,    "領取時間",                         "", {0.81f, 0.5f}, {.size = 28}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.21f, 0.5f}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.43f, 0.5f}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.70f, 0.5f}},
}};
// clang-format on

}

CollectView::CollectView() : SwitchLayer("COLLECT_VIEW", LOBBY_LAYER_COLLECT) {}
CollectView::~CollectView() = default;

bool CollectView::Init(std::shared_ptr<IFinanceClient> financeClient) {
    m_financeClient = std::move(financeClient);
    return SwitchLayer::Init();
}

void CollectView::Create() {
    GetDynamicLayer()->RemoveAllChildren();
    m_tabBar = CommonLayerTab::create({.onBack = {this, &CollectView::OnCloseClick}, .onTab = {this, &CollectView::OnMenuTabClick}});
    m_tabBar->AddTab("信件", TAB_MAIL);
    m_tabBar->AddTab("領取紀錄", TAB_RECORDS);
    if (!UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest")) m_tabBar->AddTab("領獎中心", TAB_PRIZE_CENTRE);
    m_tabBar->GetMaskVisible(true);
    addChildDynamicLayer(m_tabBar);

    m_mailBox = MailBox::Create(m_tabBar->GetHeight());
    addChildDynamicLayer(m_mailBox);
    CreateRecordPage();
}

void CollectView::Destroy() {
    m_prizeCentre.Close();
    m_tabBar = nullptr;
    m_mailBox = nullptr;
}

void CollectView::CreateRecordPage() {
    const engine::Size visible = engine::Screen::VisibleSize();
    m_recordPage = Node::Create();
    m_recordPage->SetPosition(DisplayFix::Percent(ui::kLeftTop) - engine::Vec2{0, m_tabBar->GetHeight()});
    m_recordPage->SetVisible(false);
    addChildDynamicLayer(m_recordPage);

    Node* titles = ui::Make({"titles",
                             ui::NineSlice,
                             "CommonUI_LobbyGame_TitleBlock.png",
                             "",
                             {},
                             {.anchor = ui::kLeftTop, .box = {visible.width, kTitleHeight}}},
                            kRecordTitles.folder);
    ui::View().Build(*titles, kRecordTitles);
    m_recordPage->AddChild(titles);

    m_records = RecordTable::Create({visible.width, visible.height - m_tabBar->GetHeight() - kTitleHeight}, engine::ScrollDirection::Down);
    m_records->SetAnchor(ui::kLeftTop);
    m_records->SetY(-kTitleHeight);
    m_recordPage->AddChild(m_records);
}

void CollectView::RebuildAllAlreadyGotCellEntries() {
    std::vector<Pv2::PrizeItemContent> prizes;
    if (!m_financeClient || !m_financeClient->GetAlreadyGotVitemList(prizes)) TellPlayer("領取紀錄目前未開放");
    std::vector<AlreadyGotCellEntry> entries;
    for (const Pv2::PrizeItemContent& prize : prizes) entries.emplace_back(prize, prize.gotTime, m_financeClient);
    m_records->SetEntries(entries);
}

void CollectView::OnMenuTabClick(engine::Object* sender) {
    const auto* button = dynamic_cast<engine::Button*>(sender);
    if (!button || !IsAtRest()) return;
    PlayTabSound();
    SelectItem(button->Tag());
}

void CollectView::SelectItem(int tab) {
    if (!m_tabBar || !m_tabBar->GetTabByTag(tab)) return;
    m_tabBar->SelectButton(tab);
    m_mailBox->SetVisible(tab == TAB_MAIL);
    m_recordPage->SetVisible(tab == TAB_RECORDS);
    if (tab == TAB_PRIZE_CENTRE) {
        m_prizeCentre.Await();
        m_loginCode = LoginCode::Ask({this, &CollectView::ShowGetPrizeWeb});
        return;
    }
    m_loginCode.End();
    m_prizeCentre.Close();
    tab == TAB_MAIL ? m_mailBox->Refresh() : RebuildAllAlreadyGotCellEntries();
}

void CollectView::ShowGetPrizeWeb(const std::string& loginCode) {
    const std::string url = MemberPageAddress("PresentUrl", loginCode, "/Games/Mobile/Brisk/InGame/Prize/Action.aspx?sMode=2&mode=1");
    if (url.empty()) return SelectItem(TAB_MAIL);
    m_prizeCentre.Open(url, m_tabBar->GetHeight(), WebPage::kTabBarOverlap);
}

void CollectView::Update(float) {
    if (m_prizeCentre.IsGone()) SelectItem(TAB_MAIL);  // something, such as the back key, has closed the web page: its tab is empty
}

void CollectView::OnCloseClick() {
    if (!IsAtRest() || !m_mailBox || m_mailBox->IsBusy()) return;
    m_prizeCentre.Close();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

}
