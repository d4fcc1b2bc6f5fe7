-- The heroes that can be played, the one that the player has chosen, and the card that presents one.

local Texts = require("core/Texts")

local Heroes = {}

local chosenKey = "Hero"

-- The row of the hero who is that many places after the chosen one. The last is followed by the first.
function Heroes.FromChosen(places)
    local all, chosenID = ScpUtil.GetAllRoleData(false), tonumber(Util.GetData(chosenKey))
    local chosenPlace = 1
    for place, hero in ipairs(all) do
        if hero.nID == chosenID then chosenPlace = place end
    end
    return all[(chosenPlace + places - 1) % #all + 1]
end

function Heroes.Count()
    return #ScpUtil.GetAllRoleData(false)
end

function Heroes.Chosen()
    return Heroes.FromChosen(0)
end

function Heroes.Choose(hero)
    Util.SavaData(chosenKey, tostring(hero.nID))
end

-- The 18 numbers that tell a match about a hero. All that counts here is who he is, and that he has the first level.
function Heroes.Words(hero)
    local words = {hero.nID, 0, 1}
    for index = #words + 1, 18 do words[index] = 0 end
    return words
end

-- The object at `card` is built on the template HeroCard.
function Heroes.FillCard(screen, card, hero)
    screen:SetText(card .. "/Name", hero.szName)
    screen:SetText(card .. "/Motto", Texts.Get(hero.szDescribe))
    for part, skillID in pairs({Skill = hero.nActorSkillID, Ultimate = hero.nUltimateID}) do
        local skill, path = ScpUtil.GetSkillScp(skillID), card .. "/" .. part
        screen:Show(path, skill ~= nil)
        if skill then
            screen:Get(path .. "/Tile/Picture", "KyItemIconMono"):SetIconWith(skill.szIconName, skill.nAtlasID)
            screen:SetText(path .. "/Name", Texts.Get(skill.nNameKey))
            screen:SetText(path .. "/Text", Texts.Get(skill.nResumeKey))
        end
    end
end

return Heroes
