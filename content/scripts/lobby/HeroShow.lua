-- Shows a hero on a pedestal in a part of a screen, where a drag turns him. There is one stage, so a show that opens
-- takes it from the one before until it closes.

local HeroShow = {}
HeroShow.__index = HeroShow

local heroScale = 2.05
local degreesPerPixel = 0.5

-- The part of the stage's picture that holds hero and pedestal, in shares of its height.
local pictureAspect = 2050 / 1156
local frameWidth, frameHeight, frameBottom = 0.91, 0.91, 0.09

local openShows = {}

-- Only the last show is on the stage.
local function updateStage()
    for index, show in ipairs(openShows) do
        show.image.enabled = index == #openShows
        show.holder.active = index == #openShows
    end
    if #openShows > 0 then TextureCamer.Instance:SetTextureParam() else TextureCamer.Instance:Release() end
end

-- The picture stands on the bottom of the area, as large as fits.
function HeroShow:Fit()
    local area = self.area.rectangle.size
    local height = math.min(area.y, area.x * frameHeight / frameWidth)
    self.image.object.rectangle.sizeDelta = Vector2(height * frameWidth / frameHeight, height)
end

function HeroShow:MakeImage()
    local own = self.area:Get("RawImage")
    if own then own.enabled = false end
    local picture = Scene.Create("HeroPicture", self.area)
    picture.layer = self.area.layer
    picture:MakeFirstSibling()
    local rectangle = picture:Add("Rectangle")
    rectangle:SetAnchors(Vector2(0.5, 0), Vector2(0.5, 0))
    rectangle.pivot = Vector2(0.5, 0)
    rectangle.position = Vector2(0, 0)
    self.image = picture:Add("RawImage")
    self.image.texture = TextureCamer.Instance.mTex
    local width = frameWidth / pictureAspect
    self.image:SetUV(Vector2((1 - width) / 2, frameBottom), Vector2(width, frameHeight))
    UIEventDrag.Get(picture).onDrag = function(_, phase, pointer)
        self.box:RotateRolebox(phase, pointer, degreesPerPixel, 0, 1)
    end
end

-- The hero does his trick, and then stands. It does nothing for the hero who is there already.
function HeroShow:Show(heroID)
    if self.heroID == heroID then return end
    self.heroID = heroID
    self.box:LoadWithSkinItemID(ScpUtil.GetRoleData(heroID).nDefaultSkinItemID)
    self.box:SetDefaultAnimType(VoScheme.ESkinAnimType.Show, true)
end

function HeroShow.Open(screen, path)
    local show = setmetatable({area = screen:Find(path)}, HeroShow)
    local place = TextureCamer.Instance.m_RoleBoxModel
    show.holder = Scene.Create("HeroShow", place)
    show.holder.layer = place.layer
    show.holder.localScale = Vector3(heroScale, heroScale, heroScale)
    show.box = RoleBox.Create(show.holder)
    show:MakeImage()
    show:Fit()
    openShows[#openShows + 1] = show
    updateStage()

    screen:On("Frame", function() show:Fit() end)
    screen:AtClose(function()
        show.box:Release()
        show.holder:Destroy()
        if Scene.Exists(show.image) then show.image.object:Destroy() end
        for index = #openShows, 1, -1 do
            if openShows[index] == show then table.remove(openShows, index) end
        end
        updateStage()
    end)
    return show
end

return HeroShow
