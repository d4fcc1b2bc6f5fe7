/*
 * Shows a long list on the rim of a wheel, with objects only for the items in or next to the
 * window. SetTotal comes first: it builds the wheel and fills the window. Drags, the run after
 * them and centering all turn the wheel through SetAngle, which makes the items that are missing
 * and pools those that have left. Script callbacks run in the midst of this and may turn the wheel
 * themselves, so m_turns counts the turns and an outer loop stops once its own is outdated.
 */
#include "ui/lists/arc_list.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"

namespace VoUI {

void KyScrollRound::Declare(Settings& settings) {
    settings.Add("Radius", Radius);
    settings.Add("Angle", Angle);
    settings.Add("WideAngle", WideAngle);
    settings.Add("itemPrefab", itemPrefab);
    settings.Add("Speed", Speed);
    settings.Add("InertiaSpeed", InertiaSpeed);
    settings.Add("Deceleration", Deceleration, Within{0, 1});
    settings.Add("centersAtRest", centersAtRest);
}

// ---- The items

void KyScrollRound::SetTotal(int32_t count) {
    if (!HasWindow()) throw std::invalid_argument("Angle and WideAngle must give a window of at most 1000 items");
    m_ItemCount = std::max(count, 0);
    // Ten items 10 degrees apart with a window of 40 can turn by 9 × 10 - 40 = 50 degrees. A list
    // that fits in the window, or is empty, gets 0.
    m_ViewAngleMax = std::max(Angle * static_cast<float>(m_ItemCount - 1) - WideAngle, 0.f);
    m_centering.reset();
    MakeContent();
    // Pools all items, so that SetAngle makes the visible ones anew and the script refreshes each
    // for the new total.
    for (const SCItem& item : std::exchange(m_ItemList, {}))
        if (item.ts) m_ItemPool.Add(*item.ts);
    SetAngle(0);
}

void KyScrollRound::MakeContent() {
    if (m_Content) return;
    SceneObject& hub = TheScene().Create("Offset", &Object());
    // The wheel's center lies one radius to the left, so its rim passes through this object's
    // origin. Half the window's angle then turns item 0 to the upper edge.
    hub.Add<Rectangle>().SetAnchoredPosition({-Radius, 0});
    hub.SetLocalEuler({0, 0, WideAngle / 2});
    m_Content = TheScene().Create("Content", &hub);
    m_Content->Add<Rectangle>();
    m_ItemPool.m_ts = TheScene().Create("item_cache", &Object());
}

void KyScrollRound::SetAngle(float angle) {
    if (!HasWindow() || !std::isfinite(angle)) return;
    const uint32_t turn = ++m_turns;
    m_CurAngle = angle;
    m_Content->SetLocalEuler({0, 0, angle});
    // Rounds outward at both ends, so that items cut by the edge stay. With Angle 10, WideAngle 40
    // and an angle of 25, items 2 to 7 are kept.
    const int32_t first = ToInt(std::floor(std::max(angle, 0.f) / Angle));
    const int32_t last = std::min(ToInt(std::ceil((angle + WideAngle) / Angle)), m_ItemCount - 1);
    for (int32_t index = std::max(first, 0); index <= last && turn == m_turns; ++index)
        if (std::ranges::count(m_ItemList, index, &SCItem::nIndex) == 0) CreateItem(index);
    if (turn == m_turns) PoolItemsOutside(first, last);
}

void KyScrollRound::PoolItemsOutside(int32_t first, int32_t last) {
    // Runs backward, because erasing moves only the places that have already been looked at.
    for (size_t place = m_ItemList.size(); place-- > 0;) {
        const SCItem& item = m_ItemList[place];
        if (item.ts && item.nIndex >= first && item.nIndex <= last) continue;
        if (item.ts) m_ItemPool.Add(*item.ts);
        m_ItemList.erase(m_ItemList.begin() + static_cast<ptrdiff_t>(place));
    }
}

// Without a template, a row for which the pool has nothing stays empty.
void KyScrollRound::CreateItem(int32_t index) {
    SceneObject* item = m_ItemPool.Get();
    if (!m_Content || (!item && !itemPrefab)) return;
    if (!item) item = &TheScene().Instantiate(*itemPrefab, m_Content.Get());
    // OnCenter finds an item by this name.
    item->SetName(std::to_string(index));
    item->SetParent(m_Content.Get(), Keep::Local);
    item->SetLocalScale({1, 1, 1});
    // Later items lie further clockwise: with Angle 10, item 3 is at -30 degrees. The position
    // below uses this rotation, so it must be set first.
    item->SetLocalEuler({0, 0, static_cast<float>(-index) * Angle});
    item->SetLocalPosition(item->LocalRotation() * Vector3{Radius, 0, 0});
    item->SetActive(true);
    // Listed before the callback, so that a turn from inside it finds this item and doesn't make
    // it twice.
    m_ItemList.push_back({index, item});
    TellOfCell(OnRefreshItem, *item);
}

// A call from inside its own callbacks does nothing. A new total from there ends it, since that has filled all items.
void KyScrollRound::OnRefresh() {
    if (std::exchange(m_isRefreshing, true)) return;
    const uint32_t turn = m_turns;
    // Loops over a copy, since a callback may change the list.
    for (const SCItem& item : std::vector(m_ItemList))
        if (item.ts && turn == m_turns) TellOfCell(OnRefreshItem, *item.ts);
    m_isRefreshing = false;
}

// ---- Turning

void KyScrollRound::OnDragMayFollow(const PointerEvent& event) {
    // Stops the wheel under the finger. If it was still running and centersAtRest is set, it then
    // goes to the nearest item unless a drag begins.
    if (event.button == PointerButton::Left) m_Velocity = 0;
}

void KyScrollRound::OnDragBegin(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsActive()) return;
    m_StartAngles = m_CurAngle;
    m_PointerStartLocalCursor =
        ScreenToLocal(GetRectangle(), event.position, event.pressCamera.Get()).value_or(Vector2{});
    m_Dragging = m_runsOn = true;
    m_centering.reset();
}

void KyScrollRound::OnDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsActive()) return;
    const std::optional<Vector2> point = ScreenToLocal(GetRectangle(), event.position, event.pressCamera.Get());
    if (!point) return;
    // Measured from the start of the drag, so errors don't add up. At a Speed of 0.1, 50 units
    // upward turn the wheel by 5 degrees.
    const float angle = m_StartAngles + (*point - m_PointerStartLocalCursor).y * Speed;
    const float resting = Clamp(angle, 0.f, m_ViewAngleMax);
    // Within the limits the overshoot is 0; beyond them, RubberBand decides how much of it shows.
    SetAngle(resting + RubberBand(angle - resting, Radius));
}

void KyScrollRound::OnDragEnd(const PointerEvent& event) {
    if (event.button == PointerButton::Left) m_Dragging = false;
}

bool KyScrollRound::RunsOn() const {
    constexpr float slowestSpeed = 0.001f;
    // With centersAtRest even a wheel without speed runs on, since RunOn is what begins the
    // centering.
    return m_runsOn && !m_Dragging && (centersAtRest || std::abs(m_Velocity) > slowestSpeed);
}

// Measures the speed during a drag and spends it afterwards. The speed is smoothed: 2 degrees in
// 0.02 seconds are 100 a second, and with InertiaSpeed 1 a fifth of that is taken over from rest,
// so 20.
void KyScrollRound::OnAfterFrame() {
    if (!IsActive()) return;
    const auto seconds = static_cast<float>(FrameTime::unscaledDeltaTime);
    // Unclamped, the blend would swing ever further at fewer than five frames a second.
    if (m_Dragging && seconds > 0)
        m_Velocity = Lerp(m_Velocity, InertiaSpeed * (m_CurAngle - m_PrevAngles) / seconds, seconds * 10);
    else if (RunsOn())
        RunOn(seconds);
    // Kept up without a drag too, so that a new drag doesn't count earlier turning as its own
    // speed.
    m_PrevAngles = m_CurAngle;
}

void KyScrollRound::RunOn(float seconds) {
    constexpr float speedToCenterFrom = 10, centeringSpeed = 5;
    // Deceleration is the share of speed left after one second: 0.25 leaves half after half a
    // second, at any frame rate.
    m_Velocity *= std::pow(Clamp01(Deceleration), seconds);
    if (m_CurAngle < 0)
        SetAngle(m_CurAngle - RubberBand(m_CurAngle, Radius));
    else if (m_CurAngle > m_ViewAngleMax)
        SetAngle(m_ViewAngleMax + RubberBand(m_CurAngle - m_ViewAngleMax, Radius));
    else
        SetAngle(m_CurAngle + m_Velocity * seconds);
    // Below 10 degrees a second the free run ends, and a move to the nearest item takes over.
    if (std::abs(m_Velocity) >= speedToCenterFrom) return;
    m_Velocity = 0;
    m_runsOn = false;
    const auto nearest = std::ranges::min_element(
        m_ItemList, {}, [this](const SCItem& item) { return std::abs(CenteredAngle(item) - m_CurAngle); });
    if (nearest != m_ItemList.end()) m_centering = {m_CurAngle, CenteredAngle(*nearest), centeringSpeed, nearest->ts};
}

// Looks only among the items that exist now; a name outside the window changes nothing.
void KyScrollRound::OnCenter(const SceneObject& ts, float speed) {
    for (const SCItem& item : m_ItemList) {
        if (!item.ts || item.ts->Name() != ts.Name()) continue;
        m_centering = {m_CurAngle, CenteredAngle(item), speed, item.ts};
        m_runsOn = m_Dragging;  // a wheel that ran on would turn to another item afterwards
    }
}

void KyScrollRound::OnFrame() {
    if (!m_centering || !m_Content) return;
    // The move takes 1 / speed seconds: 0.2 at a speed of 5.
    m_centering->progress += static_cast<float>(FrameTime::unscaledDeltaTime) * m_centering->speed;
    // A copy, since the move is reset below and callbacks in SetAngle may replace it.
    const Centering move = *m_centering;
    const bool arrives = move.progress >= 1 || std::abs(m_CurAngle - move.to) < 0.5f;
    const float share = arrives ? 1 : Clamp01(move.progress);
    // The callback comes last, so that it may begin another move or set a new total.
    if (arrives) m_centering.reset();
    // Starts and ends gently: a quarter of the time covers about 0.16 of the way, half the time
    // half of it. On arrival the share is 1, so the wheel stops exactly at the target.
    SetAngle(Lerp(move.from, move.to, share * share * (3 - 2 * share)));
    if (arrives && move.item && move.item->IsActive()) TellOfCell(OnCenterItem, *move.item);
}

}  // namespace VoUI
