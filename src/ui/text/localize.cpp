/*
 * Looks up the words for szKey, turns the comma marks into commas and hands the result to the Text
 * beside it; without a key or a Text it logs and changes nothing.
 */
#include "ui/text/localize.h"

#include "base/log.h"
#include "base/script_bridge.h"
#include "engine/assets/settings.h"
#include "engine/ui/text/text.h"

namespace VoUI {

void UILocalize::SetID(std::string key) {
    szKey = std::move(key);
    OnLocalize();
}

void UILocalize::Declare(Settings& settings) {
    settings.Add("szKey", szKey);
}

void UILocalize::OnLocalize() {
    if (szKey.empty()) return TRACE::LogWarning("找不到多语言  对语言对象路径::{0}", GetPath(Object()));
    Text* text = Object().Get<Text>();
    if (!text) return TRACE::LogError("UILocalize::OnLocalize 抱歉，UILocalize必须依赖Text组件");
    constexpr std::string_view commaMark = "<D>";
    std::string words = KyUtil::GetLocalString(szKey);
    // The search can go on from the new comma, since a comma is no part of the mark and can't
    // complete another one.
    for (size_t at = words.find(commaMark); at != words.npos; at = words.find(commaMark, at))
        words.replace(at, commaMark.size(), ",");
    text->SetText(words);
}

}  // namespace VoUI
