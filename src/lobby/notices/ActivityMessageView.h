#pragma once
#include "lobby/notices/ActivityMessage.h"
#include "script/LuaRegistry.h"
#include "ui/View.h"

namespace engine {
class ScriptValue;
}

namespace PvMobile {

/// The strip near the top of the screen that shows the waiting notices, one at a time. It sets its own position.
class ActivityMessageView : public engine::Node {
public:
    enum IconType { ICON_LEFT, ICON_RIGHT, ICON_BOTH };

    static ActivityMessageView* Create() { return engine::Make<ActivityMessageView>(); }
    ~ActivityMessageView() override;  // puts the notice that is being shown back into the queue
    bool Init() override;

    void AddMessageFromLua(const engine::ScriptValue& table);

protected:
    void OnFrame(float) override;

private:
    void RegisterLua();
    void InitView();
    void SetText();
    void SetIcons();
    void SetIcon(IconType which, float scale, const std::string& picture);
    void SetStar();
    void ShowMessage();
    void InterruptMessage();

    ui::View m_view;
    engine::Strong<engine::Node> m_strip, m_star;
    ActivityMessageEntry m_current;
    bool m_isInterrupted = false;  // the notice fades out, and is in the queue again
    LuaRegistration m_luaNode, m_luaFunction;
};

}
