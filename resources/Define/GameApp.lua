-- What the program asks whichever page is open.

GameApp = {}

-- Runs on the star catalogue; the last row's first column is suggested as a nickname. Fourteen bytes of Big5 at most.
function GameApp:GetSqlText()
    return "SELECT Name || (100 + abs(random() % 900)) FROM RoleInfo ORDER BY random() LIMIT 1"
end

-- Where an app that came from the web site finds its successor. Empty: the platform's home page.
function GameApp:GetForceUpdateURL() return "" end

-- The stores' pages of an app.
function GameApp:GetAndroidStoreUrl(package) return "market://details?id=" .. package end
function GameApp:GetIosStoreUrl(appId) return "itms-apps://itunes.apple.com/app/id" .. appId end
