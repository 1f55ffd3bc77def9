#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// A part of a texture that is shown as one picture. The texture can be a sheet, which holds several pictures.
class SpriteFrame : public Object {
public:
    static SpriteFrame* Create(Texture* texture, const Rect& pixels, bool turned = false);
    static SpriteFrame* Create(Texture* texture, const Rect& pixels, bool turned, Vec2 offset, Size fullSize);
    static SpriteFrame* Whole(Texture* texture);  // a frame that is always as large as the texture; null if `texture` is null

    Texture* GetTexture() const { return m_texture; }
    Rect Pixels() const;                        // place in the texture, from the top left; the size is that of the upright picture
    bool IsTurned() const { return m_turned; }  // true if the texture holds the picture rotated by 90° clockwise
    Vec2 Offset() const { return m_offset; }    // from the full picture's centre to the trimmed piece's centre, in pixels, y up
    Size FullSize() const { return m_whole ? Pixels().size : m_fullSize; }  // pixels
    const std::string& Name() const { return m_name; }

private:
    friend class SpriteFrames;
    Strong<Texture> m_texture;
    Rect m_pixels;
    bool m_turned = false, m_whole = false;
    Vec2 m_offset;
    Size m_fullSize;
    std::string m_name;
};

/// The frames of all sheets, by name. A sheet is a picture file, with an XML property list that says where its frames are.
class SpriteFrames {
public:
    /// By default, the sheet's picture is the one that the list names, or else the ".png" with the name of the list.
    static bool AddSheet(const std::string& list);
    static bool AddSheet(const std::string& list, const std::string& picture);
    static bool HasSheet(const std::string& list);
    static void RemoveSheet(const std::string& list);  // sprites that show its frames keep them
    static SpriteFrame* Find(const std::string& name);
    static SpriteFrame* Need(const std::string& name);  // for a frame that must exist: writes a warning if it is missing
    static void RemoveUnused();
    static void RemoveAll();
    /// Returns the frame of this name, or else a frame with the picture file of this name. Null if there is neither.
    static SpriteFrame* FrameOrFile(const std::string& name);
};

/// Frames shown one after another.
class FrameAnimation : public Object {
public:
    static FrameAnimation* Create(std::vector<Strong<SpriteFrame>> frames, float secondsPerFrame, int times = 1);

    const std::vector<Strong<SpriteFrame>>& Frames() const { return m_frames; }
    float SecondsPerFrame() const { return m_secondsPerFrame; }
    int Times() const { return m_times; }  // 0: for ever
    bool RestoresFirst() const { return m_restores; }
    void SetRestoresFirst(bool on) { m_restores = on; }  // at the animation's end, the sprite shows the frame again that it had before

private:
    std::vector<Strong<SpriteFrame>> m_frames;
    float m_secondsPerFrame = 0;
    int m_times = 1;
    bool m_restores = false;
};

}
