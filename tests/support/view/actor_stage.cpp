/*
 * Prepares a match with animated dummies and then freezes its logic, so that a test can drive the
 * views by hand. The constructor lays its rows over those of DummyStage, registers the texts,
 * fills the client's effect ids and only then kicks off, because loading needs all of these.
 * Afterwards the static helpers look into a view's model, while MoveObject and Put change the
 * logic object that belongs to it. The destructor ends the match before it takes the stage out of
 * VoHelper.
 */
#include "support/view/actor_stage.h"

#include "engine/render/drawable.h"
#include "support/engine/ears.h"
#include "view/object/animation.h"

using namespace VoView;

namespace {

constexpr const char* actorMoves = R"(<Controller default="Idle">
    <Float name="MoveSpeed" value="1"/>
    <Float name="TargetAngle" value="0.5"/>
    <Bool name="KeepBall"/>
    <Event time="0" call="OnStart" text="@"/>
    <Event time="end" call="OnEnd" text="@"/>
    <State name="Idle" length="1" loop="true"/>
    <State name="BigIdle" length="1" loop="true"/>
    <State name="Run" length="0.2" loop="true" priority="1"/>
    <State name="Attack" length="1" priority="2"/>
    <State name="Spin" length="0.2" loop="true" priority="2"/>
    <State name="Dizzy" length="1" loop="true" priority="3"/>
    <State name="Weak" length="0.3" priority="3"/>
    <State name="Cheer" length="1" loop="true" priority="4"/>
    <State name="Entrance" length="1" priority="4"/>
</Controller>)";

// The mount points sit at different heights, Body at 1, Ball at 1.5 and Head at 2, so the place of
// an effect tells which one it is on.
constexpr const char* actorParts = R"(
    <MeshRenderer><Material shader="Shaders/Toon"/></MeshRenderer>
    <ObjIdentification mRenderers="." RagdollRigidbody="Trunk" RagdollHideObj="Hat"/>
    <Animator controller="A_Actor"/>
    <AnimationEventController/>
    <Object name="Trunk" position="0 1 0"><Body lyingHeight="0.25"/><KyMountPoint mMountPoint="Body"/></Object>
    <Object name="Hat" position="0 2 0"><KyMountPoint mMountPoint="Head"/></Object>
    <Object name="Hand" position="0 1.5 0"><KyMountPoint mMountPoint="Ball"/></Object>)";

// The renderer and the animator are on Rota, two levels below the root, which is why AnimatorOf
// and IsVisible search downwards.
constexpr const char* globeParts = R"(
    <ObjIdentification mRenderers="Rota"/>
    <Body/>
    <CapsuleCollider/>
    <BallViewMono mObjMove="Move" mObjRota="Rota" mY="0.5" mIdleSpeed="1" mIdleTop="0.7" mIdleDown="0.4" mBornStart="4"
        mBornSpeed="2" mBornADown="20" mBornAUp="40" mBornStopDown="0.3" mBornStopTop="3" mMoveParam="2"
        BallScoreMaterial="Single, Double"/>
    <Object name="Move">
        <KyMountPoint mMountPoint="Body"/>
        <Object name="Rota"><MeshRenderer material="Single"/><Animator controller="A_Globe"/></Object>
    </Object>)";

// DummyStage puts its own rows in front of these, so the order is dummies, actors, test. HeroSkin
// 100 has the model 49000 in the first set and 49100 here, and the later row has to win for the
// heroes to be an Actor.
std::vector<std::string> WithActors(std::vector<std::string> rows) {
    rows.insert(rows.begin(), {"Scene nID=1 nBallResID=49101 nGoalieResID=49100 nGMResID=0 nBGMResID=0",
                               "Dungeon nID=1 nReadyTime=50 nPreviewTime=100 nStartCD=100 nBallRadius=400",
                               "HeroSkin nID=100 nModelID=49100 szAnims[Idle]=Idle szAnims[Goal]=Cheer "
                               "animFXs[Goal]=[tag:fx_a_cheer;fid:69001-69001;aid:900][tag:a_cheer;aid:900]",
                               "HeroMVPInfo nID=12 sAnimationName=Entrance animFXs=[tag:fx_land;fid:69001]",
                               "Role nID=1 nRadius=600 nAnimSpeed=4 nPassiveSkillID=0",
                               "Audio nID=900 nResID=10010 fVolumeCorrection=1"});
    return rows;
}

}  // namespace

ActorStage::ActorStage(const std::vector<std::string>& rows, const std::function<void(ActorStage&)>& prepare)
    : DummyStage(WithActors(rows)) {
    // From here on the views' calls, such as OnVibrate, reach this stage.
    VoHelper::Init(&services, this, nullptr);
    AddResource(49190, "A_Actor.controller", actorMoves);
    AddResource(49191, "A_Globe.controller",
                R"(<Controller><State name="open" length="1"/><State name="close" length="1"/></Controller>)");
    AddResource(29101, "Single.material", R"(<Material shader="Shaders/Toon"/>)");
    AddResource(29102, "Double.material", R"(<Material shader="Shaders/Toon" queue="2002"/>)");
    AddObject(actor, "Actor", actorParts);
    AddObject(globe, "Globe", globeParts);

    // Each effect takes two ids in a row: BallFX[0] gets 69101 for "Ball0" and 69102 for "Ball0E",
    // BallFX[1] gets 69103 and 69104.
    uint32_t nResID = 69100;
    const auto addEffects = [&](SFXID& effect, const std::string& name) {
        AddObject(effect.nID = ++nResID, name, R"(<KyParticleMono mMountPoint="Body"/>)");
        AddObject(effect.nEID = ++nResID, name + "E", R"(<KyParticleMono mMountPoint="Body"/>)");
    };
    for (size_t index = 0; index < FXBallType::Max; ++index)
        addEffects(Client().BallFX[index], "Ball" + std::to_string(index));
    addEffects(Client().RoleFX[FXRoleType::Death], "Role0");
    addEffects(Client().RoleFX[FXRoleType::Born], "Role5");
    // The last moment at which a test can add resources or change the client's table before the
    // match loads.
    if (prepare) prepare(*this);

    KickOff();
    // Not earlier, since KickOff waits for the match to get through its start by itself.
    Match().mObjManager->mUpdateType = ObjUpdateType::None;
    Run(0.5);
    // Listening starts and the recorded calls are dropped only now, so a test sees nothing that
    // loading and kick-off caused.
    events.Listen(EventEngine::Instance());
    services.mCalls.clear();
}

// The views still call this stage while they end.
ActorStage::~ActorStage() {
    EndMatch();
    VoHelper::Init(&services, nullptr, nullptr);
}

// Hands out the loaded table itself and not a copy, so a change is seen by whoever reads the table
// later.
SScpClient& ActorStage::Client() {
    return const_cast<SScpClient&>(Scp<SchemeClient>().mScpClient);
}

// Finds the animator of a hidden view too. The model must have come, as the result is used without
// a check.
Animator& ActorStage::AnimatorOf(const ObjView& view) {
    return *Handle(view.mViewComBase->mInnerObject())->GetBelow<Animator>(Inactive::Include);
}

// Empty while the animator is in no state.
std::string ActorStage::Playing(const ObjView& view) {
    const Controller::State* state = AnimatorOf(view).CurrentState();
    return state ? state->name : "";
}

// The search includes inactive objects, so that a hidden view still yields its renderer, which
// then says that it isn't running.
bool ActorStage::IsVisible(const ObjView& view) {
    const auto* renderer = Handle(view.mViewComBase->mInnerObject())->GetBelow<Renderer>(Inactive::Include);
    return renderer->IsRunning();
}

// Calls the event controller directly, so no time passes and the animation needn't be near the
// event.
void ActorStage::Reach(const ObjView& view, const std::string& text, const std::string& call) {
    AnimatorOf(view).Object().Get<AnimationEventController>()->OnClipEvent({.call = call, .text = text});
}

// Looks the object up by the view's id, so this doesn't work for a view from AddView, which has no
// object.
void ActorStage::MoveObject(const ObjView& view, KyVector2 position, KyVector2 direction) {
    ObjComBase& base = *Match().mObjManager->Get(view.mID)->mComBase;
    base.mPosition = position;
    base.mDirection = direction;
}

// The view is set as well, converted from logic units, so it needn't catch up with the object
// first.
void ActorStage::Put(const ObjView& view, KyVector2 position, KyVector2 direction) {
    MoveObject(view, position, direction);
    view.mViewComBase->SetPosition(G::JV2V(position));
    view.mViewComBase->SetDirection(G::JV2V(direction));
}

// Takes a quarter of a second when all is quiet and a whole second when something sounds. Only the
// left channel counts, and a peak of 100 or less passes for silence.
bool ActorStage::Hears() {
    const bool isHeard = SoundPeak(Ears::ListenTo(*this, 0.25).left) > 100;
    if (isHeard) Ears::ListenTo(*this, 0.75);
    return isHeard;
}
