-- Functions for the sign-in.

GameApp = {}

-- A query that finds a nickname to suggest. It runs on the database of the figures; the program takes the first column of the last row.
-- A nickname may have at most 14 bytes in Big5.
function GameApp:GetSqlText()
    return "SELECT Name || (100 + abs(random() % 900)) FROM RoleInfo ORDER BY random() LIMIT 1"
end

-- The web page that opens when the platform refuses the version of an app that players downloaded from the web site.
-- If empty, the home page opens instead.
function GameApp:GetForceUpdateURL() return "" end

-- An app's page in the stores. The program can ask for these addresses, but never does.
function GameApp:GetAndroidStoreUrl(package) return "market://details?id=" .. package end
function GameApp:GetIosStoreUrl(appId) return "itms-apps://itunes.apple.com/app/id" .. appId end
