#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/controls/drop_down.h"

// Two ways for scripts to fill a drop-down and hear of choices. Titles and icons of different numbers are logged, and
// change nothing.

namespace VoUI {

using namespace VoEngine;

using OptionTitles = std::vector<std::string>;
using OptionIcons = std::vector<std::shared_ptr<Sprite>>;

// A DropDown that reports the chosen index, once SetOptions has been called. Escape doesn't close its list.
class KyDropDown final : public DropDown {
public:
    void SetOptions(const OptionTitles& options);
    void SetDropDownOptionDatas(const OptionTitles& titleArray, const OptionIcons& iconArray);
    void OnCancel() override;

    std::function<void()> mOnCancel;  // for Escape, and whenever the list closes
    std::function<void(int32_t index)> onValueChange;
    std::function<void(SceneObject& row, uint32_t number)> setItem;  // for each row that is made, counted from 1

private:
    SceneObject& MakeList(const SceneObject& original) override;
    SceneObject& MakeRow(const SceneObject& original, SceneObject& parent) override;
    void DestroyList(SceneObject& list) override;

    uint32_t mIndex = 0;
    bool m_isListening = false;
};

// Stands beside a plain DropDown, and reports the chosen title.
class KyDropDownControl final : public Component {
public:
    using OnValueChanger = std::function<void(const std::string& newValue)>;

    void SetOptions(const OptionTitles& options);
    void SetDropDownOptionDatas(const OptionTitles& titleArray, const OptionIcons& iconArray);
    void SetValueChangerCallback(OnValueChanger callback) { onValueChanger = std::move(callback); }

private:
    void OnWake() override;
    DropDown& dropDown() const;  // throws if there is none

    OnValueChanger onValueChanger;
};

}  // namespace VoUI
