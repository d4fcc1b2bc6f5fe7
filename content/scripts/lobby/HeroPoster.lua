-- Shows a hero's poster in a part of a screen.

local HeroPoster = {}
HeroPoster.__index = HeroPoster

function HeroPoster:Show(heroID)
    self.picture.resID = ScpUtil.GetHeroSkin(heroID * 100).nPostersID
end

function HeroPoster.Open(screen, path)
    return setmetatable({picture = screen:Get(path, "KyRawImageLoadMono")}, HeroPoster)
end

return HeroPoster
