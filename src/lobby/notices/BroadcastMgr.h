#pragma once
#include <memory>

#include "ui/layers/FadeoutLayer.h"

namespace Pv2 {
class IChatClient;
}

namespace PvMobile {

/// Shows messages of a room's chat on a banner that fades out, but only those that contain a keyword. By default, these are the ones about
/// maintenance.
class BroadcastMgr : public engine::Node {
public:
    static BroadcastMgr* Create(std::shared_ptr<Pv2::IChatClient> chatClient) { return engine::Make<BroadcastMgr>(std::move(chatClient)); }
    using Node::Init;
    bool Init(std::shared_ptr<Pv2::IChatClient> chatClient);

    void SetKeyword(const std::string& list);  // `list` contains the keywords, separated by commas
    void Start();                              // reads all waiting chat messages every second
    void Stop();
    void AddMessage(std::string text);

private:
    void CheckNewMsgArrived(float);

    engine::Strong<FadeoutLayer> m_banner;
    std::shared_ptr<Pv2::IChatClient> m_chatClient;
    std::vector<std::string> m_keywords;
    const std::string m_lineBreak = "。";
};

}
