/*
 * Shows the local player's result pile by pile, with a total that grows along. ShowPile is meant
 * to run once for each pile, because a call adds a new banner and raises the running total.
 * ShowTotalPile then shows the sum of ownScores instead and leaves the running total as it is.
 */
#include "games/zavir13/views/showdown/ScoreBanners.h"

#include <numeric>

#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

using namespace engine;

namespace {

const std::string kFolder = std::string(kPlayFolder) + "ShowCard/";
constexpr Rgb kLetters{239, 239, 239};

// Only values below zero are red, so 0 has the same blue as a gain.
ui::Look GetColorPile(int value, float fontSize, Vec2 anchor = ui::kCentre) {
    return Bold(fontSize, value < 0 ? Rgb{255, 0, 30} : Rgb{0, 198, 255}, {}, 0, anchor);
}

}

bool ScoreBanners::Init() {
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"totalBanner", ui::Picture, "IMG_SHOWCARD_TOTAL_DEI_BG.png", "",            {0.82f, 0.18f}, {.hidden = true}},
        {"totalName",   ui::Text,    "總墩",                          "totalBanner", {0.3f, 0.535f}, Bold(36, kLetters)},
    }});
    // clang-format on
    return true;
}

void ScoreBanners::ShowPile(int pile, const Showdown& showdown) {
    constexpr const char* kNames[kPiles] = {"第一墩", "第二墩", "第三墩"};
    const auto [score, add] = showdown.points.at(pile);
    // This sprite is made only to measure the picture, from which the size of the banner follows.
    const Size picture = Sprite::Create(kFolder + "IMG_SHOWCARD_DEI_BG.png")->ContentSize() * Screen::ContentScale();
    const Size box{1.7f * picture.width, 1.8f * picture.height};
    // The number brings its own minus sign, so only the other case needs one added: -3 gives (-3),
    // and 0 gives (+0).
    const std::string name = "pileBanner" + std::to_string(pile), bonus = Velkor::Sprintf(add < 0 ? "(%d)" : "(+%d)", add);
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {name,     ui::Node,    "",                        "",   {0.18f, 0.29f - 0.1f * pile}, {.box = box}},
        {"ground", ui::Picture, "IMG_SHOWCARD_DEI_BG.png", name, ui::kCentre,                  {.box = box}},
        {"name",   ui::Text,    kNames[pile],              name, {0.08f, 0.5f},                Bold(36, kLetters, Rgb{35, 21, 12}, 3, ui::kLeft)},
        {"score",  ui::Text,    std::to_string(score),     name, {0.59f, 0.5f},                GetColorPile(score, 32)},
        {"add",    ui::Text,    bonus,                     name, {0.93f, 0.5f},                GetColorPile(add, 32, ui::kRight)},
    }});
    // clang-format on
    m_runningTotal += showdown.ownScores[pile] + add;
    ShowTotal(m_runningTotal, 42);
    // The first pile has no earlier total to differ from, so it doesn't pulse. The node must be
    // looked up after ShowTotal, which replaces it.
    if (pile > THROW_FIRST) Table::Pulse(m_view.Node("total"), 1.4f, 0.2f);
}

void ScoreBanners::ShowTotalPile(const Showdown& showdown) {
    const int total = std::accumulate(showdown.ownScores.begin(), showdown.ownScores.end(), 0);
    ShowTotal(total, 32);
    // The running total also contains the bonuses of the piles, so the two sums can differ. The
    // pulse draws attention to such a change.
    if (total != m_runningTotal) Table::Pulse(m_view.Node("total"), 1.5f, 0.1f);
}

void ScoreBanners::ShowTotal(int total, float fontSize) {
    // Without this, the old number would stay visible behind the new one.
    if (Node* before = m_view.Find("total")) before->RemoveFromParent();
    m_view.Build(*this, {"", {{"total", ui::Text, std::to_string(total), "totalBanner", {0.65f, 0.535f}, GetColorPile(total, fontSize)}}});
    m_view.Show("totalBanner");
}

}
