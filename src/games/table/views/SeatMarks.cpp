/*
 * Keeps at most one node for each pair of mark and seat, created on first use as a child of the
 * avatar. Hiding a mark keeps its node for the next `Set`, while `Clear` removes it from both the
 * avatar and the map. The marks for the end of a game are recorded early but stay invisible until
 * `ShowEndMarks` decides which of them to show.
 */
#include "games/table/views/SeatMarks.h"

#include "core/trace/Trace.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "ui/motion/AnimationCreater.h"

namespace Table {

using namespace engine;

namespace {

struct MarkLook {
    const char* name;
    const char* file;
    Vec2 place, anchor;
    float scale;
    float width;  // as a fraction of the avatar's width; 0 means the picture's own width
    const char *set, *hide;
};

// clang-format off
constexpr MarkLook kLooks[] = {
    {"hourglass",    "PlayerInfo/hourglass.flick", { 0.5f,  0.51f}, {0.5f, 0.5f}, 1,    0,      "SetHourglassAct",  "HideHourglassAct"},
    {"redMan",       "PlayerInfo/redMan.flick",    { 0.5f,  0.50f}, {0.5f, 0.5f}, 1,    0.625f, "SetRedManAct",     "HideRedManAct"},
    {"agent",        "PlayerInfo/agent.flick",     { 0.5f,  0.50f}, {0.5f, 0.5f}, 1,    0.85f,  "SetAgentAct",      "HideAgentAct"},
    {"bankrupt",     "Result/IMG_BANKRUPT.png",    { 0.5f, -0.05f}, {0.5f, 0.0f}, 1.5f, 0,      "SetBankrupt",      "HideBankrupt"},
    {"disconnected", "Result/IMG_DISCONNECT.png",  { 0.5f, -0.05f}, {0.5f, 0.0f}, 1.5f, 0,      "SetDisconnectImg", "HideDisconnectImg"},
    {"crown",        "Result/Crown.png",           {-0.1f,  0.90f}, {0.5f, 0.5f}, 1,    0,      "SetWinnerCrown",   "HideWinnerCrown"},
};
// `Kind` is the index into the table, so the rows must have the order of the enum. This checks
// only their number, not their order.
static_assert(std::size(kLooks) == SeatMarks::Crown + 1);
// clang-format on

}

SeatMarks::SeatMarks(std::string owner, std::vector<Weak<Node>> avatars, float hourglassScale)
    : m_owner(std::move(owner)), m_avatars(std::move(avatars)), m_hourglassScale(hourglassScale) {}

bool SeatMarks::IsSeat(int seat, const char* operation) const {
    // The references are weak, so a seat whose avatar has been destroyed is refused as well.
    if (seat >= 0 && seat < std::ssize(m_avatars) && m_avatars[seat]) return true;
    Velkor::Trace::WriteInfo("%s::%s wrong seat: %d", m_owner, operation, seat);
    return false;
}

// Chooses by the file's ending between a still picture and a looping animation. An animation that
// can't be loaded becomes an empty node, so the map still gets a valid entry. The caller attaches
// the mark to the avatar.
Node* SeatMarks::Make(Kind kind, const Node& avatar) const {
    const MarkLook& look = kLooks[kind];
    const std::string file = std::string("CommonResource/CommonGameUI/") + look.file;
    Node* mark = nullptr;
    if (file.ends_with(".png")) {
        mark = Sprite::Create(file);
    } else if (FlickAnimation* animation = PvMobile::AnimationCreater::GetFlick(file)) {
        animation->SetLooped(true);
        animation->Start();
        mark = animation;
    } else {
        return Node::Create();
    }
    const float width = mark->ContentSize().width;
    // For an avatar 120 wide and a red man 100 wide, this is 120 * 0.625 / 100 = 0.75. A mark
    // without a width would cause a division by zero, so it keeps factor 1.
    const float fit = look.width > 0 && width > 0 ? avatar.ContentSize().width * look.width / width : 1;
    mark->SetScale(mark->Scale() * fit * (kind == Hourglass ? m_hourglassScale : look.scale));
    mark->SetAnchor(look.anchor);
    mark->SetPosition(avatar.ContentSize().At(look.place.x, look.place.y));
    return mark;
}

// Some marks exclude others: a new crown takes away the old one, and a red man hides the seat's
// hourglass and automatic play.
void SeatMarks::Set(Kind kind, int seat) {
    if (!IsSeat(seat, kLooks[kind].set)) return;
    if (kind == Crown) Clear(Crown);
    if (kind == RedMan) {
        Hide(Hourglass, seat);
        Hide(Agent, seat);
    }
    const bool waits = kind == Bankrupt || kind == Disconnected;
    // The lookup inserts an empty entry for a new pair. It is filled right below, because the
    // other methods use the entries without a null check.
    Strong<Node>& mark = m_marks[{kind, seat}];
    if (!mark) {
        mark = Make(kind, *m_avatars[seat]);
        mark->SetVisible(false);
        m_avatars[seat]->AddChild(mark, 3, kLooks[kind].name);
    }
    // For the two end marks, visibility stays as it is: hidden if new, and unchanged if the mark
    // exists already.
    if (!waits) mark->SetVisible(true);
}

void SeatMarks::Hide(Kind kind, int seat) {
    if (!IsSeat(seat, kLooks[kind].hide)) return;
    if (const auto mark = m_marks.find({kind, seat}); mark != m_marks.end()) mark->second->SetVisible(false);
}

bool SeatMarks::Shows(Kind kind, int seat) const {
    const auto mark = m_marks.find({kind, seat});
    return mark != m_marks.end() && mark->second->IsVisible();
}

void SeatMarks::Clear(Kind kind) {
    std::erase_if(m_marks, [kind](const auto& entry) {
        // The avatar holds the node as its child, so erasing the map entry alone would leave the
        // mark on the screen.
        if (entry.first.first == kind) entry.second->RemoveFromParent();
        return entry.first.first == kind;
    });
}

void SeatMarks::SetHourglasses() {
    // Seat 0 is left out because it is the local player.
    for (int seat = 1; seat < std::ssize(m_avatars); ++seat) Set(Hourglass, seat);
}

void SeatMarks::ShowEndMarks() {
    Clear(Crown);  // the last round's winner may have lost the game
    for (const auto& [key, mark] : m_marks) {
        const auto [kind, seat] = key;
        // What counts is whether a bankrupt entry exists, not whether it is visible yet, so the
        // order of the entries doesn't matter. If seat 2 has both marks, its disconnected mark is
        // hidden here.
        if (kind == Bankrupt || kind == Disconnected) mark->SetVisible(kind == Bankrupt || !m_marks.contains({Bankrupt, seat}));
    }
}

void SeatMarks::ClearPlayerState() {
    for (const Kind kind : {Bankrupt, Disconnected, RedMan, Agent, Hourglass}) Clear(kind);
}

}
