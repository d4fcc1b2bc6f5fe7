/*
 * Keeps the marks on the ground in step with the match. The marks belong to the owner's
 * ObjViewComFX; here are only their serial numbers, 0 for none, and each mark is looked up again
 * when it is touched. Events lead to LoadRes and Replace, which swap marks, or to SetAlpha and
 * ShowSparkle, which change those in place. The lines go another way: Update on the local player's
 * ring asks the ring of each view to draw its own.
 */
#include "view/object/role_ring.h"

#include <utility>

#include "base/events/view_commands.h"
#include "base/events/view_records.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/settings.h"
#include "engine/effects/particles.h"
#include "match/player_control.h"
#include "scheme/play/roles.h"
#include "scheme/settings/client.h"
#include "view/effect/line_effects.h"
#include "view/object/base.h"
#include "view/object/effects.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr uint32_t blobShadowResID = 60453;
constexpr float faintRingAlpha = 40.f / 255;
constexpr Vector3 mateLineLift{0, 0.1f, 0};

// 0 for a view that is nobody's among the players.
uint32_t RingSizeOf(const ObjView& view) {
    const MatchWorld& match = view.mOwnerSceneView.Match();
    for (const auto& hero : match.mMatchPlayers.heros) {
        if (hero->nUserID != view.mID && hero->nUserID != view.mCreateID) continue;
        const SScpRole* role = match.Scp<SchemeRole>().Get(hero->nHeroID());
        // A follower is found through his hero, but his size comes from the role that the hero's
        // nFollowID names. A role missing at either step gives 0, which scales the marks to
        // nothing.
        if (role && view.mIsFollowObj) role = match.Scp<SchemeRole>().Get(role->nFollowID);
        return role ? role->nRingSize : 0;
    }
    return 0;
}

uint32_t FootPrintsOf(const ObjView& follower) {
    const VoSceneView& scene = follower.mOwnerSceneView;
    const auto& prints = scene.Client().DogFootFXID;
    // Asked first, because the local player's own follower is also of his camp and would otherwise
    // get the Team prints.
    if (follower.mCreateID == scene.Match().mLocal.mLocalID) return prints[FXDogFootType::Self];
    return prints[follower.IsSameCampWithLocal() ? FXDogFootType::Team : FXDogFootType::Enemy];
}

}  // namespace

RoleRing::RoleRing(ObjViewComFX& effects) : m_effects(effects), mOwner(effects.mOwner), m_RingSize(RingSizeOf(mOwner)) {
    using enum VoEventType;
    EventEngine& events = EventEngine::Instance();
    for (const VoEventType type : {CombatStartCD, CombatCelebrate})
        m_subscriptions.Add(events, this, VoEventID::Combat, type);
    for (const VoEventType type : {HoldBall, RoleRevive, ViewEffect, EnergyClear, EnergyFull, Death})
        m_subscriptions.Add(events, this, VoEventID::ObjView, type, mOwner.mID);

    // The side is judged here once for the line, so the Camp component must be there already: a
    // view without one counts as the local side and would load a line.
    const uint32_t nLineID = mOwner.mOwnerSceneView.Client().RoleFX[FXRoleType::Line].nID;
    if (nLineID != 0 && !mOwner.mIsLocalClient && mOwner.IsSameCampWithLocal())
        mLineFX.Load(nLineID, [](SceneObject& line) { line.SetActive(true); });
}

// The line's next user must not find it drawn.
RoleRing::~RoleRing() {
    if (FxLineMono* line = mLineMono()) line->SetVisible(false);
}

// ---- Events

bool RoleRing::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nEventID == VoEventID::Combat) {
        nSrcType == VoEventType::CombatStartCD ? OnCountdown() : OnCelebration();
    } else if (nSrcType == VoEventType::EnergyFull || nSrcType == VoEventType::EnergyClear) {
        ShowSparkle(nSrcType == VoEventType::EnergyFull);
    } else if (const auto* hold = As<SHoldBallContext>(context)) {
        bIsKeepBall = hold->bIsHold;
        // The ball overrides stealth: a hidden enemy who takes it gets alpha 1, and 0 again when
        // he loses it.
        SetAlpha(bIsKeepBall, m_isHidden && !bIsKeepBall);
    } else if (const auto* revive = As<SReviveContext>(context); revive && !revive->bStart) {
        LoadRes();
    } else if (const auto* look = As<ObjCommandViewEffect>(context); look && look->nEffect == ObjViewEffect::Stealth) {
        OnStealth(look->bAdd);
    } else if (const auto* death = As<ObjCommandDeath>(context)) {
        OnDeath(death->bStart);
    }
    return true;
}

void RoleRing::OnCountdown() {
    LoadRes();
    if (mOwner.mIsFollowObj) Replace(m_nDogFoot, FootPrintsOf(mOwner));
    if (GlobalConfig::Instance().FXQualityGood) return;
    AddShadowFX(true);
    if (ICommon* common = VoHelper::mCommon) common->ShadowClose();
}

// The marks are only hidden. If nobody held them, their files would be released, and the next countdown would wait.
void RoleRing::OnCelebration() {
    // Hiding the local player's ring also hides the lines, since Update asks whether that ring is
    // active.
    for (const uint32_t nSerialNumber : {m_nHuan, m_nSparkleHuan, m_nDogFoot})
        if (SceneObject* mark = m_effects.GetFX(nSerialNumber)) mark->SetActive(false);
}

void RoleRing::OnDeath(bool bStart) {
    bDeath = bStart;
    if (!bStart) LoadRes();
    AddShadowFX(!bStart);
}

void RoleRing::OnStealth(bool bAdd) {
    if (!mOwner.IsSameCampWithLocal()) {
        // Remembered, so that a ring loaded later or a lost ball doesn't bring the ring back
        // during stealth. With bHide true in both cases, the call below gives 0 at the start and
        // the faint alpha at the end.
        m_isHidden = bAdd;
        SetAlpha(!bAdd, true);
    }
    AddShadowFX(!bAdd);
}

// ---- The marks

void RoleRing::LoadRes() {
    const auto& ids = mOwner.mOwnerSceneView.Client().RoleFX;
    // These two are an enemy's values, which the branches below replace. His sparkle id stays 0,
    // so Replace only clears and EnergyFull has nothing to show.
    uint32_t nHuanResID = ids[FXRoleType::Huan].nEID;
    uint32_t nSparkleHuanResID = 0;
    if (mOwner.mIsLocalClient) {
        nHuanResID = ids[FXRoleType::NormalGoldHuan].nID;
        nSparkleHuanResID = ids[FXRoleType::SparkleHuan].nEID;
    } else if (mOwner.IsSameCampWithLocal()) {
        nHuanResID = ids[FXRoleType::Huan].nID;
        nSparkleHuanResID = ids[FXRoleType::SparkleHuan].nID;
    }
    if (nHuanResID == 0) TRACE::LogError("RoleRing:: m_nHuanResID == 0!!");
    Replace(m_nHuan, nHuanResID, [this](SceneObject&) { SetAlpha(false, m_isHidden); });
    Replace(m_nSparkleHuan, nSparkleHuanResID, [this](SceneObject& sparkle) {
        // Stays inactive until EnergyFull. SetAlpha touches the ring too, but may pass false for
        // bHide: only the local side has a sparkle, and only enemies are ever hidden.
        sparkle.SetActive(false);
        SetAlpha(false, false);
    });
}

// Nothing would fade an old ring that stayed, so it would betray an enemy in stealth.
void RoleRing::Replace(uint32_t& nSerialNumber, uint32_t nResID, std::function<void(SceneObject&)> onShown) {
    // The number is zeroed at once, so it doesn't name a cleared effect when the id is 0 and the
    // method ends here.
    m_effects.ClearFX(std::exchange(nSerialNumber, 0));
    if (nResID == 0) return;
    // A size of 1500 thousandths gives a scale of 1.5. It is set on the children when the mark is
    // shown, before onShown runs; the scale of the mark itself is left alone.
    const auto fit = [size = static_cast<float>(m_RingSize) / G::UNIT,
                      onShown = std::move(onShown)](SceneObject& mark) {
        for (const auto& child : mark.Children())
            child->SetLocalScale({size, size, size});
        if (onShown) onShown(mark);
    };
    nSerialNumber = m_effects.ShowFX(nResID, fit, "RoleRing");
}

void RoleRing::AddShadowFX(bool bAdd) {
    // Clearing first keeps repeated calls, such as a countdown after a revival, from piling up
    // shadows. In good quality this is all that happens.
    m_effects.ClearFX(std::exchange(m_ShadowFXSerialNumber, 0));
    if (bAdd && !GlobalConfig::Instance().FXQualityGood) m_ShadowFXSerialNumber = m_effects.ShowFX(blobShadowResID);
}

void RoleRing::SetAlpha(bool bGet, bool bHide) const {
    // Without bHide, the local player or the holder of the ball gets 1 and others 40/255, about
    // 0.16. With bHide, being the local player no longer counts: bGet gives 0.16, otherwise 0.
    float alpha = bGet || mOwner.mIsLocalClient ? 1 : faintRingAlpha;
    if (bHide) alpha = bGet ? faintRingAlpha : 0;
    for (const uint32_t nSerialNumber : {m_nHuan, m_nSparkleHuan}) {
        SceneObject* mark = m_effects.GetFX(nSerialNumber);
        if (Particles* disc = mark ? mark->GetAt<Particles>("yuan") : nullptr) disc->mStartColor.a = alpha;
    }
}

void RoleRing::ShowSparkle(bool isShown) const {
    if (SceneObject* sparkle = m_effects.GetFX(m_nSparkleHuan)) sparkle->SetActive(isShown);
}

// ---- The lines

void RoleRing::Update() const {
    if (!mOwner.mIsLocalClient) return;
    const SceneObject* mark = m_effects.GetFX(m_nHuan);
    const bool isShown = PlayerControl::Instance().bShowRoleLine && !bDeath && mark && mark->IsActive();
    // Enemies and the local player are asked too, but they loaded no line, so DrawLineFrom returns
    // at once for them.
    for (const auto& view : mOwner.mOwnerSceneView.Views())
        if (const RoleRing* ring = view->mViewComFX ? view->mViewComFX->Ring() : nullptr)
            ring->DrawLineFrom(*mOwner.mViewComBase, isShown);
}

void RoleRing::DrawLineFrom(const ObjViewComBase& hero, bool isShown) const {
    FxLineMono* line = mLineMono();
    if (!line) return;
    // Hidden anew at each step, so the death of a team-mate removes his line alone, while that of
    // the local player's hero removes them all through isShown.
    line->SetVisible(isShown && !bDeath);
    if (!isShown || bDeath) return;
    const ObjViewComBase& mate = *mOwner.mViewComBase;
    // Points from the mate to the hero, so each end moves inwards by its own radius. With the mate
    // at x = 0, the hero at x = 5 and both radii 0.5, the line runs from 4.5 to 0.5; only the
    // hero's end is lifted.
    const Vector3 toHero = Normalized(hero.mPosition() - mate.mPosition());
    line->SetPosition(hero.mPosition() + mateLineLift - toHero * hero.mRadius,
                      mate.mPosition() + toHero * mate.mRadius);
    line->SetColor(bIsKeepBall);
}

FxLineMono* RoleRing::mLineMono() const {
    const SceneObject* line = mLineFX.Get();
    return line ? line->Get<FxLineMono>() : nullptr;
}

}  // namespace VoView
