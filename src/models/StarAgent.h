#pragma once
#include <map>

#include "app/settings/Database.h"
#include "core/Singleton.h"
#include "engine/Geometry.h"
#include "engine/script/ScriptValue.h"

namespace PvMobile {

/// The catalogue of figures and emotes, which comes with the downloaded scripts. A figure is called a role here, and its outfits are called
/// packets. If the catalogue lacks an entry, most functions return zeros and empty texts. This class also knows which outfit the local
/// player has chosen. Main thread only.
class StarAgent : public engine::Object {
public:
    struct RolePacket {
        int role = 0;
        std::string name, desc;
        int sellStat = 0, diamondSN1 = 0, rank = 0, selIdx = 0, packetNo = 0, ownDate1 = 0, diamondSN2 = 0, ownDate2 = 0;
    };
    struct RoleInfo {
        int role = -1;
        std::string name;
        int rate = 0, kind = 0;
    };
    struct PosScale {
        int value = 0;
        engine::Vec2 position;
        float scale = 0;
    };

    static StarAgent* Instance() { return Velkor::Singleton<StarAgent>::Instance(); }
    static void RegisterLua();
    StarAgent();

    // The scripts come with two databases: the catalogue, and a default one that nothing reads yet. These functions copy one or both into
    // the writable folder, and open the copies.
    void init();
    void ReloadFromSqlite();
    void ReloadFromDefaultSqlite();
    const Database& GetCatalogue() const { return m_catalogue; }  // not open if there is no catalogue

    // Figures
    int GetAvatarId() const { return m_avatarId; }  // number of the outfit that the player has chosen
    void SetAvatarId(int packetNo) { m_avatarId = packetNo; }
    RolePacket getPacketByPacketNo(int packetNo) const;
    /// Returns the outfit that the shop sells under this number. An outfit may have two offers, each with a number (`diamondSN1`,
    /// `diamondSN2`) and a duration (`ownDate1`, `ownDate2`). In the result, both pairs describe the offer with the requested number.
    RolePacket getPacketByDiamondSN(int serial) const;
    RoleInfo getRoleInfoByRoleID(int role) const;
    int getRoleIndex(int packetNo) const;
    int GetConverRolePacketNoForLua(int packetNo) const;  // the outfit whose pictures the outfit `packetNo` uses

    // Pictures of figures
    /// `kind` is 0 for a figure at the right side of the table, 2 at the left, and 1 anywhere else.
    std::string getPacketFileName(int packetNo, int number, int kind, int part) const;
    /// Here, `kind` is the figure's seat on the screen: 0 the player's own, 1 right, 2 opposite, 3 left. For a figure at no seat, it
    /// is 0.
    engine::Vec2 getRoleDiffByAction(int packetNo, int action, int kind) const;
    engine::Vec2 GetStarIconPos(int packetNo) const;
    engine::Vec2 GetUserIconPos(int packetNo) const;
    PosScale GetAutoPlayPosScale(int packetNo) const;  // place and size of the figure on the button that finds a seat for the player
    static bool IsFileExist(const std::string& name);

    // Emotes. Each list is read only once, and contains a single 0 if the catalogue has no emotes.
    const std::vector<int>& GetEmotionIconPacketList();
    int GetNumberOfEmotionIconPacket() { return static_cast<int>(GetEmotionIconPacketList().size()); }
    int GetEmotionIconPacketIndexByIndex(int index);
    const std::vector<int>& GetDiamondNoListOfEmotionIconPacket();
    int GetSellNumberOfEmotionIconPacket() { return static_cast<int>(GetDiamondNoListOfEmotionIconPacket().size()); }
    std::string GetTitleByEmotionIconPacketIndex(int packetIndex) const;
    static std::string GetFlickByEmotionIconPacketIndexAndNumber(int packetIndex, int number);

    // Tables for scripts
    using Table = engine::ScriptValue;
    Table getPacketByPacketNoForLua(int packetNo) const;
    Table getavatarbythemeidForLua(int id, bool byRole) const;  // the outfits of a figure or a category that are on sale
    Table getSelInfoForLua() const;                             // the categories of outfits
    Table getRoleInfoForLua() const;
    Table getRoleNameByPacketNoForLua(int role) const;
    Table getRoleExplanationByPacketNoForLua(int packetNo) const;
    Table getRoleDiffByActionForLua(int packetNo, int action, int kind) const;
    Table GetActionPreviewRateForLua(int role) const;
    Table GetBuyIconPosForLua(int packetNo) const;
    Table GetStarIconPosForLua(int packetNo) const;
    Table GetEmotionIconPositionForLua(int packetIndex, int picNo) const;

private:
    /// Offsets of a figure's picture. `getRoleDiffByAction` returns `side` if its `kind` is 1 or 3, and `front` if it is 0 or 2.
    struct Pose {
        engine::Vec2 side, front;
    };

    bool HasThirdView(int packetNo) const;
    bool IsOnSale(int specialState) const;
    const std::vector<int>& ReadOnce(std::vector<int>& list, const char* query) const;

    int m_avatarId;
    Database m_catalogue, m_defaults;
    std::map<int, int> m_roles, m_conversions;  // by outfit: its figure, and the outfit whose pictures it uses
    std::map<std::int64_t, Pose> m_poses, m_extraPoses;
    std::vector<int> m_emotePackets, m_emoteSerials;
};

}
