#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/widgets/Widget.h"

namespace PvMobile {

/// The house in the corner of the main page. It is a toy that opens nothing: touches change its picture, and sometimes the house turns to
/// gold.
class HomeButton : public engine::Widget {
public:
    static HomeButton* Create() { return engine::Make<HomeButton>(); }
    bool Init() override;

private:
    enum State { Plain = 0, Second = 1, Gold = 2 };

    void ChangeHomeBtn(engine::Object* sender, engine::WidgetTouch touch);
    void ShowNextPicture();

    State m_state = Plain;  // the picture that the next touch shows, unless the house turns to gold
    engine::Strong<engine::Sprite> m_picture;
};

}
