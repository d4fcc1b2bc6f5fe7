#pragma once

#include <cstdint>
#include <vector>

#include "base/math/vector.h"
#include "engine/effects/lines.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

// The marks on the ground that show a skill's range and aim. AlertManager sets their public fields, and in each frame
// they hand these to a projector that looks down, and to its material. Lengths are world units and angles degrees.
namespace VoUI {

using namespace VoEngine;

// Indexes SScpClient::nSkillRangeResID.
enum class EAlertType : int32_t {
    Circle = 0,
    Rect = 1,
    Sector = 2,
    Arrow = 3,
    CircleTarget = 4,
    Line = 5,
    ArrowThin = 6,
    Follow = 7,
    Waypoint = 8,
    Shoot = 9,
    Rect2 = 10,
    Ring = 11,
    SectorRing = 12,
    Max,
};

// The base of all marks. The material's "_Tint" is mColor, with its alpha times `alpha`.
// Settings: type, alpha, projector.
class AreaWarningMono : public Component {
public:
    void Declare(Settings& settings) override;

    EAlertType type = EAlertType::Circle;
    Color mColor{1, 1, 1, 1};

protected:
    void OnEnable() override { UpdateParam(); }
    void OnAfterFrame() override { UpdateParam(); }  // when the scripts have aimed
    virtual void UpdateParam() {}

    // Gives the projector that half height and the tint. Returns its material, or null if either is missing.
    Material* Project(Projector* target, float size) const;

    Handle<Projector> projector;

private:
    float alpha = 1;
};

// For the types Circle, CircleTarget and Follow.
class AlertCircle final : public AreaWarningMono {
public:
    float mRadius = 0;

private:
    void UpdateParam() override { Project(projector.Get(), mRadius); }
};

// For the types Rect, Rect2, Arrow, ArrowThin and Waypoint: a strip along +z, at least 1.5 long. However long it is,
// its head is v × stdLength long ("_RealV") and it fades in over minY × stdLength ("_ProgressMinV"). w is the share of
// the width that the shaft has. Settings: those of AreaWarningMono, and w, v, stdLength, minY, maxY (unused), width,
// length.
class AlertRect : public AreaWarningMono {
public:
    void Declare(Settings& settings) override;

    float mWidth = 1;
    float mLength = 0;
    bool bRotate = false;  // it begins at its object; otherwise that is its middle

private:
    void UpdateParam() override;

    float w = 1;
    float v = 0;
    float stdLength = 1;
    float minY = 0;
    float maxY = 0;
};

// For the type Line: a strip whose middle is always its object, and whose length is the template's.
class AlertLine final : public AlertRect {};

// Settings: those of AreaWarningMono, and RingProjector, which draws the inner edge.
class AlertRing final : public AreaWarningMono {
public:
    void Declare(Settings& settings) override;

    float mBigR = 0;
    float mSmallR = 0;

private:
    void UpdateParam() override;

    Handle<Projector> RingProjector;
};

// For the types Sector and SectorRing: a fan around +z, of 1 to 180 degrees.
class AlertSector final : public AreaWarningMono {
public:
    float mRadius = 0;
    float mAngle = 0;
    float smallR = 0;

private:
    void UpdateParam() override;
};

// The way that a shot will take from the parent's place, drawn by a Line below it.
class AlertShoot final : public AreaWarningMono {
public:
    int32_t mLength = 0;  // these three in logic units
    KyVector2 mRoleDir;
    KyVector2 mDir;

private:
    void OnWake() override { m_mLineRenderer = Object().GetBelow<Line>(Inactive::Include); }
    void UpdateParam() override;
    void FindPath();

    std::vector<KyVector2> m_PosList;
    Handle<Line> m_mLineRenderer;
};

}  // namespace VoUI
