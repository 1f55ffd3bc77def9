/*
 * Moves chat lines onto a banner. On each tick of the timer, the waiting lines are taken from the
 * chat client, given a prefix that depends on their type, and handed to `AddMessage`, which drops
 * a text without a keyword. `Init` must come first, because it creates the banner that
 * `AddMessage` writes to.
 */
#include "lobby/notices/BroadcastMgr.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "net/IChatClient.h"
#include "net/chat/ThemeChat.h"

namespace PvMobile {
namespace {

constexpr char kTimer[] = "BroadcastMgr::CheckNewMsgArrived";

const char* PrefixOf(Pv2::ChatType type) {
    return type == Pv2::ChatType::System ? "系統訊息：\n" : type == Pv2::ChatType::AdminAnnounce ? "GM公告：\n" : "";
}

}

bool BroadcastMgr::Init(std::shared_ptr<Pv2::IChatClient> chatClient) {
    m_chatClient = std::move(chatClient);
    const engine::Size visible = engine::Screen::VisibleSize();
    m_banner = FadeoutLayer::Create(static_cast<int>(visible.width), static_cast<int>(0.203f * visible.height));
    AddChild(m_banner);
    SetKeyword("維護,維修");
    return true;
}

void BroadcastMgr::SetKeyword(const std::string& list) {
    m_keywords.clear();
    std::istringstream pieces(list);
    // Empty pieces are skipped, because an empty keyword would be found in every text. "a,,b"
    // gives two keywords. An empty list gives none, and then no message passes.
    for (std::string piece; std::getline(pieces, piece, ',');) {
        if (!piece.empty()) m_keywords.push_back(piece);
    }
}

void BroadcastMgr::Start() { Every(kTimer, 1, {this, &BroadcastMgr::CheckNewMsgArrived}); }
void BroadcastMgr::Stop() { EndTimer(kTimer); }

void BroadcastMgr::CheckNewMsgArrived(float) {
    if (!m_chatClient) return;
    for (std::uint32_t left = m_chatClient->GetChatSize(); left > 0; --left) {
        Pv2::ThemeChat line;
        m_chatClient->GetChatMessage(line);
        if (!line.text.empty()) AddMessage(PrefixOf(line.type) + Velkor::NarrowString(line.text));
    }
}

void BroadcastMgr::AddMessage(std::string text) {
    // The prefix has already been added to a chat line, so it is searched too: the keyword "公告"
    // would let every GM announcement through.
    if (std::ranges::none_of(m_keywords, [&](const std::string& keyword) { return text.find(keyword) != text.npos; })) return;
    // This ends because the replacement doesn't contain `m_lineBreak`.
    for (std::size_t at; (at = text.find(m_lineBreak)) != text.npos;) text.replace(at, m_lineBreak.size(), "\n");
    std::printf("Broadcast: %s\n", text.c_str());
    m_banner->AddMessage(text);
}

}
