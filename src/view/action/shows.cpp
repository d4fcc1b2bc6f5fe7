/*
 * Plays one-off clips on a view and brings a view into the scene. Enter hands a clip to the
 * animator, whose cues come back to OnAnimationRunning and are looked up by tag in the MVP row or
 * in the skin. A birth first counts down its delay with the model switched off, then Start shows
 * it, and from then on a rising clip altitude ends first the effect and later the action.
 * mNeedExit records how a birth ended: Exit and the destructor clean up only when it isn't set.
 */
#include "view/action/shows.h"

#include <utility>

#include "base/log.h"
#include "scheme/lobby/items.h"
#include "scheme/settings/client.h"
#include "view/object/animation_cue.h"
#include "view/object/base.h"
#include "view/object/model_look.h"
#include "view/object/skin.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

// With a fObjBornClipSpeed of 5, for example, the action ends just over two seconds after Start.
constexpr float lastClipAltitude = 10;

// The id is that of the row, or else of an item that names it.
const SScpHeroMVPInfo* FindEntrance(const MatchWorld& match, uint32_t nID) {
    const auto& shows = match.Scp<SchemeHeroMVPInfo>();
    // A row with this id wins over an item with the same number.
    if (const SScpHeroMVPInfo* row = shows.Get(nID)) return row;
    const SScpItem* item = match.Scp<SchemeItem>().Get(nID);
    return item ? shows.Get(item->nMVPID()) : nullptr;
}

}  // namespace

// ---- Anim

void ViewActionAnim::Enter() {
    // Without a skin even an MVP clip isn't played, though its name comes from the row.
    if (!mOwner.mViewComSkin) return;
    if (m_AnimType != ObjAnimType::MVP)
        Play(mOwner.mViewComSkin->GetAnimName(m_SkinAnimType));
    else if (m_mvpInfo)
        Play(m_mvpInfo->sAnimationName);
}

void ViewActionAnim::Play(std::string_view anim) {
    if (!mOwner.mViewComAnim) return;
    // A run may have left another pace behind: a speed of 6 on an animation made for 4 sets 1.5.
    mOwner.mViewComAnim->SetSpeed(1);
    mOwner.mViewComAnim->PlayAnim(*this, m_AnimType, anim);
}

void ViewActionAnim::Exit() {
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->StopAnim(m_AnimType);
}

void ViewActionAnim::OnAnimationRunning(std::string_view /*animName*/, std::string_view value) {
    switch (ReadAnimationCue(value).kind) {
        case AnimationCue::Effects:
            for (const uint32_t nResID : FindTag(Tags(), value).nFID)
                mOwner.ShowFX(nResID);
            return;
        case AnimationCue::Sounds:
            for (const uint32_t nAudioID : FindTag(Tags(), value).nAID)
                mOwner.PlayAudio(nAudioID);
            return;
        case AnimationCue::SetBall:
            return TakeBall();
        case AnimationCue::ResetBall:
            return m_BallObj.Release();
        default:
            return;
    }
}

const AnimEvents* ViewActionAnim::Tags() const {
    if (m_SkinAnimType == ESkinAnimType::Ready || m_SkinAnimType == ESkinAnimType::MVP)
        return m_mvpInfo ? &m_mvpInfo->animFXs : nullptr;
    return mOwner.mViewComSkin ? &mOwner.mViewComSkin->GetAnimFXAudioInfo(m_SkinAnimType) : nullptr;
}

void ViewActionAnim::TakeBall() {
    // The mount point is looked up when the ball is there to be placed. If the model has none, the
    // ball is given up again.
    m_BallObj.Load(mOwner.mOwnerSceneView.Client().nShowBallResID, [this](SceneObject& ball) {
        if (SceneObject* hand = mOwner.mViewComBase->Mount(MountPoint::Ball))
            ShowAt(ball, *hand);
        else
            m_BallObj.Release();
    });
}

// ---- Born

// An effect that outlasts the action's normal end is left to end by itself.
ViewActionBorn::~ViewActionBorn() {
    if (!mNeedExit) ClearBornFX();
}

void ViewActionBorn::Enter() {
    SetActive(false);
    // The types are still None and Idle here, so this plays the skin's idle clip. PlayEntrance
    // changes both later.
    ViewActionAnim::Enter();
}

bool ViewActionBorn::Update(float fDeltaTime) {
    if (!m_AlreadyStart) {
        // Even a delay of 0 waits for the first Update, and the frame that calls Start doesn't
        // raise the altitude yet.
        m_fDelay -= fDeltaTime;
        if (m_fDelay <= 0) Start();
        return true;
    }
    const ObjIdentification* idf = mOwner.mIdf();
    m_fClipAltitude += mOwner.mOwnerSceneView.Client().fObjBornClipSpeed * fDeltaTime;
    // At a speed of 5 and an mClipAltitude of 4 the effect goes after 0.8 seconds. Later frames
    // call this again, which does nothing once m_FX is 0.
    if (idf && m_fClipAltitude >= idf->mClipAltitude) ClearBornFX();
    if (!idf || m_fClipAltitude > lastClipAltitude) mNeedExit = true;
    return true;
}

// Without mNeedExit it was cut short by a restart of play, perhaps while the view was still switched off.
void ViewActionBorn::Exit() {
    if (mNeedExit) return;
    SetActive(true);
    if (!m_bStart && mOwner.mIdf()) mOwner.mIdf()->SetVisible(true);
}

void ViewActionBorn::Start() {
    m_AlreadyStart = true;
    // With bStart the action is over at once: the model is active again but stays invisible, and
    // Exit leaves it so.
    mNeedExit = m_bStart;
    SetActive(true);
    if (ObjIdentification* idf = mOwner.mIdf()) idf->SetVisible(!m_bStart);
    const bool isRole = mOwner.mType == ObjType::Role;
    if (!m_bStart && (isRole || mOwner.mType == ObjType::Ball)) {
        VoSceneView& scene = mOwner.mOwnerSceneView;
        const SFXID& effect =
            isRole ? scene.Client().RoleFX[FXRoleType::Born] : scene.Client().BallFX[FXBallType::Born];
        m_FX = scene.AddFX(effect.nID, mOwner.mViewComBase->mPosition(), {});
    }
    if (isRole) PlayEntrance();
}

void ViewActionBorn::PlayEntrance() {
    const MatchWorld& match = mOwner.mOwnerSceneView.Match();
    const std::shared_ptr<SMatchHero> player = match.mMatchPlayers.Get(mOwner.mID);
    if (!player) return;
    const uint32_t nShowID = player->HeroInfo[HeroPubProp::StartShow];
    m_mvpInfo = FindEntrance(match, nShowID);
    if (!m_mvpInfo) return TRACE::LogError("没有找到配置!!iD : {0}", nShowID);
    // Both types must be set before Play, since Tags reads the entrance's row only for Ready or
    // MVP.
    m_AnimType = ObjAnimType::Ready;
    m_SkinAnimType = ESkinAnimType::Ready;
    Play(m_mvpInfo->sAnimationName);
}

void ViewActionBorn::SetActive(bool isActive) const {
    if (SceneObject* main = mOwner.mViewComBase->mMainObject()) main->SetActive(isActive);
}

void ViewActionBorn::ClearBornFX() {
    if (m_FX != 0) mOwner.mOwnerSceneView.ClearFX(std::exchange(m_FX, 0));
}

}  // namespace VoView
