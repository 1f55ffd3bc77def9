-- What the program asks whichever page is open.

GameApp = {}

-- Runs on the star catalogue; the last row's first column is suggested as a nickname. Fourteen bytes of Big5 at most.
function GameApp:GetSqlText()
    return "SELECT Name || (100 + abs(random() % 900)) FROM RoleInfo ORDER BY random() LIMIT 1"
end
