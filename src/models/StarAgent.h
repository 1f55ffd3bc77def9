#pragma once
#include "app/settings/Database.h"
#include "core/Singleton.h"

namespace PvMobile {

/// The catalogue of the game's stars, which comes with the downloaded scripts. Main thread only.
class StarAgent {
public:
    static StarAgent* Instance() { return Velkor::Singleton<StarAgent>::Instance(); }
    StarAgent() { ReloadFromSqlite(); }

    void ReloadFromSqlite();
    const Database& GetCatalogue() const { return m_catalogue; }  // not open while there is none

private:
    Database m_catalogue;
};

}
