/*
 * Lets the arrow keys and a number field step through outfits and motions on a running table.
 * OnKey reloads the figure data, hands the key to Move or Dress and then writes the current state
 * into the field. Dress changes the player records before it calls the rebuild callback and
 * PlayerSeatUpdate, because the figures are described from those records.
 */
#include "games/mahjong/stage/roles/RolePreview.h"

#include <charconv>

#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/stage/roles/SeatRoles.h"
#include "models/StarAgent.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {
namespace {

using engine::Key;
using PvMobile::StarAgent;

constexpr int kFirstOutfit = 301, kLastOutfit = 417;
int roleIndex = kFirstOutfit;  // keeps its value from one table to the next

// Overshooting leads to the opposite end: 417 + 1 gives 301. A typed outfit may lie outside the
// range; from 500, both arrows lead to 301, since 499 and 501 are both above 417.
int Wrapped(int value, int first, int last) { return value < first ? last : value > last ? first : value; }

}

bool RolePreview::Init(SeatRoles& roles, engine::Callback<void()> rebuild) {
    m_roles = &roles;
    m_rebuild = std::move(rebuild);
    m_box = engine::EditBox::Create(PvMobile::DisplayFix::Points(engine::Size{1000, 50}));
    m_box->SetAnchor(0, 0);
    m_box->SetPosition(220, 0);
    m_box->SetTextColour({255, 0, 255});
    m_box->SetFont("", 20);
    m_box->SetMaxLength(240);
    m_box->SetPlaceholder("___");
    AddChild(m_box);

    engine::KeyListener* keys = engine::KeyListener::Create();
    keys->pressed = {this, &RolePreview::OnKey};
    engine::Input::Add(keys, this);
    return true;
}

void RolePreview::OnKey(int code) {
    StarAgent::Instance()->ReloadFromSqlite();
    if (code == Key::Left || code == Key::Right) {
        Move(code == Key::Right ? 1 : -1);
    } else if (code == Key::Up || code == Key::Down) {
        Dress(Wrapped(roleIndex + (code == Key::Up ? 1 : -1), kFirstOutfit, kLastOutfit));
    } else if (code == Key::PadEnter) {
        const std::string& text = m_box->Text();
        Velkor::Trace::WriteInfo("[%s] %d", "operator()", code);
        Velkor::Trace::WriteInfo("[%s] %s", "operator()", text);
        int outfit = 0;
        // Leading digits are enough, so "305x" selects 305. Text that doesn't start with a number,
        // such as the status line written below, changes nothing.
        if (std::from_chars(text.data(), text.data() + text.size(), outfit).ec == std::errc()) Dress(outfit);
    } else {
        return;
    }
    m_box->SetText(Velkor::Sprintf("RoleID = %d , RoleAction =  %d ", roleIndex, m_motion));
}

void RolePreview::Move(int step) {
    // The range ends at `SelfDraw`, so 11 + 1 wraps to 1 and the two special hurt motions are
    // skipped.
    m_motion = Wrapped(m_motion + step, MMJ::Rest, MMJ::SelfDraw);
    m_roles->PlayAll(m_motion, MMJ::ThenGesture);
}

void RolePreview::Dress(int outfit) {
    roleIndex = outfit;
    for (tagPLAYER_ori& player : Player) {
        player.rolePicture = StarAgent::Instance()->getRoleIndex(outfit);
        player.roleNumber = outfit;
    }
    m_rebuild();
    m_roles->PlayerSeatUpdate();
}

}
