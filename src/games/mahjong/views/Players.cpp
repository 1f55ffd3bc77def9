/*
 * Supplies the views with data about the players: text, picture paths, and props read from a
 * script. Photos take a longer path: `RequestPhoto` asks the loader for one per seat, and the
 * answer comes back as an event with the index that was sent along. `OnLoadedFinishHandler` uses
 * that index to find the sprite, so a place must be set before its answer arrives.
 */
#include "games/mahjong/views/Players.h"

#include "app/names/SharedNames.h"
#include "app/text/Common.h"
#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/ClippingNode.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "lobby/avatar/AvatarLoader.h"
#include "script/LuaConnecter.h"
#include "script/LuaJson.h"
#include "ui/layout/DisplayFix.h"

void PvMobile::PropsInfo::Fields(Velkor::FieldVisitor& v) {
    v.U16("propsId", propsId);
    v.U8("mainType", mainType);
    v.U8("propsType", propsType);
    v.U8("score", score);
    v.U16("value", value);
    v.U32("priceDiamond", priceDiamond);
    v.U32("priceiCoin", priceiCoin);
    v.Text("propsName", propsName);
}

namespace LumoMJ {

using PvMobile::PropsInfo;

tagPLAYER_ori& OwnPlayer() { return Player[std::max(GetSelfIndex(), 0)]; }

bool IsAnybodyReady() {
    return std::ranges::any_of(Player, [](const tagPLAYER_ori& player) { return player.declaredReady || player.bloodWin; });
}

std::string ShownName(const std::wstring& nickname) { return Service::Common::NicknameNormalize(nickname, Res::PLAYER_LABEL); }

std::optional<PropsInfo> FindProp(int itemNumber) {
    const auto answer = PvMobile::LuaConnecter::GetInstance()->TryLuaCall("MallModel", "GetPropsInfoByItemNumberNew", itemNumber);
    if (answer.IsNil()) return std::nullopt;
    PropsInfo prop;
    PvMobile::ReadLuaJson(answer, "PropsInfo", prop);  // missing fields stay 0
    return prop;
}

std::string GetIconPic(int mainType, int propType, int score) {
    if (mainType == PropsInfo::Points) return Velkor::Sprintf("Lua/StarAgentResource/GameProps/GameProps_Icon%d_%d.png", propType, score);
    if (mainType == PropsInfo::Tai) return Velkor::Sprintf("Lua/StarAgentResource/GameProps/GameProps_GOWIcon%d_%d.png", propType, score);
    return {};
}

std::string TitlePicture(int title) {
    constexpr int kRanks = 11, kFirstSpecial = 100, kLastSpecial = 117;
    const bool isRank = title >= 1 && title <= kRanks, isSpecial = title >= kFirstSpecial && title <= kLastSpecial;
    // The special titles follow the ranks in the table: title 11 gives row 10, title 100 gives row
    // 11, and title 117 gives row 28. The table therefore needs at least 29 rows.
    const int row = isRank ? title - 1 : isSpecial ? kRanks + title - kFirstSpecial : 0;
    return Velkor::Sprintf("Lua/LeaderboardResource/%s", PvMobile::RANK_TITLE_TABLE[row].picture);
}

std::string WindPicture(int wind) {
    constexpr const char* kPictures[] = {"Img/Play/Starting/BigEast.png", "Img/Play/Starting/BigSouth.png", "Img/Play/Starting/BigWest.png",
                                         "Img/Play/Starting/BigNorth.png"};
    // The cast to unsigned comes before the remainder, so a negative wind also gives a valid
    // index: -1 gives 3, the last picture.
    return GameFile(kPictures[static_cast<unsigned>(wind) % kSeats]);
}

void SeatPhotos::RequestPhoto() {
    // Subscribes once, and before the first request, so that repeated calls don't handle an answer
    // twice and an early answer isn't lost.
    if (!m_loaded) {
        m_loaded = engine::Events::Listen(PvMobile::AvatarLoadedEvent{m_event}, [this](int index, bool found, const std::string& file) {
            OnLoadedFinishHandler(index, found, file);
        });
    }
    for (int seat = 0; seat < kSeats; ++seat) {
        const int index = m_order == BySeat ? seat : Player[seat].view;
        PvMobile::AvatarLoader::GetInstance()->LoadAvatar(static_cast<int>(Player[seat].userId), index, m_event);
    }
}

void SeatPhotos::OnLoadedFinishHandler(int index, bool found, const std::string& file) {
    // The sprite may be gone by the time the answer comes; the weak reference then gives null.
    // After a failure the place keeps what it showed.
    engine::Sprite* place = found && index >= 0 && index < kSeats ? m_places[index].Get() : nullptr;
    engine::Texture* texture = place ? engine::Textures::Reload(file) : nullptr;
    if (!texture) return;

    // Photos are square. The place is round, and its ring stays in sight.
    constexpr float kInRing = 0.92f;
    // A place 100 wide gets a photo 92 wide, so a photo of 200 pixels is scaled by 0.46. The disc
    // gets the same width, because it is the shape that the photo is clipped to.
    const float width = kInRing * place->ContentSize().width;
    auto *photo = engine::Make<engine::Sprite>(), *disc = engine::Sprite::Create("CommonResource/Avatar/IMG_AVATAR_CHANGER_BG_00.png");
    photo->SetPicture(texture);
    for (engine::Sprite* sprite : {photo, disc}) sprite->SetScale(width / sprite->ContentSize().width);
    auto* clip = engine::ClippingNode::Create(disc);
    clip->SetPosition(PvMobile::DisplayFix::Center(place));
    clip->AddChild(photo, 0, "photo");
    for (engine::Node* node : {static_cast<engine::Node*>(place), static_cast<engine::Node*>(clip)}) node->SetPassesOpacity(true);
    // Removes the previous photo, which would otherwise stay underneath after a second request.
    place->RemoveAllChildren();
    place->AddChild(clip);
    place->SetVisible(true);
}

}
