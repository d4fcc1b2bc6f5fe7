#pragma once

#include <array>
#include <map>
#include <optional>

#include "base/events/event.h"
#include "base/events/view_records.h"
#include "base/update_center.h"
#include "media/resource/held.h"
#include "scheme/play/skill_ranges.h"
#include "ui/hud/range_shapes.h"

namespace VoUI {

// Shows marks on the ground around the hero whom the player steers: the range and aim of a skill, the range of his
// follower, the arrow to a way-point, and where he picks up the ball. There is one mark of each EAlertType. It is
// loaded when it is first needed, so the call that needs it shows nothing, and a later one does.
class AlertManager final : private IKyUpdate, private IEventSink {
public:
    static AlertManager& Instance();

    bool Init();
    void Release();  // gives all marks back

    // `dir` is the aim in the world's x and z, as a skill stick measures it: with the length mSkillIconRange it points
    // at the end of the range. With bUpdateDir, marks that have a direction turn with the hero instead. addRadius and
    // longPassTime make no difference.
    void ShowAlert(const VoScheme::SSkillRangeInfo& info, Vector2 dir, float addRadius, bool bShowCircle,
                   bool bUpdateDir, float longPassTime);
    void HideAlert();                   // hides what ShowAlert has shown
    void SetColor(const Color& color);  // of those marks and of the pick-up range; each part is from 0 to 255

    void ShowFollowRange(float radius, bool bShow);  // in logic units
    void ShowWay(const Vector3& startPos, const Vector3& endPos);
    void OnHideWayPoint();

    float mSkillIconRange = 0;

private:
    using Mark = Handle<AreaWarningMono>;

    // What ShowAlert draws, in world units.
    struct Aim {
        Vector2 dir;
        float range = 0;
        bool bShowCircle = false;
    };

    bool Update() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;

    void LoadResWith(EAlertType type);
    void CreateAlertContent(SceneObject& instance, uint32_t nResID);
    AreaWarningMono* Adopt(SceneObject& instance) const;
    Mark& Slot(EAlertType type) { return m_AlertList[static_cast<size_t>(type)]; }
    template <class Shape>
    Shape* Need(const Mark& mark, EAlertType type);
    template <class Shape>
    Shape* Show(EAlertType type, const Quaternion& rotation = {});

    float ViewRadius();
    Vector3 TargetPoint(const Aim& aim) const;
    Vector3 LimitPos(Vector3 offset) const;

    void ShowCircle(float radius, EAlertType type = EAlertType::Circle);
    void ShowRing(float bigR, float smallR);
    void ShowSector(const Aim& aim, float angle);
    AlertRect* ShowStrip(EAlertType type, const Aim& aim);
    void ShowCircle2(const Aim& aim, float smallRadius, float scanRange, bool checkPos);
    void ShowShotPath(const Aim& aim);
    AlertRect* ShowAtTarget(EAlertType type, const Aim& aim, VoScheme::SkillLineWallDirType dirType);

    Handle<SceneObject> m_MainTs;  // the marks' parent, which follows the hero
    bool m_bUpdateDir = false;
    Color m_Color{0, 222.f / 255, 1, 1};
    std::map<uint32_t, VoMedia::HeldInstance> m_AlertResID;  // all that has been asked for
    VoMedia::HeldInstance m_scanRange;                       // a second Follow mark, for the slot of that type
    std::array<Mark, static_cast<size_t>(EAlertType::Max)> m_AlertList;
    Mark m_AlertFollow;
    Mark m_AlertWay;
    Mark m_AlertPickupRange;
    SPickupRangeContext m_pickupRange;
    std::optional<float> m_ViewRadius;
    Subscriptions m_subscriptions;
};

}  // namespace VoUI
