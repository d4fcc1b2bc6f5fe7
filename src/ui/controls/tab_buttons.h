#pragma once

#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "engine/ui/controls/buttons.h"

// A tab is made of parts that each have a normal and a selected look. One call switches them all.

namespace VoUI {

using namespace VoEngine;

enum class SelectType { Normal = 0, Select = 1 };

// The base of the parts. By itself it changes nothing, and serves to switch those below it. Settings: m_Select.
class KyTabButton : public Component {
public:
    // A disabled part ignores this. With bUpdateChildren it switches all parts on its active objects, disabled ones
    // too.
    void OnSelect(bool bSelect, bool bUpdateChildren);
    bool IsSelect() const { return m_Select == SelectType::Select; }

    void Declare(Settings& settings) override;

    SelectType m_Select = SelectType::Normal;  // writing it changes no look

protected:
    virtual void TakeEffect(bool /*bSelect*/) {}

private:
    void Switch(bool bSelect);
};

// Colours its graphic. Settings: NormalColor, SelectColor.
class KyTabButtonColor : public KyTabButton {
public:
    void Declare(Settings& settings) override;

protected:
    void TakeEffect(bool bSelect) override;

    Color NormalColor{1, 1, 1, 1};
    Color SelectColor{1, 1, 1, 1};
};

// Colours its text, with bGradient through its KyTextGradient, and with bShadow its Shadow too. Settings: those of
// KyTabButtonColor, and NormalColorBottom, SelectColorBottom, NormalShadowColor, SelectShadowColor, bGradient, bShadow.
class KyTabButtonText final : public KyTabButtonColor {
public:
    void Declare(Settings& settings) override;

private:
    void TakeEffect(bool bSelect) override;

    Color NormalColorBottom{1, 1, 1, 1};
    Color SelectColorBottom{1, 1, 1, 1};
    Color NormalShadowColor{1, 1, 1, 1};
    Color SelectShadowColor{1, 1, 1, 1};
    bool bGradient = false;
    bool bShadow = false;
};

// Shows its graphic only while it is selected, or only while it isn't. Setting: bSelectDisplay.
class KyTabButtonGrapicActive final : public KyTabButton {
public:
    void Declare(Settings& settings) override;

private:
    void TakeEffect(bool bSelect) override;

    bool bSelectDisplay = true;
};

// Names the sprite of its KyImage. Settings: NormalSprite, SelectSprite.
class KyTabButtonImage final : public KyTabButton {
public:
    void Declare(Settings& settings) override;

private:
    void TakeEffect(bool bSelect) override;

    std::string NormalSprite;
    std::string SelectSprite;
};

// Scales its object. Settings: normalSize, selectedSize.
class KyTabButtonScale final : public KyTabButton {
public:
    void Declare(Settings& settings) override;

private:
    void TakeEffect(bool bSelect) override { Object().SetLocalScale(bSelect ? selectedSize : normalSize); }

    Vector3 normalSize{1, 1, 1};
    Vector3 selectedSize{1, 1, 1};
};

// Whenever it is shown it selects its buttons in turn, so the last stays selected; when it is hidden, none is.
// Setting: ButtonList.
class KyTabMenu final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnEnable() override { OnSelect(true); }
    void OnDisable() override { OnSelect(false); }
    void OnSelect(bool bSelect) const;

    std::vector<Handle<Button>> ButtonList;
};

}  // namespace VoUI
