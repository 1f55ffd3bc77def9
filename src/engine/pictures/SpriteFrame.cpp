/*
 * Keeps a process-wide table of named frames and builds the frame objects that point into a
 * texture. `AddSheet` reads a property list, gets its picture from `Textures`, and stores one
 * entry per frame through `Keep`. `RemoveUnused` drops entries that nothing but the table holds,
 * yet notes which sheet they came from. `Need` and `FrameOrFile` use that note to add the sheet
 * again, while `Find` looks only at what is in the table now.
 */
#include "engine/pictures/SpriteFrame.h"

#include <cstdio>
#include <cstring>
#include <set>

#include "engine/ReadAhead.h"
#include "engine/system/Backend.h"
#include "engine/system/Missing.h"

namespace engine {

SpriteFrame* SpriteFrame::Create(Texture* texture, const Rect& pixels, bool turned) {
    return Create(texture, pixels, turned, {}, pixels.size);
}

// The new frame goes to `ReleaseLater`, so whoever wants to keep it has to hold it in a `Strong`,
// as `Entry` does.
SpriteFrame* SpriteFrame::Create(Texture* texture, const Rect& pixels, bool turned, Vec2 offset, Size fullSize) {
    auto* frame = new SpriteFrame;
    frame->m_texture = texture;
    frame->m_pixels = pixels;
    frame->m_turned = turned;
    frame->m_offset = offset;
    frame->m_fullSize = fullSize;
    frame->ReleaseLater();
    return frame;
}

// The rectangle stays empty, because `Pixels` asks the texture for its size on each call. The
// frame therefore still covers the whole picture after `Textures::Reload` has read a file of
// another size.
SpriteFrame* SpriteFrame::Whole(Texture* texture) {
    if (!texture) return nullptr;
    SpriteFrame* frame = Create(texture, {});
    frame->m_whole = true;
    return frame;
}

Rect SpriteFrame::Pixels() const {
    if (!m_whole) return m_pixels;
    return {0, 0, static_cast<float>(m_texture->PixelWidth()), static_cast<float>(m_texture->PixelHeight())};
}

namespace {

struct Entry {
    Strong<SpriteFrame> frame;
    std::string sheet;  // its property list
};

// Never destroyed, so that its frames aren't released while the process ends.
struct Known {
    std::unordered_map<std::string, Entry> frames;
    std::set<std::string, std::less<>> sheets;              // sheets that `AddSheet` doesn't load again
    std::unordered_map<std::string, std::string> dropped;   // sheets by the names of frames that `RemoveUnused` has removed
    std::unordered_map<std::string, std::string> pictures;  // picture files by sheet
};

Known& GetKnown() {
    static auto& known = *new Known;
    return known;
}

// If two sheets have a frame of the same name, the one added later wins. The test for an empty
// table has to come before the insertion, as it registers the clean-up. The name is no longer a
// dropped one, so its note goes.
void Keep(const std::string& name, Entry entry) {
    auto& frames = GetKnown().frames;
    if (frames.empty()) AtShutDown(SpriteFrames::RemoveAll);
    frames[name] = std::move(entry);
    GetKnown().dropped.erase(name);
}

/// Code that has added a sheet relies on its frames. If `RemoveUnused` has removed one since, this adds the sheet again.
SpriteFrame* FindOrFetch(const std::string& name) {
    Known& known = GetKnown();
    // `extract` takes the note out of the map, but keeps its strings alive in `dropped`.
    // `AddSheet` gets a reference to one of them, and `Keep` erases notes during that call. It
    // also means that a sheet that fails to load is tried once, not at each lookup.
    if (const auto dropped = known.dropped.extract(name)) SpriteFrames::AddSheet(dropped.mapped(), known.pictures[dropped.mapped()]);
    return SpriteFrames::Find(name);
}

/// "{1,2}" or "{{1,2},{3,4}}" as its numbers.
std::array<float, 4> Numbers(const std::string& text) {
    std::array<float, 4> numbers{};
    const char* at = text.c_str();
    for (float& number : numbers) {
        // Skips braces, commas and blanks up to a character that can begin a number. "{5,-6}"
        // gives 5, -6, 0, 0: the third round finds nothing to read, and the loop stops. Empty text
        // gives four zeros.
        at += std::strcspn(at, "-.0123456789");
        char* end = nullptr;
        number = std::strtof(at, &end);
        if (end == at) break;
        at = end;
    }
    return numbers;
}

}

bool SpriteFrames::AddSheet(const std::string& list) { return AddSheet(list, {}); }

bool SpriteFrames::AddSheet(const std::string& list, const std::string& picture) {
    Known& known = GetKnown();
    // A sheet that is already present keeps its picture, even if `picture` names another one now.
    if (known.sheets.contains(list)) return true;
    const auto sheet = ReadAhead::List(list);
    const PropertyValue* frames = sheet->Find("frames");
    if (!frames) {
        ReportMissing("sheet", list);
        return false;
    }
    std::string file = picture;
    if (file.empty()) {
        const PropertyValue* about = sheet->Find("metadata");
        const std::string name = about ? about->Text("textureFileName") : "";
        // For the list "ui/a.plist", the picture is "ui/b.png" if the metadata names "b.png", or
        // else "ui/a.png". Without a slash, `rfind` returns `npos`, and adding 1 makes that 0, so
        // the folder part is empty.
        file = name.empty() ? list.substr(0, list.rfind('.')) + ".png" : list.substr(0, list.rfind('/') + 1) + name;
    }
    Texture* texture = Textures::Load(file);
    if (!texture) {
        ReportMissing("picture", file);
        return false;
    }
    for (const auto& [name, entry] : frames->entries) {
        const auto [x, y, width, height] = Numbers(entry.Text("frame"));
        const auto offset = Numbers(entry.Text("offset"));
        const auto full = Numbers(entry.Text("sourceSize"));
        // A frame without "sourceSize" reads as zeros. It counts as untrimmed, and its full size
        // is that of its piece.
        const Size fullSize = full[0] > 0 ? Size{full[0], full[1]} : Size{width, height};
        SpriteFrame* frame =
            SpriteFrame::Create(texture, {x, y, width, height}, entry.Text("rotated") == "true", {offset[0], offset[1]}, fullSize);
        frame->m_name = name;
        Keep(name, {frame, list});
    }
    // Only reached on success, so a sheet whose list or picture was missing can be tried again.
    // The picture's path is stored for `FindOrFetch`, which must load the same picture even if the
    // caller had chosen it.
    known.sheets.insert(list);
    known.pictures[list] = file;
    return true;
}

bool SpriteFrames::HasSheet(const std::string& list) { return GetKnown().sheets.contains(list); }

void SpriteFrames::RemoveSheet(const std::string& list) {
    std::erase_if(GetKnown().frames, [&list](const auto& entry) { return entry.second.sheet == list; });
    // Without this, looking up a frame dropped earlier would bring the removed sheet back.
    std::erase_if(GetKnown().dropped, [&list](const auto& entry) { return entry.second == list; });
    GetKnown().sheets.erase(list);
}

SpriteFrame* SpriteFrames::Need(const std::string& name) {
    SpriteFrame* frame = FindOrFetch(name);
    if (!frame) ReportMissing("picture", name);
    return frame;
}

SpriteFrame* SpriteFrames::Find(const std::string& name) {
    auto found = GetKnown().frames.find(name);
    return found == GetKnown().frames.end() ? nullptr : found->second.frame.Get();
}

void SpriteFrames::RemoveUnused() {
    Known& known = GetKnown();
    std::erase_if(known.frames, [&known](const auto& entry) {
        // One reference is the table's own, so more than one means that the frame is in use
        // elsewhere.
        if (entry.second.frame->ReferenceCount() > 1) return false;
        known.sheets.erase(entry.second.sheet);  // so that `AddSheet` loads the frame again
        if (!entry.second.sheet.empty()) known.dropped[entry.first] = entry.second.sheet;
        return true;
    });
}

void SpriteFrames::RemoveAll() { GetKnown() = {}; }

SpriteFrame* SpriteFrames::FrameOrFile(const std::string& name) {
    if (name.empty()) return nullptr;
    if (SpriteFrame* frame = FindOrFetch(name)) return frame;
    // `Whole` passes on the null that `Load` returns for a missing file.
    return SpriteFrame::Whole(Textures::Load(name));
}

FrameAnimation* FrameAnimation::Create(std::vector<Strong<SpriteFrame>> frames, float secondsPerFrame, int times) {
    auto* animation = new FrameAnimation;
    animation->m_frames = std::move(frames);
    animation->m_secondsPerFrame = secondsPerFrame;
    animation->m_times = times;
    animation->ReleaseLater();
    return animation;
}

}
