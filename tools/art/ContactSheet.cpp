/*
 * Collects pictures from lists and folders, scales them down where needed and lays them out in
 * rows on one sheet with their names below. All places are worked out before anything is drawn,
 * because the height of the sheet depends on them. Places and pictures share their indices, so the
 * order mustn't change after the sort.
 */
#include <algorithm>
#include <fstream>
#include <set>

#include "Commands.h"
#include "paint/Lettering.h"
#include "roles/Look.h"

namespace fs = std::filesystem;

namespace {

struct Shown {
    std::string name;
    Canvas picture;
};

// A row without a role or a size adds no picture itself, but its parts are still visited.
void AddRow(const Row& row, std::vector<Shown>& all) {
    const Row picture = PictureWords(row);
    if (HasRole(picture) && picture.FindSize()) all.push_back({row.BaseName(), DrawPicture(picture)});
    for (const Row& part : row.parts) AddRow(part, all);
}

void AddFolder(const fs::path& folder, std::vector<Shown>& all) {
    // A directory is read in no particular order. The set sorts the paths, so the same files give
    // the same sheet.
    std::set<fs::path> files;
    for (fs::recursive_directory_iterator entry(folder), end; entry != end; ++entry) {
        // `tools/road` saves its pictures beside the folder `home`, which contains the app's own files.
        if (entry->path().filename() == "home") entry.disable_recursion_pending();
        if (entry->path().extension() == ".png" || entry->path().extension() == ".jpg") files.insert(entry->path());
    }
    for (const fs::path& file : files) all.push_back({file.stem().string(), Canvas::Load(file.string())});
}

}

void MakeContactSheet(const std::string& out, const std::vector<std::string>& sources) {
    constexpr double kWidth = 1500, kLargest = 300, kLeast = 56, kGap = 8, kCaption = 14;
    std::vector<Shown> all;
    for (const std::string& source : sources) {
        if (fs::is_directory(source))
            AddFolder(source, all);
        else
            for (const Row& row : ReadRows(source)) AddRow(row, all);
    }

    // Sort the pictures by height. In another order, much of the sheet would be empty.
    const auto scaleOf = [=](Box whole) { return std::min({1.0, 1.5 * kLargest / whole.w, kLargest / whole.h}); };
    // Pictures are never enlarged, and are limited to 450x300. One of 900x300 gets the scale 0.5
    // and is 150 high.
    const auto heightOf = [&](const Shown& shown) { return shown.picture.Whole().h * scaleOf(shown.picture.Whole()); };
    std::stable_sort(all.begin(), all.end(), [&](const Shown& a, const Shown& b) { return heightOf(a) > heightOf(b); });

    std::vector<Box> places;
    double x = kGap, y = kGap, bottom = 0;
    for (const Shown& shown : all) {
        const Box whole = shown.picture.Whole();
        const double scale = scaleOf(whole), field = std::max(kLeast, whole.w * scale);
        // Starts a new row below the lowest caption so far.
        if (x + field > kWidth) x = kGap, y = bottom + kGap;
        // A picture narrower than its field is centred in it: one of 20 in a field of 56 starts 18
        // from the left.
        places.push_back({x + std::floor((field - whole.w * scale) / 2), y, whole.w * scale, whole.h * scale});
        bottom = std::max(bottom, std::ceil(y + whole.h * scale + kCaption));
        x += std::ceil(field + kGap);
    }

    Canvas sheet({static_cast<int>(kWidth), static_cast<int>(bottom + kGap)});
    sheet.Rectangle(sheet.Whole()).Fill(Rgb(0x39405a));
    for (std::size_t i = 0; i < all.size(); ++i) {
        sheet.Draw(all[i].picture, places[i]);
        const double field = std::max(kLeast, places[i].w);
        const std::size_t fits = static_cast<std::size_t>(field / 5);
        std::string name = all[i].name;
        // Allows about 5 pixels per character, so a field of 56 holds 11. The end of the name is
        // kept. Names with characters of several bytes stay whole, because a cut by bytes could
        // split one.
        if (name.size() > fits && Characters(name).size() == name.size()) name.erase(0, name.size() - fits);
        Write(sheet, name, Box::Around(places[i].CentreX(), places[i].Bottom() + kCaption / 2, field, kCaption),
              {.size = 10, .tone = kDim});
    }
    if (!(std::ofstream(out, std::ios::binary) << sheet.Png())) throw std::runtime_error(out + ": can't be written");
}
