/*
 * Fills drop-downs from titles and icons and passes the user's choice to optional callbacks.
 * KyDropDown is itself a DropDown and reports an index, while KyDropDownControl steers the
 * DropDown on its own object and reports the title.
 */
#include "ui/controls/drop_downs.h"

#include "base/log.h"
#include "engine/scene/object.h"

namespace VoUI {

namespace {

void FillDropDown(DropDown& dropDown, const OptionTitles& titles, const OptionIcons& icons) {
    // Lists of different lengths are logged, and the old options stay.
    if (titles.size() != icons.size()) return TRACE::Log("设置下拉菜单 Icon数组 和 title 数组 不一致");
    std::vector<DropDownOption> options;
    for (size_t index = 0; index < titles.size(); ++index)
        options.push_back({titles[index], icons[index]});
    dropDown.SetOptions(std::move(options));
}

}  // namespace

void KyDropDown::SetOptions(const OptionTitles& options) {
    // As many default icons as titles, so that the length check passes.
    FillDropDown(*this, options, OptionIcons(options.size()));
    // Options may be set repeatedly, but a second handler would report each change twice.
    if (std::exchange(m_isListening, true)) return;
    mOnChanged.Add(*this, [this](int32_t index) {
        if (const auto tell = onValueChange) tell(index);
    });
}

void KyDropDown::SetDropDownOptionDatas(const OptionTitles& titleArray, const OptionIcons& iconArray) {
    FillDropDown(*this, titleArray, iconArray);
}

void KyDropDown::OnCancel() {
    if (const auto tell = mOnCancel) tell();
}

SceneObject& KyDropDown::MakeList(const SceneObject& original) {
    // Restarts the count for each list, so setItem receives 1 for the first row, then 2, and so
    // on.
    mIndex = 0;
    return DropDown::MakeList(original);
}

SceneObject& KyDropDown::MakeRow(const SceneObject& original, SceneObject& parent) {
    SceneObject& row = DropDown::MakeRow(original, parent);
    ++mIndex;
    if (const auto tell = setItem) tell(row, mIndex);
    return row;
}

void KyDropDown::DestroyList(SceneObject& list) {
    // Tell the callback first, while the list still exists.
    OnCancel();
    DropDown::DestroyList(list);
}

DropDown& KyDropDownControl::dropDown() const {
    auto* control = Object().Get<DropDown>();
    if (!control) throw std::runtime_error(Object().Path() + " has no DropDown");
    return *control;
}

void KyDropDownControl::OnWake() {
    dropDown().mOnChanged.Add(*this, [this](int32_t index) {
        // A copy, so the title survives if the callback replaces the options. at() throws for an
        // index outside them.
        const std::string title = dropDown().Options().at(index).title;
        if (const auto tell = onValueChanger) tell(title);
    });
}

void KyDropDownControl::SetOptions(const OptionTitles& options) {
    FillDropDown(dropDown(), options, OptionIcons(options.size()));
}

void KyDropDownControl::SetDropDownOptionDatas(const OptionTitles& titleArray, const OptionIcons& iconArray) {
    FillDropDown(dropDown(), titleArray, iconArray);
}

}  // namespace VoUI
