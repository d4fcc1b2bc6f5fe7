/*
 * Shows one chosen option and, while open, a popup list with a row for each. Open copies the
 * template list into a popup on the root canvas and copies its row once per option; a clicked row
 * calls its owner, which sets the value and closes. The popup's handle alone decides whether the
 * drop-down counts as open. Overridable steps may close the list midway, so Open and AddRows check
 * the handles again after them.
 */
#include "engine/ui/controls/drop_down.h"

#include "engine/assets/settings.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/controls/scroll_control.h"

namespace VoEngine {

namespace {

constexpr int32_t popupSortingOrder = 30000;

}  // namespace

void DropDownOption::Declare(Settings& settings) {
    settings.Add("title", title);
    settings.Add("icon", icon);
}

void OptionControl::Declare(Settings& settings) {
    Control::Declare(settings);
    settings.Add("title", m_title);
    settings.Add("icon", m_icon);
}

void OptionControl::Show(const DropDownOption& option) const {
    if (m_title) m_title->SetText(option.title);
    if (!m_icon) return;
    m_icon->SetSprite(option.icon);
    m_icon->SetEnabled(option.icon != nullptr);
}

// ---- The options and the value

void DropDown::SetOptions(std::vector<DropDownOption> options) {
    // Rows keep an index into the old options, so none may stay clickable.
    Close();
    m_options = std::move(options);
    ShowValue();
}

void DropDown::SetValue(int32_t index) {
    // The raw index is stored first and ShowValue clamps it, so only a real change is told. With
    // three options and the value 2, SetValue(7) ends at 2 again and tells nobody.
    const int32_t before = std::exchange(m_value, index);
    ShowValue();
    if (m_value != before) mOnChanged(m_value);
}

void DropDown::ShowValue() {
    m_value = Clamp(m_value, 0, static_cast<int32_t>(m_options.size()) - 1);
    Show(m_options.empty() ? DropDownOption{} : m_options[m_value]);
}

void DropDown::Choose(int32_t index) {
    SetValue(index);
    Close();
}

void DropDown::Declare(Settings& settings) {
    OptionControl::Declare(settings);
    settings.Add("list", m_original);
    settings.Require("list");
    settings.Expect(!m_original || m_original->Object().GetBelow<DropDownRow>(Inactive::Include), "list",
                    "an object with a DropDownRow below it");
    settings.Add("value", m_value);
    settings.AddList("Option", m_options);
}

void DropDown::OnEnable() {
    Control::OnEnable();
    // The settings may hold an index beyond the options; it is clamped here without telling the
    // listeners.
    ShowValue();
}

void DropDown::OnDisable() {
    Control::OnDisable();
    // The popup hangs below the root canvas, not below this object, so it wouldn't be switched off
    // along with it.
    Close();
}

// ---- Input

void DropDown::OnClick(const PointerEvent& event) {
    if (Answers(event)) Open();
}

bool DropDown::OnKey(const SDL_Keysym& key) {
    if (!IsOpen() || key.scancode != SDL_SCANCODE_ESCAPE) return false;
    OnCancel();
    return true;
}

void DropDown::OnAfterFrame() {
    if (!m_list) return;
    m_list->SetPosition(Object().ToWorld(m_listPlace));
    Select();  // a press in the list selects a row, but Escape must still come here
}

// ---- The list

void DropDown::Open() {
    const Canvas* canvas = Object().GetAbove<Canvas>();
    if (IsOpen() || !IsRunning() || !canvas || !m_original || m_options.empty()) return;
    MakePopup(canvas->Root().Object());
    SceneObject& list = MakeList(m_original->Object());
    // MakeList may have closed the drop-down. Close couldn't know this copy, as m_list wasn't set
    // yet, so it is destroyed here.
    if (!IsOpen()) return list.Destroy();
    m_list = list;

    // It leaves the masks and groups above the drop-down, and keeps its place and size.
    Rectangle& rectangle = list.GetOrAdd<Rectangle>();
    // Read before the parent and the anchors change, since a stretched rectangle takes its size
    // from its parent.
    const Vector2 size = rectangle.Size();
    const Vector3 position = list.Position();
    list.SetParent(m_popup.Get(), Keep::World);
    rectangle.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectangle.SetSize(size);
    list.SetPosition(position);
    list.SetActive(true);
    if (const auto* row = list.GetBelow<DropDownRow>(Inactive::Include)) AddRows(row->Object());
    // AddRows may have ended with this list closed or another one open; then nothing here may
    // touch it.
    if (m_list != &list) return;
    KeepOnCanvas(rectangle);
    m_listPlace = Object().ToLocal(list.Position());
}

void DropDown::MakePopup(SceneObject& canvas) {
    m_popup = TheScene().Create("DropDownPopup", &canvas);
    m_popup->Add<Rectangle>().FillParent();
    m_popup->Add<Canvas>().mSortingOrder = popupSortingOrder;
    SceneObject& beside = TheScene().Create("Beside", m_popup.Get());
    beside.Add<TouchArea>().GetRectangle().FillParent();
    beside.Add<Button>().mOnClick.Add(*this, [this] { Close(); });
}

// A derived class may call a script for each row, and that may close the list or change the options.
void DropDown::AddRows(SceneObject& original) {
    const Handle<SceneObject> list = m_list;
    SceneObject& content = *original.Parent();
    const float rowHeight = original.GetOrAdd<Rectangle>().Size().y;
    const auto count = static_cast<int32_t>(m_options.size());
    original.SetActive(false);
    for (int32_t index = 0; index < count; ++index) {
        SceneObject& row = MakeRow(original, content);
        // Close empties m_list before it calls DestroyList, and an override may keep the old list
        // alive for a while, so a living handle alone doesn't prove that the list is still open.
        if (!list || m_list != list) return;
        row.GetOrAdd<Rectangle>().PlaceAgainst(Edge::Top, rowHeight * static_cast<float>(index), rowHeight);
        if (auto* control = row.Get<DropDownRow>()) control->Fill(*this, index);
    }

    Rectangle& frame = list->GetOrAdd<Rectangle>();
    const float rowsHeight = rowHeight * static_cast<float>(count);
    auto* scroll = list->GetBelow<ScrollControl>();
    const float room = (scroll ? scroll->Viewport() : content.GetOrAdd<Rectangle>()).Size().y;
    // With a ScrollControl the list only shrinks: a frame of 150 with a viewport of 140 and three
    // rows of 20 becomes 150 + 60 - 140 = 70 high. Without one it also grows to fit.
    if (!scroll || rowsHeight < room) frame.SetSize(Vertical, frame.Size().y + rowsHeight - room);
    if (!scroll) return;
    // Set before the scroll position, which depends on this height. The share there runs from 1
    // for the first option to 0 for the last.
    content.GetOrAdd<Rectangle>().SetSize(Vertical, rowsHeight);
    // The chosen row begins in view.
    scroll->SetNormalizedPosition(Vertical,
                                  1 - static_cast<float>(m_value) / static_cast<float>(std::max(count - 1, 1)));
}

// A list that would reach below the canvas is mirrored to above the drop-down, but not beyond the canvas's top.
void DropDown::KeepOnCanvas(Rectangle& list) const {
    const Rect& canvas = m_popup->GetRectangle()->LocalRect();
    const Box place = list.BoundsIn(*m_popup);
    if (place.Min().y >= canvas.min.y) return;
    // The list's centre goes as far above the drop-down's as it was below: with centres at -200
    // and -280 the shift is 160, to -120. The room left under the canvas's top may shorten it.
    const float mirrored = 2 * (GetRectangle().BoundsIn(*m_popup).center.y - place.center.y);
    list.SetAnchoredPosition(list.AnchoredPosition() + Vector2{0, std::min(mirrored, canvas.Max().y - place.Max().y)});
}

void DropDown::Close() {
    // Both handles are emptied before anything is called, so a Close from within DestroyList finds
    // nothing to do.
    const Handle<SceneObject> list = std::exchange(m_list, nullptr);
    const Handle<SceneObject> popup = std::exchange(m_popup, nullptr);
    if (list) GuardedCall("DropDown", "DestroyList", [&] { DestroyList(*list); });
    if (!popup) return;
    popup->SetActive(false);
    popup->Destroy();
}

SceneObject& DropDown::MakeList(const SceneObject& original) {
    return TheScene().Instantiate(original, original.Parent());
}

SceneObject& DropDown::MakeRow(const SceneObject& original, SceneObject& parent) {
    SceneObject& row = TheScene().Instantiate(original, &parent);
    row.SetActive(true);
    return row;
}

void DropDown::DestroyList(SceneObject& list) {
    list.Destroy();
}

// ---- A row

void DropDownRow::OnClick(const PointerEvent& event) {
    // Choose closes the list and may destroy this row, so nothing of the row may be used after it.
    if (Answers(event) && m_owner) m_owner->Choose(m_index);
}

void DropDownRow::Declare(Settings& settings) {
    OptionControl::Declare(settings);
    settings.Add("mark", m_mark);
}

void DropDownRow::Fill(DropDown& owner, int32_t index) {
    m_owner = owner;
    m_index = index;
    Show(owner.Options().at(index));
    if (m_mark) m_mark->SetActive(index == owner.Value());
}

}  // namespace VoEngine
