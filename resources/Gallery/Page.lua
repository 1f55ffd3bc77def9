-- A page of the gallery that is drawn by a script. It shows how to use the module `engine`. `page` is an empty node as large as the screen.

local function caption(page, text, x, y)
    local label = engine.Label.Create(text, 14)
    label:SetPosition(x, y)
    page:AddChild(label)
    return label
end

local function show(page, node, x, y, text)
    node:SetPosition(x, y)
    page:AddChild(node)
    if text then caption(page, text, x, y - 70) end
    return node
end

function DrawGalleryPage(page)
    -- Pictures and actions
    show(page, engine.Sprite.Create("Gallery/Picture.png"), 120, 520, "a sprite")
    local arrow = show(page, engine.Sprite.Create("Gallery/Arrow.png"), 280, 520, "turned by an action")
    arrow:Run(engine.Sequence{engine.RotateTo(0.2, 45), engine.Call(function(node) node:SetOpacity(128) end)})

    local clip = engine.ClippingNode.Create(engine.Sprite.Create("Gallery/Ball.png"))
    clip:AddChild(engine.Sprite.Create("Gallery/Picture.png"))
    show(page, clip, 440, 520, "clipped by a ball")

    -- Texts
    local title = show(page, engine.Label.Create("腳本畫的頁面", 36), 680, 540)
    title:SetTextColour(255, 220, 80)
    title:SetOutline(2, 120, 40, 0)

    -- A button, a menu, and a text that counts the button's clicks
    local told = caption(page, "nothing clicked", 680, 470)
    engine.Listen(told, "GALLERY_CLICK", function(count) told:SetText("clicked " .. count .. " times") end)
    local count = 0
    local button = engine.Button.Create("Gallery/Glow.png", "Gallery/Ball.png")
    button:SetTitle("click", 22)
    button:OnClick(function()
        count = count + 1
        engine.Send("GALLERY_CLICK", count)
    end)
    button:SetName("button")
    show(page, button, 120, 340, "a button")

    local items = {}
    for i = 1, 3 do
        items[i] = engine.MenuItem.Create("Gallery/Panel_" .. i .. ".png")
        items[i]:OnClick(function(item) item:Run(engine.Blink(0.3, 2)) end)
    end
    local menu = engine.Menu.Create(items)
    menu:AlignInRow(12)
    show(page, menu, 420, 340, "a menu")

    -- A list that only creates the rows in view
    local rows = {count = function() return 40 end, size = 40}
    function rows.fill(cell, index)
        local ground = engine.ColourLayer.Create(60, index % 2 * 40 + 60, 110, 255, 260, 38)
        cell:AddChild(ground)
        local text = engine.Label.Create("row " .. index, 20)
        text:SetPosition(130, 20)
        cell:AddChild(text)
    end
    function rows.touched(index) told:SetText("row " .. index) end
    local list = engine.Table.Create(260, 400, rows)
    list:SetName("list")
    show(page, list, 840, 100)

    -- A timer, and a picture that follows the finger
    local bar = engine.Progress.Create(engine.Sprite.Create("Gallery/Bar.png"))
    show(page, bar, 200, 180, "filled by a timer")
    local percent = 0
    bar:Every("fill", 0.08, function()
        percent = math.min(percent + 10, 100)
        bar:SetPercent(percent)
        if percent == 100 then bar:EndTimer("fill") end
    end)

    local dragged = show(page, engine.Sprite.Create("Gallery/Ball.png"), 560, 180, "drag it")
    dragged:SetName("dragged")
    dragged:OnTouch{
        swallows = true,
        began = function(x, y) return dragged:Holds(x, y) end,
        moved = function(x, y) dragged:SetPosition(x, y) end,
    }
    return clicks
end
