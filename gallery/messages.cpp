// The marquee, the nine kinds of notice, and the banner that announces maintenance. The app itself never shows this banner.
#include "app/gateway/UserApplication.h"
#include "gallery/Page.h"
#include "gallery/SignIn.h"
#include "lobby/notices/ActivityMessageView.h"
#include "lobby/notices/BroadcastMgr.h"
#include "lobby/notices/BroadcastView.h"
#include "net/IChatClient.h"
#include "net/IGameClient.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/Announcements.h"
#include "practice/Platform.h"

namespace gallery {
namespace {

using namespace PvMobile;
using engine::Node;
using Pv2::MsgColor;

// Fills two columns with one strip for each notice, then adds a marquee with a single message.
void ShowNotices(Node& page) {
    const ActivityMessageEntry notices[] = {
        {MESSAGE_TYPE_PRIZE_ACTIVITY, "打完十局十三支", "已完成"},
        {MESSAGE_TYPE_BOX_MISSION, "贏得一次全壘打", "+20 點"},
        {MESSAGE_TYPE_MISSION, "今日任務已更新"},
        {MESSAGE_TYPE_STAR, "您的明星已到期", "", "Lua/StarResource/packet301/PacketPreview301.png", 301},
        {MESSAGE_TYPE_EMOTICON, "您的表情已到期", "", "Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet1_1.png"},
        {MESSAGE_TYPE_ICOIN, "每日獎勵\n恭喜您獲得 1,000 ｉ幣！"},
        {MESSAGE_TYPE_DIAMOND, "恭喜您獲得 3 顆鑽石！"},
        {MESSAGE_TYPE_BOX, "有寶箱可以開啟了"},
        {MESSAGE_TYPE_GOLDEN_POINT, "獲得 5 點金點"},
    };
    ActivityMessage::Instance()->SetEnableShow(true);
    int index = 0;
    for (const ActivityMessageEntry& notice : notices) {
        // Create takes no entry, so each notice is handed to the shared ActivityMessage just
        // before its own view is made. Keep the two in this order.
        ActivityMessage::Instance()->AddMessage(notice);
        Node* strip = ActivityMessageView::Create();
        strip->SetScale(0.8f);
        // Even indices go left and odd ones right, with rows 95 apart. Index 8 is in row 4 of the
        // left column, at y = 160 - 380 = -220.
        Show(page, strip, {index % 2 ? 390.f : -160.f, 160 - 95.f * static_cast<float>(index / 2)});
        ++index;
    }

    auto* marquee = Show(page, BroadcastView::Create(Pv2::kShowAtTables, 0), {568, 70});
    // One message made of three pieces, each with its own colour.
    marquee->SetBroadcastMessages(
        {.units = {{MsgColor::White, L"恭喜 ", 26}, {MsgColor::Yellow, L"安娜", 26}, {MsgColor::Cyan, L" 贏得彩金！", 26}}});
    marquee->ShowBroadcastView();
}
const Page s_notices("Notices and marquee", ShowNotices, 3.2f);

// Each stage needs the one before: signing in, joining the game, opening the chat room, and
// receiving the messages. Only then is the banner created from that chat client.
void ShowMaintenance(Node& page) {
    constexpr GameClientId kGame{200};
    SignIn(page);
    UserApplication& user = *UserApplication::sharedUserApplication();
    user.Join(kGame, "Echo1", {1, 0, 0});
    // The chat client is asked for only after the game has been joined.
    Await([&] { return user.IsJoined(kGame); });

    const auto chat = user.GetGameClient(kGame)->RequireChatClient();
    chat->EnableChatroom();
    Platform().Run([](practice::Hub& hub) {
        practice::Proclaim(hub, "Echo1", L"祝大家好運");
        practice::Announce(hub, L"今晚十二點維護。請提早離桌", true);
    });
    // Two is one message from Proclaim and one from Announce. Change the number if another is sent
    // above.
    Await([&] { return chat->GetChatSize() == 2; });
    Show(page, BroadcastMgr::Create(chat), {})->Start();
}
// For a single picture the page runs 1.5 seconds after its first step, which gives the banner time
// to move.
const Page s_maintenance("Maintenance banner", ShowMaintenance, 1.5f);

}
}
