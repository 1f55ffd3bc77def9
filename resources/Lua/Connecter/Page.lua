-- What all pages are built from: frame, texts, buttons, tabs, lists and message boxes. Positions are in points, from the parent's lower
-- left corner. A page's handlers, timers and listeners need no clean-up: they belong to its nodes, and end with them.

local Page = {
    WIDTH = 1136,
    HEIGHT = 640,
    WHITE = {255, 255, 255},
    DIM = {185, 176, 220},
    GOLD = {255, 217, 102},
    GREEN = {120, 230, 150},
    RED = {255, 130, 140},
    DARK = {58, 28, 0},
    AWAITED = "請稍候…", -- shown in place of data that hasn't arrived yet
}

local IMG = "Lua/Connecter/Img/"
local LONGEST_WAIT = 15 -- seconds
local ANCHORS = {left = 0, centre = 0.5, right = 1}

local function boxes() return PvMobile.LuaMsgBoxMgr.GetInstance() end

function Page.User() return PvMobile.LuaUserApp.GetInstance() end
function Page.Money(amount) return Page.User():GetThousandNormalize(amount) end
function Page.Play(file) PvMobile.LuaSoundController.GetInstance():PlaySoundWithNormalVolume(file, false) end
function Page.Click() Page.Play("CommonResource/Sound/Common/Sound_Click.mp3") end

function Page.Tell(text, onOk) boxes():RequestLuaMsgBox(1, text, nil, onOk) end
function Page.Ask(text, onOk) boxes():RequestLuaMsgBox(2, text, nil, onOk) end
-- Call this after a payment that got no answer, when the page has requested and shown the player's current money or items. The message box
-- says that these are correct.
function Page.TellOfNoAnswer() boxes():TellOfNoAnswer() end

-- Downloads packages behind the loading view. Then calls `done` with true if the download was successful.
function Page.Fetch(module, files, done)
    local downloads, loading = PvMobile.LuaResourceManager.GetInstance(), PvMobile.LuaLoadingView.GetInstance()
    for _, file in ipairs(files) do downloads:AddLoadingFile(file, module) end
    loading:AlphaLoading()
    downloads:StartDownload(function(result)
        loading:UnLoading()
        done(result == "Success")
    end, module)
end

-- Nodes

function Page.Add(parent, node, x, y, name)
    node:SetPosition(x, y)
    if name then node:SetName(name) end
    parent:AddChild(node)
    return node
end

function Page.Group(parent, x, y, name) return Page.Add(parent, engine.Node.Create(), x or 0, y or 0, name) end
function Page.Picture(parent, file, x, y, name) return Page.Add(parent, engine.Sprite.Create(file), x, y, name) end

-- Scales the node to the largest size that fits into `width` and `height`.
function Page.Fit(node, width, height)
    local size = node:ContentSize()
    if size.width > 0 then node:SetScale(math.min(width / size.width, height / size.height)) end
    return node
end

-- Makes the text smaller if it is wider than `width`.
function Page.Shrink(text, width)
    text:SetScale(math.min(1, width / math.max(1, text:ContentSize().width)))
    return text
end

-- `more` can have: colour; side, the text's anchor ("left" or "right"); width, at which the text is wrapped; name
function Page.Text(parent, text, size, x, y, more)
    more = more or {}
    local anchor = ANCHORS[more.side or "centre"]
    local label = engine.Label.Create(text, size, more.width, anchor * 2)
    label:SetAnchor(anchor, 0.5)
    label:SetTextColour(unpack(more.colour or Page.WHITE))
    return Page.Add(parent, label, x, y, more.name)
end

-- `kind` is "Panel", "Inset", "Plate" or "PlateChosen". `x` and `y` are its lower left corner.
function Page.Box(parent, kind, x, y, width, height)
    local box = engine.NineSlice.Create(IMG .. kind .. ".png")
    box:SetContentSize(width, height)
    box:SetAnchor(0, 0)
    return Page.Add(parent, box, x, y)
end

-- Its pictures are `picture` with _Normal.png, _Push.png and, if that file exists, _Disable.png.
function Page.PictureButton(parent, picture, x, y, onClick, name)
    local disabled = picture .. "_Disable.png"
    local button = engine.Button.Create(picture .. "_Normal.png", picture .. "_Push.png", engine.FileExists(disabled) and disabled or "")
    button:OnClick(onClick)
    return Page.Add(parent, button, x, y, name)
end

-- `style` is "Main", "Go", "Plain" or "Stop".
function Page.Button(parent, style, text, x, y, onClick, name)
    local button = Page.PictureButton(parent, IMG .. style, x, y, function()
        Page.Click()
        onClick()
    end, name)
    local size = button:ContentSize()
    Page.Text(button, text, 26, size.width / 2, size.height / 2 + 1, {colour = style == "Main" and Page.DARK or Page.WHITE})
    return button
end

-- Adds a node of a class in `PvMobile`. Returns the node around it, which scripts can move.
function Page.Hold(parent, node, x, y)
    local holder = Page.Group(parent, x, y)
    Connecter:AddChildToLuaParent(holder, node, 0)
    return holder
end

-- A board with the news of the main page, 208 x 196 points large.
function Page.NewsBoard(parent, x, y)
    local board = PvMobile.LuaNewsTableView.create()
    local holder = Page.Hold(parent, board, x, y)
    board:InitView(0)
    board:SetAnchorPoint{x = 0.5, y = 0.5}
    return holder
end

-- Pages

-- Adds an empty node, as large as the screen, to the node that the program has registered as `nodeName`, and returns it. Removes the one
-- from the last call.
function Page.Root(nodeName, z)
    local root = engine.Node.Create()
    root:SetContentSize(Page.WIDTH, Page.HEIGHT)
    Connecter:addLuaChildParam2(nodeName, root, z or 0)
    local old = root:Parent():Find(nodeName .. "Root")
    if old then old:RemoveFromParent() end
    root:SetName(nodeName .. "Root")
    return root
end

function Page.CloseButton(parent, x, y, onClose) return Page.PictureButton(parent, IMG .. "Close", x, y, onClose, "close") end

-- A whole screen with a title bar and a close button. The button calls `onClose`. Without `onClose`, it closes the page.
function Page.Frame(layerName, titlePicture, onClose)
    local root = Page.Root(layerName)
    Page.Picture(root, IMG .. "Ground.png", Page.WIDTH / 2, Page.HEIGHT / 2)
    Page.Picture(root, IMG .. "TitleBar.png", Page.WIDTH / 2, Page.HEIGHT - 41)
    Page.Picture(root, titlePicture, Page.WIDTH / 2, Page.HEIGHT - 40)
    Page.CloseButton(root, Page.WIDTH - 50, Page.HEIGHT - 40, onClose or function() Page.Leave(layerName) end)
    return root
end

-- Calls `onAnswer` whenever the event `event` says that the platform has answered. If there is no answer in time, calls it once anyway.
function Page.OnAnswer(root, event, onAnswer)
    local isAnswered = false
    engine.Listen(root, event, function()
        isAnswered = true
        onAnswer()
    end)
    root:Once(event, LONGEST_WAIT, function()
        if not isAnswered then onAnswer() end
    end)
end

function Page.Leave(layerName) Connecter:OnLuaEvent(layerName .. "::OnClickHideLayer", nil) end

-- A row of tabs that begins at x. Calls `onChoose(index)` when a tab is chosen, and at once for the tab `first`. Returns a function that
-- chooses a tab by its index.
function Page.Tabs(parent, titles, x, y, first, onChoose)
    local row = Page.Group(parent, x, y)
    local function choose(chosen)
        row:RemoveAllChildren()
        for i, title in ipairs(titles) do
            local picture = IMG .. (i == chosen and "Tab_Selected.png" or "Tab_Normal.png")
            local tab = Page.Add(row, engine.Button.Create(picture, picture, ""), i * 190 - 100, 0, "tab" .. i)
            Page.Text(tab, title, 26, 90, 29, {colour = i == chosen and Page.DARK or Page.DIM})
            tab:OnClick(function()
                Page.Click()
                choose(i)
            end)
        end
        onChoose(chosen)
    end
    choose(first)
    return choose
end

-- A list that scrolls. Returns a function that shows the current items again. `rows` has:
--   items()                    returns the items, or nil if they haven't arrived yet
--   height                     of each row
--   fill(plate, item, width)   adds the texts and pictures of an item to its row
--   chosen(item)               true if the row is highlighted; can be left out
--   touched(item)              called when the player taps a row; can be left out
--   empty                      text that is shown if there are no items
function Page.List(parent, x, y, width, height, rows)
    local empty = Page.Text(parent, "", 26, x + width / 2, y + height / 2, {colour = Page.DIM})
    local items = {}
    local list = engine.Table.Create(width, height, {
        size = rows.height,
        count = function() return #items end,
        fill = function(cell, index)
            local kind = rows.chosen and rows.chosen(items[index]) and "PlateChosen" or "Plate"
            rows.fill(Page.Box(cell, kind, 0, 3, width, rows.height - 6), items[index], width)
        end,
        touched = function(index)
            if rows.touched then rows.touched(items[index]) end
        end,
    })
    Page.Add(parent, list, x, y)

    local function show()
        local known = rows.items()
        items = known or {}
        empty:SetText(not known and Page.AWAITED or rows.empty or "")
        empty:SetVisible(#items == 0)
        list:Reload()
    end
    show()
    return show
end

return Page
