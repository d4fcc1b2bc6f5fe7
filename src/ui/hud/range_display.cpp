/*
 * Keeps ground marks below one parent object, which Update moves to the hero each frame. Requests
 * go through Show or Need to a handle. If that is empty they start a load, and CreateAlertContent
 * later files the mark by its own type. Requests are not queued, so the caller has to ask again,
 * but the last pick-up event is kept and applied once its mark is there. Init has to come first,
 * as nothing loads without the parent. Scheme values are in thousandths and become world units on
 * the way.
 */
#include "ui/hud/range_display.h"

#include "base/log.h"
#include "base/settings.h"
#include "base/text/enum_name.h"
#include "engine/scene/scene.h"
#include "match/manager.h"
#include "match/player_control.h"
#include "scheme/manager.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/object/property.h"

namespace VoUI {

namespace {

using VoScheme::SkillLineWallDirType;

float FromThousandths(int32_t value) {
    return static_cast<float>(value) * 0.001f;
}

Vector3 AimOnGround(const Vector2& dir) {
    return {dir.x, 0, dir.y};
}

// Null while no hero is steered or his view has no such component, so callers have to check.
const VoView::ObjViewComBase* SteeredView() {
    const VoView::ObjView* view = VoView::VoSceneView::Instance().mControlView();
    return view ? view->mViewComBase : nullptr;
}

// The angle within which a shot may leave, if chance shifts it sideways by up to `spread` logic units.
float SpreadAngle(const Vector2& dir, int32_t spread) {
    const float baseLength = FromThousandths(VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.nShootBallBaseLength);
    // The truncations below work on this scaled vector, so its length matters and not just its
    // direction.
    Vector3 ahead = Normalized(AimOnGround(dir)) * G::UNIT;
    Quaternion look = LookRotation(ahead);
    for (float* part : {&look.x, &look.y, &look.z, &look.w})
        *part = std::trunc(*part * 100) / 100;
    for (float* part : {&ahead.x, &ahead.z})
        *part += std::trunc(std::trunc(*part) * baseLength);
    // A sideways vector as long as the spread. The result is the angle between the two outermost
    // shots: with 10000 ahead and a spread of 1000 it is about 11.4 degrees.
    const Vector3 aside = look * Axis3::right * static_cast<float>(spread);
    return Angle(ahead - aside, ahead + aside);
}

}  // namespace

AlertManager& AlertManager::Instance() {
    static AlertManager manager;
    return manager;
}

bool AlertManager::Init() {
    // The parent outlives Release, so a later Init uses it again.
    if (!m_MainTs) {
        m_MainTs = &TheScene().Create("AlertManager");
        m_MainTs->KeepAcrossScenes();
    }
    // Lets Init run twice without a second subscription.
    m_subscriptions.Clear();
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::ObjView, VoEventType::PickupRange, 0);
    if (mKyU_ID == 0) UpdateCenter::Instance().Push(*this, "AlertManager");
    return true;
}

void AlertManager::Release() {
    if (mKyU_ID != 0) UpdateCenter::Instance().Pop(*this);
    m_subscriptions.Clear();
    // The handles are emptied along with the instances they point to, so that the next request
    // loads anew.
    m_AlertList = {};
    m_AlertFollow = m_AlertWay = m_AlertPickupRange = {};
    m_AlertResID.clear();
    m_scanRange.Release();
    // The next hero may have another radius.
    m_ViewRadius.reset();
}

// ---- Loading

void AlertManager::LoadResWith(EAlertType type) {
    const std::vector<uint32_t>& ids = VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.nSkillRangeResID;
    // The type is the index into the list, so the list has to follow the order of EAlertType.
    if (static_cast<size_t>(type) >= ids.size())
        return TRACE::LogError("AlertManager::LoadResWith 没有找到对应的资源ID，类型为：{0}", EnumName<0>(type));
    const uint32_t nResID = ids[static_cast<size_t>(type)];
    // The entry is made when the load starts, not when it ends. A stick that asks on each drag
    // therefore starts one load, and so do two types that share a resource.
    if (!m_MainTs || m_AlertResID.contains(nResID)) return;
    m_AlertResID[nResID].Load(nResID, [this, nResID](SceneObject& instance) { CreateAlertContent(instance, nResID); });
}

void AlertManager::CreateAlertContent(SceneObject& instance, uint32_t nResID) {
    AreaWarningMono* mark = Adopt(instance);
    if (!mark) {
        TRACE::LogError("AlertManager::CreateAlertContent 没有找到对应的脚本，资源ID为：{0}", nResID);
        // Only the instance is given back. The entry stays in the map, so the resource is not
        // asked for again before Release.
        return m_AlertResID[nResID].Release();
    }
    switch (mark->type) {
        case EAlertType::SectorRing:
            m_AlertPickupRange = mark;
            // The range may have been switched off during the load, so the last event decides.
            return instance.SetActive(m_pickupRange.bShow);
        case EAlertType::Waypoint:
            m_AlertWay = mark;
            return;
        case EAlertType::Follow:
            m_AlertFollow = mark;
            // The same resource is loaded a second time. The first mark belongs to
            // ShowFollowRange, the second to the scan range of a skill, so both can be seen at
            // once with different radii, and HideAlert leaves the first alone.
            return m_scanRange.Load(nResID, [this](SceneObject& second) { Slot(EAlertType::Follow) = Adopt(second); });
        default:
            Slot(mark->type) = mark;
    }
}

AreaWarningMono* AlertManager::Adopt(SceneObject& instance) const {
    instance.SetParent(m_MainTs.Get(), Keep::Local);
    // Puts the mark at the hero's feet, since the parent stands where he does.
    instance.SetLocalPosition({});
    return instance.Get<AreaWarningMono>();
}

// Returns the mark, or null if it has yet to load or is of another class.
template <class Shape>
Shape* AlertManager::Need(const Mark& mark, EAlertType type) {
    // `mark` is a reference, so a load that fills it at once already counts on the next line.
    if (!mark) LoadResWith(type);
    return dynamic_cast<Shape*>(mark.Get());
}

// The same for the slot of that type. It also shows the mark, whose shape the caller then sets.
template <class Shape>
Shape* AlertManager::Show(EAlertType type, const Quaternion& rotation) {
    Shape* shape = Need<Shape>(Slot(type), type);
    if (!shape) return nullptr;
    shape->mColor = m_Color;
    shape->Object().SetRotation(rotation);
    shape->Object().SetActive(true);
    return shape;
}

// ---- A skill's range

void AlertManager::ShowAlert(const VoScheme::SSkillRangeInfo& info, Vector2 dir, float /*addRadius*/, bool bShowCircle,
                             bool bUpdateDir, float /*longPassTime*/) {
    using Type = VoScheme::SkillRangeType;
    // Kept for Update, which turns the marks in later frames.
    m_bUpdateDir = bUpdateDir;
    const VoWorld::Obj* hero = VoWorld::PlayerControl::Instance().mLocal().mControlObj;
    if (hero && hero->mComProp->HasFlag(VoWorld::ObjFlagID::ReverseAction)) dir = dir * -1.f;
    // A range counts from the edge of the hero's body: a radius of 0.5 and a range of 6000 reach
    // 6.5. Without a range the radius is left out too, so that 0 still means none for the check in
    // Rect2.
    const float body = info.nNormalRange > 0 ? ViewRadius() : 0;
    const Aim aim{dir, body + FromThousandths(info.nNormalRange), bShowCircle};
    const float targetSize = FromThousandths(info.nCircle2Range);
    const float scanRange = FromThousandths(std::max(info.nScanRange, 0));

    // Nothing here hides the marks of an earlier call. A change to another range type leaves them
    // up until HideAlert.
    switch (info.nRangeType) {
        case Type::Single:
        case Type::Circle:
            return ShowCircle(aim.range);
        case Type::Sector:
            return ShowSector(aim, FromThousandths(info.nSectorAngle));
        case Type::Rect:
            if (AlertRect* rect = ShowStrip(EAlertType::Rect, aim)) rect->mWidth = FromThousandths(info.nRectWidth);
            return;
        case Type::Circle2:
            // The scan range counts from the body as well, but 0 has to stay 0, as ShowCircle2
            // draws no scan circle then.
            return ShowCircle2(aim, targetSize, scanRange > 0 ? body + scanRange : 0, true);
        case Type::Arrow:
            ShowStrip(EAlertType::Arrow, aim);
            return;
        case Type::LineWall:
            if (AlertRect* line = ShowAtTarget(EAlertType::Line, aim, info.nDirType)) line->mWidth = targetSize;
            return;
        case Type::RandomSector:
            // For this type nSectorAngle is not an angle but the sideways spread, in logic units.
            ShowSector(aim, SpreadAngle(dir, info.nSectorAngle));
            ShowStrip(EAlertType::ArrowThin, aim);
            return;
        case Type::Circle_Arrow:
        case Type::ParabolaShoot:
            ShowCircle2(aim, targetSize, scanRange, false);
            if (info.nRangeType == Type::ParabolaShoot && GlobalConfig::Instance().ShowRealShootWay)
                return ShowShotPath(aim);
            // The arrow ends at the middle of the target circle, since both use TargetPoint. The
            // range circle is already drawn, hence the false.
            ShowStrip(EAlertType::Arrow, {dir, Length(TargetPoint(aim)), false});
            return;
        case Type::Rect2:
            if (AlertRect* rect = ShowAtTarget(EAlertType::Rect2, aim, info.nDirType)) {
                rect->mWidth = targetSize;
                // For this type nRectWidth holds the length, and nCircle2Range the width.
                rect->mLength = FromThousandths(info.nRectWidth);
                // Without a range the rectangle lies around the hero, even where LimitPos has just
                // moved it.
                if (aim.range <= 0) rect->Object().SetLocalPosition({});
            }
            return;
        case Type::Ring:
            return ShowRing(aim.range, targetSize);
        default:
            return;
    }
}

float AlertManager::ViewRadius() {
    // Read once and then kept until Release. Without a view nothing is stored, so the next call
    // tries again.
    if (const auto* view = m_ViewRadius ? nullptr : SteeredView()) m_ViewRadius = view->mRadius;
    return m_ViewRadius.value_or(0);
}

// Where the aim points, relative to the hero.
Vector3 AlertManager::TargetPoint(const Aim& aim) const {
    // With an mSkillIconRange of 100, a dir of (50, 0) and a range of 8, the target is 4 units
    // along x. An mSkillIconRange of 0 would divide by zero, so the aim then stays on the hero.
    return mSkillIconRange > 0 ? AimOnGround(aim.dir) * (aim.range / mSkillIconRange) : Vector3{};
}

// Pulls a point that is relative to the hero onto the pitch.
Vector3 AlertManager::LimitPos(Vector3 offset) const {
    const auto& match = VoWorld::DungeonManager::Instance().mCurDungeon;
    const VoScheme::SScpScene* pitch = match ? match->mSceneScheme : nullptr;
    if (!pitch || !m_MainTs) return offset;
    const Vector3 hero = m_MainTs->Position();
    // Goes to world coordinates, clamps there and comes back. With the hero at x 8, an offset of 5
    // and the edge at 10, the offset becomes 2.
    offset.x = Clamp(hero.x + offset.x, FromThousandths(pitch->nLeftX), FromThousandths(pitch->nRightX)) - hero.x;
    offset.z = Clamp(hero.z + offset.z, FromThousandths(pitch->nDownZ), FromThousandths(pitch->nUpZ)) - hero.z;
    return offset;
}

void AlertManager::ShowCircle(float radius, EAlertType type) {
    if (auto* circle = Show<AlertCircle>(type)) circle->mRadius = radius;
}

void AlertManager::ShowRing(float bigR, float smallR) {
    auto* ring = Show<AlertRing>(EAlertType::Ring);
    if (!ring) return;
    ring->mBigR = bigR;
    ring->mSmallR = smallR;
}

void AlertManager::ShowSector(const Aim& aim, float angle) {
    if (aim.bShowCircle) ShowCircle(aim.range);
    auto* sector = Show<AlertSector>(EAlertType::Sector, LookRotation(AimOnGround(aim.dir)));
    if (!sector) return;
    sector->mRadius = aim.range;
    sector->mAngle = angle;
}

// Shows a rectangle or an arrow from the hero to the end of the range.
AlertRect* AlertManager::ShowStrip(EAlertType type, const Aim& aim) {
    if (aim.bShowCircle) ShowCircle(aim.range);
    auto* strip = Show<AlertRect>(type, LookRotation(AimOnGround(aim.dir)));
    if (!strip) return nullptr;
    strip->mLength = aim.range;
    strip->bRotate = true;
    return strip;
}

void AlertManager::ShowCircle2(const Aim& aim, float smallRadius, float scanRange, bool checkPos) {
    ShowCircle(aim.range);
    if (auto* target = Show<AlertCircle>(EAlertType::CircleTarget)) {
        target->mRadius = smallRadius;
        target->Object().SetLocalPosition(checkPos ? LimitPos(TargetPoint(aim)) : TargetPoint(aim));
    }
    // Uses the mark in the Follow slot, not m_AlertFollow.
    if (scanRange > 0) ShowCircle(scanRange, EAlertType::Follow);
}

void AlertManager::ShowShotPath(const Aim& aim) {
    constexpr float farthest = 1e6f;  // keeps the conversions defined
    const auto logicUnits = [](float value) { return static_cast<int32_t>(Clamp(value * 1000, -farthest, farthest)); };
    auto* path = Show<AlertShoot>(EAlertType::Shoot, LookRotation(AimOnGround(aim.dir)));
    if (!path) return;
    // Unlike the lengths of the other marks, this one is in logic units: 2.5 becomes 2500.
    path->mLength = logicUnits(Length(TargetPoint(aim)));
    path->mRoleDir = VoWorld::PlayerControl::Instance().mRoleDir();
    path->mDir = KyVector2{logicUnits(aim.dir.x), logicUnits(aim.dir.y)}.normalized();
}

// Shows a line or a rectangle whose middle is where the aim points.
AlertRect* AlertManager::ShowAtTarget(EAlertType type, const Aim& aim, SkillLineWallDirType dirType) {
    if (aim.bShowCircle) ShowCircle(aim.range);
    Vector3 along = AimOnGround(aim.dir);
    // These two types have a fixed direction in the world, whatever the aim. It turns the strip
    // but does not change where its middle lies.
    if (dirType == SkillLineWallDirType::Horizontal) along = Axis3::forward;
    if (dirType == SkillLineWallDirType::Vertical) along = {-1, 0, 0};
    auto* strip = Show<AlertRect>(type, LookRotation(along));
    if (!strip) return nullptr;
    strip->bRotate = false;
    strip->Object().SetLocalPosition(LimitPos(TargetPoint(aim)));
    return strip;
}

void AlertManager::HideAlert() {
    // The follower, way-point and pick-up marks have handles of their own and are not touched.
    // Hidden marks stay loaded, so the next Show has them at once.
    for (const Mark& mark : m_AlertList)
        if (mark) mark->Object().SetActive(false);
}

void AlertManager::SetColor(const Color& color) {
    // Stored as well as handed out, because marks that load later take their colour from it in
    // Show.
    m_Color = color * (1.f / 255);
    for (const Mark& mark : m_AlertList)
        if (mark) mark->mColor = m_Color;
}

// ---- The other marks

void AlertManager::ShowFollowRange(float radius, bool bShow) {
    auto* circle = Need<AlertCircle>(m_AlertFollow, EAlertType::Follow);
    if (!circle) return;
    circle->mRadius = radius * 0.001f;
    circle->Object().SetActive(bShow);
}

void AlertManager::ShowWay(const Vector3& startPos, const Vector3& endPos) {
    auto* arrow = Need<AlertRect>(m_AlertWay, EAlertType::Waypoint);
    if (!arrow) return;
    // startPos counts for the length and the heading alone. The arrow itself starts at the parent,
    // where Adopt has put it.
    arrow->mLength = Distance(startPos, endPos);
    arrow->bRotate = true;
    arrow->Object().SetRotation(LookRotation({endPos.x - startPos.x, 0, endPos.z - startPos.z}));
    arrow->Object().SetActive(true);
}

void AlertManager::OnHideWayPoint() {
    if (m_AlertWay) m_AlertWay->Object().SetActive(false);
}

bool AlertManager::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* range = As<SPickupRangeContext>(context);
    if (!range) return true;
    // Copied, as Update and a load that ends later still need the values.
    m_pickupRange = *range;
    if (m_AlertPickupRange) m_AlertPickupRange->Object().SetActive(range->bShow);
    // Switching off a range that was never loaded starts no load.
    if (!m_AlertPickupRange && range->bShow) LoadResWith(EAlertType::SectorRing);
    return true;
}

bool AlertManager::Update() {
    const VoView::ObjViewComBase* view = SteeredView();
    if (!view || !m_MainTs) return true;
    // The parent is moved but not turned, so the local offsets of the marks stay along the axes of
    // the world.
    m_MainTs->SetPosition(view->mPosition());
    const Quaternion facing = LookRotation(view->mDirection());
    // These marks start at the hero, so turning them is enough. Those at a target would also have
    // to move around him.
    for (const EAlertType type : {EAlertType::Rect, EAlertType::Sector, EAlertType::Arrow, EAlertType::ArrowThin})
        if (m_bUpdateDir && Slot(type) && Slot(type)->IsRunning()) Slot(type)->Object().SetRotation(facing);

    auto* pickup = dynamic_cast<AlertSector*>(m_AlertPickupRange.Get());
    if (!pickup || !m_pickupRange.bShow) return true;
    // Set in each frame, because SetColor does not reach this mark and an event may have brought
    // new values.
    pickup->mColor = m_Color;
    pickup->mRadius = FromThousandths(m_pickupRange.nBigR);
    pickup->mAngle = FromThousandths(m_pickupRange.nAngle);
    pickup->smallR = FromThousandths(m_pickupRange.nSmallR);
    pickup->Object().SetRotation(facing);
    // Moves the sector along the hero's view: an nOffset of 500 puts it half a unit ahead of him.
    pickup->Object().SetLocalPosition(view->mDirection() * FromThousandths(m_pickupRange.nOffset));
    return true;
}

}  // namespace VoUI
