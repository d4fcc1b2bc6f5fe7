/*
 * Stages the show of the best player. OnStart finds the player and the show he wears and hands the
 * rig two callbacks: Play, which starts the animation and hides the other heroes, and SlowDown.
 * m_nMVPPlayerID ties the steps together: it is the id of his view, and being other than 0 it
 * tells OnEnd that there is something to undo.
 */
#include "view/camera/best_player.h"

#include <utility>

#include "base/events/view_commands.h"
#include "base/log.h"
#include "match/online/match_client.h"
#include "match/result/result_record.h"
#include "scheme/display/appearance.h"
#include "scheme/lobby/items.h"
#include "scheme/manager.h"
#include "view/camera/figures.h"
#include "view/object/animation.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

// The property holds an item id, and the item's row names the show.
const SScpHeroMVPInfo* WornShowOf(const SMatchHero& hero) {
    const uint32_t nItemID = hero.HeroInfo[HeroPubProp::MVPShow];
    const SScpItem* item = Scp<SchemeItem>().Get(nItemID);
    if (item) return RequireShowRow(item->nMVPID());
    TRACE::LogError("CameraMVP::OnStart 没有找到对应的物品配置，物品ID为{0}", nItemID);
    return nullptr;
}

}  // namespace

bool CameraMVP::Init(Camera& camera) {
    m_nMVPPlayerID = 0;
    m_rig.Init(camera);
    return true;
}

void CameraMVP::OnStart() {
    const ClientMatch& client = ClientMatch::Instance();
    if (!client.mCurCombatRecord || client.mCurCombatRecord->nMVPPlayerID == 0) return;
    ChangeFiguresShader(RoleShaderType::View);
    const std::shared_ptr<SMatchHero> best = client.GetMatchHero(client.mCurCombatRecord->nMVPPlayerID);
    const SScpHeroMVPInfo* show = best ? WornShowOf(*best) : nullptr;
    if (!show) return;
    // Set after the last lookup that can fail, so that OnEnd doesn't switch back lighting that was
    // never switched.
    m_nMVPPlayerID = best->nUserID;
    // The callbacks hold this object's address, so it must not move or go while the rig may call
    // them. They take the row's id instead of its pointer, as Play looks the row up in other
    // tables.
    m_rig.Start(show->nCameraResID, [this, nMVPInfoID = show->nID] { Play(nMVPInfoID); }, [this] { SlowDown(); });
    SwitchSceneLighting(true);
}

void CameraMVP::Play(uint32_t nMVPInfoID) {
    VoSceneView& scene = VoSceneView::Instance();
    const ObjViewComBase* best = scene.GetBase(m_nMVPPlayerID);
    // The id stays set here, so OnEnd still ends the rig and restores the lighting.
    if (!best) return TRACE::LogError("CameraMVP::PlayAnimation there is no view, id={0}", m_nMVPPlayerID);
    // The views keep the row, so it comes from the tables that last as long as the match.
    const ObjCommandViewActionAnim show{.animType = ObjAnimType::MVP,
                                        .skinAnimType = ESkinAnimType::MVP,
                                        .mvpInfo = scene.Match().Scp<SchemeHeroMVPInfo>().Get(nMVPInfoID)};
    for (ObjView* hero : HeroViews()) {
        const bool isBest = hero->mID == m_nMVPPlayerID;
        // Followers share the fate of their hero: they play the show with the best player, or are
        // hidden with the others.
        for (const ObjView* figure : WithFollowers(*hero)) {
            if (isBest) CommandView(figure->mID, VoEventType::ActionAnim, show);
            scene.SetVisible(figure->mID, isBest);
        }
    }
    m_rig.Play(best->mPosition(), best->mAngle());
}

void CameraMVP::SlowDown() const {
    // Looked up anew, since the view may have gone since Play.
    ObjView* best = VoSceneView::Instance().GetObjView(m_nMVPPlayerID);
    if (!best) return;
    for (const ObjView* figure : WithFollowers(*best))
        if (figure->mViewComAnim) figure->mViewComAnim->SetSpeed(ShowRig::slowSpeed);
}

void CameraMVP::OnEnd() {
    // Clearing the id makes a second OnEnd do nothing.
    if (std::exchange(m_nMVPPlayerID, 0) == 0) return;
    m_rig.End(Keep::World);
    SwitchSceneLighting(false);
}

}  // namespace VoView
