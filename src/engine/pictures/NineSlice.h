#pragma once
#include "engine/draw/Renderer.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/tree/Node.h"

namespace engine {

/// A picture whose corners keep their size while its middle stretches.
class NineSlice : public Node {
public:
    static NineSlice* Create(const std::string& frameOrFile);
    /// `middle` is the part that stretches, in pixels from the picture's top left. By default, it is the middle third.
    static NineSlice* Create(const std::string& frameOrFile, const Rect& middle);
    static NineSlice* Create(SpriteFrame* frame, const Rect& middle = {});
    NineSlice();
    bool Init(SpriteFrame* frame, const Rect& middle);
    using Node::Init;

    bool SetPicture(const std::string& frameOrFile);
    bool SetPicture(SpriteFrame* frame, const Rect& middle = {});
    SpriteFrame* Frame() const { return m_frame; }
    Size OriginalSize() const;
    Rect Middle() const { return m_middle; }
    void SetMiddle(const Rect& middle);
    void SetGrey(bool grey) { m_grey = grey; }
    void SetSliced(bool on) { m_sliced = on; }  // a picture that isn't sliced is stretched as a whole
    bool IsSliced() const { return m_sliced; }
    void SetFlipped(bool x, bool y);
    void CopyFrom(const NineSlice& other);  // copies what this class adds to `Node`; `Node::TakeFrom` copies the rest

protected:
    void Draw(Renderer& renderer) override;

private:
    Strong<SpriteFrame> m_frame;
    Rect m_middle;
    float m_pointsPerPixel = 1;
    bool m_grey = false, m_sliced = true, m_flipX = false, m_flipY = false;
};

}
