local Texts = {}

-- The language table's text, with the further arguments in the places {0}, {1} and so on.
function Texts.Get(key, ...)
    local values = {...}
    return (ScpUtil.GetLanguage(key):gsub("{(%d)}", function(place) return tostring(values[place + 1]) end))
end

-- For a text from outside that goes into a Text with markup: none of it can become a tag.
function Texts.WithoutTags(text)
    return (text:gsub("<", "‹"):gsub(">", "›"))
end

return Texts
