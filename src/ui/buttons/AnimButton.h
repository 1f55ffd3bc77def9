#pragma once
#include "ui/buttons/ClickGate.h"
#include "ui/buttons/ExWidget.h"

namespace PvMobile {

/// A button whose looks are clips of a scene file: "1" normal, "2" hovered, "3" pressed or disabled.
class AnimButton : public ExWidget {
public:
    /// Null if the file is missing or broken.
    static AnimButton* Create(const std::string& sceneFile) { return engine::Make<AnimButton>(sceneFile); }
    static AnimButton* Create(engine::Node* view) { return view ? engine::Make<AnimButton>(view) : nullptr; }
    static AnimButton* GetView(engine::Node* root, std::string_view name) { return Wrap<AnimButton>(root, name); }
    using ExWidget::Init;
    virtual bool Init(const std::string& sceneFile);

    const std::string& getCSBFile() const { return m_sceneFile; }
    void setCSBFile(const std::string& sceneFile) { m_sceneFile = sceneFile; }
    void SetDefaultState();  // from now on, each new state plays its clip

    // `runAnim` and `goToFrame` replace the animation that is playing.
    void runAnim(const std::string& name, bool loop, engine::Callback<void()> callback = {});
    void goToFrame(int frame);  // shows this frame and stops there

    void SetEnabled(bool on) override;

protected:
    void Released() override;

private:
    std::string m_sceneFile;
    ClickGate m_clicks{400};
};

}
