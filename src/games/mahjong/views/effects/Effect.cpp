/*
 * Plays the animated call of a seat, such as the one for a chow or a win, from scenes that Init
 * loads beforehand. Effect does the loading and playing, while Effect16 supplies other node and
 * file names, adds a mask and puts a figure into the great animations. Init must run before Play.
 * The end callbacks share m_latest, the animation started last.
 */
#include "games/mahjong/views/effects/Effect.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "models/StarAgent.h"

namespace LumoMJ {

namespace {

// clang-format off
constexpr struct {
    // The effect number is the index, so the rows keep the order of EffectKind. scene16 is a file
    // name without folder and extension.
    const char *node13, *node16, *scene16;
    int pose;    // motion number of the player's figure
    bool great;  // true if the animation shows the player's figure
} kEffects[EFFECT_COUNT] = {
    {"chi",    "chiAction",    "chi",      4,  false},
    {"Pon",    "PonAction",    "pon",      6,  false},
    {"Gon",    "GonAction",    "gon",      8,  false},
    {"Tin",    "BigTing",      "Big_ting", 9,  true},
    {"Who",    "BigHu",        "Big_hu",   10, true},
    {"Lose",   "LoseAction",   "Firing",   7,  false},
    {"Win",    "BigZimo",      "Big_zimo", 11, true},
    {"Flower", "FlowerAction", "Applique", 3,  false},
};
static_assert(std::size(Res::EFFECT_SCENES) == EFFECT_COUNT);
// clang-format on

}

bool Effect::Init() {
    Node& scene = AddCentredScene(*this, Res::EFFECT_ANIMATION_SCENE, 253);
    for (int view = 0; view < std::ssize(m_effects); ++view) {
        Node* seat = NodeIn(scene, "PlayerEffect" + std::to_string(view));
        // The scene has the effects of the thirteen-tile game and those of the sixteen-tile game. Only those of one game are used below.
        for (const auto& each : seat->Children()) each->SetVisible(false);
        // NodeName and SceneOf are virtual, so this loop loads the sixteen-tile scenes when
        // Effect16::Init calls it.
        for (int effect = 0; effect < EFFECT_COUNT; ++effect)
            m_effects[view][effect] = Animated(*seat, NodeName(effect), SceneOf(view, effect));
    }
    return true;
}

std::string Effect::NodeName(int effect) const { return kEffects[effect].node13; }
std::string Effect::SceneOf(int, int effect) const { return Res::EFFECT_SCENES[effect]; }

void Effect::Play(int view, int effect, bool) {
    const Animated& call = m_effects.at(view).at(effect);
    m_latest = &call;
    call.ShowAndPlay();
    // Another call may have started by the time this runs. If a pon ends while a later win still
    // plays, m_latest is the win, so the pon stays visible at its empty first frame.
    call.OnLastFrame({this, [this, &call] {
                          call.Rest();  // shows the first frame, which is empty
                          m_latest->IsPlaying() ? Velkor::Trace::WriteInfo("NowTimelines Not Done") : call->SetVisible(false);
                      }});
}

// --- Sixteen tiles

bool Effect16::Init() {
    // The mask must be set first, because showMaskBG dereferences it.
    setMaskBG(&AddScreenScene(*this, GameFile("Csd/Play/Effect/MaskLayer.csb"), 248));
    showMaskBG(false);
    return Effect::Init();
}

std::string Effect16::NodeName(int effect) const { return kEffects[effect].node16; }

std::string Effect16::SceneOf(int view, int effect) const {
    // A win loads Big_hu_right.csb for view 1 but Big_hu.csb for view 2; a pon loads pon.csb for
    // both.
    const bool fromRight = kEffects[effect].great && view <= 1;
    return GameFile(Velkor::Sprintf("Csd/Play/Effect/%s.csb", std::string(kEffects[effect].scene16) + (fromRight ? "_right" : "")));
}

void Effect16::Play(int view, int effect, bool flag) {
    PutFigureIn(view, effect);
    Effect::Play(view, effect, flag);
}

void Effect16::PutFigureIn(int view, int effect) {
    const Animated& call = m_effects.at(view).at(effect);
    if (!kEffects[effect].great) return;
    Node* holder = NodeIn(*NodeIn(*call, "star"), "hu_star");
    // The old figure goes before the file check, so a missing picture leaves the holder empty
    // instead of showing an earlier outfit.
    holder->RemoveAllChildren();

    const PvMobile::StarAgent& stars = *PvMobile::StarAgent::Instance();
    const std::string picture = stars.getPacketFileName(m_suits[view], kEffects[effect].pose, 1, 0);
    if (!stars.IsFileExist(picture)) return Velkor::Trace::WriteInfo("[%s] bigRoleCSBPath not Exist!!!", "Play");
    auto* figure = engine::Sprite::Create(picture);
    figure->SetAnchor(0.5f, 1);
    figure->SetY(engine::Screen::Points(stars.getRoleDiffByAction(m_suits[view], kEffects[effect].pose, 0).y + 198));
    holder->AddChild(figure);
}

}
