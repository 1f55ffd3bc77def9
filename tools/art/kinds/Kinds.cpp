#include "kinds/Kinds.h"

#include "roles/Look.h"

std::string WithEnding(const std::string& name, std::string_view ending) { return name.substr(0, name.rfind('.')).append(ending); }

std::string FileName(const std::string& name) { return name.substr(name.rfind('/') + 1); }

// A ".jpg" also contains a PNG: programs recognise the format by the first bytes, not by the file's name.
Files MakePicture(const Row& row) {
    if (!row.parts.empty()) row.parts[0].Complain("is indented, but a picture has no parts");
    return {{row.name, DrawPicture(row).Png()}};
}

Files Make(const Row& row) {
    // clang-format off
    static const std::pair<const char*, Kind*> kKinds[] = {
        {".png", MakePicture}, {".jpg", MakePicture}, {".plist", MakeSheet}, {".fnt", MakeFont},    {".mp3", MakeSound},      {".ogg", MakeSound},
        {".wav", MakeSound},   {".csb", MakeScene},   {".flick", MakeFlick}, {".orvel", MakeDatabase}, {".sqlite", MakeDatabase},
    };
    // clang-format on
    if (row.name.starts_with('/') || row.name.find("../") != row.name.npos) row.Complain("leaves the folder of the resources");
    for (const auto& [ending, make] : kKinds)
        if (row.name.ends_with(ending)) return make(row);
    row.Complain("nobody knows how to make this kind of file");
}
