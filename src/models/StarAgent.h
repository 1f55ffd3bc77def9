#pragma once
#include "app/settings/Database.h"
#include "core/Singleton.h"
#include "engine/Geometry.h"

namespace PvMobile {

/// The catalogue of the game's stars, which comes with the downloaded scripts. Main thread only.
class StarAgent {
public:
    /// One set of a star's clothes.
    struct RolePacket {
        int role = 0;
        std::string name, desc;
        int sellStat = 0, diamondSN1 = 0, rank = 0, selIdx = 0, packetNo = 0, ownDate1 = 0, diamondSN2 = 0, ownDate2 = 0;
    };
    struct PosScale {
        int value = 0;
        engine::Vec2 position;
        float scale = 0;
    };

    static StarAgent* Instance() { return Velkor::Singleton<StarAgent>::Instance(); }
    StarAgent() { ReloadFromSqlite(); }

    void ReloadFromSqlite();
    const Database& GetCatalogue() const { return m_catalogue; }  // not open while there is none

    // Zeros for a packet that isn't listed.
    RolePacket getPacketByPacketNo(int packetNo) const;
    PosScale GetAutoPlayPosScale(int packetNo) const;  // on the automatic seat
    engine::Vec2 GetUserIconPos(int packetNo) const;
    int GetConverRolePacketNoForLua(int packetNo) const { return packetNo; }

private:
    Database m_catalogue;
};

}
