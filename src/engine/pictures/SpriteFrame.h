#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// A piece of a texture that shows as one picture.
class SpriteFrame : public Object {
public:
    static SpriteFrame* Create(Texture* texture, const Rect& pixels, bool turned = false);
    static SpriteFrame* Create(Texture* texture, const Rect& pixels, bool turned, Vec2 offset, Size fullSize);
    static SpriteFrame* Whole(Texture* texture);  // follows the texture's size; null for no texture

    Texture* GetTexture() const { return m_texture; }
    Rect Pixels() const;                        // in the sheet, from the top left; upright size
    bool IsTurned() const { return m_turned; }  // lies a quarter turn clockwise in the sheet
    Vec2 Offset() const { return m_offset; }    // of the trimmed piece's centre from the full picture's centre, pixels, y up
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

/// Frames by name, from sheets with an XML property list beside the picture.
class SpriteFrames {
public:
    static bool AddSheet(const std::string& list);  // the picture stands in the list, or beside it
    static bool AddSheet(const std::string& list, const std::string& picture);
    static bool HasSheet(const std::string& list);
    static void RemoveSheet(const std::string& list);  // sprites that show its frames keep them
    static SpriteFrame* Find(const std::string& name);
    static SpriteFrame* Need(const std::string& name);  // the same, and null is reported as missing
    static void RemoveUnused();
    static void RemoveAll();
    /// A sheet's frame, or a file as a frame of its own. Null when there is neither.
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
    void SetRestoresFirst(bool on) { m_restores = on; }  // puts back the frame shown before

private:
    std::vector<Strong<SpriteFrame>> m_frames;
    float m_secondsPerFrame = 0;
    int m_times = 1;
    bool m_restores = false;
};

}
