#pragma once
#include <deque>

#include "engine/tree/Node.h"
#include "models/table/BroadcastModel.h"
#include "script/LuaRegistry.h"

namespace PvMobile {

/// The marquee. It flips into view, scrolls one message from right to left, and flips out. For the next message, its owner calls
/// `ShowBroadcastView` again.
class BroadcastView : public engine::Node, public Pv2::BroadcastModelCallbacks {
public:
    /// `gameId` must be the current `UserApplication::m_gameId`. Otherwise, the view never gets the platform's messages.
    static BroadcastView* Create(Pv2::BroadcastShowType showType, std::uint16_t gameId) {
        return engine::Make<BroadcastView>(showType, gameId);
    }
    using Node::Init;
    bool Init(Pv2::BroadcastShowType showType, std::uint16_t gameId);

    void OnRecvBroadcastInfo(const Pv2::BroadcastMessage& message) override;  // queues the message if it is meant for this view
    void SetBroadcastMessages(const Pv2::BroadcastMessage& message);          // queues the message even if it isn't meant for this view
    void ShowBroadcastView();                                                 // shows the next message, unless one is showing
    void ResetBroadcastView();                                                // ends the current message
    bool HasData() const { return m_hasData; }
    bool IsShowing() const { return m_showing; }

    void SetShowType(Pv2::BroadcastShowType showType) { m_showType = showType; }
    void ReCheckBroadcastType();  // after `SetShowType`: removes messages that aren't meant for the new type from the queue

    static bool CheckBroadcastType(Pv2::BroadcastShowType a, Pv2::BroadcastShowType b) { return (a & b) != 0; }
    static bool SortMessageOrder(const Pv2::BroadcastMessage& a, const Pv2::BroadcastMessage& b) { return a.priority > b.priority; }
    static engine::Rgb GetColor3B(Pv2::MsgColor colour);

private:
    void RegisterLua();
    void Remind(Pv2::MsgColor colour, const wchar_t* text);
    bool HasStandIn() const;
    void SetData();
    void ClearData();
    void Scroll();
    void FlipOut();

    std::uint16_t m_gameId = 0;
    Pv2::BroadcastShowType m_showType = 0;
    engine::Strong<engine::Node> m_background, m_clip, m_textRow;
    std::deque<Pv2::BroadcastMessage> m_queue;  // highest priority first
    bool m_hasData = false;                     // `m_textRow` contains a message
    bool m_showing = false;
    std::vector<LuaRegistration> m_luaNames;
};

}
