/*
 * Declares a widget that draws one picture, plain or as a nine-slice. Its own size comes from the
 * picture, or from the custom size if there is none.
 */
#pragma once
#include "engine/pictures/NineSlice.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ImageWidget : public Widget {
public:
    static ImageWidget* Create(const std::string& frameOrFile = {});
    ImageWidget();
    using Widget::Init;
    bool Init(const std::string& frameOrFile);
    bool SetPicture(const std::string& frameOrFile);
    // Returns false and doesn't update the size if the frame isn't accepted.
    bool SetPicture(SpriteFrame* frame);
    void SetSliced(bool on);  // draws the picture as a nine-slice; `SetContentSize` then sets the widget's size
    bool IsSliced() const { return m_picture->IsSliced(); }
    void SetMiddle(const Rect& middle);
    SpriteFrame* Frame() const;
    void CopyFrom(Widget* other) override;

protected:
    Widget* NewOfKind() const override;
    Size OwnSize() const override;
    void OnSizeChanged() override;

private:
    Strong<NineSlice> m_picture;
    // The size mode from before slicing, which `SetSliced(false)` restores.
    bool m_ignoredSize = true;
};

}
